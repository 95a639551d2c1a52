namespace QuietPieces.Base.Ui;

/// <summary>A text with none to three dots behind it, in turn, while something loads.</summary>
public sealed class LoadingText : Component
{
    /// <summary>Frames from one step to the next.</summary>
    [Setting] public int Speed = 30;
    [Setting] public int PointCount = 3;
    [Setting] public Label? text;
    private string textString = "";
    private bool _startLoading;
    private int _count;
    private int _loadingPoint;

    public LoadingText TextString(string textString)
    {
        this.textString = textString;
        return this;
    }

    public void StartLoading() => (_count, _startLoading) = (0, true);

    /// <summary>The last text stays.</summary>
    public void StopLoading() => _startLoading = false;

    protected override void OnFrame()
    {
        if (!_startLoading || text == null || ++_count <= Speed) return;
        _count = 0;
        if (_loadingPoint > PointCount) _loadingPoint = 0;
        text.Text = textString + new string('.', _loadingPoint++);
    }
}
