namespace QuietPieces.Engine.Tests;

/// <summary>The fonts that ship, straight from their sources.</summary>
internal static class TestFonts
{
    public static Font Load(string name)
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(at.FullName, "content", "fonts"))) at = at.Parent ?? throw new DirectoryNotFoundException("content/fonts");
        return Font.Read(File.ReadAllBytes(Path.Combine(at.FullName, "content", "fonts", name)), name)!;
    }
}
