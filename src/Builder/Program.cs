using Dawnmere.Builder;

if (args.Length != 2)
{
    Console.Error.WriteLine("builder CONTENT PACKAGE: makes the package that the client reads from the folder of sources");
    return 2;
}
return new PackageBuilder(args[0], args[1]).BuildAndTell() ? 0 : 1;
