using System.Text.Json;

namespace QuietPieces.Story;

/// <summary>
/// Builds the template that a scene's bundle describes. Names tell the scene page what a thing is:
/// "p-2-spine" is a person above item 2, "b-999-particle" an effect that belongs to no item.
/// </summary>
public static class SceneTemplate
{
    public const string Item = "Item", Dust = "b-999-particle";
    private const string People = "people";
    private const float Width = 1712, Height = 2048;

    /// <summary>Where light falls in from above. Few places and small ones: they are drawn anew all the time.</summary>
    private static readonly (float X, float Y)[] _motes = [(560, 760), (1150, 640)];

    /// <summary>Null where the bundle holds no template of this name. Nothing in it is awake: use it through a copy.</summary>
    public static async Task<SceneObject?> LoadAsync(Bundle bundle, string name, List<Texture> textures)
    {
        if (await bundle.LoadAsync<PuppetList>(name) is not { } list
            || await bundle.LoadAsync<SpriteAtlas>(People) is not { All.Count: > 0 } sheet) return null;
        textures.Add(sheet.All[0].Texture);
        return SceneObject.BuildTemplate(() => Build(name, list, sheet));
    }

    /// <summary>One figure, in the middle of an object as large as its picture: the icon of a scene.</summary>
    public static async Task<SceneObject?> LoadIconAsync(Bundle bundle, string name)
    {
        if (await bundle.LoadAsync<PuppetList>(name) is not { People: [var figure, ..] }
            || await bundle.LoadAsync<SpriteAtlas>(People) is not { All: [var picture, ..] } sheet) return null;
        return SceneObject.BuildTemplate(() =>
        {
            var root = new SceneObject(name).Size(picture.Rect.Width, picture.Rect.Height);
            root.Child(figure.Name).Size(0, 0).With<Puppet>(puppet =>
            {
                puppet.Set(figure, sheet, figure.Poses.Keys.FirstOrDefault(""));
                // Without one its mesh would be drawn as a rectangle.
                puppet.Material = new Material("Default");
                puppet.RaycastTarget = false;
            });
            return root;
        });
    }

    private static SceneObject Build(string name, PuppetList list, SpriteAtlas sheet)
    {
        var root = new SceneObject(name).Size(Width, Height).With<RawImage>();
        root.Child(Item).At(Anchor.BottomLeft).With<RawImage>().Active = false;
        // One material for all: then they are drawn at once.
        var material = new Material("Default");
        foreach (var person in list.People)
        {
            string pose = person.Poses.Keys.Order(StringComparer.Ordinal).FirstOrDefault("");
            var figure = root.Child(person.Above > 0 ? $"p-{person.Above}-spine" : person.Name)
                .At(Anchor.BottomLeft, person.X, Height - person.Y).Size(0, 0);
            figure.With<Puppet>(puppet =>
            {
                puppet.Set(person, sheet, pose);
                puppet.Material = material;
                puppet.RaycastTarget = false;
            });
        }

        foreach (var (x, y) in _motes) Motes(root.Child(Dust).At(Anchor.BottomLeft, x, Height - y).Size(1, 1));
        return root;
    }

    /// <summary>Dust that hangs in the light and hardly moves.</summary>
    private static void Motes(SceneObject o) => o.With<Particles>(static p => (p.Order, p.Style) = (1, new ParticleStyle
    {
        Sprite = StaticResourceLoader.Load<Sprite>("ResArt/Image/Effect/dot"), Loop = true, Duration = 10, Rate = 1.4f, Life = (4, 7),
        Speed = (8, 24), Size = (14, 30), Step = 0.1f,
        ColorOverLife = [Dim(0), Dim(0.75f), Dim(0.5f), Dim(0.75f), Dim(0)],
    })).With<ParticleTrigger>(static t => t.effects = [new ParticleParams { PlayOnEvent = SceneEvent.Start }]);

    private static Color Dim(float alpha) => new(1, 0.97f, 0.86f, alpha);
}
