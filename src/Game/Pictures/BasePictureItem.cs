namespace QuietPieces.Game.Pictures;

/// <summary>A picture in a list.</summary>
public class BasePictureItem : Component;
