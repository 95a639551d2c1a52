namespace QuietPieces.Game.Puzzle;

// Reading: a broken file is laid aside under another name, and only its own game begins anew.
public sealed partial class JigsawDataStorage
{
    private const int DefaultTime = -10000;

    /// <summary>Once; true when there is a saved game.</summary>
    public bool TryLoadData()
    {
        if (_progressBean is not null) return true;
        _progressBean = Read(_progressPath, "[Jigsaw] Load Progress Failed", text => JigsawProgressBean.Parse(text, _pieceCount));
        bool found = _progressBean is not null;
        _isEmpty = !found;
        var bean = _progressBean ??= JigsawProgressBean.BuildEmpty(_pieceCount);
        _isPenRotateEmpty = bean.PenRotate.Length < _pieceCount;
        if (_isPenRotateEmpty) bean.PenRotate = new int[_pieceCount];
        _isPenOrderEmpty = !IsWholeOrder(bean.PenOrder);
        if (_isPenOrderEmpty) bean.PenOrder = new int[_pieceCount];
        if (TryLoadTimeStamp()) return found;
        GenDefaultTimeStamp();
        _isTimeStampDirty = true;
        return found;
    }

    private static T? Read<T>(string path, string failure, Func<string, T?> parse) where T : class
    {
        string? text = null;
        try
        {
            text = QelFileUtil.ReadAllTextAsync(path).GetAwaiter().GetResult();
            return text is null ? null : parse(text);
        }
        catch (Exception e)
        {
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_CorePlay, failure, e, null, FatalLevel.Normal);
            if (text is not null) QelFileUtil.WriteAllBytesAsync(path + ".broken", System.Text.Encoding.UTF8.GetBytes(text));
            return null;
        }
    }

    /// <summary>Every place once.</summary>
    private bool IsWholeOrder(int[] order)
    {
        if (order.Length < _pieceCount) return false;
        bool[] seen = new bool[_pieceCount];
        for (int id = 0; id < _pieceCount; id++)
        {
            int place = order[id];
            if (place < 0 || place >= _pieceCount || seen[place]) return false;
            seen[place] = true;
        }

        return true;
    }

    /// <summary>True when every finished piece has its time.</summary>
    private bool TryLoadTimeStamp()
    {
        if (_timeStamp is not null) return true;
        _timeStamp = Read(_timeStampPath, "[Jigsaw] Load Time Stamp Failed", JigsawProgressTimeStamp.Parse) ?? new();
        return _progressBean!.FinishedIDs.All(_timeStamp.FinishedTimeStamp.ContainsKey);
    }

    /// <summary>The replay of an old game shows its pieces part by part.</summary>
    private void GenDefaultTimeStamp()
    {
        _timeStamp = new();
        long time = DefaultTime;
        foreach (int id in _difficulty.GetAllFragment().SelectMany(static part => part.GetMetaIDs())) _timeStamp.FinishedTimeStamp[id] = time++;
    }
}
