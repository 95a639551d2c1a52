/*
 * Lets one pick a table, a key and a column, and shows or overrides the cell where they meet.
 * OnCreated loads the tables, wires the controls and ends with OnTableSelected, which fills the
 * columns and, through ClearSearch and ShowKeys, the keys. Choosing and searching lead to
 * ShowCell, which reads the value through DebugXMasterMock. Change passes the same choice to one
 * of two add methods. The table list and the chosen index are static and so outlast the page.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>Shows any cell of any table, and changes it: for this run, or for every start in a debug runtime.</summary>
public sealed partial class DebugMockUI : BaseUI
{
    private const string Settings = "config_game";
    private static List<ConfigContent>? _contents;
    private static int _currentIndex;
    private DropDown _config = null!;
    private DropDown _item = null!;
    private DropDown _value = null!;
    private TextField _content = null!;
    private TextField _itemInput = null!;

    static DebugMockUI() => Statics.OnReset(static () => (_contents, _currentIndex) = (null, 0));

    private ConfigContent Table => _contents![_currentIndex];

    public override UIType getUiType() => UIType.UITypePop;

    public override PageSourceType GetPageName() => PageSourceType.TestPanel;

    public override void OnCreated()
    {
        base.OnCreated();
        (_config, _item, _value, _content, _itemInput) =
            (Part<DropDown>("Config"), Part<DropDown>("Item"), Part<DropDown>("Value"), Part<TextField>("Content"), Part<TextField>("Item/ItemInput"));
        if (_contents is null)
        {
            // Runs once per loaded list. The titles of config_game are reversed in place below,
            // and doing so at each opening would turn them back.
            _contents = DebugXMasterMock.GetAllConfigValues();
            // Without a config_game table FindIndex gives -1, and Max makes it the first table.
            _currentIndex = Math.Max(0, _contents.FindIndex(static table => table.Name == Settings));
            // Of a setting one wants the value.
            if (Table.Name == Settings) Table.Titles.Reverse();
        }

        _config.Options = [.. _contents.Select(static table => table.Name)];
        _config.Chosen += OnTableSelected;
        _item.Chosen += _ => ShowChosenKey();
        _value.Chosen += _ => ShowCell();
        _itemInput.Changed += OnSearch;
        _itemInput.Entered += EndSearch;
        On("Item/ItemSearchBtn", ShowChosenKey);
        On("Item/ItemClearBtn", ClearSearch);
        On("Overrides/EffectiveOnRunning", () => Change(DebugXMasterMock.AddToMemoryCache, "Changed until the game begins anew"));
        On("Overrides/Serialize", () => Change(DebugXMasterMock.AddToLocalCache, "Changed, and kept"));
        On("Pages/Check", () => MgrUI.instance.Push<ConfigDetail>());
        On("Pages/Add", () => MgrUI.instance.Push<ConfigAddField>());
        On("Pages/ClearAll", ClearAll);
        On("CloseButton", () => MgrUI.instance.Pop(this, null));
        // Comes last, when the options and handlers are there. It brings back the table chosen
        // before the page was closed.
        OnTableSelected(_currentIndex);
    }

    protected override string GetPrefabPath() => Path;

    private static void ClearAll()
    {
        DebugXMasterMock.ClearAllCache();
        TablePages.Tell("No overrides from the next start on");
    }

    private void On(string path, Action clicked) => Part<MgrInput>(path).onClick = _ => clicked();

    private void OnTableSelected(int index)
    {
        // The index is set first, because Table reads it in the lines that follow.
        _currentIndex = _config.Selected = index;
        _value.Options = Table.Titles;
        // Also puts the new table's keys in the list and shows a cell of it.
        ClearSearch();
    }

    private void ShowKeys(List<string> keys)
    {
        _item.Options = keys;
        ShowCell();
    }

    /// <summary>Keys that begin with what was typed stand first.</summary>
    private void OnSearch(string typed)
    {
        // Typed text is ink; ShowChosenKey turns it coral once it is a key from the list.
        _itemInput.TextColor = Tokens.Ink;
        // The place of the match is the sort order: "ab" puts "abc" (0) before "xab" (1), and
        // equal places keep the table's order. Upper and lower case differ. An empty search
        // matches each key at 0 and so gives the whole list.
        ShowKeys([.. Table.Items.Select(key => (Key: key, At: key.IndexOf(typed, StringComparison.Ordinal))).Where(static k => k.At >= 0).OrderBy(static k => k.At).Select(static k => k.Key)]);
    }

    /// <summary>One key is left: no need to choose. It isn't filled in before, because a fast typist would type on behind it.</summary>
    private void EndSearch()
    {
        // With several hits, or none, the list opens instead.
        if (_item.Options.Count == 1) ShowChosenKey();
        else _item.Open();
    }

    private void ShowChosenKey()
    {
        _itemInput.Text = _item.SelectedText;
        _itemInput.TextColor = Tokens.Coral;
        ShowCell();
    }

    private void ClearSearch()
    {
        _itemInput.Text = "";
        ShowKeys(Table.Items);
    }

    private void ShowCell() => _content.Text = IsKey() ? DebugXMasterMock.GetConfigItemValue(Table.Name, _item.SelectedText, _value.SelectedText) : "";

    /// <summary>
    /// Without a valid key ShowCell leaves the cell empty and Change refuses to write.
    /// </summary>
    private bool IsKey() => _item.Selected >= 0 && Table.Items.Contains(_item.SelectedText);

    /// <summary>
    /// The add method decides how long the change lasts: AddToMemoryCache for this run,
    /// AddToLocalCache to keep it. Both get table, key, column and text in this order.
    /// </summary>
    private void Change(Action<string, string, string, string> add, string done)
    {
        if (!IsKey())
        {
            TablePages.Tell(QelLanguage.GetTextWithId(100001, "Not found"));
            return;
        }

        add(Table.Name, _item.SelectedText, _value.SelectedText, _content.Text);
        // Reads the cell back, so the field shows what a lookup now returns and not simply what
        // was typed.
        ShowCell();
        TablePages.Tell(done);
    }
}
