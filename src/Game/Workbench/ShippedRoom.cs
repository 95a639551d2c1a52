namespace QuietPieces.Game.Workbench;

/// <summary>Everything that ships, to look at and to listen to: sprites on two grounds, themes, sounds, fonts, pictures.</summary>
public sealed class ShippedRoom : Room
{
    private const int SpritesInRow = 6;
    private const string Themes = "PanelThemeBg";

    private SceneObject _page = null!;

    public override void Build(SceneObject page)
    {
        _page = page.Fill(Tokens.Paper);
        var view = page.Child("List").Stretch();
        view.ScrollContent<ScrollRectFaster>(vertical: true);
        var rows = view.Add<Rows>();
        rows.All = [.. Sprites(), .. ThemeRows(), .. Sounds(), .. Fonts(), .. Pictures()];
        view.Add<RecycleView>().Init(view.Get<ScrollRectFaster>()!, rows, 40, 60);
    }

    private static IEnumerable<string> Files(string folder, string pattern) =>
        Directory.GetFiles(Path.Combine(Assets.Folder, folder), pattern, SearchOption.AllDirectories)
            .Select(static f => Path.ChangeExtension(Path.GetRelativePath(Assets.Folder, f).Replace('\\', '/'), null)).Order(StringComparer.Ordinal);

    private static RowPlan Title(string text) => new(130, row => row.Child("Text").Stretch(new Edges(Tokens.PageMargin, 0, 0, 0)).Text(text, Tokens.SectionText, weight: 900, align: Anchor.Left));

    private static IEnumerable<RowPlan> Sprites() => Files("ResArt/Image", "*.png").Where(static f => !f.Contains(Themes, StringComparison.Ordinal))
        .GroupBy(static f => Path.GetDirectoryName(f)![13..]).SelectMany(static group => group.Chunk(SpritesInRow).Select(static paths => new RowPlan(410, row =>
        {
            for (int i = 0; i < paths.Length; i++) Sprite(row, paths[i], Tokens.PageMargin + i * 230);
        })).Prepend(Title(group.Key)));

    private static void Sprite(SceneObject row, string path, float x)
    {
        const float side = 170, room = 140;
        var sprite = StaticResourceLoader.Load<Sprite>(path);
        for (int i = 0; i < 2; i++)
        {
            var ground = row.Child("Ground").Size(220, side).At(Anchor.TopLeft, x, -i * side).Fill(i == 0 ? Tokens.Teal : Tokens.Paper);
            float scale = sprite is null ? 1 : Math.Min(1, room / Math.Max(sprite.Rect.Width, sprite.Rect.Height));
            // White, as it lies in its file; a missing one can't be overlooked.
            ground.Child("Sprite").Size(sprite?.Rect.Width * scale ?? room, sprite?.Rect.Height * scale ?? room).With<Image>(image => (image.Sprite, image.RaycastTarget) = (sprite, false));
        }

        row.Child("Name").Size(228, 30).At(Anchor.TopLeft, x - 4, -2 * side - 6).Text(Path.GetFileName(path), 20, Tokens.Soft);
    }

    private static IEnumerable<RowPlan> Sounds() => Files("ResArt/Audio", "*.ogg").Chunk(3).Select(static paths => new RowPlan(120, row =>
    {
        for (int i = 0; i < paths.Length; i++)
        {
            string path = paths[i];
            var voice = row.Child("Voice").Add<AudioSource>();
            row.Button(Path.GetFileName(path).Replace("jigsaw_", "").Replace("zun_", "").Replace("_audio", ""), 440, 96, () =>
            {
                voice.Clip = Assets.Load<AudioClip>(path);
                if (voice.Playing) voice.Stop();
                else voice.Play();
            }).At(Anchor.TopLeft, Tokens.PageMargin + i * 458);
        }
    })).Prepend(Title("Sounds"));

