using QuietPieces.Content;

return args switch
{
    ["build", var folder] => ContentBuild.Run(folder),
    ["print", var id, var difficulty, var to, .. var more] => Print.Run(id, difficulty, to, more.Contains("--apart")),
    ["freeze"] => Released.Freeze(),
    _ => Usage(),
};

static int Usage()
{
    Console.Error.WriteLine("""
        build <folder>                                     makes everything that ships
        print <id> <difficulty> <file> [--apart]           one picture, cut, as one image
        print <id> all <folder>                            the same at every difficulty
        freeze                                             writes released.csv, at a release
        """);
    return 2;
}
