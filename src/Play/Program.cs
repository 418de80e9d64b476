using System.Text;
using Dawnmere.Play;
using Dawnmere.Play.Gallery;

Options options;
try
{
    options = Options.Parse(args);
}
catch (FormatException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 2;
}
// A terminal of Windows would get question marks for other letters than its own.
if (OperatingSystem.IsWindows()) Console.OutputEncoding = Encoding.UTF8;
if (options.ShowsHelp)
{
    Console.WriteLine(Options.Help);
    return 0;
}
if (options.Gallery == "list")
{
    foreach (var scene in GalleryPlayer.Scenes)
        Console.WriteLine(scene.Name);
    return 0;
}
ServerStartup? game = null;
Window? window = null;
ShutdownSignals? signals = null;
try
{
    // The driver takes as long for the window as all the others for their part.
    var package = ContentBuild.StartBuild(options.UsesPacks);
    if (options.Gallery == null)
        game = new ServerStartup(options, package);
    var icon = Path.Combine(ContentBuild.Sources, "pictures", "brand", "window_icon.png");
    window = new Window("Dawnmere", options.Width, options.Height, icon: Texture2D.Decode(File.ReadAllBytes(icon), "icon"));
    window.DesktopEnded += () => game?.Dispose();
    if (window.LacksTitle)
        Console.Error.WriteLine("GNOME gives this window no title. The library libdecor does; on Debian and Ubuntu:  apt-get install libdecor-0-plugin-1-cairo");
    if (!package.GetAwaiter().GetResult())
        return 1;
    signals = new ShutdownSignals(window.Close);
    using var sound = options.ShotFile == null ? AudioDevice.Open() : null;
    return game?.Run(window) ?? GalleryPlayer.Run(window, options);
}
catch (Exception problem) when (StartupError.Describe(problem) is { } reason)
{
    Console.Error.WriteLine(options.PrintsLog ? problem : reason);
    return 1;
}
finally
{
    window?.Dispose();
    game?.Dispose();
    // Last: until then a second signal would end the program before it has saved.
    signals?.Dispose();
}
