/*
 * Takes whole table rows as comma-separated lines and stores them through
 * DebugXMasterMock.AddToLocalCache. ConfigAddField does no more than call Begin with the way to
 * close the page. Begin has to come first: it loads the static list that Table reads and wires the
 * controls. From there Select switches the table, Check judges the lines and sets _isCheck, and
 * AddAll writes only while that flag is set. Typing in a line or choosing another table clears it.
 */
namespace QuietPieces.Game.Workbench;

/// <summary>Adds whole rows. All of it is done by the view of its template.</summary>
public sealed class ConfigAddField : BaseUI
{
    public override UIType getUiType() => UIType.UITypePop;

    public override PageSourceType GetPageName() => PageSourceType.ConfigAddField;

    public override void OnCreated()
    {
        base.OnCreated();
        Part<ConfigAddFieldView>().Begin(() => MgrUI.instance.Pop(this, null));
    }

    protected override string GetPrefabPath() => ConfigAddFieldView.Path;
}

/// <summary>
/// Rows as lines, with a comma behind each cell. Settings that the game asked for and didn't find stand there already, and lack only their value.
/// </summary>
public sealed partial class ConfigAddFieldView : Component
{
    private const string Settings = "config_game";
    private const string NoValue = "'value'";
    /// <summary>
    /// Static, so the loaded tables and the chosen one outlast a closed page, until Statics resets
    /// them.
    /// </summary>
    private static List<ConfigContent>? _contents;
    private static int _currentIndex;
    private readonly List<TextField> _loseItems = [];
    private readonly List<TextField> _manualItems = [];
    /// <summary>
    /// The line in which typing ended last. It can be one of the missing settings too, because
    /// AddLine serves both lists.
    /// </summary>
    private TextField? _selectItem;
    private bool _isCheck;

    [Setting] public MgrInput closeButton = null!;
    [Setting] public DropDown config = null!;
    [Setting] public TextField example = null!;
    [Setting] public SceneObject itemInput = null!;
    [Setting] public SceneObject loseTips = null!;
    [Setting] public ToggleController loseToggle = null!;
    [Setting] public SceneObject manualAdd = null!;
    [Setting] public MgrInput manualAddBtn = null!;
    [Setting] public MgrInput manualDeleteBtn = null!;
    [Setting] public MgrInput checkButton = null!;
    [Setting] public MgrInput addButton = null!;

    /// <summary>
    /// Both go together, as the index means nothing without the list it was chosen from.
    /// </summary>
    static ConfigAddFieldView() => Statics.OnReset(static () => (_contents, _currentIndex) = (null, 0));

    private ConfigContent Table => _contents![_currentIndex];

    /// <summary>
    /// The missing lines take part only while the toggle is on and their area shows, which Select
    /// allows for config_game alone.
    /// </summary>
    private bool AddsMissing => loseToggle.isOn && loseTips.Active;

    /// <summary>
    /// Meant for one call per view: another would subscribe Select again and repeat the lines of
    /// the missing settings.
    /// </summary>
    public void Begin(Action close)
    {
        if (_contents is null)
        {
            _contents = DebugXMasterMock.GetAllConfigValues();
            // FindIndex gives -1 without a config_game table, and Max turns that into the first
            // table.
            _currentIndex = Math.Max(0, _contents.FindIndex(static table => table.Name == Settings));
        }

        config.Options = [.. _contents.Select(static table => table.Name)];
        config.Chosen += Select;
        closeButton.onClick = _ => close();
        // A reported key "speed" becomes the line "speed,'value',", which CellsOf reads as two
        // cells. Check refuses it until the placeholder is replaced.
        foreach (string key in QelXMaster.GetReportedKeyList()) AddLine(loseTips, _loseItems, $"{key},{NoValue},");
        MgrInput.Get(loseToggle.Owner).onClick = _ => loseToggle.Switching();
        manualAddBtn.onClick = _ => AddLine(manualAdd, _manualItems, "").Begin();
        manualDeleteBtn.onClick = _ => DeleteLine();
        checkButton.onClick = _ => Check();
        addButton.onClick = _ => AddAll();
        Select(_currentIndex);
    }

    private static RectTransform LinesOf(SceneObject area) => area.Part<RectTransform>("Scroll View/Viewport/Content");

    /// <summary>A comma behind the last cell is no further cell.</summary>
    private static string[] CellsOf(string line) => (line.EndsWith(',') ? line[..^1] : line).Split(',');

