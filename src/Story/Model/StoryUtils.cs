namespace QuietPieces.Story;

/// <summary>Small steps that several places of the story share.</summary>
public static class StoryUtils
{
    private const float SamePivot = 1e-10f;

    public static T AddComponent<T>(SceneObject obj) where T : Component, new() => obj.Get<T>() ?? obj.Add<T>();

    /// <summary>The rectangle stays where it is.</summary>
    public static void SetPivotAndPos(RectTransform? transform, Vector2 targetPivot)
    {
        if (transform == null || Vector2.DistanceSquared(transform!.Pivot, targetPivot) < SamePivot) return;
        var moved = (targetPivot - transform.Pivot) * transform.Rect.Size;
        transform.Pivot = targetPivot;
        transform.AnchoredPosition += moved;
    }

    public static Rect GetScreenRect(RectTransform r) => Screen.RectOf(r);

    public static Vector2 GetRectCenterScreenPos(RectTransform rect) => GetScreenRect(rect).Center;

    public static void ChangeTextureByFade(Image image, Texture? oldTexture, Texture? newTexture, float duration, Action? complete) =>
        Change(image, oldTexture, newTexture, 0, duration, complete);

    /// <summary>On a raw image the change runs from the new texture to the old one.</summary>
    public static void ChangeTextureByFade(RawImage rawImage, Texture? oldTexture, Texture? newTexture, float duration, Action? complete) =>
        Change(rawImage, oldTexture, newTexture, 1, duration, complete);

    public static void ChangeTextureByBlend(RawImage rawImage, Texture? oldTexture, Texture? newTexture, float duration, Action? complete)
    {
        rawImage.Texture = oldTexture;
        Change(rawImage, oldTexture, newTexture, 0, duration, complete);
    }

    public static long GetCurrentTimeStamp() => new DateTimeOffset(Clock.UtcNow).ToUnixTimeMilliseconds();

    /// <summary>Everything on the scene page is made by the game's own hand.</summary>
    public static SceneObject? Instantiate(SceneObject? template, SceneObject? parent) =>
        MainStoryRepository.SceneBinder.InstantiateItem(template, parent);

    private static void Change(Graphic graphic, Texture? oldTexture, Texture? newTexture, float from, float duration, Action? complete)
    {
        const string share = "_NewTextureAlpha";
        var material = new Material("TwoTextures");
        if (oldTexture != null) material.Set("_OldTex", oldTexture!);
        if (newTexture != null) material.Set("_NewTex", newTexture!);
        // The first drawing may come before the first step.
        material.Set(share, from);
        graphic.Material = material;
        var tween = Tween.To(() => from, value => material.Set(share, value), 1 - from, duration).Ease(Ease.Linear).BindTo(graphic.Owner);
        if (complete is not null) tween.OnComplete(complete);
    }

    /// <summary>The one object of a manager. A second one can't be made.</summary>
    public abstract class Singleton<T> where T : Singleton<T>, new()
    {
        private static readonly object Lock = new();
        private static T? _instance;

        static Singleton() => Statics.OnReset(static () => _instance = null);

        protected Singleton()
        {
            if (_instance is not null) throw new InvalidOperationException($"This {typeof(T).FullName} Singleton is not null !");
        }

        public static T Instance
        {
            get
            {
                // Another thread waits until it is whole.
                lock (Lock)
                {
                    if (_instance is not null) return _instance;
                    _instance = new T();
                    _instance.OnCreate();
                    return _instance;
                }
            }
        }

        protected virtual void OnCreate() { }
    }
}
