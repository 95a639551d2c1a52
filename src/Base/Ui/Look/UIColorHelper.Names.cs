/*
 * Holds fixed colours, written as red, green and blue from 0 to 255 with an alpha from 0 to 1; Rgb
 * scales the three channels to fractions. The fields are made once, the properties anew at each
 * reading, and none follows the theme. Several names share a value by repeating its numbers, so a
 * change to one doesn't reach its twins, such as Green and Green113.
 */
namespace QuietPieces.Base.Ui;

/// <summary>The names don't always tell the colour; pages count on the values.</summary>
public static partial class UIColorHelper
{
    public static readonly Color DefaultBlackAlpha20 = Rgb(0, 0, 0, 0.2f);
    public static readonly Color DefaultBlackAlpha40 = Rgb(0, 0, 0, 0.4f);
    public static readonly Color WarningColor = Rgb(246, 60, 60);
    public static readonly Color Vantor05MainColor = Rgb(51, 145, 164);
    public static readonly Color Vantor05DeepGoldTextColor = Rgb(63, 34, 2);
    public static readonly Color Vantor05DeepSliverTextColor = Rgb(40, 53, 71);

    public static Color LastSelectedColor => Rgb(232, 235, 247);

    /// <summary>
    /// GetDownLoadingColor falls back to this while DownLoadingColors holds fewer than two colours.
    /// </summary>
    public static Color LoadingColor => Rgb(255, 242, 195);

    public static Color Green => Rgb(113, 202, 20);

    /// <summary>
    /// Not pure black. BlackWithAlpha builds on this value, while BlackAlpha25 to BlackAlpha85
    /// repeat its numbers and have to be changed along with it to stay in step.
    /// </summary>
    public static Color Black => Rgb(30, 33, 36);

    public static Color BlackAlpha25 => Rgb(30, 33, 36, 0.25f);

    public static Color BlackAlpha50 => Rgb(30, 33, 36, 0.5f);

    public static Color BlackAlpha70 => Rgb(30, 33, 36, 0.7f);

    public static Color BlackAlpha85 => Rgb(30, 33, 36, 0.85f);

    public static Color White => Rgb(255, 255, 255);

    public static Color WhiteAlpha70 => Rgb(255, 255, 255, 0.7f);

    public static Color WhiteAlpha50 => Rgb(255, 255, 255, 0.5f);

    public static Color WhiteAlpha0 => Rgb(255, 255, 255, 0);

    public static Color White252 => Rgb(255, 252, 245);

    public static Color BlackVnt1 => Rgb(22, 22, 22);

    public static Color Black34Alpha70 => Rgb(34, 34, 34, 0.7f);

    /// <summary>
    /// Nearly black at 4 percent, not an opaque grey: over white it gives about 255 - 233 * 0.04 =
    /// 246, over another ground something else. Gray203, Gray174, Gray151 and Gray127 work the same
    /// way with more alpha.
    /// </summary>
    public static Color Gray235 => Rgb(22, 22, 22, 0.04f);

    public static Color Gray235Alpha100 => Rgb(235, 235, 235);

    public static Color Gray216 => Rgb(216, 216, 216);

    public static Color Gray203 => Rgb(22, 22, 22, 0.18f);

    public static Color Gray174 => Rgb(22, 22, 22, 0.3f);

    public static Color Gray151 => Rgb(22, 22, 22, 0.4f);

    public static Color Gray127 => Rgb(22, 22, 22, 0.5f);

    public static Color Gray190 => Rgb(190, 190, 190);

    public static Color Green39 => Rgb(39, 220, 66);

    public static Color Yellow192 => Rgb(255, 192, 61);

    public static Color Yellow197 => Rgb(246, 197, 3);

    public static Color Yellow206 => Rgb(254, 206, 24);

    public static Color Blue89 => Rgb(89, 124, 255);

    public static Color Blue59 => Rgb(59, 139, 235);

    public static Color Purple207 => Rgb(207, 55, 228);

    public static Color CanvasMainBgGray244 => Rgb(244, 244, 244);

    /// <summary>
    /// A warm cream rather than a grey, with the same value as BtnSecondBgColor.
    /// </summary>
    public static Color CanvasMainBgGray248 => Rgb(248, 239, 224);

