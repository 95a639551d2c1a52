namespace QuietPieces.Game.Play;

// The table is the whole window: pieces may lie beside the board. How large this one is drawn says JigsawConfig.BoardScale, and where the buttons stand WideTable.
public sealed partial class JigsawSlide
{
    private const float GlideSeconds = 0.22f;

    /// <summary>The board's scale in the window before this one.</summary>
    private float _fitScale;

    private void OnWindowChanged()
    {
        // The tool that it points at moves.
        MgrToast.HideToast<ToastCommonHint>();
        // A story puzzle moves its board itself.
        var board = IsRescueGameModel ? null : panel.Find("panelBg")!.Transform;
        float shown = _fitScale * (board?.LocalScale.X ?? 1);
        if (board is not null) EndGlide(board);
        FitWindow();
        // No loose piece may come to lie below them.
        _corners?.OnWindowChanged();
        _penHolder.OnWindowChanged();
        _jigsawPanel.OnWindowChanged();
        _fitScale = JigsawConfig.BoardScale;
        if (board is not null && _metaMgr!.Held is null) Glide(board, shown / _fitScale);
    }

    /// <summary>A player who pulls at the window's edge passes the shape from which the board is larger. It grows there, and doesn't jump.</summary>
    private static void Glide(RectTransform board, float from)
    {
        if (MathF.Abs(from - 1) < 0.01f) return;
        board.LocalScale = new(from);
        board.ScaleTo(1, GlideSeconds).Ease(Ease.OutQuad);
    }

    /// <summary>Places are worked out with the board at rest, also those of a piece in the hand.</summary>
    private static void EndGlide(RectTransform board)
    {
        Tween.Kill(board);
        board.LocalScale = Vector2.One;
    }

    /// <summary>Everything that belongs to the table gets its real size, so that it leaves as one when the page does.</summary>
    private void FitWindow()
    {
        var window = Screen.Window;
        var beyond = new Edges(-window.X, -window.Y, window.Right - Screen.Width, window.Top - Screen.Height);
        panel.Get<RectMask>()!.Beyond = beyond;
        Spread(panel.Find("bg")!.Transform, beyond);
        FitTheme(beyond);
        var tray = _penHolder.Transform;
        tray.AnchoredPosition = tray.AnchoredPosition with { X = window.X };
        tray.SizeDelta = tray.SizeDelta with { X = beyond.Left + beyond.Right };
        // A story's tray stands a little higher, and nothing of the scene is to be seen below it.
        float foot = IsRescueGameModel && QelFAppInfo.IsPadSize() ? JigsawSlideRescueGameAni.TargetPosY : JigsawPenHolder.Foot;
        Spread(tray.Owner.Find("penHolderBG")!.Transform, new Edges(0, beyond.Bottom + foot, 0, 0));
    }

    /// <summary>In whole tiles, so that the cloth lies still below the board while the window grows.</summary>
    private void FitTheme(Edges beyond)
    {
        var cloth = panel.Find("ThemeBg")!.Get<Image>()!;
        if (cloth.Sprite?.Rect.Size is not { X: > 0, Y: > 0 } tile) return;
        Spread(cloth.Transform, new Edges(Whole(beyond.Left, tile.X), Whole(beyond.Bottom, tile.Y), beyond.Right, beyond.Top));

        static float Whole(float length, float tile) => MathF.Ceiling(length / tile) * tile;
    }

    private static void Spread(RectTransform r, Edges beyond) => (r.OffsetMin, r.OffsetMax) = (new(-beyond.Left, -beyond.Bottom), new(beyond.Right, beyond.Top));
}
