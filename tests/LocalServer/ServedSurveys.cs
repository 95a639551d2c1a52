/*
 * Answers paths below /surveys/ with files from the assets folder, and understands no typed lines.
 */
namespace QuietPieces.Serving;

/// <summary>The surveys that ship, with the small pictures that they show.</summary>
public sealed class ServedSurveys(string assets) : IServed
{
    private const string Below = "/surveys/";

    public Answer? Answer(Asked asked)
    {
        if (!asked.Path.StartsWith(Below, StringComparison.Ordinal)) return null;
        // Only the last part of the path counts: /surveys/a/b.json reads surveys/b.json, and other
        // endings are looked for in content/pic.
        string name = Path.GetFileName(asked.Path),
            file = Path.Combine(assets, name.EndsWith(".json", StringComparison.Ordinal) ? "surveys" : "content/pic", name);
        return File.Exists(file) ? new Answer(File.ReadAllBytes(file)) : Serving.Answer.NotFound;
    }

    public string? Take(string line) => null;
}
