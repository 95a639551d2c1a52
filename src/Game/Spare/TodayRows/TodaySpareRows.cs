namespace QuietPieces.Game.Spare;

/// <summary>Rows that no feed has at present. A table of rows may name them.</summary>
public abstract class TodayTitleRow : BaseTodayItem
{
    public override bool ShouldDisable() => true;

    protected override void Init() => UpdateMeta(TodayItemMeta);

    protected override void UpdateMeta(TodayItemMeta old)
    {
        if (TodayItemMeta.GetTitleText() is { Length: > 0 } title) Owner.Part<Label>("Text").Text = title;
    }

    protected override int GetHeight(TodayItemMeta meta) => MainPageStyle.DailyFeaturedTextHeight;
}

public sealed class TodayItem61 : TodayTitleRow;

public sealed class TodayItem80 : TodayTitleRow;

/// <summary>A title with a way to everything below it.</summary>
public sealed class TodayItem95 : TodayTitleRow
{
    private const int WithSeeAll = 2;

    protected override void Init()
    {
        base.Init();
        var button = Owner.Find("SeeAll")!;
        button.Active = MainPageStyle.Instance.TodayItemStyleID == WithSeeAll;
        MgrInput.Get(button).onClick = static _ => TodayTagAction.SeeAllButtonJumpToSeeAll();
    }

    protected override int GetHeight(TodayItemMeta meta) => 158;
}

/// <summary>The date, and the way to the settings.</summary>
public sealed class TodayItem60 : TodayDateRow
{
    protected override void Init()
    {
        var button = Owner.Find("BtnImage")!;
        button.Active = QelXMaster.GameConfigBoolValue("today_show_setting_button");
        MgrInput.Get(button).onClick = _ => TodayItem130.OpenSettings();
    }

    protected override int GetHeight(TodayItemMeta meta) => 328;
}

public sealed class TodayItem82 : TodayDateRow
{
    protected override int GetHeight(TodayItemMeta meta) => MainPageStyle.TopDailyTextHeight;
}

public sealed class TodayItem121 : TodayDateRow
{
    protected override int GetHeight(TodayItemMeta meta) => 95;
}

public sealed class TodayItem81 : BaseTodayItem
{
    protected override void Init() { }

    protected override int GetHeight(TodayItemMeta meta) => 34;
}

/// <summary>Pictures in a row of another height.</summary>
public class TodayItem70 : TodayPictureRow
{
    protected override int GetHeight(TodayItemMeta meta) => 507;
}

public class TodayItem71 : TodayPictureRow
{
    protected override bool RefreshesSources => false;

    public override bool MetaEnable(TodayItemMeta meta) => meta.GetDisplayPics().Count > 0;

    protected override int GetHeight(TodayItemMeta meta) => _Global.IsPad ? 358 : 338;
}

public sealed class TodayItem710 : TodayItem71
{
    protected override int GetHeight(TodayItemMeta meta) => _Global.IsPad ? 716 : 676;
}

public class TodayItem62 : TodayPictureRow
{
    protected override PictureIconStyle IconStyle => PictureIconStyle.TodayBibleBanner;

    protected override CacheImageDisplayArgs? DisplayArgs => CacheImageDisplayArgs.ClearNoRadius;

    public override bool MetaEnable(TodayItemMeta meta) => meta.GetDisplayPics().Count > 0;

    protected override int GetHeight(TodayItemMeta meta) => _Global.IsPad ? 504 : 512;
}

public sealed class TodayItem620 : TodayItem62
{
    protected override int GetHeight(TodayItemMeta meta) => _Global.IsPad ? 716 : 676;
}

/// <summary>Sisters of the row of themes.</summary>
public sealed class TodayItem42 : TodayTagBase
{
    protected override string TodayItemTag => "TodayItem42";

    protected override int DisplayCount => _Global.IsPad ? 7 : 10;
}

public sealed class TodayItem44 : TodayTagBase
{
    protected override string TodayItemTag => "TodayItem44";

    protected override int DisplayCount => _Global.IsPad ? 7 : 8;

    public override bool ShouldDisable() => true;
}

public sealed class TodayItem63 : TodayTagBase
{
    protected override string TodayItemTag => "TodayItem63";

    protected override int DisplayCount => _Global.IsPad ? 7 : 10;

    public override bool ShouldDisable() => true;
}
