namespace QuietPieces.Game.Home;

/// <summary>Leads into the story, and shows the place that is under repair as it is now.</summary>
public sealed class TodayItem100PlaceViewHolder : TodayItem100NormalViewHolder
{
    private bool _listens;

    protected override void BgLoadingSucceed()
    {
        base.BgLoadingSucceed();
        ShowPlace();
        if (!_listens) QelEvent.Subscribe<BackToHomeSceneType>(MainStoryEventConst.ESceneClosed, OnSceneClosed);
        _listens = true;
    }

    protected override void OnDestroy()
    {
        if (_listens) QelEvent.UnSubscribe<BackToHomeSceneType>(MainStoryEventConst.ESceneClosed, OnSceneClosed);
        base.OnDestroy();
    }

    private void OnSceneClosed(BackToHomeSceneType type) => ShowPlace();

    private void ShowPlace()
    {
        var place = Owner.Find("Place")!;
        place.Active = false;
        if (DataManager.Instance.GetCurrentScene() is not { } scene || (scene.Id == DataManager.DefaultSceneID && scene.IsFresh())) return;
        place.Part<Image>().Color = CircleCover.Color;
        place.Part<GradientImage>("Fade").Color = CircleCover.Color;
        PlacePicture.Show(place.Part<CacheImage>("CacheImage"), scene, () => place.Active = true);
    }
}
