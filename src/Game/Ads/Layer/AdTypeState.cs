namespace QuietPieces.Game.Ads;

/// <summary>Where one type stands, for the room that shows the layer at work. Tiers are 0 where there are none.</summary>
public sealed record AdTypeState(
    string Finder, string Strategy, string Unit, int Tier, int Base, PriceRange? Price, float Floor,
    int Retries, bool Ready, int ShownToday, string LastRefusal);
