namespace QuietPieces.Game.Workbench;

/// <summary>Any picture at any difficulty, on the bare page. B shows the border pieces, R takes single pieces back, H places two.</summary>
public sealed class PuzzleRoom : Room
{
    private static readonly string[] Pictures = ["1001", "1010", "1023", "1035", "1047", "1056", "1063", "1080"];
    private static readonly JigsawDifficulty[] Difficulties = Enum.GetValues<JigsawDifficulty>()[1..];

    public override void Build(SceneObject page)
    {
        LoadSettings();
        AudioManager.Instance.LoadResidentResources();
        foreach (var motion in AudioManager.Instance.GetJigsawPreloadMotion()) MotionManager.Instance.MotionOccur(motion.MotionName, null, motion.MotionCallback);
        var choice = page.Child("Choice").Stretch();
        string picture = Pictures[0];
        bool rotate = false;
        choice.Words("Picture", 44).Top(60);
        for (int i = 0; i < Pictures.Length; i++)
        {
            string id = Pictures[i];
            choice.Button(id, 160, 100, () => picture = id, Tokens.Soft).At(Anchor.TopLeft, 80 + i * 174, -150);
        }

        choice.Button("Rotation on or off", 600, 110, () => rotate = !rotate, Tokens.Gold).Top(320);
        for (int i = 0; i < Difficulties.Length; i++)
        {
            var difficulty = Difficulties[i];
            choice.Button(difficulty.ToString(), 440, 130, () => Play(page, picture, difficulty, rotate).Forget()).At(Anchor.TopLeft, 80 + i % 3 * 470, -520 - i / 3 * 170);
        }
    }

    /// <summary>Null where the picture doesn't ship.</summary>
    internal static Texture? LoadPicture(string id)
    {
        using var file = Assets.Open($"content/ab/{id}_a");
        if (file is null) return null;
        byte[] bytes = new byte[file.Length];
        file.ReadExactly(bytes);
        byte key = PaintUtils.GetHashByte(id);
        for (int i = 0; i < bytes.Length; i++) bytes[i] ^= key;
        if (Bundle.Open(new MemoryStream(bytes)) is not { } bundle) return null;
        var picture = bundle.Load<Texture>("original");
        bundle.Close(destroyAssets: false);
        return picture;
    }

    internal static void LoadSettings()
    {
        if (QelXMaster.IsInitializeFinished) return;
        QelXMaster.SetConfigMapper(RowTypes.Config);
        QelXMaster.Initialize(null);
    }

    /// <summary>As the registry would have it, also for an id that no table knows.</summary>
    internal static PictureMeta PictureOf(string id)
    {
        QelPictureMetaMgr.instance.Init();
        var user = QelDBUtil.GetSqLiteConnection().Find<PictureUserMeta>(id) ?? PictureUserMeta.CreatePictureUserMeta(id, null, 0, false);
        return new PictureMeta(new CmsPictureRawMeta { ObjectId = id, PicDir = id + "a", PictureType = PictureMeta.PuzzleType }, user);
    }

    /// <summary>Opens the puzzle as the loading page will.</summary>
    internal static async Task<JigsawSlide?> Open(string id, JigsawDifficulty difficulty, bool rotate, SceneObject? parent = null)
    {
        var texture = await Background.Run(() => LoadPicture(id));
        if (texture is null) return null;
        var record = new JigsawPictureMeta(PictureOf(id));
        record.SetPictureDifficulty((int)difficulty);
        if (record.RotateMode != rotate) record.RotateMode = rotate;
        var resource = new JigsawResource(record).SetTexture(texture);
        await resource.BakeAsync();
        resource.SetJigsawMgr(new JigsawMetaMgr(record, resource));
        return JigsawSlide.Open(resource, parent);
    }

    private static async Task Play(SceneObject room, string id, JigsawDifficulty difficulty, bool rotate)
    {
        var choice = room.Find("Choice")!;
        choice.Active = false;
        if (await Open(id, difficulty, rotate) is not { } page)
        {
            choice.Active = true;
            return;
        }

        void Back()
        {
            page.Close();
            if (choice.Alive()) choice.Active = true;
        }

        page.GetPanel().Button("Back", 180, 96, Back, Tokens.Soft).At(Anchor.TopLeft, 48, -40);
        page.Completed += Back;
        page.GetPanel().Add<Keys>().Page = page;
    }

    private sealed class Keys : Component
    {
        private bool _isBorder;

        public JigsawSlide Page { get; set; } = null!;

        protected override void OnFrame()
        {
            if (Page.MetaMgr is not { } mgr) return;
            if (Input.Down(Key.B)) mgr.Holder.SetFiltrate(_isBorder = !_isBorder);
            if (Input.Down(Key.R) && mgr.GetClearablePens().Count > 0) mgr.Holder.SafeChangeState(JigsawPenHolder.State.ResetCleanPieceAni);
            if (Input.Down(Key.H) && mgr.CanUseProp(PropType.Fixed))
            {
                FixedPropToolUse.FlashFinishPiece(false);
                mgr.Holder.SafeChangeState(JigsawPenHolder.State.UseToolAni);
            }
        }
    }
}
