/*
 * Edits one value as text and converts it to the wanted type. Build makes the row, one of the Show
 * overloads picks the type, and from the first frame each change of the text goes through Take. A
 * successful conversion replaces the value and raises ValueChanged.
 */
using System.Globalization;
using System.Reflection;

namespace QuietPieces.Game.Workbench;

/// <summary>A row that edits one value: that of a field, or any of its kind.</summary>
public sealed class DebugEventUiPrimitiveFieldController : Component
{
    [Setting] public Label name = null!;
    [Setting] public TextField inputField = null!;
    private FieldInfo? _field;
    private Type _type = typeof(string);
    private object? _value;
    /// <summary>
    /// Decides which type Take converts to: _type when true, the type of _field when false. Show
    /// sets it together with its source, so the last Show wins.
    /// </summary>
    private bool _isPrimitive;

    /// <summary>After each text that converts.</summary>
    public event Action<object?>? ValueChanged;

    public static DebugEventUiPrimitiveFieldController Build(SceneObject row)
    {
        row.Child("Name").Stretch(new Edges(0, 0, row.Transform.Rect.Width / 2, 0)).Text("", Tokens.BodyText, align: Anchor.Left).Fitted().With(out Label label);
        row.Child("Value").Size(row.Transform.Rect.Width / 2, row.Transform.Rect.Height).At(Anchor.Right).TextField("").With(out TextField field);
        return row.With<DebugEventUiPrimitiveFieldController>(r => (r.name, r.inputField) = (label, field)).Get<DebugEventUiPrimitiveFieldController>()!;
    }

    public void Show(FieldInfo field)
    {
        (_field, _isPrimitive) = (field, false);
        name.Text = field.Name;
    }

    public void Show(Type type)
    {
        (_type, _isPrimitive) = (type, true);
        name.Text = type.Name;
    }

    /// <summary>
    /// Null until a text has converted, and after that the last one that did.
    /// </summary>
    public object? GetValue() => _value;

    protected override void OnFirstFrame() => inputField.Changed += Take;

    private void Take(string text)
    {
        try
        {
            // With an int, "12" is stored and announced, while "12a" throws and leaves 12 in
            // place. The invariant culture reads "1.5" alike on machines with other decimal signs.
            _value = Convert.ChangeType(text, _isPrimitive ? _type : _field!.FieldType, CultureInfo.InvariantCulture);
            ValueChanged?.Invoke(_value);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            // A number that is being typed isn't finished yet.
        }
    }
}
