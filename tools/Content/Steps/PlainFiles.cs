using System.Text;
using QuietPieces.Game.Core;

namespace QuietPieces.Content;

/// <summary>What ships as it lies: fonts, sounds, licences, and the two files that describe the game.</summary>
internal static class PlainFiles
{
    public static void Add(Workshop shop)
    {
        foreach (string font in Directory.GetFiles(Sources.At("fonts"), "*.ttf")) shop.Copy($"ResArt/Font/{Path.GetFileName(font)}", font);
        foreach (string sound in Directory.GetFiles(Sources.At("sounds"), "*.ogg")) shop.Copy($"ResArt/Audio/{Path.GetFileName(sound)}", sound);
        foreach (string text in Directory.GetFiles(Sources.At("licences"))) shop.Copy($"licences/{Path.GetFileName(text)}", text);
        shop.Copy("LocalConfig/app_info.json", Sources.At("app", "app_info.json"));
        string env = Sources.At("app", "app_env.csv");
        shop.Add("app_cnf/app_env.data", shop.HashOf(env), () => QelCryptoManager.EncryptString(File.ReadAllText(env, Encoding.UTF8)));
    }
}
