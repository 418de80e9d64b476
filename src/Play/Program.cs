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
// Without UTF-8 the Windows console shows question marks for characters outside its code page.
if (OperatingSystem.IsWindows()) Console.OutputEncoding = Encoding.UTF8;
if (options.ShowsHelp)
{
    Console.WriteLine(Options.Help);
    return 0;
}
if (options.Gallery == "list")
{
    foreach (var scene in GallerySlideshow.Scenes)
        Console.WriteLine(scene.Name);
    return 0;
}
ServerStartup? game = null;
Window? window = null;
ShutdownSignals? signals = null;
try
{
    // Package, server and window are prepared at the same time, because each of them takes a while.
    var package = ContentBuild.StartBuild(options.UsesPacks);
    if (options.Gallery == null)
        game = new ServerStartup(options, package);
    var icon = Path.Combine(ContentBuild.ContentFolder, "pictures", "brand", "window_icon.png");
    window = new Window("Dawnmere", options.Width, options.Height, icon: Texture2D.Decode(File.ReadAllBytes(icon), "icon"));
    window.DesktopEnded += () => game?.Dispose();
    if (window.LacksTitle)
        Console.Error.WriteLine("GNOME shows no title bar for this window, because the library libdecor is missing. "
            + "On Debian and Ubuntu:  apt-get install libdecor-0-plugin-1-cairo");
    if (!package.GetAwaiter().GetResult())
        return 1;
    signals = new ShutdownSignals(window.Close);
    using var sound = options.ScreenshotFile == null ? AudioDevice.Open() : null;
    return game?.Run(window) ?? GallerySlideshow.Run(window, options);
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
    // Keep the signal handler until now. Without it a second Ctrl+C would end the program before the world is saved.
    signals?.Dispose();
}
