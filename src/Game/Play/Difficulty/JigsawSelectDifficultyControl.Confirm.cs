using System.Globalization;

namespace QuietPieces.Game.Play;

// From the choice to the puzzle.
public partial class JigsawSelectDifficultyControl
{
    private const float PauseAfterConfirm = 1;
    private bool _isOnItsWay;
    private bool _previousRotates;
    private int _previousCut;

    private void OnClickEnterGame()
    {
        if (!_ableClick) return;
        PlayClick();
        // The question has words of its own.
        MgrToast.Clear();
        if (ReselectMode() && Begun.IsLostWith(SelectedDifficulty)) PicturePopupUtils.AskRestart(_meta, GetPageName(), Enter);
        else Enter();
    }

    private void Enter()
    {
        if (!_ableClick) return;
        _ableClick = false;
        Later.After(PauseAfterConfirm, () => _ableClick = IsVisible, Owner);
        if (_meta.IsUserOwnPic && _source is not null) QelDataReportSave.pictureSourceFromPage = QelDataReportSave.PictureSource(_source.CurPageType);
        if (ReselectMode() || !_jigsawMeta.IsPreviousEmpty) (_previousDifficulty, _previousProgress) = (_jigsawMeta.PieceCount, _meta.GetProgress());
        var (difficulty, rotates) = (_jigsawMeta.Difficult, _jigsawMeta.RotateMode);
        (_isOnItsWay, _previousRotates, _previousCut) = (false, rotates, difficulty);
        _jigsawMeta.SetPictureDifficulty((int)SelectedDifficulty);
        _jigsawMeta.RotateMode = _isRotateOpen;
        if (!PictureItemActions.BeforePictureClick(_meta)) Go();
        if (_isOnItsWay || _jigsawMeta.IsPreviousEmpty) return;
        // The way ended early. The begun puzzle is found by these two.
        _jigsawMeta.SetPictureDifficulty(difficulty);
        _jigsawMeta.RotateMode = rotates;
    }

    private void Go()
    {
        PictureItemActions.EBeforePushToPaint.Subscribe(OnPushToPaint);
        if (_meta.IsPictureFinished)
        {
            // The usual way would show it.
            _jigsawMeta.ReportClick();
            PictureItemActions.Play(_jigsawMeta);
        }
        else
        {
            PictureItemActions.ShowNextPanel(_meta, _source, IsSmallIcon, null, _jigsawMeta);
        }

        // Where the way ended early, the next puzzle that opens must not lose its pieces.
        PictureItemActions.EBeforePushToPaint.UnSubscribe(OnPushToPaint);
        PictureItemActions.OnPictureClickEnd(_meta, _source);
    }

    private void OnPushToPaint(PictureMeta picture)
    {
        if (picture.GetID() != _meta.GetID()) return;
        PictureItemActions.EBeforePushToPaint.UnSubscribe(OnPushToPaint);
        _isOnItsWay = true;
        // Behind the next lines it counts as seen.
        if (!ReselectMode()) PaintLog.SetPicNewStatusWhenClick(_meta, _source);
        if (!ReselectMode() || _jigsawMeta.PieceCount != _previousDifficulty)
        {
            _view.pictureItem.RemoveListener();
            // The new game begins afresh. The choice is written again behind it.
            Begun.Delete();
            // What only waits in My Puzzles stays there, also when it can't be fetched now.
            if (_meta.PaintStatus >= PaintStatus.START)
            {
                if (_comesBack) DailyPuzzleModelControl.Instance.BeginAgain(_meta);
                // While the picture still counts as finished, it would be with the pieces that were just chosen.
                _jigsawMeta.ClearDifficult();
                MyArtManager.instance.DeleteMyArtModel(_meta, true);
            }

            _jigsawMeta.SaveMeta();
        }
        else if (_isRotateOpen && (!_previousRotates || _jigsawMeta.Difficult != _previousCut))
        {
            JigsawDataStorage.TurnTray(_jigsawMeta);
        }

        EventTracking();
        if (StoryModelControl.Instance.CheckIsStoryModelPicture(_meta.GetID())) StoryModelControl.Instance.OnStoryDateChanged();
    }

    private void EventTracking()
    {
        var fields = _jigsawMeta.GetPictureClickESEvents();
        if (ReselectMode())
        {
            fields["difficulty_variation"] = Math.Sign(_jigsawMeta.PieceCount - _previousDifficulty) switch { 0 => "same", < 0 => "easier", _ => "harder" };
            QelAppLogUtil.LogAppAction("jigsaw_reselect_difficulty_page_enter", QelAppLogUtil.PLATFORM_ES, fields);
            return;
        }

        QelAppLogUtil.LogAppAction("jigsaw_difficulty_start", QelAppLogUtil.PLATFORM_FLURRY, _jigsawMeta.GetFlurryEvents());
        fields["previous_pen_count"] = _previousDifficulty;
        fields["previous_painting_progress"] = _previousProgress.ToString(CultureInfo.InvariantCulture);
        QelAppLogUtil.LogAppAction("jigsaw_difficulty_start", QelAppLogUtil.PLATFORM_ES, fields);
        QelAppLogUtil.ABLogAppAction("jigsaw_difficulty_start", 1);
    }
}
