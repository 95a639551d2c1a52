namespace QuietPieces.Game.Finish;

/// <summary>Puts a finished puzzle together once more, in the order in which the player did.</summary>
public sealed class JigsawReviewHistory : IReviewHandler
{
    private const float Fade = 0.4f, Glow = 0.56f;
    private static readonly Color Ground = Color.Parse("#F0F1F4");
    private readonly ShareEvent<IReviewHandlerAnimState> _eStateChange = ShareEvent.BuildEvent<IReviewHandlerAnimState>("JigsawReviewHistory");
    private readonly Material _pieces = new(PieceEffect.Name);
    private readonly int[] _disPlayOrders;
    private readonly IJigsawShapeInfo _shapeInfo;
    private readonly JigsawPictureMeta _meta;
    private readonly Texture? _picture;
    private JigsawPiecesImage _view = null!;
    private PieceSheet? _sheet;
    private Task _cutting = Task.CompletedTask;
    private Tween? _seq;
    private int _disPlayCount;
    private bool _isReviewing;

    public JigsawReviewHistory(JigsawPictureMeta meta, Texture? picture)
    {
        (_meta, _picture) = (meta, picture);
        var storage = JigsawDataStorage.Get(meta);
        storage.TryLoadData();
        (_disPlayOrders, _shapeInfo) = (storage.GetPieceCompleteTimeStamp(), storage.GetShapeInfo());
        JigsawDataStorage.Release(ref storage!);
        // Of a puzzle without times, such as one from another computer, the order is unknown.
        if (_disPlayOrders.Length == 0) _disPlayOrders = [.. Enumerable.Range(0, ((JigsawDifficulty)meta.Difficult).GetPieceCount())];
    }

    /// <summary>The image becomes the ground on which the pieces appear: one colour, or the picture in grey.</summary>
    public void BindImage(RawImage image)
    {
        if (QelXMaster.GameConfigIntValue("jigsaw_replay_bg_type", 1) == 1) (image.Texture, image.Color) = (null, Ground);
        else (image.Texture, image.Color, image.Material) = (_picture, Color.White, new Material("Grey"));
        var pieces = image.Owner.Child("Pieces");
        pieces.Transform.Pivot = Vector2.UnitY;
        _view = pieces.Stretch().Add<JigsawPiecesImage>();
        _view.Material = _pieces;
        pieces.Add<JigsawReviewHistoryView>().Closed = Clean;
        SetPiece(_disPlayOrders.Length);
        if (_picture != null) (_cutting = Cut(_picture)).Forget();
    }

    public void StartReview()
    {
        _isReviewing = true;
        _eStateChange.Raise(IReviewHandlerAnimState.Reviewing);
        if (_cutting.IsCompleted) Play();
    }

    public void FinishNow()
    {
        if (_isReviewing && _view.Alive()) OnReviewComplete();
    }

    public void AddStateCallBack(Action<IReviewHandlerAnimState> callback) => _eStateChange.Subscribe(callback);

    public void RemoveStateCallBack(Action<IReviewHandlerAnimState> callback) => _eStateChange.UnSubscribe(callback);

    public Texture? BuildFinishImage(int width, int height, int cropX, int cropY)
    {
        _view.Material = null;
        var picture = TextureUtility.GetCropTex(_view, width, height, cropX, cropY);
        _view.Material = _pieces;
        return picture;
    }

    public RectTransform GetFinishImageTransform() => _view.Transform;

    /// <summary>Until then the pieces are one even picture, and a replay waits.</summary>
    private async Task Cut(Texture picture)
    {
        try
        {
            var sheet = await PieceSheet.BakeAsync(picture, _shapeInfo);
            if (_view.Alive()) _pieces.Set(PieceSheet.Property, (_sheet = sheet).Texture);
            else sheet.Dispose();
        }
        finally
        {
            if (_isReviewing && _view.Alive()) Play();
        }
    }

    private void Play()
    {
        int total = _disPlayOrders.Length;
        float rate = Math.Clamp(JigsawDifficultyConfig.Instance.GetConfig((JigsawDifficulty)_meta.Difficult)?.PlayRate ?? 1, 1, 1000);
        _seq?.Kill();
        _seq = new Sequence()
            .Append(_view.FadeTo(0, Fade * _view.Color.A))
            .Call(() =>
            {
                SetPiece(0);
                (_view.Color, _view.Cuts) = (Color.White, 1);
            })
            .Append(Tween.To(static () => 0, progress => SetPiece((int)progress), total, total / rate).Ease(Ease.Linear))
            .OnComplete(OnReviewComplete)
            .BindTo(_view);
    }

    private void OnReviewComplete()
    {
        _isReviewing = false;
        _seq?.Kill();
        _view.Color = Color.White;
        _eStateChange.Raise(IReviewHandlerAnimState.Finished);
        SetPiece(_disPlayOrders.Length);
        _seq = Tween.To(() => _view.Cuts, v => _view.Cuts = v, 0, Glow).Ease(Ease.Linear).OnComplete(() => _seq = null).BindTo(_view);
    }

    private void SetPiece(int count)
    {
        if (count == _disPlayCount && count > 0) return;
        _disPlayCount = count;
        _view.Show(_shapeInfo, _picture, _disPlayOrders.Take(count).Select(static id => (id, byte.MaxValue)));
    }

    private void Clean()
    {
        _isReviewing = false;
        _seq?.Kill();
        _sheet?.Dispose();
    }

    /// <summary>Lies with the pieces, and tells when the page has gone.</summary>
    private sealed class JigsawReviewHistoryView : Component
    {
        public Action? Closed { get; set; }

        protected override void OnDestroy() => Closed?.Invoke();
    }
}
