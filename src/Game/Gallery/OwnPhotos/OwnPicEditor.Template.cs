namespace QuietPieces.Game.Gallery;

public sealed partial class OwnPicEditor
{
    private const string PagePath = "Prefab/UserOwnPic/EditOwnPicPanel";
    private const string LoadingPieces = "ResArt/Image/Loading/LoadingPage3/aniLogoLoading_0";
    private const float TopHeight = 232;

    /// <summary>Farther than any window goes beyond the page.</summary>
    private const float Beyond = 8000;
    private static readonly Color Ground = Color.Parse("#281E14"), Veil = Ground.WithAlpha(0.66f), Grid = Color.White.WithAlpha(0.35f);

    [Asset(PagePath)]
    private static SceneObject Template()
    {
        // The photo goes on beyond the page, as far as the window does.
        var root = new SceneObject("EditOwnPicPanel").Stretch().With<Canvas>(static c => c.Bleeds = true).With<Raycaster>();
        root.Child("Ground").Stretch().With<Image>(static i => (i.Color, i.Bleeds) = (Ground, true));
        float side = _Global.CanvasWidth;
        var touch = root.Child("TouchPanel").Stretch().With<Empty4Raycast>(static e => e.Bleeds = true).With<OwnPicTouchPanel>();
        Square(touch.Child("OwnImage"), side).With<RawImage>(static i => (i.Color, i.RaycastTarget) = (Color.Clear, false));

        var edit = root.Child("EditPanel").Stretch();
        var top = edit.Child("Top").Wide(0, TopHeight);
        top.Child("Veil").Stretch(new Edges(-Beyond, 0, -Beyond, -Beyond)).Shape(Veil);
        top.Child("Cancel").RoundButton("ResArt/Image/Icons/x").At(Anchor.Left, Tokens.PageMargin);
        top.Child("Title").Size(side - 400, TopHeight)
            .Text(QelLanguage.GetTextWithId(5002203, "Drag to move, scroll to zoom"), Tokens.RowText, Color.White, 800).Fitted();
        Frame(Square(edit.Child("EditView"), side), side);
        var low = edit.Child("Bottom").Stretch(new Edges(0, 0, 0, TopHeight + side));
        low.Child("Veil").Stretch(new Edges(-Beyond, -Beyond, -Beyond, 0)).Shape(Veil);
        Buttons(low.Child("Buttons").Size(side, Tokens.MainButtonHeight), side);
        return root;
    }

    /// <summary>Photo and frame hang alike, so that their places can be compared.</summary>
    private static SceneObject Square(SceneObject o, float side)
    {
        o.Size(side, side).At(Anchor.Top);
        (o.Transform.Pivot, o.Transform.AnchoredPosition) = (new Vector2(0.5f), new Vector2(0, -TopHeight - side / 2));
        return o;
    }

    private static void Frame(SceneObject view, float side)
    {
        const float line = 2, thick = 14, arm = 116;
        view.Child("VeilLeft").Size(Beyond, side).At(Anchor.Left, -Beyond).Shape(Veil);
        view.Child("VeilRight").Size(Beyond, side).At(Anchor.Right, Beyond).Shape(Veil);
        foreach (float third in new[] { -side / 6, side / 6 })
        {
            view.Child("Across").Size(side, line).At(Anchor.Center, 0, third).Shape(Grid);
            view.Child("Down").Size(line, side).At(Anchor.Center, third).Shape(Grid);
        }

        foreach (var end in new[] { Anchor.Top, Anchor.Bottom }) view.Child("Edge").Size(side, line).At(end).Shape(Color.White);
        foreach (var corner in new[] { Anchor.TopLeft, Anchor.TopRight, Anchor.BottomLeft, Anchor.BottomRight })
        {
            view.Child("Corner").Size(arm, thick).At(corner).Shape(Color.White, thick / 2);
            view.Child("Corner").Size(thick, arm).At(corner).Shape(Color.White, thick / 2);
        }

        var waiting = view.Child("Waiting").Size(220, 220).Shape(Tokens.Card, 110).Shadow();
        waiting.Child("Icon").Size(110, 110).With<Image>(static i => (i.Color, i.RaycastTarget) = (Tokens.Teal, false))
            .With<FrameAnimation>(static f => (f.firstFrameAddress, f.loop, f.maxFrame) = (LoadingPieces, true, 60));
    }

    private static void Buttons(SceneObject row, float side)
    {
        const float step = Tokens.RoundButton + 32, widest = 640;
        float left = Tokens.PageMargin;
        foreach (var (name, icon) in new[] { ("LeftRotate", "turnLeft"), ("RightRotate", "turnRight"), ("Reset", "arrowsOut") })
        {
            row.Child(name).RoundButton("ResArt/Image/Icons/" + icon).At(Anchor.Left, left);
            left += step;
        }

        row.Child("Select").MainButton(QelLanguage.GetTextWithId(5002204, "Select"), MathF.Min(widest, side - left - Tokens.PageMargin))
            .At(Anchor.Right, -Tokens.PageMargin);
        row.Child("RayCastMaskPanel").Stretch().With<Empty4Raycast>().Active = false;
    }
}
