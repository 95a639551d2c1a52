using System.Globalization;

namespace QuietPieces.Story;

public sealed partial class SceneView
{
    /// <summary>So long a player doesn't wonder where the puzzle is.</summary>
    private const float SilentSeconds = 1;
    private const byte HalfSeen = 128;

    /// <summary>Further on it was a stroke: somebody tries to move the drawing, or to enlarge it.</summary>
    private const float Still = 50;
    private static readonly IconGroup[] AllControls = [IconGroup.TopSlider, IconGroup.Star, IconGroup.BackBtn];

    /// <summary>A bubble that can be paid was clicked. Its own click has been heard.</summary>
    public void OnItemClick(int itemIndex)
    {
        if (_isEnableClick)
        {
            _isEnableClick = false;
            FireEvent(SceneEvent.ItemClicked, itemIndex);
        }

        LogEvent(itemIndex, isClick: true);
        MainStoryLog.Log(string.Create(CultureInfo.InvariantCulture, $"Click index {itemIndex}"));
    }

    public void LogEvent(int index, bool isClick)
    {
        if (isClick) StoryLog.Report("story_scene_action_click", ActionFields(index));
    }

    /// <summary>From a bubble: its pieces begin to fly, or they have all arrived.</summary>
    public void AniBubbleStateChange(bool isHide, int index)
    {
        if (isHide) return;
        InteractionFadeAni(IndexToId(index));
        SetHighlightActive(false);
    }

    /// <summary>Leaves only this item's bubble.</summary>
    public void InteractionFadeAni(int id)
    {
        foreach (var (other, area) in _interactionAreas)
        {
            if (other != id && area.Owner.ActiveInScene) area.Owner.Active = false;
        }
    }

    public void SetHighlightActive(bool isActive)
    {
        foreach (var highlight in highlightArray.Values) highlight.Owner.Active = isActive;
    }

    /// <summary>A click on a broken thing is one on its bubble. Where two of them meet, the front one is meant.</summary>
    private void OnThingClick(Vector2 at)
    {
        if (Vector2.Distance(at, _pressedAt) > Still) return;
        _interactionAreas
            .Where(area => area.Value.Owner.ActiveInScene && Covers(highlightArray.GetValueOrDefault(area.Key), at))
            .OrderByDescending(area => GetItemOrder(area.Key).Order).Select(static area => area.Value).FirstOrDefault()?.Click();
    }

    /// <summary>A glow has the shape of its thing, without the holes in it.</summary>
    private static bool Covers(RawImage? glow, Vector2 at)
    {
        if (glow?.Texture is not { } shape || !Screen.ToLocal(glow.Transform, at, out var place)) return false;
        var rect = glow.Transform.Rect;
        if (!rect.Contains(place)) return false;
        var pixel = (place - rect.Min) / rect.Size * new Vector2(shape.Width - 1, shape.Height - 1);
        return shape.GetPixels(new RectInt((int)pixel.X, (int)pixel.Y, 1, 1))[0].A >= HalfSeen;
    }

    /// <summary>An item's own puzzle covers the scene, or has gone.</summary>
    public void OnRescueGame(bool isEnter, int index)
    {
        _isInResumeGame = isEnter;
        rest.Cover(isEnter);
        if (isEnter)
        {
            uiAniControl.HideViewIcon(AllControls);
            uiAniControl.SetViewIconActive(false, IconGroup.BackBtn);
            InteractionFadeAni(IndexToId(index));
            SetHighlightActive(false);
            return;
        }

        uiAniControl.SetViewIconActive(true, IconGroup.BackBtn);
        uiAniControl.ShowViewIcon(AllControls);
        OperationResetTime();
    }

    public void OnFixGameShow(int index) => SetSkeletonGraphicFreeze(true);

    public void OnFixGameClose(int index) => SetSkeletonGraphicFreeze(false);

    /// <summary>
    /// A paid item is repaired at once, or when its puzzle is finished. One that was finished before has nothing left to play.
    /// </summary>
    private void PassFixGate(int index, FixConditionHandler handler)
    {
        // Nothing else is begun meanwhile: a second repair would break off the first.
        InteractionFadeAni(IndexToId(index));
        SetHighlightActive(false);
        var action = _scene.Components[index];
        if (MainStoryRepository.ItemFixGame is not { } game || !action.HasRelatedPic || IsPictureFinished(game, action))
        {
            handler.FixGoOn?.Invoke();
            return;
        }

        if (_isLeft || Play()) return;
        // Its puzzle is still being cut. The player has clicked, and needn't click again.
        game.PreparePicture(index, static _ => { });
        Run(PlayWhenReady());
        After(SilentSeconds, () =>
        {
            if (!_isLeft && game.IsPreparing(index)) Data.TellNotReady();
        });

        bool Play()
        {
            if (!game.StartPicture(index, OnPictureFinished)) return false;
            OnRescueGame(true, index);
            SetSkeletonGraphicFreeze(true);
            return true;
        }

        IEnumerator<Wait?> PlayWhenReady()
        {
            yield return Wait.Until(() => this == null || (!game.IsPreparing(index) && Owner.ActiveInScene));
            if (!_isLeft && !Play()) PlayGuide();
        }

        void OnPictureFinished(bool finished)
        {
            if (this == null) return;
            if (finished) BringPictureHome(index, () => handler.FixGoOn?.Invoke());
            else PlayGuide();
            OnRescueGame(false, index);
            SetSkeletonGraphicFreeze(false);
        }
    }

    private static bool IsPictureFinished(ItemFixGame game, SceneActionData action)
    {
        game.GetPictureStatus(action, out bool finished, out _);
        return finished;
    }

    private (string, object?)[] ActionFields(int index) =>
    [
        ("story_current_scene", SceneId), ("story_current_scene_action", _scene.GetItemFullId(index)),
        ("story_star_price", _scene.GetItemStarCount(index)),
        ("story_star_num", StarDataControl.GetStarCount()), ("level_index", Data.MainStoryProvider.GetCurLeveIndex()),
    ];
}
