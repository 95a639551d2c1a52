/*
 * Shows controls for choosing something: art tags, cards that shrink under a touch, and the choice
 * of difficulty. Tags and Zoom each fill the stage they are given, using the helpers of PlayRoom.
 * DifficultyShow instead holds page classes that differ only in the prefab they load.
 */
namespace QuietPieces.Game.Workbench;

// Other ways to choose.
public sealed partial class PlayRoom
{
    private static void Tags(SceneObject stage)
    {
        MyArtTagVm[] tags =
        [
            new("In Progress", 102000, MyArtTagVm.TagEnum.InProgress), new("Completed", 102001, MyArtTagVm.TagEnum.Complete),
            new("My Photo", 102016, MyArtTagVm.TagEnum.MyPhoto),
        ];
        // Selected before Init takes the array, so the row of tags starts with a choice made.
        tags[0].OnTagSelected(true);
        Below(Add(PageMyArt.EvenTags, stage), 60).Part<MyArtTags02>().Init(tags);
    }

    private static void Zoom(SceneObject stage)
    {
        SceneObject Chip(string text, Color color, float x, Vector2 pivot)
        {
            var chip = stage.Child(text).Size(260, 260).At(Anchor.Top, x, -420).Shape(color, 40);
            chip.Child("Text").Stretch(Edges.All(20)).Text(text, Tokens.BodyText, Color.White).Fitted(lines: true);
            // Both chips get a pivot at their corner here. What makes them differ is IsUseOwnPivot
            // below: only the second shrinks towards that pivot, the first towards its middle.
            QelUtils.SetPivotAndPos(chip.Transform, pivot);
            return chip;
        }

        Line(stage, "Press and hold the large card: the others give way with it", 30);
        var middle = Chip("to its middle", Tokens.Teal, -160, Vector2.Zero);
        var corner = Chip("to its corner", Tokens.Coral, 160, Vector2.Zero);
        var card = stage.Child("Card").Size(620, 260).At(Anchor.Top, 0, -120).CardLook().With<TodayTouchZoom>();
        card.Child("Text").Stretch().Text("Press me", Tokens.RowText, weight: 800);
        // The touch is on the card alone; the chips are passed along to be scaled with it.
        card.Part<TodayTouchZoom>().Init(0.8f, 0.28f, clickAni: true, useOwnPivot: false,
        [
            new() { CurTransform = middle.Transform }, new() { CurTransform = corner.Transform, IsUseOwnPivot = true },
        ]);
    }

    /// <summary>The choice of pieces with the other looks. What is chosen here isn't remembered.</summary>
    private static class DifficultyShow
    {
        public sealed class Box : Show
        {
            protected override string GetPrefabPath() => SelectDifficultyTemplates.Box;
        }

        public sealed class Count : Show
        {
            protected override string GetPrefabPath() => SelectDifficultyTemplates.Count;
        }

        public sealed class Rotate : Show
        {
            protected override string GetPrefabPath() => SelectDifficultyTemplates.Rotate;
        }

        public sealed class RotateBible : Show
        {
            protected override string GetPrefabPath() => SelectDifficultyTemplates.RotateBible;
        }

        /// <summary>
        /// A further look needs only a subclass with its prefab path, and it inherits that the
        /// choice isn't kept.
        /// </summary>
        public abstract class Show : JigsawSelectDifficultyControl
        {
            protected override bool RemembersChoice => false;
        }
    }
}
