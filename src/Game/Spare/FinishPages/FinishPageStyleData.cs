using System.Globalization;

namespace QuietPieces.Game.Spare;

public enum StyleTypeIdEnum
{
    Picture,
    Wallpaper,
    PictureCurrency,
    WallpaperCurrency,
    PictureStory,
    PictureStoryCurrency,
}

/// <summary>Null keeps what the template has.</summary>
public sealed record PageElementMeta
{
    public float[]? TitleTextPercent { get; init; }

    public float[]? SubTitleTextPercent { get; init; }

    public float[]? PopupButtonsViewPercent { get; init; }

    public float[]? MultifunctionButtonPercent { get; init; }

    public float[]? OuterTopMargin { get; init; }

    public float[]? HistoryBackTopMargin { get; init; }

    public Vector2?[]? HistoryBackSize { get; init; }

    public Vector2?[]? SubTextSize { get; init; }

    public Vector2?[]? MultiBtnSize { get; init; }

    /// <summary>Places everything for one of the two pages.</summary>
    public void SetValue(int index, RectTransform? card, RectTransform? title, RectTransform? subtitle, RectTransform? buttons, RectTransform? multi, RectTransform? content)
    {
        SetAnchor(title, At(TitleTextPercent, index));
        SetAnchor(subtitle, At(SubTitleTextPercent, index));
        SetAnchor(buttons, At(PopupButtonsViewPercent, index));
        SetAnchor(multi, At(MultifunctionButtonPercent, index));
        SetMargin(content, At(OuterTopMargin, index));
        SetMargin(card, At(HistoryBackTopMargin, index));
        SetSize(card, HistoryBackSize, index);
        SetSize(subtitle, SubTextSize, index);
        SetSize(multi, MultiBtnSize, index);
        if (OuterTopMargin is not null) PageStyle.SetOuterTopMargin((int)At(OuterTopMargin, index));
    }

    private static float At(float[]? list, int index) => list is not null && index < list.Length && float.IsFinite(list[index]) ? list[index] : 0;

    private static void SetAnchor(RectTransform? element, float value)
    {
        if (element is null || value == 0) return;
        float y = value + _Global.SafeBottomRatio;
        (element.AnchorMin, element.AnchorMax) = (element.AnchorMin with { Y = y }, element.AnchorMax with { Y = y });
    }

    private static void SetMargin(RectTransform? element, float value)
    {
        if (element is not null && value != 0) element.OffsetMax -= new Vector2(0, value);
    }

    private static void SetSize(RectTransform? element, Vector2?[]? list, int index)
    {
        if (element is not null && list is not null && index < list.Length && list[index] is { } size) element.SizeDelta = size;
    }
}

/// <summary>Where things stand, for this kind of screen. A broken table never stops a page.</summary>
public sealed class FinishPageStyleData : Singleton<FinishPageStyleData>
{
    private readonly Dictionary<StyleTypeIdEnum, PageElementMeta> _dic = [];
    private bool _isInitSucceed = true;

    public static PageElementMeta GetDefaultStyle(bool isWallpaper)
    {
        if (isWallpaper)
        {
            float button = 0.061f - _Global.SafeTopRatio;
            return new() { MultifunctionButtonPercent = [button, button], MultiBtnSize = [new(740, 140), new(740, 140)], OuterTopMargin = [0, 80], HistoryBackTopMargin = [120, 40] };
        }

        return new()
        {
            TitleTextPercent = [0.35f, 0], SubTitleTextPercent = [0.3f, 0.205f], PopupButtonsViewPercent = [0.2f, 0.05f], MultifunctionButtonPercent = [0.05f, 0],
            HistoryBackSize = [new(1080, 1180), new(1080, 1180)], SubTextSize = [new(-260, 150), new(-260, 80)], MultiBtnSize = [new(720, 141), null],
            OuterTopMargin = [0, 200], HistoryBackTopMargin = [_Global.IsLongScreen() ? _Global.SafeTop + 180 : 60, 150],
        };
    }

    public void Init()
    {
        if (_dic.Count > 0 || !_isInitSucceed) return;
        try
        {
            foreach (var row in QelXMaster.GetRawMetas<ConfigFinishPageStyleRawMeta>())
            {
                if (row.ScreenType == (int)_Global.GetScreenStyleTypeEnum()) _dic.Add((StyleTypeIdEnum)row.StyleTypeId, Read(row));
            }
        }
        catch (Exception e) when (e is FormatException or ArgumentException)
        {
            _dic.Clear();
            _isInitSucceed = false;
            string text = e is FormatException ? "Init FinishStyle Data Failed: " + e.Message : $"Init FinishPageStyleConfigData Failed: {e}";
            QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, text, FatalLevel.Normal);
        }
    }

    /// <summary>Null, without a word, where the table has no rows for this kind of screen: the built-in layout serves.</summary>
    public PageElementMeta? GetFinishPageMetas(StyleTypeIdEnum id)
    {
        if (_dic.TryGetValue(id, out var found)) return found;
        if (!_isInitSucceed) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, "Get FinishPageStyleConfigData Failed", FatalLevel.Normal);
        else if (_dic.Count > 0) QelLog.LogFatal(QelErrorDomain.QelErrorDomain_UI, $"Get FinishPageStyle Failed, Type:{id}", FatalLevel.Normal);
        return null;
    }

    private static PageElementMeta Read(ConfigFinishPageStyleRawMeta row) => new()
    {
        TitleTextPercent = Numbers(row.TitleTextPercent), SubTitleTextPercent = Numbers(row.SubtitleTextPercent), PopupButtonsViewPercent = Numbers(row.PopupBtnPercent),
        MultifunctionButtonPercent = Numbers(row.MultiBtnPercent), OuterTopMargin = Numbers(row.OuterTopMargin), HistoryBackTopMargin = Numbers(row.HistoryBackTopMargin),
        HistoryBackSize = Sizes(row.HistoryBackSize), SubTextSize = Sizes(row.SubtitleTextSize), MultiBtnSize = Sizes(row.MultiBtnSize),
    };

    private static float[]? Numbers(string text) => text.Length == 0 ? null : [.. text.Split('|').Select(cell => cell.Length == 0 ? 0 : Number(cell, text))];

    private static Vector2?[]? Sizes(string text) =>
        text.Length == 0 ? null : [.. text.Split('|').Select(cell => cell.Split(';') is [string width, string height, ..] ? new Vector2(Number(width, text), Number(height, text)) : (Vector2?)null)];

    private static float Number(string piece, string text) =>
        float.TryParse(piece, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) ? number : throw new FormatException(text);
}
