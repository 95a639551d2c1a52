namespace QuietPieces.Game.Pictures;

/// <summary>What is remembered of it. Every change is saved at once.</summary>
public sealed partial class PictureMeta
{
    /// <summary>A favourite.</summary>
    public bool TodayLike
    {
        get => _pictureUserMeta.TodayLike;
        set => Change(TodayLike, value, static (row, v) => row.TodayLike = v);
    }

    public bool IsUserOwnPic
    {
        get => _pictureUserMeta.UserOwnPic;
        set => Change(IsUserOwnPic, value, static (row, v) => row.UserOwnPic = v);
    }

    /// <summary>Hints that belong to this picture.</summary>
    public int PropCount
    {
        get => _pictureUserMeta.PropCount;
        set => Change(PropCount, value, static (row, v) => row.PropCount = v);
    }

    /// <summary>Found out when it is first asked for.</summary>
    public PreDownloadStatus PreDownloadStatus
    {
        get
        {
            if (_pictureUserMeta.PreloadStatus == (int)PreDownloadStatus.Unknown)
            {
                bool there = PaintUtils.FileInStreamAssets(this) || _paintStatus >= PaintStatus.START;
                _pictureUserMeta.PreloadStatus = (int)(there ? PreDownloadStatus.Completed : PreDownloadStatus.NoStart);
                Save();
            }

            return (PreDownloadStatus)_pictureUserMeta.PreloadStatus;
        }
    }

    public void SetPreDownloadStatus(PreDownloadStatus status)
    {
        _pictureUserMeta.PreloadStatus = (int)status;
        Save();
        OnDataChanged(DataChangeEnum.PreDownloadStatusChange);
    }

    public long GetModifyTime() => _pictureUserMeta.ModifyTime;

    public bool IsPaintFlagActive(PaintFlag flags) => ((PaintFlag)_pictureUserMeta.PaintFlag & flags) == flags;

    public void SetPaintFlag(PaintFlag flags, bool active)
    {
        if (IsPaintFlagActive(flags) == active) return;
        var present = (PaintFlag)_pictureUserMeta.PaintFlag;
        _pictureUserMeta.PaintFlag = (int)(active ? present | flags : present & ~flags);
        Save();
    }

    public int GetProgress() => _pictureUserMeta.Progress;

    public void SetProgress(int percent) => Change(GetProgress(), percent, static (row, v) => row.Progress = v);

    public SyncStatus GetSyncStatus() => (SyncStatus)_pictureUserMeta.SyncStatus;

    public void SetSyncStatus(SyncStatus status) => Change(GetSyncStatus(), status, static (row, v) => row.SyncStatus = (int)v);

    /// <summary>Adds a visit to the sum of all.</summary>
    public void SetPictureTotalDuration(int seconds)
    {
        _pictureUserMeta.PictureTotalDuration += seconds;
        Save();
    }

    public int GetThumbsUpStatus() => _pictureUserMeta.ThumbsUpStatus;

    public void SetThumbsUpStatus(int status)
    {
        _pictureUserMeta.ThumbsUpStatus = status != 0 ? 1 : 0;
        Save();
    }

    public int GetThumbsUpCount() => _pictureUserMeta.ThumbsUpCount;

    /// <summary>Never fewer than before.</summary>
    public void SetThumbsUpCount(int count)
    {
        _pictureUserMeta.ThumbsUpCount = Math.Max(_pictureUserMeta.ThumbsUpCount, count);
        Save();
    }

    public int GetThumbsUpShowCount() =>
        QelXMaster.GameConfigIntArrayValue("thumbup_count_parameter", [1, 0]) is [int factor, int offset] ? factor * GetThumbsUpCount() + offset : GetThumbsUpCount();

    public string GetPenOrderMethod() => _pictureUserMeta.PenOrderMethod;

    public void SetPenOrderMethod(string method)
    {
        _pictureUserMeta.PenOrderMethod = method;
        Save();
    }

    public bool IsWatermarkRemoved() => _pictureUserMeta.WatermarkRemoved > 0;

    public void SetPicturePopupWatermarkRemoved(bool removed)
    {
        _pictureUserMeta.WatermarkRemoved = removed ? 1 : 0;
        Save();
        OnDataChanged(DataChangeEnum.RemoveWatermark);
    }

    /// <summary>Once for each picture, where hints belong to pictures.</summary>
    public void InitPropCountPerPicture()
    {
        if (PropCountUpdaterManager.FixedPropType != FixedPropType.Obvious || _pictureUserMeta.HasSendInitialPropCount) return;
        PropCount = QelXMaster.GameConfigIntValue("zun_tools_sendhints_perpic_number");
        _pictureUserMeta.HasSendInitialPropCount = true;
    }

    public void ResetSelfPropCount()
    {
        _pictureUserMeta.HasSendInitialPropCount = false;
        InitPropCountPerPicture();
    }

    public int GetJigsawHighestFinishedDifficult() => _pictureUserMeta.HighestFinishedDifficult;

    public void SaveJigsawHighestFinishedDifficult(int difficulty)
    {
        _pictureUserMeta.HighestFinishedDifficult = difficulty;
        Save();
    }

    /// <summary>The folder of the first choice stays.</summary>
    public void SaveIdentifier(string folder)
    {
        if (_pictureUserMeta.PicDir.Length > 0) return;
        _pictureUserMeta.PicDir = folder;
        ForgetAddresses();
        Save();
    }

    private void Change<T>(T present, T value, Action<PictureUserMeta, T> set)
    {
        if (EqualityComparer<T>.Default.Equals(present, value)) return;
        set(_pictureUserMeta, value);
        Save();
    }
}
