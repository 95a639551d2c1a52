namespace QuietPieces.Game.Puzzle;

// A saved game comes back piece by piece; what can't be read of one piece costs only that piece its place.
public sealed partial class JigsawMetaMgr
{
    private void InitMetas()
    {
        bool rotateMode = _jigsawPictureMeta.RotateMode;
        int[] order = _storage?.GetPenOrder() ?? JigsawUtility.GenSortedPenOrder(Difficulty);
        for (int id = 0; id < _slideCount; id++)
        {
            var meta = new JigsawItemMeta(id, this, order[id], rotateMode);
            if (_storage is null or { IsEmpty: true }) SetStartState(meta);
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

    /// <summary>Groups aren't saved: pieces that lie where they belong to each other are joined again, and set exactly.</summary>
    private void InitLinkedPens()
    {
        foreach (var meta in _displayPen.Values.OrderBy(static meta => meta.ID).ToArray())
        {
            if (FindNodeAbleLink(meta) is { } found) ProcessMetaLink(meta, found, animated: false);
        }
    }

    /// <summary>The player may have switched turning off in the middle of this game.</summary>
    private void PutUpright()
    {
        if (_displayPen.Values.All(static meta => meta.IsRight)) return;
        foreach (var group in _linkedPens.Values) group[0].SetRotate(JigsawItemMeta.DirectionState.Right);
        InitLinkedPens();
    }

    /// <summary>What was put upright in its place, or lies beside what a hint still brought home at the end.</summary>
    private void FinishWhatLiesHome()
    {
        while (_displayPen.Values.FirstOrDefault(CheckAbleFinish) is { } home)
        {
            foreach (var member in home.GetLinkedMetas()) member.SetLocationStatus(JigsawItemMeta.LocationState.PanelFinished);
        }
    }
}
