namespace QuietPieces.Game.Puzzle;

// A group that lies in its place, upright and held by something, stays there for good.
public sealed partial class JigsawMetaMgr
{
    private float _lastPenFlyTime;

    public static bool EnablePartitionBorder() => QelXMaster.GameConfigBoolValue("jigsaw_partition_border_switch", true);

    public static bool EnableBorderAbsorb() => QelXMaster.GameConfigBoolValue("jigsaw_edge_adsorb", true);

    public bool CheckAbleFinish(JigsawItemMeta meta)
    {
        if (meta.LocationStatus != JigsawItemMeta.LocationState.PanelNotFinished) return false;
        var group = meta.Group;
        // One member is enough: the others keep the layout.
        if (!CloseFinishedPos(group[0]) || !group[0].IsRight) return false;
        if (QelXMaster.GameConfigBoolValue("jigsaw_piece_fixed_switch", false)) return true;
        bool partBorderHolds = EnablePartitionBorder() || EnableBorderAbsorb();
        foreach (var member in group)
        {
            if (member.IsBorder || (partBorderHolds && member.GetMetaType.HasFlag(MetaType.FragmentBorder))) return true;
            foreach (int id in PictureInfo.GetNearID(member.ID))
            {
                if (_finishedPens.ContainsKey(id)) return true;
            }
        }

        return false;
    }

    public static bool CloseFinishedPos(JigsawItemMeta meta) => Vector2.Distance(meta.PanelPos, meta.AimLocalPos) < JigsawConfig.GetInstance().PieceCanLinkedDes;

    public void ProcessMetaFinish(JigsawItemMeta source)
    {
        LastFinishID = source.ID;
        int remaining = CountUnfinished(_fragment);
        _lastPenFlyTime = JigsawPen.CalculateAnimationTime(source.PanelPos, source.AimLocalPos);
        var group = source.GetLinkedMetas();
        bool playTogether = group.Length < remaining || _fragment?.IsLast() == true;
        foreach (var member in group) member.SetLocationStatus(JigsawItemMeta.LocationState.PanelFinished);
        Later.After(_lastPenFlyTime, () =>
        {
            TryPlayBlendAnim(group, static meta => meta.Finished);
            PlayPenFinishAudio(source, playTogether);
        }, _panel.Owner);
        _positiveFeedBack.CheckFeedBack(_slide, this, group);
        OnLinkPoint(group.Length);
        FinishEnclosed(group);
    }

    /// <summary>
    /// A group that lies in its place, with nothing left to be joined to it, would wait for a touch that a whole picture doesn't ask for.
    /// </summary>
    private void FinishEnclosed(IEnumerable<JigsawItemMeta> finished)
    {
        foreach (int id in finished.SelectMany(meta => PictureInfo.GetNearID(meta.ID)).Distinct().ToArray())
        {
            if (!_displayPen.TryGetValue(id, out var loose) || IsHeld(loose) || _flyingHome.Exists(moves => moves.Contains(loose))) continue;
            if (IsEnclosed(loose) && CheckAbleFinish(loose)) ProcessMetaFinish(loose);
        }
    }

    /// <summary>All that it touches in its part is home.</summary>
    private bool IsEnclosed(JigsawItemMeta loose)
    {
        var group = loose.Group;
        return group.TrueForAll(member => PictureInfo.GetNearID(member.ID).All(id => _finishedPens.ContainsKey(id) || !member.Fragment.Contains(id) || group.Contains(_metas[id])));
    }

    public static void OnLinkPoint(int count)
    {
        if (count >= 2) QelAppLogUtil.LogAppAction("combined_pieces_correct", QelAppLogUtil.PLATFORM_ES, ["combined_num", count.ToString(System.Globalization.CultureInfo.InvariantCulture)]);
    }

    private int CountUnfinished(JigsawDifficultyFragment? part) => part?.GetMetaIDs().Count(id => !_finishedPens.ContainsKey(id)) ?? 0;
}
