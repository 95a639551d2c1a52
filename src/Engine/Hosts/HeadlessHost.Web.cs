namespace QuietPieces.Engine;

public sealed partial class HeadlessHost
{
    /// <summary>Addresses that answer on the game's clock. All others are really asked.</summary>
    public Dictionary<string, WebAnswer> Web { get; } = [];

    /// <summary>What has been asked for, in order.</summary>
    public List<string> Asked { get; } = [];

    private WebAnswer? AnswerFor(string url)
    {
        Asked.Add(url);
        return Web.GetValueOrDefault(url);
    }
}
