/*
 * Fixes the culture before any work starts, then hands the arguments to one command, whose result
 * becomes the exit code.
 */
using System.Globalization;
using QuietPieces.Content;

// Equal sources give equal bytes, whatever this machine's language is.
CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
// Build and print let further arguments through, but freeze must stand alone: "freeze now" ends in
// Usage, as does "build" without a folder.
return args switch
{
    ["build", var folder, .. var from] => ContentBuild.Run(folder, from.FirstOrDefault()),
    ["print", var id, var difficulty, var to, .. var more] => Print.Run(id, difficulty, to, more.Contains("--apart")),
    ["freeze"] => Released.Freeze(),
    _ => Usage(),
};

static int Usage()
{
    Console.Error.WriteLine("""
        build <folder> [<sources>]                         makes everything that ships; from content/, if no other folder is named
        print <id> <difficulty> <file> [--apart]           one picture, cut, as one image
        print <id> all <folder>                            the same at every difficulty
        freeze                                             writes released.csv, at a release
        """);
    return 2;
}
