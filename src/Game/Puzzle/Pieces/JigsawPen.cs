namespace QuietPieces.Game.Puzzle;

/// <summary>
/// One piece on the screen: where it is shown now, how large and how turned. It moves what the rules have decided, and hands every touch on.
/// While the piece is out of sight it has no view; its state goes on all the same.
/// </summary>
public sealed partial class JigsawPen : IComparable<JigsawPen>
{
    private static readonly List<JigsawPen> Pens = [];

    private readonly JigsawItemMeta _meta;
    private readonly JigsawMetaMgr _mgr;
    private IJigsawPenContainer _container;
    private JigsawPenView? _view;
    private Vector2 _localPos;
    private Vector2 _layoutPos;
    private Vector2 _size;
    private float _rotateAngle;
    private float _alpha = 1;

    static JigsawPen() => Statics.OnReset(Pens.Clear);

    private JigsawPen(JigsawMetaMgr mgr, JigsawItemMeta meta, IJigsawPenContainer container)
    {
        (_mgr, _meta, _container) = (mgr, meta, container);
        PickPen = this;
        _rotateAngle = (float)meta.Direct;
        _localHolderScaler = FindHolderScale();
        if (meta.LocationStatus == JigsawItemMeta.LocationState.Scroll)
        {
            _mode = ScaleMode.Holder;
            _size = GetBoardSize(_mode);
            return;
        }

        _localPos = meta.Finished ? meta.AimLocalPos : meta.PanelPos;
        _size = GetBoardSize(ScaleMode.Panel);
        if (meta.Finished || !EnableHangingFloat()) return;
        (FloatStatus, FloatScale, FloatProgress) = (FloatMode.Hang, GetFloatScale(FloatMode.Hang), 1);
    }

    public JigsawPenView? View => _view;

    public bool IsViewEmpty => !_view.Alive();

    public JigsawPanel Panel => _mgr.Panel;

    public IJigsawPenContainer Container => _container;

    public Vector2 AimLocalPos => _meta.AimLocalPos;

    /// <summary>Its middle, as it is shown. Runs behind the rules while it flies.</summary>
    public Vector2 LocalPos => _localPos;

    /// <summary>Its slot in the tray.</summary>
    public Vector2 LayoutPos => _layoutPos;

    public Vector2 Size => _size * _container.BoardUnit;

    public float RotateAngle => _rotateAngle;

    public float Alpha => _alpha;

    /// <summary>Keeps its view although the tray doesn't show it: a hint is flying it to the board.</summary>
    public bool DisablePool { get; set; }

    /// <summary>The tray shows it.</summary>
    public bool HolderVisible { get; set; } = true;

    /// <summary>The member about whose middle its group grows while it is lifted.</summary>
    public JigsawPen PickPen { get; internal set; }

    /// <summary>From the pointer to its middle, on the screen.</summary>
    public Vector2 DragOffset { get; set; }

    /// <summary>The burst when it comes home: 0 as the settings say, 1 white, 2 yellow.</summary>
    public int FinishParticleType { get; set; }

    public Vector2 WorldPosition => Vector2.Transform(_localPos, _container.LocalToWorldMatrix);

    public static JigsawPen Create(JigsawMetaMgr mgr, JigsawItemMeta meta, IJigsawPenContainer container)
    {
        if (meta.Pen is not null) throw new InvalidOperationException("Meta already used");
        var pen = meta.Pen = new JigsawPen(mgr, meta, container);
        JigsawItemMeta.EChangeCompleteAlpha.Subscribe(pen.OnPenAlphaChanged);
        container.Add(pen);
        Pens.Add(pen);
        return pen;
    }

    /// <summary>The page is over: all pieces go.</summary>
    public static void Release()
    {
        foreach (var pen in Pens) pen.TearDown();
        Pens.Clear();
    }

    public JigsawItemMeta GetMeta() => _meta;

    public int CompareTo(JigsawPen? other) => ReferenceEquals(this, other) ? 0 : other is null ? 1 : _meta.CompareTo(other._meta);

    public void BindView(JigsawPenView view)
    {
        _view = view;
        view.Bind(this);
        if (_meta.Finished && _tweenPosition is null) SetViewToFinishParent();
    }

    /// <summary>The caller gives the view back to its pool.</summary>
    public JigsawPenView? UnBindView()
    {
        var view = _view;
        view?.UnBind();
        _view = null;
        return view;
    }

    public void SetLocation(Vector2 pos)
    {
        StopMoving();
        Internal_SetLocation(pos);
    }

    public void Internal_SetLocation(Vector2 pos)
    {
        _localPos = pos;
        _view?.SetDirty();
    }

    public void SetLayOutPos(Vector2 pos) => _layoutPos = pos;

    /// <summary>The container moved below it.</summary>
    public void OnContainerPosChange() => _view?.SetDirty();

    public void SetDirection(float angle)
    {
        _rotateAngle = angle;
        _view?.SetDirty();
    }

    public void SetSize(Vector2 size)
    {
        _size = size;
        _view?.SetDirty();
    }

    public void SetAlpha(float alpha)
    {
        _alpha = alpha;
        _view?.SetDirty();
    }

    /// <summary>It keeps its place on the screen.</summary>
    public void MoveToContainer(IJigsawPenContainer target)
    {
        if (ReferenceEquals(target, _container)) return;
        _container.Remove(this);
        var pos = target.Screen2PanelPos(_container.Panel2ScreenPos(_localPos));
        SetLocation(pos);
        _meta.SetPanelPos(pos);
        target.Add(this);
        _container = target;
        if (target is JigsawPanel panel)
        {
            panel.SetPenPosWithClamp(this, pos);
            // On the board everything is in sight.
            if (IsViewEmpty) BindView(Panel.ViewPool.Rent());
        }

        _view?.ReParent(target);
    }

    public void SetViewToFinishParent()
    {
        if (!_view.Alive()) return;
        _view.MoveToFinished(Panel);
    }

    private void OnPenAlphaChanged(float alpha)
    {
        if (_meta.Finished) SetAlpha(alpha);
    }

    private void TearDown()
    {
        StopMoving();
        _tweenRotation?.Kill();
        _tweenSizeDelta?.Kill();
        _floatScaleTween?.Kill();
        _floatProgressTween?.Kill();
        _catchUpTween?.Kill();
        UnBindView();
        JigsawItemMeta.EChangeCompleteAlpha.UnSubscribe(OnPenAlphaChanged);
        _meta.Pen = null;
    }
}