    private static void Arrange(SceneObject area, List<TextField> lines)
    {
        // Each line takes 96 + 24 = 120, so the third stands at -240. Three lines make the content
        // 360 high, with the last gap included.
        for (int i = 0; i < lines.Count; i++) lines[i].Transform.AnchoredPosition = new Vector2(0, -i * (TablePages.RowHeight + TablePages.Gap));
        LinesOf(area).SizeDelta = new Vector2(0, lines.Count * (TablePages.RowHeight + TablePages.Gap));
    }

    private void Select(int index)
    {
        _currentIndex = config.Selected = index;
        // The number of cells that Check demands depends on the table, so an earlier result no
        // longer holds.
        _isCheck = false;
        // The example is the row in the middle, such as index 2 of 5. An empty table shows its
        // column titles instead. Either way a comma follows each cell, as Check wants it for the
        // missing settings.
        example.Text = Table.Items.Count == 0
            ? string.Concat(Table.Titles.Select(static title => title + ","))
            : string.Concat(Table.Titles.Select(title => DebugXMasterMock.GetConfigItemValue(Table.Name, Table.Items[Table.Items.Count / 2], title) + ","));
        // Has to be set before the next line, which reads it to place the manual area at 1060 or,
        // with the missing area hidden, at 570.
        loseTips.Active = Table.Name == Settings;
        manualAdd.Transform.AnchoredPosition = new Vector2(0, -(loseTips.Active ? ManualTop : MissingTop));
    }

    private TextField AddLine(SceneObject area, List<TextField> lines, string text)
    {
        var line = itemInput.Clone(LinesOf(area).Owner);
        line.Active = true;
        var field = line.Part<TextField>();
        // Set before the handlers are attached, so they hear later edits only.
        field.Text = text;
        field.Changed += _ => _isCheck = false;
        field.Ended += () => _selectItem = field;
        lines.Add(field);
        Arrange(area, lines);
        return field;
    }

    /// <summary>The one that was typed in last, or the last one.</summary>
    private void DeleteLine()
    {
        if (_manualItems.Count == 0) return;
        // The remembered line may belong to the missing settings, which can't be deleted here.
        // Contains then fails and the last manual line goes instead.
        var gone = _selectItem is { } selected && _manualItems.Contains(selected) ? selected : _manualItems[^1];
        _manualItems.Remove(gone);
        gone.Owner.Destroy();
        // Forgotten, so the next press takes the last line unless someone has typed in between.
        _selectItem = null;
        Arrange(manualAdd, _manualItems);
    }

    /// <summary>
    /// Reports the first problem it meets: a placeholder still there, then a missing end comma,
    /// then a wrong number of cells. The first two concern the missing settings alone; lines of
    /// one's own may leave out the last comma.
    /// </summary>
    private void Check()
    {
        _isCheck = false;
        if (AddsMissing && _loseItems.Exists(static line => line.Text.Contains(NoValue)))
        {
            TablePages.Tell($"Write a value in place of {NoValue}, or switch the missing settings off");
        }
        else if (AddsMissing && _loseItems.Exists(static line => !line.Text.EndsWith(',')))
        {
            TablePages.Tell("A comma is missing at the end of a line");
        }
        else if (Lines().Any(line => CellsOf(line).Length != Table.Titles.Count))
        {
            TablePages.Tell($"A line needs {Table.Titles.Count} cells, as in the example");
        }
        else
        {
            _isCheck = true;
            TablePages.Tell("All lines are good");
        }
    }

    private void AddAll()
    {
        if (!_isCheck)
        {
            TablePages.Tell("Check the lines first");
            return;
        }

        // The texts are copied out before writing, and the count serves for the message at the
        // end.
        var lines = Lines().ToList();
        foreach (string line in lines)
        {
            string[] cells = CellsOf(line);
            // The first cell is the key. Zip pairs titles and cells by position and stops at the
            // shorter of the two, hence the comparison of their counts in Check.
            DebugXMasterMock.AddToLocalCache(Table.Name, cells[0], Table.Titles.Zip(cells));
        }

        _isCheck = false;
        TablePages.Tell(lines.Count > 0 ? "Added. They count from the next start of a debug runtime on" : "There is nothing to add");
    }

    /// <summary>
    /// Own lines come first, then the missing settings if they take part. Each enumeration reads
    /// the fields anew, so Check and AddAll see the text of their own moment.
    /// </summary>
    private IEnumerable<string> Lines() => _manualItems.Concat(AddsMissing ? _loseItems : []).Select(static line => line.Text);
}
