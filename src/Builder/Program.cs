using Dawnmere.Builder;

if (args is not ([_, _] or [_, _, "--packs", _]))
{
    Console.Error.WriteLine("""
        builder CONTENT PACKAGE  makes the package that the client reads from the folder of sources

          --packs FOLDER         and a release for players who install little: FOLDER/StreamingAssets is the small package, and
                                 FOLDER/server is what a realm serves to them with --files
        """);
    return 2;
}
try
{
    if (!new PackageBuilder(args[0], args[1]).BuildAndTell())
        return 1;
    if (args.Length > 2)
        new PackedRelease(args[3], args[0]).Make(args[1]);
    return 0;
}
catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(problem.Message);
    return 1;
}
