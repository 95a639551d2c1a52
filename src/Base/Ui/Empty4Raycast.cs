namespace QuietPieces.Base.Ui;

/// <summary>Draws nothing and catches touches.</summary>
public class Empty4Raycast : Graphic;
