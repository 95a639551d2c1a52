namespace QuietPieces.Game.Puzzle;

public enum GroundStuff
{
    Wood,
    Cloth,
    Grid,
}

/// <summary>
/// A ground of the table. All that there are stand here: the build draws them, the players choose among them, and the settings count them from 1.
/// Saved choices are such numbers, so a new one comes last.
/// </summary>
/// <param name="Strength">How far the grain of the wood goes from its colour.</param>
public readonly record struct BoardGround(string Name, string Colour, GroundStuff Stuff, float Strength = 0)
{
    public static readonly BoardGround[] All =
    [
        new("imgLightWoodBg", "#D8BE97", GroundStuff.Wood, 0.045f),
        new("imgDarkWoodBg", "#5B4636", GroundStuff.Wood, 0.032f),
        new("imgClothBg", "#B9AE9B", GroundStuff.Cloth),
        new("imgBlurGridBg", "#D9E0DC", GroundStuff.Grid),
        new("imgDarkClothBg", "#3F4650", GroundStuff.Cloth),
        new("imgGreenClothBg", "#4F6F64", GroundStuff.Cloth),
    ];

    /// <summary>Only a darker board is to be seen on it.</summary>
    public bool IsLight => Color.Parse(Colour) is var c && c.R + c.G + c.B > 1.5f;
}
