namespace QuietPieces.Content;

/// <summary>Every picture that is neither an icon nor a photo, one function each.</summary>
internal static partial class DrawnSprites
{
    private static readonly Dictionary<string, (int Width, int Height, Action<Easel> Draw)> All = new()
    {
        ["Common/iconPicDone"] = (128, 128, e =>
        {
            e.Round(0, 0, 128, 128, 64, Easel.Teal);
            e.DrawIcon("check-bold", 28, 28, 72, Easel.White);
        }),
        ["Common/iconNew"] = (144, 160, New),
        ["Common/iconReward"] = (128, 128, e => e.DrawIcon("gift-fill", 0, 0, 128, Easel.Gold)),
        ["Common/imgFinishLabel"] = (140, 64, FinishLabel),
        ["Common/imgHomeLogo"] = (192, 192, static e => PieceWithShadow(e, "MMFF", 16, 46, 130, Easel.Teal)),
        ["Common/uiCoverLineArc30"] = (444, 444, e => Frame(e, 27, 3, Easel.White.WithAlpha(89))),
        ["Common/uiPuzzleMask"] = (444, 444, e => CutLines(e, Easel.White.WithAlpha(64), 4, 27, 3)),
        ["Common/uiArc30"] = (400, 400, e => e.Round(0, 0, 400, 400, 30, Easel.White)),
        ["Common/uiCircle120"] = (240, 240, e => e.Round(0, 0, 240, 240, 120, Easel.White)),
        ["Common/iconCircle"] = (304, 304, e => e.Round(0, 0, 304, 304, 72, Easel.White)),
        ["Common/uiBounsLabel"] = (200, 64, e => e.Round(0, 0, 200, 64, 32, Easel.White)),
        ["Common/uiMysteryLabel"] = (200, 64, e => e.Round(0, 0, 200, 64, 32, Easel.White)),
        ["ImageCell/uiBgArc24"] = (444, 444, e => e.Round(0, 0, 444, 444, 27, Easel.White)),
        ["Jigsaw/imgHidecover"] = (444, 444, e =>
        {
            // Who shows it gives it its corners.
            e.Round(0, 0, 444, 444, 0, Easel.Paper);
            CutLines(e, Easel.Line, 4, 27, 3);
        }),
        ["JigsawWellDoneFinishPage/btnOrange"] = (720, 148, e =>
        {
            e.Round(0, 12, 720, 136, 68, Easel.CoralDeep);
            e.Round(0, 0, 720, 136, 68, Easel.Coral);
        }),
        ["JigsawWellDoneFinishPage/btnOrangeClick"] = (720, 148, e => e.Round(0, 12, 720, 136, 68, Easel.Coral)),
        ["MultipleImageShare/imgWatermarkSave"] = (240, 240, ShareMark),
        ["Other/imgLogo"] = (640, 640, Logo),
        ["PicturePopup/imgWaterMark"] = (240, 72, e => e.Word("Quiet Pieces", 120, 46, 36, Easel.White)),
        ["PopUpAlert/imgExitJigsawAlert"] = (480, 320, AlmostDone),
        ["PopUpAlert/imgExitAlert"] = (480, 320, AlmostDone),
        ["Other/imgFeedback"] = (1000, 400, AlmostWhole),
        ["Other/imgNotifyAlert"] = (480, 320, e =>
        {
            e.Round(110, 40, 260, 260, 130, Easel.Line);
            e.DrawIcon("bell-fill", 155, 85, 170, Easel.Gold);
        }),
        ["Other/imgGlow"] = (384, 512, Glow),
        ["Other/imgEmptyPuzzles"] = (480, 360, LoosePieces),
        ["Other/imgGuidePuzzle"] = (600, 600, GuidePuzzle),
        ["Other/imgGuidePiece"] = (260, 260, e => Piece(e, "EMFM", 58, 58, 144, Easel.Gold, rim: true)),
        ["Other/imgGuidePieceShadow"] = (260, 260, e => Shadow(e, "EMFM", 58, 58, 144, 10)),
        ["Other/imgAppIcon"] = (512, 512, ProgramIcon),
        ["Other/imgMondayHome"] = Weekday("Monday"),
        ["Other/imgTuesdayHome"] = Weekday("Tuesday"),
        ["Other/imgWednesdayHome"] = Weekday("Wednesday"),
        ["Other/imgThursdayHome"] = Weekday("Thursday"),
        ["Other/imgFridayHome"] = Weekday("Friday"),
        ["Other/imgSaturdayHome"] = Weekday("Saturday"),
        ["Other/imgSundayHome"] = Weekday("Sunday"),
        ["Other/imgPaperCuts"] = (960, 960, PressedCuts),
        ["Other/uiPrintFrame"] = (120, 120, e => Frame(e, 26, 16, Easel.White)),
        ["Other/uiTriangle"] = (48, 28, e => Polygon(e, Easel.White, new(0, 0), new(48, 0), new(24, 28))),
        ["Gift/boxBottom"] = (360, 260, GiftBox),
        ["Gift/boxTop"] = (420, 246, GiftLid),
        ["Gift/rays"] = (512, 512, static e => Rays(e, 16, 0.07f)),
        ["Effect/dot"] = (64, 64, e => e.Round(14, 14, 36, 36, 18, Easel.White, 5)),
        ["Effect/spark"] = (64, 64, e => e.DrawIcon("star-four-fill", 0, 0, 64, Easel.White)),
        ["Effect/heart"] = (64, 64, e => e.DrawIcon("heart-fill", 0, 0, 64, Easel.White)),
        ["Effect/ring"] = (64, 64, e =>
        {
            using var ring = Easel.Stroke(Easel.White, 5);
            e.Canvas.DrawCircle(32, 32, 25, ring);
        }),
        ["Effect/confetti"] = (64, 64, e => e.Round(8, 20, 48, 24, 7, Easel.White)),
    };