    private static IEnumerable<RowPlan> Fonts() => Files("ResArt/Font", "*.ttf").Select(static (path, i) => new RowPlan(90, row =>
        row.Child("Text").Stretch(new Edges(Tokens.PageMargin, 0, 0, 0)).Text($"{Path.GetFileName(path)}: {Sample(path)}", 34, align: Anchor.Left)
            .With<Label>(l => l.Font = Assets.Load<Font>(path) ?? l.Font))).Prepend(Title("Fonts"));

    private static string Sample(string path) => Path.GetFileName(path).Split('-') switch
    {
        ["mplus", ..] => "しずかなピース",
        ["noto", _, "kr", ..] => "조용한 조각",
        ["noto", _, "sc", ..] => "安静的拼图",
        ["noto", ..] => "ชิ้นส่วนที่เงียบสงบ",
        _ => "Quiet Pieces 0123456789 ∞, Тихие кусочки, Những mảnh ghép yên tĩnh",
    };

    private static IEnumerable<RowPlan> Pictures() => Directory.GetFiles(Path.Combine(Assets.Folder, "content", "pic"), "*i.png")
        .Order(StringComparer.Ordinal).Chunk(3).Select(static files => new RowPlan(250, row =>
    {
        for (int i = 0; i < files.Length; i++)
        {
            Picture(row, files[i].Replace("i.png", "it.png"), Tokens.PageMargin + 2 * i * 230).Forget();
            Picture(row, files[i], Tokens.PageMargin + (2 * i + 1) * 230).Forget();
        }
    })).Prepend(Title("Pictures"));

    private static async Task Picture(SceneObject row, string file, float x)
    {
        var image = row.Child("Picture").Size(220, 220).At(Anchor.TopLeft, x).Add<RawImage>();
        (image.Color, image.RaycastTarget) = (Tokens.Line, false);
        var texture = await Texture.DecodeAsync(await File.ReadAllBytesAsync(file));
        if (image.Alive()) (image.Texture, image.Color) = (texture, Color.White);
        else texture?.Dispose();
    }

    private IEnumerable<RowPlan> ThemeRows() => Files($"ResArt/Image/{Themes}", "*.png").Chunk(3).Select(paths => new RowPlan(120, row =>
    {
        for (int i = 0; i < paths.Length; i++)
        {
            string path = paths[i];
            row.Button(Path.GetFileName(path), 440, 96, () => ShowTheme(path), Tokens.Gold).At(Anchor.TopLeft, Tokens.PageMargin + i * 458);
        }
    })).Prepend(Title("Themes: a click shows one, the next closes it"));

    private void ShowTheme(string path)
    {
        var theme = _page.Child(Path.GetFileName(path)).Stretch().With<Image>(i => (i.Sprite, i.Kind) = (Assets.Load<Sprite>(path), ImageKind.Tiled));
        theme.Add<Closing>();
    }

    private sealed record RowPlan(float Height, Action<SceneObject> Build);

    private sealed class Closing : Component, IPointerClick
    {
        public void OnPointerClick(PointerEvent e) => Owner.Destroy();
    }

    /// <summary>Each row is its own kind: built when it is first seen, and kept.</summary>
    private sealed class Rows : RecycleAdapter<ViewHolder>
    {
        public RowPlan[] All { get; set; } = [];

        public override int GetItemCount() => All.Length;

        public override int GetItemViewType(int position) => position;

        public override ViewHolder OnCreateView(SceneObject parent, int viewType)
        {
            var row = parent.Child("Row").Size(1536, All[viewType].Height).At(Anchor.Top).Add<Row>();
            row.Height = All[viewType].Height;
            All[viewType].Build(row.Owner);
            return row;
        }

        public override void OnBindView(ViewHolder view, int position)
        {
        }
    }

    private sealed class Row : ViewHolder
    {
        public float Height { get; set; }

        public override float GetSize(object? meta) => Height;

        public override bool ShouldDisable() => true;
    }
}
