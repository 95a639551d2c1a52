namespace QuietPieces.Base.Downloads;

/// <summary>Holds what a feature plays, so that it can be asked for by number.</summary>
public sealed class AnimationObject : EngineObject
{
    public Clip[] clips = [];
}

/// <summary>The animator is a template's; its states come with the copy.</summary>
public sealed class AnimatorObject : EngineObject
{
    public StateAnimator? controller;
}

public sealed class EmptyRes : EngineObject;

public sealed class PrefabObject : EngineObject
{
    public SceneObject? prefab;
}

public sealed class SpriteObject : EngineObject
{
    public Sprite? sprite;
}

public sealed class SpriteAtlasObject : EngineObject
{
    public SpriteAtlas? spriteAtlas;
}

public enum VibrationType
{
    Light = 0,
    Medium = 1,
    Heavy = 2,
    Soft = 3,
    Rigid = 4,
}

/// <summary>One step of a pattern; the delay counts from the pattern's beginning.</summary>
public sealed class Vibration
{
    public float delay;
    public VibrationType vibrationType = VibrationType.Light;
}

public sealed class VibrationObject : EngineObject
{
    public string vibrationName = "Default";
    public List<Vibration> vibrations = [new()];
}
