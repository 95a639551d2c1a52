using System.Security.Cryptography;
using System.Text;

namespace QuietPieces.Serving;

/// <summary>The form in which trials are asked for and reported: a text, and its signature behind it. The text itself isn't escaped.</summary>
internal static class SignedForm
{
    private const string Field = "object=", Title = "&title=", End = "&title_index=6";

    /// <summary>Null for another form. Fits: the signature is made with this key.</summary>
    public static (string Text, bool Fits)? Read(string body, string key)
    {
        int title = body.LastIndexOf(Title, StringComparison.Ordinal);
        if (!body.StartsWith(Field, StringComparison.Ordinal) || !body.EndsWith(End, StringComparison.Ordinal) || title < Field.Length) return null;
        string text = body[Field.Length..title], signature = body[(title + Title.Length)..^End.Length];
        return (text, signature == Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), Encoding.UTF8.GetBytes(text))));
    }
}
