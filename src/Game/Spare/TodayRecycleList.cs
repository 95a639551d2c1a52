namespace QuietPieces.Game.Spare;

/// <summary>What a strip that moves by itself is made of.</summary>
public interface ITodayRecycleImp
{
    SceneObject CreateItem(SceneObject parent);

    /// <summary>Items are counted from 1.</summary>
    void BindView(TodayRecycleList list, int number, SceneObject item);

    int GetGap(TodayRecycleList list);
}

/// <summary>A strip that goes to the left by itself and uses what leaves it again at its end.</summary>
public sealed class TodayRecycleList : Component
{
    private readonly LinkedList<Point> _items = [];
    private ITodayRecycleImp? _imp;
    private RectTransform? _content;
    private float _itemSize;
    private int _itemCount, _lastIndex, _frame;

    /// <summary>How many frames pass until the strip moves on by one unit. 0: it stands still.</summary>
    [Setting] public int nFramePerPixel = 3;

    public IReadOnlyCollection<Point> Items => _items;

    private float Step => _itemSize + _imp!.GetGap(this);

    public void Init(ITodayRecycleImp imp, float offset)
    {
        _imp = imp;
        if (_content is null)
        {
            _content = Transform;
            var first = new Point(imp.CreateItem(Owner));
            _items.AddLast(first);
            _itemSize = first.Item.Transform.Rect.Width;
            _itemCount = (int)MathF.Ceiling(_content.Rect.Width / Step) + 1;
            while (_items.Count < _itemCount) _items.AddLast(new Point(imp.CreateItem(Owner)));
        }

        _lastIndex = 0;
        foreach (var point in _items)
        {
            point.SetPosition(Step * _lastIndex - offset, point.Position.Y);
            imp.BindView(this, ++_lastIndex, point.Item);
        }
    }

    public void StartMove(int framesPerUnit) => nFramePerPixel = framesPerUnit;

    public void StopMove() => nFramePerPixel = 0;

    protected override void OnFrame()
    {
        if (nFramePerPixel < 1 || _imp is null || ++_frame < nFramePerPixel) return;
        _frame = 0;
        foreach (var point in _items) point.AddSpeed(1);
        if (_items.First!.Value is not { } gone || gone.Position.X >= -_itemSize) return;
        _items.RemoveFirst();
        gone.SetPosition(_items.Last!.Value.Position.X + Step, gone.Position.Y);
        _items.AddLast(gone);
        _imp.BindView(this, ++_lastIndex, gone.Item);
    }

    /// <summary>An item and its exact place; it stands on whole units.</summary>
    public sealed class Point(SceneObject item)
    {
        public SceneObject Item { get; } = item;

        public Vector2 Position { get; private set; } = item.Transform.AnchoredPosition;

        public void SetPosition(float x, float y)
        {
            Position = new Vector2(x, y);
            Item.Transform.AnchoredPosition = new Vector2(MathF.Floor(x), MathF.Floor(y));
        }

        public void AddSpeed(float speed) => SetPosition(Position.X - speed, Position.Y);
    }
}
