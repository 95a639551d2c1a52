namespace QuietPieces.Base.Ui;

/// <summary>
/// One choice out of a list that opens below it, or above where there is more room. Hundreds of options cost no more than ten. Built with
/// <see cref="DropDownLook.DropDown"/>.
/// </summary>
public sealed class DropDown : Component, IPointerClick, IBackPressed
{
    private IReadOnlyList<string> _options = [];
    private int _selected = -1;
    [Derived] private Label? _text;
    private DropDownList? _list;

    /// <summary>The player chose this one, also where it was chosen before.</summary>
    public event Action<int>? Chosen;

    public bool IsOpen => _list.Alive();

    /// <summary>A new list chooses its first option, without an event.</summary>
    public IReadOnlyList<string> Options
    {
        get => _options;
        set
        {
            Close();
            _options = value;
            Selected = 0;
        }
    }

    /// <summary>-1 for an empty list. Setting it raises no event.</summary>
    public int Selected
    {
        get => _selected;
        set
        {
            _selected = Math.Clamp(value, -1, _options.Count - 1);
            Text.Text = Label.Literal(SelectedText);
        }
    }

    public string SelectedText => _selected < 0 ? "" : _options[_selected];

    private Label Text => _text ??= Owner.Find("Text")!.Get<Label>()!;

    public void OnPointerClick(PointerEvent e)
    {
        if (IsOpen) Close();
        else Open();
    }

    public void Open()
    {
        if (IsOpen || _options.Count == 0) return;
        _list = DropDownLook.OpenList(this);
        MgrUI.instance.InterceptBackPress(this);
    }

    public void Close()
    {
        if (_list is null) return;
        // A page that goes takes the list along before it tells the drop-down.
        _list.Owner.Destroy();
        _list = null;
        MgrUI.instance.RemoveBackPress(this);
    }

    /// <summary>Escape closes the list and not the page.</summary>
    public bool OnBackPressed()
    {
        Close();
        return true;
    }

    public PageSourceType CurrentPage() => QelNavigationSingle.singleton().GetCurrentPageName();

    protected override void OnDisable() => Close();

    internal void Choose(int option)
    {
        Close();
        Selected = option;
        Chosen?.Invoke(option);
    }
}

/// <summary>The open list, and the page behind it, which closes it.</summary>
internal sealed class DropDownList : RecycleAdapter<ViewHolder>, IPointerClick
{
    public DropDown Of { get; set; } = null!;

    /// <summary>All rows are equal.</summary>
    public override object? Lengths => this;

    public void OnPointerClick(PointerEvent e) => Of.Close();

    public override ViewHolder OnCreateView(SceneObject parent, int viewType) => DropDownLook.Row(parent, this);

    public override void OnBindView(ViewHolder view, int position) => ((DropDownRow)view).Show(Of.Options[position], position == Of.Selected);

    public override int GetItemCount() => Of.Options.Count;
}

internal sealed class DropDownRow : ViewHolder, IPointerClick, IPointerEnter, IPointerExit
{
    public DropDownList List { get; set; } = null!;

    public override float GetSize(object? meta) => DropDownLook.RowHeight;

    public void OnPointerClick(PointerEvent e) => List.Of.Choose(Position);

    public void OnPointerEnter(PointerEvent e) => Owner.Get<Image>()!.Color = Tokens.Paper;

    public void OnPointerExit(PointerEvent e) => Owner.Get<Image>()!.Color = Tokens.Card;

    public void Show(string option, bool selected)
    {
        var text = Owner.Find("Text")!.Get<Label>()!;
        (text.Text, text.Color) = (Label.Literal(option), selected ? Tokens.Teal : Tokens.Ink);
        Owner.Get<Image>()!.Color = Tokens.Card;
    }
}
