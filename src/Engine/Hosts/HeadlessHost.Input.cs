namespace QuietPieces.Engine;

/// <summary>The player's hands.</summary>
public sealed partial class HeadlessHost
{
    private Hands? _hands;

    private Hands Player => _hands ??= new Hands(Step);

    /// <summary>"**/Name" is any depth, "A/B" from the roots. Inactive objects too.</summary>
    public SceneObject? Find(string path) => Hands.Find(path);

    /// <summary>A target is a path ("**/BtnStart"), an object, a component or a screen point.</summary>
    public void Click(object target) => Player.Click(target);

    public void Press(object target) => Player.Press(target);

    public void MoveTo(object target, float seconds = 0) => Player.MoveTo(target, seconds);

    public void MoveTo(float x, float y, float seconds = 0) => Player.MoveTo(x, y, seconds);

    public void Release() => Player.Release();

    public void Drag(object from, object to, float seconds) => Player.Drag(from, to, seconds);

    /// <summary>Positive notches turn away from the hand: towards the beginning of a list.</summary>
    public void Wheel(object target, float notches) => Player.Wheel(target, notches);

    public void Type(string text) => Player.Type(text);

    public void Paste(string text) => Player.Paste(text);

    public void Key(Key key, Modifiers with = Modifiers.None) => Player.Key(key, with);
}
