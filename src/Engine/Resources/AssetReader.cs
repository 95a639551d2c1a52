using System.Text;
using System.Text.Json;

namespace QuietPieces.Engine;

/// <summary>Turns the bytes of a file into the asset that is asked for. The type decides.</summary>
internal static class AssetReader
{
    private static readonly string[] Pictures = [".png", ".jpg", ".jpeg", ".webp"];
    private static readonly string[] Fonts = [".ttf", ".otf"];
    private static readonly string[] Sounds = [".ogg"];
    private static readonly JsonSerializerOptions Json = new()
    {
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        IncludeFields = true,
    };

    /// <summary>Whether a file of this kind can become the type. Where several files share a name, the first fitting one counts.</summary>
    public static bool Fits(Type type, string extension)
    {
        extension = extension.ToLowerInvariant();
        if (type == typeof(byte[]) || type == typeof(object)) return true;
        if (type == typeof(Texture) || type == typeof(Sprite) || type == typeof(SpriteAtlas)) return Pictures.Contains(extension);
        if (type == typeof(Font)) return Fonts.Contains(extension);
        if (type == typeof(AudioClip)) return Sounds.Contains(extension);
        if (type == typeof(string)) return !Pictures.Contains(extension) && !Fonts.Contains(extension) && !Sounds.Contains(extension);
        return extension == ".json" && !typeof(EngineObject).IsAssignableFrom(type) && !type.IsInterface;
    }

    /// <summary>Null, with one line in the log, for what can't be read.</summary>
    public static object? Read(Type type, byte[] file, string name, string extension, Func<string?> list)
    {
        try
        {
            object? asset = Convert(type, file, name, extension, list);
            if (asset is null) Log.Warning($"\"{name}{extension}\" can't be read as {type.Name}");
            return asset;
        }
        catch (Exception e) when (e is JsonException or InvalidDataException or NotSupportedException)
        {
            Log.Warning($"\"{name}{extension}\" can't be read as {type.Name}: {e.Message}");
            return null;
        }
    }

    public static SpriteAtlas Atlas(Texture texture, string list)
    {
        var cells = JsonSerializer.Deserialize<AtlasCell[]>(list, CellJson) ?? [];
        // The list counts from the top, sprites from the bottom.
        return new SpriteAtlas([.. cells.Select(c => new Sprite(texture, new Rect(c.X, texture.Height - c.Y - c.Height, c.Width, c.Height)) { Name = c.Name })]);
    }

    private static JsonSerializerOptions CellJson { get; } = new(JsonSerializerDefaults.Web);

    private static object? Convert(Type type, byte[] file, string name, string extension, Func<string?> list)
    {
        if (type == typeof(byte[])) return file;
        if (type == typeof(string)) return Text(file);
        if (type == typeof(object)) return Convert(Natural(extension), file, name, extension, list);
        if (type == typeof(Texture)) return Picture(file, name);
        if (type == typeof(Sprite)) return Picture(file, name) is { } texture ? new Sprite(texture) { Name = name } : null;
        if (type == typeof(SpriteAtlas)) return Picture(file, name) is { } sheet && list() is { } cells ? Atlas(sheet, cells) : null;
        if (type == typeof(Font)) return Font.Read(file, name);
        if (type == typeof(AudioClip)) return AudioClip.Read(file, name);
        return JsonSerializer.Deserialize(Text(file), type, Json);
    }

    private static Texture? Picture(byte[] file, string name)
    {
        var texture = Texture.Decode(file);
        if (texture is not null) texture.Name = name;
        return texture;
    }

    private static string Text(byte[] file)
    {
        var bytes = file.AsSpan();
        return Encoding.UTF8.GetString(bytes.StartsWith(Encoding.UTF8.Preamble) ? bytes[3..] : bytes);
    }

    private static Type Natural(string extension)
    {
        extension = extension.ToLowerInvariant();
        if (Pictures.Contains(extension)) return typeof(Texture);
        if (Fonts.Contains(extension)) return typeof(Font);
        if (Sounds.Contains(extension)) return typeof(AudioClip);
        return extension is ".json" or ".txt" or ".csv" ? typeof(string) : typeof(byte[]);
    }

    private sealed record AtlasCell(string Name, float X, float Y, float Width, float Height);
}
