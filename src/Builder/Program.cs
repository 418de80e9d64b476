using Dawnmere.Builder;

if (args is not ([_, _] or [_, _, "--packs", _]))
{
    Console.Error.WriteLine("""
        builder CONTENT PACKAGE  builds the package that the client reads from the folder of sources

          --packs FOLDER         also creates a release with a small package for players to install. It is in
                                 FOLDER/StreamingAssets. FOLDER/server has all files, for a server with the option --files.
        """);
    return 2;
}
try
{
    if (!new PackageBuilder(args[0], args[1]).BuildIfNeeded())
        return 1;
    if (args.Length > 2)
        new PackedRelease(args[3], args[0]).BuildIfNeeded(args[1]);
    return 0;
}
catch (Exception error) when (error is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(error.Message);
    return 1;
}
