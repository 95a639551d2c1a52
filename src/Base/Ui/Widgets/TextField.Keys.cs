using System.Globalization;

namespace QuietPieces.Base.Ui;

/// <summary>What the keys do. The caret moves by what a reader calls characters.</summary>
public sealed partial class TextField
{
    private (int From, int To) Marked => (Math.Min(_anchor, _caret), Math.Max(_anchor, _caret));

    /// <summary>What was typed behind a Tab is for the next field.</summary>
    private void Follow(int from)
    {
        for (int i = from; i < Input.Strokes.Count; i++)
        {
            if (!IsTyping)
            {
                _current?.Follow(i);
                return;
            }

            var stroke = Input.Strokes[i];
            if (stroke.Key is { } key) Press(key, stroke.With);
            else Insert(stroke.Text);
        }
    }

    private void Press(Key key, Modifiers with)
    {
        var (from, to) = Marked;
        bool marks = with.HasFlag(Modifiers.Shift), leaves = from < to && !marks;
        switch (key)
        {
            case Key.A when with.HasFlag(Modifiers.Command):
                _anchor = 0;
                MoveTo(_text.Length, marks: true);
                break;
            case Key.C or Key.X when with.HasFlag(Modifiers.Command) && from < to:
                Platform.Shell.CopyText(_text[from..to]);
                if (key == Key.X) Change(from, to - from, "");
                break;
            case Key.Backspace or Key.Delete when from < to: Change(from, to - from, ""); break;
            case Key.Escape: End(); break;
            case Key.Tab: Next()?.Begin(); break;
            case Key.Enter: Enter(); break;
            case Key.Backspace: Remove(Before(_caret), _caret); break;
            case Key.Delete: Remove(_caret, After(_caret)); break;
            case Key.Left: MoveTo(leaves ? from : Before(_caret), marks); break;
            case Key.Right: MoveTo(leaves ? to : After(_caret), marks); break;
            case Key.Home: MoveTo(InLine(0, float.MinValue), marks); break;
            case Key.End: MoveTo(InLine(0, float.MaxValue), marks); break;
            case Key.Up: MoveUp(1, marks); break;
            case Key.Down: MoveUp(-1, marks); break;
        }
    }

    private void Enter()
    {
        if (Lines)
        {
            Insert("\n");
            return;
        }

        End();
        Entered?.Invoke();
    }

    private void Remove(int from, int to)
    {
        if (from < to) Change(from, to - from, "");
    }

    private void MoveTo(int caret, bool marks = false)
    {
        _caret = caret;
        if (!marks) _anchor = caret;
        _column = null;
        Show();
    }

    private void MoveUp(int lines, bool marks)
    {
        float column = _column ?? Own.Text.CaretAt(CharacterOf(_caret)).X;
        MoveTo(InLine(lines, column), marks);
        _column = column;
    }

    /// <summary>So many lines above that of the caret. Past the first and the last one it goes to the ends of the text.</summary>
    private int InLine(int above, float column)
    {
        var here = Own.Text.CaretAt(CharacterOf(_caret));
        float middle = here.Center.Y + (above * here.Height);
        if (above > 0 && middle > Own.Text.CaretAt(0).Top) return 0;
        if (above < 0 && middle < Own.Text.CaretAt(CharacterOf(_text.Length)).Y) return _text.Length;
        return IndexOf(Own.Text.CharacterAt(new Vector2(column, middle)));
    }

    /// <summary>The one behind it on its page, and behind the last one the first.</summary>
    private TextField? Next()
    {
        var page = Owner;
        while (page.Parent is { } parent && page.Get<Raycaster>() is null) page = parent;
        var fields = new List<TextField>();
        page.GetInChildren(fields);
        fields.RemoveAll(static field => !field.Owner.ActiveInScene);
        return fields[(fields.IndexOf(this) + 1) % fields.Count];
    }

    private int Before(int index)
    {
        int before = 0;
        for (int at = 0; at < index; at += StringInfo.GetNextTextElementLength(_text, at)) before = at;
        return before;
    }

    private int After(int index) => index < _text.Length ? index + StringInfo.GetNextTextElementLength(_text, index) : index;

    /// <summary>The label counts characters as a reader does, the text in parts of them.</summary>
    private int CharacterOf(int index)
    {
        int character = 0;
        for (int at = 0; at < index; at += StringInfo.GetNextTextElementLength(_text, at)) character++;
        return character;
    }

    private int IndexOf(int character)
    {
        int at = 0;
        for (; character > 0 && at < _text.Length; character--) at += StringInfo.GetNextTextElementLength(_text, at);
        return at;
    }
}
