using QuietPieces.Story.Spare;

namespace QuietPieces.Game.Workbench;

/// <summary>Masks that close around a thing: round or square, evenly or softly. Clicks reach only what lies in the hole.</summary>
public sealed class SpotlightRoom : Room
{
    public override string Name => "Guidance masks";

    public override RoomGroup Group => RoomGroup.Story;

    public override void Build(SceneObject page)
    {
        var round = Mask<CircleGuidanceController>(page, "Round");
        var square = Mask<RectGuidanceController>(page, "Square");
        for (int i = 0; i < 4; i++)
        {
            (bool isRound, bool isEven) = (i % 2 == 0, i < 2);
            string name = $"{(isRound ? "Round" : "Square")}, {(isEven ? "evenly" : "softly")}";
            SceneObject? target = null;
            target = page.Button(name, 420, 120, () =>
            {
                (round.Owner.Active, square.Owner.Active) = (isRound, !isRound);
                (isRound ? (GuidanceController)round : square).SetTarget(target!.Transform, isEven, 0.5f);
            }).At(Anchor.Center, i % 2 * 560 - 280, 220 - i / 2 * 440);
            target.SiblingIndex = 0;
        }
    }

    private static T Mask<T>(SceneObject page, string name) where T : GuidanceController, new()
    {
        var mask = page.Child(name).Stretch().With<GuidanceMask>(static m => (m.Color, m.Material) = (Tokens.Dim, new Material("Hole")));
        mask.With<GuidanceEventPenetrate>().With<T>();
        // A click beside the hole leads back to the buttons.
        MgrInput.Get(mask).onClick = _ => mask.Active = false;
        mask.Active = false;
        return mask.Get<T>()!;
    }
}