    private static void ProgramIcon(Easel e)
    {
        e.Round(0, 0, 512, 512, 116, Easel.Teal);
        Shadow(e, "MFFM", 146, 160, 220, 14);
        Piece(e, "MFFM", 146, 146, 220, Easel.Card, rim: false);
    }

    private static (int, int, Action<Easel>) Weekday(string name) => (480, 96, e => e.Word(name, 240, 70, 76, Easel.White));

    public static bool Has(string path) =>
        path.StartsWith("ResArt/Image/Loading/LoadingPage3/", StringComparison.Ordinal)
            || (path.StartsWith("ResArt/Image/", StringComparison.Ordinal) && (All.ContainsKey(path["ResArt/Image/".Length..]) || Story.ContainsKey(path["ResArt/Image/".Length..])));

    private static Picture? PictureIn(string path) => path switch { "Other/imgLogo" => _logoPicture, "Other/imgFeedback" => _cottagePicture, _ => null };

    public static void Add(Workshop shop, List<Picture> pictures)
    {
        _logoPicture = pictures.Find(static p => p.File == "scarlet-tree-day.jpg") ?? pictures.FirstOrDefault();
        _cottagePicture = pictures.Find(static p => p.File == "bridge-cottage.jpg") ?? _logoPicture;
        // All are made of icons, pieces and words; the logo also of a picture.
        string key = shop.HashOfAll(Sources.At("icons")) + shop.HashOf(Sources.At("fonts", "nunito-900.ttf")) + PuzzleShapes.Curves;
        foreach (var (path, (width, height, draw)) in All.Concat(Story))
        {
            shop.Add($"ResArt/Image/{path}.png", PictureIn(path) is { } picture ? key + shop.HashOf(picture.Path) : key, () =>
            {
                using var easel = new Easel(width, height);
                draw(easel);
                return easel.Png();
            });
        }

        shop.Add(AppIcon.Path, key, () =>
        {
            using var easel = new Easel(512, 512);
            ProgramIcon(easel);
            easel.Canvas.Flush();
            return AppIcon.From(easel.Pixels);
        });
        for (int i = 0; i < LoadingFrames; i++)
        {
            int frame = i;
            shop.Add($"ResArt/Image/Loading/LoadingPage3/aniLogoLoading_{i}.png", key, () => Loading(frame));
        }
    }
}
