/*
 * Lays out one node per repair along the bar and widens the fill as repairs are done. Init must
 * come first: it looks up the children, measures the width and shows the finished count.
 * UpdateProgress then draws the state for index, at once or as a tween, and moves index on by one,
 * so that the next call shows the next repair. Both ways go through ChangeWithFloat, which sets
 * the fill, its head and the seams from one width.
 */
namespace QuietPieces.Story;

/// <summary>How much of the scene is whole: a field for each repair, and a count.</summary>
public sealed class ActionProgressBar : ProgressBar
{
    private const float FillSeconds = 0.55f;

    /// <summary>The knob of the last golden piece reaches this far into the next field.</summary>
    private const float Knob = 12;

    [Setting] public SceneObject actionProgressNode = null!;

    /// <summary>The golden part of the fill, without its knob.</summary>
    [Setting] public RectTransform fillBody = null!;

    /// <summary>Its straight end, with the knob.</summary>
    [Setting] public SceneObject fillHead = null!;
    private readonly List<ActionProgressNode> _nodeList = [];
    private readonly List<SceneObject> _seams = [];
    private float _totalWidth;
    private int _actionCount;
    private RectTransform m_BgTransform = null!;
    private Image img_ProgressLight = null!;
    private Particles _progressLightPar = null!;
    private Label txt_Count = null!;

    /// <summary>The count that the next update shows.</summary>
    public int index { get; set; }

    /// <summary>
    /// To be called once, as nodes and seams are added to their lists without clearing them. It
    /// leaves index at finishedCount + 1, because UpdateProgress counts on.
    /// </summary>
    public void Init(int actionCount, int finishedCount)
    {
        (_actionCount, index) = (actionCount, finishedCount);
        m_BgTransform = Owner.Find("Bg")!.Transform;
        _progressLightPar = Owner.Find("ProgressLightParticular")!.Get<Particles>()!;
        _progressLightPar.Owner.Active = false;
        txt_Count = Owner.Find("TextBg/txt_Number")!.Get<Label>()!;
        img_ProgressLight = Owner.Find("Progress/ProgressLight")!.Get<Image>()!;
        img_ProgressLight.SetAlpha(0);
        _totalWidth = Transform.Rect.Width;
        for (int n = 1; n <= actionCount; n++)
        {
            var made = CanvasController.InstantiateGameObject(actionProgressNode, Owner)!;
            made.Active = true;
            var node = made.Get<ActionProgressNode>()!;
            node.Init(n, n == actionCount);
            made.Transform.AnchoredPosition += new Vector2(_totalWidth / actionCount * n, 0);
            _nodeList.Add(node);
        }

        // This waits for the loop, because the nodes were made under the same owner and the fill
        // has to come after them in sibling order.
        ProgressImage!.Owner.SetParent(Owner);
        ProgressImage.Owner.SiblingIndex = Owner.Children.Count - 1;
        MakeSeams();
        UpdateProgress(needAnim: false, null);
    }

    public void UpdateProgress(bool needAnim, Action? sceneFinishCb)
    {
        if (needAnim)
        {
            ShowParticle();
            // The end value is worked out here, before index goes up below, so the tween keeps the
            // end that belongs to this repair.
            var fill = Tween.To(() => ProgressImage!.Transform.SizeDelta.X, ChangeWithFloat, GetEndValue(index), FillSeconds)
                .Ease(Ease.OutCubic);
            var grow = new Sequence().Append(fill)
                .Insert(0, img_ProgressLight.FadeTo(1, 0.117f).Ease(Ease.Linear))
                .Insert(FillSeconds, img_ProgressLight.FadeTo(0, 0.3f).Ease(Ease.Linear));
            if (index > 0 && index <= _nodeList.Count) grow.Insert(0.5f, _nodeList[index - 1].Done());
            if (sceneFinishCb is not null) grow.CallAt(0.5f, sceneFinishCb);
            grow.BindTo(Owner);
        }
        else
        {
            // A negative width would put the upper bound of the clamp in ChangeWithFloat below
            // zero, and Math.Clamp throws on that.
            ChangeWithFloat(index < 0 ? 0 : GetEndValue(index));
            for (int i = 0; i < _nodeList.Count && i <= index; i++) _nodeList[i].ForceDone();
        }

        txt_Count.Text = $"{index}/{_actionCount}";
        index++;
    }

    /// <summary>In units, not percent.</summary>
    public override void ChangeWithFloat(float progress)
    {
        ProgressImage!.Transform.SetSizeDeltaX(MathF.Max(0, progress));
        // At the very end there is no next field for a knob.
        fillHead.Active = progress > 0 && progress < _totalWidth;
        // The body stops short of the fill's end by the knob's width, and by less near either end
        // of the bar: of 400 units, at 112 by 12, at 5 by 5, at 394 by 6, at 400 by nothing.
        fillBody.OffsetMax = new Vector2(-Math.Clamp(_totalWidth - progress, 0, MathF.Min(progress, Knob)), 0);
        // A seam stays hidden while the knob rests on it. With 4 fields on 400 units the first
        // needs more than 113, so it is hidden at 112 and shows on the way to 212.
        for (int i = 0; i < _seams.Count; i++) _seams[i].Active = progress > _totalWidth / _actionCount * (i + 1) + Knob + 1;
    }

    public override void Refresh() { }

    /// <summary>
    /// With 4 fields on 400 units, index 1 gives 112, index 2 gives 212 and index 4 gives 400. The
    /// first test keeps a scene without actions from dividing by zero.
    /// </summary>
    public float GetEndValue(int index) => _actionCount == 0 ? 0 : _totalWidth * index / _actionCount
        + (index == 0 || index == _actionCount ? 0 : Knob);

    public void ShowParticle()
    {
        _progressLightPar.Owner.Active = true;
        _progressLightPar.Play();
    }

    public void FillProgressBar()
    {
        index = _actionCount;
        UpdateProgress(needAnim: false, null);
    }

    public Vector2 GetCenterPoint() => m_BgTransform.Position;

    public RectTransform GetNodeTransform(int index) => _nodeList[index].Transform;

    public Vector2 GetCurProgressNodePos() => index >= 0 && index < _nodeList.Count ? _nodeList[index].Transform.Position
        : Transform.Position;

    /// <summary>Pieces that lie side by side still show where they meet.</summary>
    private void MakeSeams()
    {
        for (int i = 1; i < _actionCount; i++)
        {
            var seam = actionProgressNode.Clone(ProgressImage!.Owner);
            seam.Transform.AnchoredPosition += new Vector2(_totalWidth / _actionCount * i, 0);
            _seams.Add(seam);
        }
    }
}
