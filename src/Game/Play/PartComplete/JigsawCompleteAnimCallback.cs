namespace QuietPieces.Game.Play;

/// <summary>Lies on the card for half of a puzzle, and knows who waits for its end.</summary>
public sealed class JigsawCompleteAnimCallback : Component
{
    private Action? _complete;

    public void SetParam(JigsawHalfCompleteEffectAlert.ParamModel model) => _complete = model.Action;

    /// <summary>Once.</summary>
    public void Complete()
    {
        var complete = _complete;
        _complete = null;
        complete?.Invoke();
    }
}
