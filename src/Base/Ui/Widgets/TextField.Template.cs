namespace QuietPieces.Base.Ui;

public sealed partial class TextField
{
    private const float CaretWidth = 5;

    /// <summary>Shows the text so that the caret is inside the field.</summary>
    private void Show()
    {
        var own = Own;
        own.Text.Text = Label.Literal(_text);
        own.Text.Marked = _anchor == _caret ? default : (CharacterOf(Marked.From), CharacterOf(Marked.To));
        own.Invitation.Enabled = _text.Length == 0;
        var text = own.Text.Transform;
        Vector2 room = own.View.Rect.Size - new Vector2(CaretWidth, 0), at = text.AnchoredPosition;
        var caret = own.Text.CaretAt(CharacterOf(_caret));
        // The text hangs at the top left corner of its window, and so does the caret's place in it.
        Vector2 corner = new(text.Rect.X, text.Rect.Top), place = new(caret.X - corner.X, corner.Y - caret.Top);
        if (!IsTyping) at = Vector2.Zero;
        else if (Lines) at.Y = Within(at.Y, place.Y, caret.Height, room.Y, corner.Y - own.Text.CaretAt(CharacterOf(_text.Length)).Y);
        else at.X = -Within(-at.X, place.X, 0, room.X, own.Text.CaretAt(CharacterOf(_text.Length)).X - corner.X);
        text.AnchoredPosition = at;
        own.Caret.Transform.AnchoredPosition = new Vector2(place.X + at.X, at.Y - place.Y);
        own.Caret.Transform.SizeDelta = new Vector2(CaretWidth, caret.Height);
        _stoodStillSince = Clock.Real;
        if (IsTyping) Input.Caret = Screen.RectOf(own.Caret.Transform);
    }

    /// <summary>How far a text is moved out of its window: as little as shows the caret, and never so far that room is left behind its end.</summary>
    private static float Within(float moved, float caret, float length, float room, float end)
    {
        moved = MathF.Min(moved, MathF.Max(0, end - room));
        return MathF.Max(0, MathF.Min(caret, MathF.Max(moved, caret + length - room)));
    }

    /// <summary>The objects of the template that change while the player types.</summary>
    private sealed class Parts(SceneObject owner)
    {
        public Image Edge { get; } = owner.Get<Image>()!;

        public RectTransform View { get; } = owner.Find("View")!.Transform;

        public Label Text { get; } = owner.Find("View/Text")!.Get<Label>()!;

        public Label Invitation { get; } = owner.Find("View/Invitation")!.Get<Label>()!;

        public Image Caret { get; } = owner.Find("View/Caret")!.Get<Image>()!;
    }
}

public static class TypingLook
{
    private const float Corner = 28;
    private const float EdgeWidth = 4;

    /// <summary>Makes this object a field as large as it is. The invitation is read while it is empty.</summary>
    public static SceneObject TextField(this SceneObject o, string invitation, int longest = 200, bool lines = false, float size = Tokens.BodyText)
    {
        var view = o.BoxLook().Child("View").Stretch(lines ? Edges.All(Corner) : new Edges(Corner, 0, Corner, 0)).With<RectMask>();
        var align = lines ? Anchor.TopLeft : Anchor.Left;
        view.Child("Invitation").Stretch().Text(invitation, size, Tokens.Soft, align: align).Fitted(lines);
        view.Child("Text").Stretch().Text("", size, align: align).With<Label>(l => (l.Wrap, l.MarkColor) = (lines, Tokens.Teal.WithAlpha(0.25f)));
        view.Child("Caret").At(Anchor.TopLeft).Size(EdgeWidth, size).With<Image>(static i => (i.Color, i.RaycastTarget) = (Color.Clear, false));
        return o.With<TextField>(f => (f.Longest, f.Lines) = (longest, lines));
    }

    /// <summary>A card with a thin edge, which is this object's own picture.</summary>
    internal static SceneObject BoxLook(this SceneObject o)
    {
        o.Fill(Tokens.Line, Corner);
        o.Child("Face").Stretch(Edges.All(EdgeWidth)).Fill(Tokens.Card, Corner - EdgeWidth).Get<Image>()!.RaycastTarget = false;
        return o;
    }
}