    public static Color BlackVnt2 => Rgb(30, 33, 36);

    public static Color BlackVnt2Alpha30 => Rgb(30, 33, 36, 0.3f);

    public static Color Green113 => Rgb(113, 202, 20);

    public static Color Purple225 => Rgb(225, 52, 247);

    public static Color Yellow169 => Rgb(247, 169, 52);

    public static Color Blue52 => Rgb(52, 175, 247);

    public static Color SkyBlue51 => Rgb(51, 145, 164);

    public static Color White249 => Rgb(249, 250, 253);

    /// <summary>
    /// Transparent black: as invisible as WhiteAlpha0, but not equal to it where values are
    /// compared.
    /// </summary>
    public static Color Clear => Rgb(0, 0, 0, 0);

    public static Color Red255 => Rgb(255, 38, 15);

    public static Color Red253 => Rgb(253, 91, 96);

    public static Color Golden207 => Rgb(255, 207, 32);

    public static Color Golden199 => Rgb(243, 199, 107);

    public static Color Golden190 => Rgb(245, 190, 0);

    /// <summary>
    /// The number is the green channel here, while in Blue89 it is the red one and in Yellow112 the
    /// blue.
    /// </summary>
    public static Color Sliver193 => Rgb(171, 193, 219);

    public static Color Copper180 => Rgb(221, 180, 126);

    public static Color PinkAlpha20 => Rgb(246, 60, 60, 0.2f);

    /// <summary>
    /// Given in fractions: times 255 it is about 255, 211, 112, but not exactly, so it doesn't
    /// equal Rgb(255, 211, 112).
    /// </summary>
    public static Color Yellow112 => new(1, 0.827f, 0.439f);

    public static Color Yellow163 => Rgb(255, 163, 61);

    public static Color Yellow183 => Rgb(213, 183, 120);

    public static Color Orange187 => Rgb(187, 90, 11);

    public static Color Orange247 => Rgb(247, 97, 52);

    public static Color DeepPurple122 => Rgb(122, 46, 234);

    public static Color DeepPurple101 => Rgb(101, 45, 235);

    public static Color SkyBlue61 => Rgb(61, 144, 227);

    public static Color BLue24 => Rgb(24, 118, 242);

    public static Color Brown125 => Rgb(125, 52, 34);

    public static Color Brown92 => Rgb(92, 53, 41);

    public static Color Red232 => Rgb(232, 130, 70);

    /// <summary>
    /// Lets a fifth of the ground through, unlike Brown92 or Brown127, which are opaque.
    /// </summary>
    public static Color Brown100 => Rgb(100, 62, 51, 0.8f);

    public static Color Brown193 => Rgb(193, 155, 98);

    public static Color Brown127 => Rgb(127, 70, 47);

    public static Color Brown193Alpha05 => Rgb(193, 155, 98, 0.5f);

    public static Color Yellow255 => Rgb(255, 223, 168);

    public static Color TextMainColor => Rgb(92, 53, 41);

    public static Color TextSecondColor => Rgb(92, 53, 41, 0.5f);

    public static Color BtnMainColor => Rgb(255, 223, 168);

    public static Color BtnSecondColor => Rgb(92, 53, 41, 0.5f);

    public static Color BtnSecondBgColor => Rgb(248, 239, 224);

    public static Color IconTintColor => Rgb(193, 155, 98, 0.8f);

    public static Color ItemBgColor => Rgb(252, 249, 242);

    /// <summary>
    /// The digits count tenths, so 01 is an alpha of 0.1, while in BlackAlpha25 they count
    /// hundredths.
    /// </summary>
    public static Color TopBrnSelectAlpha01 => Rgb(216, 177, 108, 0.1f);

    public static Color TopBrnSelectAlpha02 => Rgb(216, 177, 108, 0.2f);

    public static Color TopBrnSelectAlpha08 => Rgb(216, 177, 108, 0.8f);

    /// <summary>
    /// JigsawColorMask picks this for a picture that isn't the player's own while the colour switch
    /// is off, and JigsawFullMaskColor otherwise.
    /// </summary>
    public static Color JigsawGreyMaskColor => Rgb(188, 188, 188, 0.77f);

    public static Color JigsawFullMaskColor => Rgb(219, 219, 219, 0.77f);
}
