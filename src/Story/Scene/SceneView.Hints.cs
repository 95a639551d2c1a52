namespace QuietPieces.Story;

public sealed partial class SceneView
{
    private const int FirstItem = 1;
    private const float FingerSeconds = 2.2f;
    private bool _isEnableClick;
    private bool _isAniing;
    private bool _isInResumeGame;
    private bool _isGuideReduceTime;
    private float _noOperateTime;
    private float _guideTargetTime = 15;

    /// <summary>Shows what can be repaired next.</summary>
    public void PlayGuide()
    {
        if (!_scene.Finished()) PlayGuide(_scene.GetUnFinishIndex());
    }

    public void PlayGuide(int index)
    {
        Later.After(0.1f, () =>
        {
            if (this == null || _isLeft || Data.Resource is null) return;
            ShowClickHints(index);
            FireEvent(SceneEvent.GuideStart, index);
        });
        SetSkeletonGraphicFreeze(false);
    }

    public void ShowClickHints(int startIndex)
    {
        bool isFresh = startIndex == 0 && SceneId == DataManager.DefaultSceneID;
        int count = isFresh ? 1 : SceneData.OfferedAtOnce;
        foreach (var action in _scene.GetPlayableSceneActions(count))
        {
            Data.PreparePicture(action.Order);
            CreateInteractionArea(action.Order, isFresh, isUnlocked: false, action);
            action.Displayed();
            _isEnableClick = true;
        }

        foreach (int id in _interactionAreas.Keys.ToArray())
        {
            if (!_scene.CheckIndexFinish(IdToIndex(id))) continue;
            _interactionAreas[id].Owner.Active = false;
            _interactionAreas[id].Owner.Destroy();
            _interactionAreas.Remove(id);
        }
    }

    /// <summary>Another page lay over the scene, and a puzzle may have been finished there.</summary>
    public void OnSeenAgain()
    {
        // What it says is missing may have been earned.
        if (MainStoryPopups.Get<LockGuidePopup>() is { Owner.Active: true }) MainStoryPopups.Hide<LockGuidePopup>();
        // Its end went with the page, and the hand would point for ever.
        OperationResetTime();
        starView.SetStarCount(StarDataControl.GetStarCount());
        foreach (var (id, area) in _interactionAreas) area.RefreshPrice(highlightArray.GetValueOrDefault(id));
    }

    public void CreateInteractionArea(int index2, bool isFresh, bool isUnlocked, SceneActionData component)
    {
        int id = IndexToId(index2);
        var highlight = highlightArray.GetValueOrDefault(id);
        if (!_interactionAreas.TryGetValue(id, out var area))
        {
            _interactionAreas[id] = area = CanvasController.InstantiateGameObject(interactionArea.Owner,
                interactionArea.Owner.Parent)!.Get<InteractionArea>()!;
        }

        int stars = StarDataControl.GetStarCount();
        var config = new InteractionConfig
        {
            GuideHand = isFresh,
            FlashImage = stars >= component.StarCount && highlight is not null,
            BubbleGrayMode = stars < component.StarCount,
        };
        var click = new ClickConditionHandler();
        click.ClickWaitProxy = i =>
        {
            OnItemClick(i);
            click.ClickGoOn?.Invoke();
        };
        var fix = new FixConditionHandler();
        fix.FixWaitProxy = i => PassFixGate(i, fix);
        var position = pointPosMap.GetValueOrDefault(LayerName(MainStoryResource.PrefixPoint,
            id)) - interactionArea.Transform.Rect.Size / 2;
        TryHideGuideFinger();
        (_noOperateTime, _isAniing) = (0, false);
        area.SetInfo(index2, config, _sceneImage.Transform, BeforeItem(index2)?.Transform, highlight, position, OnBubbleClicked, click,
            fix);
        area.JoinFamily(_interactionAreas);
    }

    /// <summary>Paying and repairing stops the count of idle seconds until the thing is whole; a look at the price doesn't.</summary>
    public void OnBubbleClicked(int index, int type)
    {
        if (type is InteractionBubble.Repairs or InteractionBubble.Pays) _isAniing = true;
        OperationResetTime();
    }

    public void OperationResetTime()
    {
        _noOperateTime = 0;
        TryHideGuideFinger();
    }

    public void SetAniState(bool isAniing) => _isAniing = isAniing;

    protected override void OnFrame()
    {
        if (!_isGuideReduceTime || _isInResumeGame || _isAniing || rest.IsResting) return;
        _noOperateTime += Clock.Delta;
        if (_noOperateTime >= _guideTargetTime) TryShowGuide();
    }

    /// <summary>A hand for a player who seems to look for the way.</summary>
    private void TryShowGuide()
    {
        (_isGuideReduceTime, _noOperateTime) = (false, 0);
        if (AreaToReturnTo() is { } area && area.Owner.ActiveInScene) area.ShowGuideFinger(FingerSeconds, GuidePosEnd);
        else _isGuideReduceTime = true;
    }

    private void GuidePosEnd() => _isGuideReduceTime = true;

    private void TryHideGuideFinger()
    {
        _isGuideReduceTime = true;
        AreaToReturnTo()?.HideGuideFinger();
    }

    /// <summary>Null for the story's very first thing, which has a hand of its own.</summary>
    private InteractionArea? AreaToReturnTo() =>
        _scene.GetGuideReturnSceneAction() is { } action && !(action.PsdId == FirstItem && SceneId == DataManager.DefaultSceneID)
            ? _interactionAreas.GetValueOrDefault(action.PsdId) : null;
}
