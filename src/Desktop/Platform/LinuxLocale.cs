using System.Text.RegularExpressions;

namespace QuietPieces.Desktop;

/// <summary>
/// Where the player lives, as a Linux desktop writes it down. The runtime asks for the language of messages alone, and whoever reads English in Germany
/// has a language of the United States.
/// </summary>
internal static partial class LinuxLocale
{
    // Dates are no sign: many like those of another country.
    private static readonly string[] Variables = ["LC_ALL", "LC_ADDRESS", "LC_MONETARY", "LANG"];

    /// <summary>Null where nothing names a country, as "C.UTF-8".</summary>
    public static string? Country(Func<string, string?> variable) =>
        Variables.Select(name => WithCountry().Match(variable(name) ?? "")).FirstOrDefault(static match => match.Success)?.Groups[1].Value;

    /// <summary>As in "de_DE.UTF-8" and "ca_ES@valencia".</summary>
    [GeneratedRegex("^[a-z]{2,3}_([A-Z]{2})(?![A-Z0-9])")]
    private static partial Regex WithCountry();
}
