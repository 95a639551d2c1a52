using System.Text;
using NVorbis;
using QuietPieces.Base.Core;

namespace QuietPieces.Content;

/// <summary>What ships as it lies: fonts, sounds, coloured drawings, licences, and the two files that describe the game.</summary>
internal static class PlainFiles
{
    public static void Add(Workshop shop)
    {
        foreach (string font in Directory.GetFiles(Sources.At("fonts"), "*.ttf")) shop.Copy($"ResArt/Font/{Path.GetFileName(font)}", font);
        foreach (string sound in Directory.GetFiles(Sources.At("sounds"), "*.ogg")) shop.Add($"ResArt/Audio/{Path.GetFileName(sound)}", shop.HashOf(sound), () => Sound(sound));
        foreach (string drawing in Directory.GetFiles(Sources.At("emoji"), "*.png")) shop.Copy($"ResArt/Image/Emoji/{Path.GetFileName(drawing)}", drawing);
        foreach (string text in Directory.GetFiles(Sources.At("licences"))) shop.Copy($"licences/{Path.GetFileName(text)}", text);
        foreach (string survey in Directory.GetFiles(Sources.At("surveys"), "*.json")) shop.Copy($"surveys/{Path.GetFileName(survey)}", survey);
        shop.Copy("LocalConfig/app_info.json", Sources.At("app", "app_info.json"));
        string env = Sources.At("app", "app_env.csv");
        shop.Add("app_cnf/app_env.data", shop.HashOf(env), () => QelCryptoManager.EncryptString(File.ReadAllText(env, Encoding.UTF8)));
    }

    private static byte[] Sound(string file)
    {
        // Buttons act when their sound has ended.
        const double longestClick = 0.15;
        byte[] bytes = File.ReadAllBytes(file);
        double length;
        try
        {
            using var reader = new VorbisReader(new MemoryStream(bytes));
            length = reader.TotalTime.TotalSeconds;
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            // The decoder has many ways to say that a file is damaged.
            throw new FaultException(file, 1, "QP21", "is no sound that the game can play");
        }

        if (Path.GetFileNameWithoutExtension(file) == "zun_button_click_audio" && length >= longestClick) throw new FaultException(file, 1, "QP22", $"lasts {length:0.00} s; every button would wait for it");
        return bytes;
    }
}
