namespace QuietPieces.Game.Puzzle;

// A saved game comes back piece by piece; what can't be read of one piece costs only that piece its place.
public sealed partial class JigsawMetaMgr
{
    /// <summary>In board units.</summary>
    private const float SavedExactly = 1;

    private void InitMetas()
    {
        bool rotateMode = _jigsawPictureMeta.RotateMode;
        int[] order = _storage?.GetPenOrder() ?? JigsawUtility.GenSortedPenOrder(Difficulty);
        for (int id = 0; id < _slideCount; id++)
        {
            var meta = new JigsawItemMeta(id, this, order[id], rotateMode);
            if (_storage is null) SetStartState(meta);
            else _storage.DeserializeMeta(meta, SetStartState);
            switch (meta.LocationStatus)
            {
                case JigsawItemMeta.LocationState.PanelNotFinished:
                    AddToPanel(meta);
                    break;
                case JigsawItemMeta.LocationState.PanelFinished:
                    _finishedPens[id] = meta;
                    break;
                default:
                    AddToPenHolder(meta);
                    break;
            }

            _metas[id] = meta;
        }

        foreach (var part in DifficultyInfo.GetAllFragment())
        {
            foreach (int id in part.GetMetaIDs()) _metas[id].Fragment = part;
        }

        SaveProgressAsync(_metas.Values);

        void SetStartState(JigsawItemMeta meta)
        {
            meta.Restore(JigsawItemMeta.LocationState.Scroll);
            if (rotateMode) meta.InitRotate(JigsawItemMeta.DrawDirection());
        }
    }

    /// <summary>
    /// Groups aren't saved: pieces that lie where they belong to each other are joined again, and set exactly.
    /// Those that lie exactly come first. They were a group, and nothing that only lies near may pull it apart.
    /// </summary>
    private void InitLinkedPens()
    {
        foreach (float within in new[] { SavedExactly, JigsawConfig.GetInstance().PieceCanLinkedDes })
        {
            foreach (var meta in _displayPen.Values.OrderBy(static meta => meta.ID).ToArray())
            {
                while (FindNodeAbleLink(meta, within) is { } found) ProcessMetaLink(meta, found, animated: false);
            }
        }
    }

    /// <summary>The player may have switched turning off in the middle of this game. Gives the pieces that lay turned.</summary>
    private HashSet<JigsawItemMeta> PutUpright()
    {
        HashSet<JigsawItemMeta> turned = [.. _displayPen.Values.Where(static meta => !meta.IsRight)];
        foreach (var group in _linkedPens.Values) group[0].SetRotate(JigsawItemMeta.DirectionState.Right);
        if (turned.Count > 0) InitLinkedPens();
        return turned;
    }

    /// <summary>What was put upright in its place is home, as after a turn by hand. So is what only waited to be enclosed: a picture that looks whole must be whole.</summary>
    private void FinishWhatLiesHome(HashSet<JigsawItemMeta> turned)
    {
        while (_displayPen.Values.FirstOrDefault(meta => CheckAbleFinish(meta) && (turned.Contains(meta) || FindEnclosed(meta).Count > 0)) is { } home)
        {
            foreach (var member in home.GetLinkedMetas()) member.SetLocationStatus(JigsawItemMeta.LocationState.PanelFinished);
        }
    }
}
