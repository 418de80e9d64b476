using Dawnmere.Play;
using Dawnmere.Play.Gallery;

Options options;
try
{
    options = Options.Read(args);
}
catch (FormatException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 2;
}
if (options.AsksForHelp)
{
    Console.WriteLine(Options.Help);
    return 0;
}
if (options.Gallery == "list")
{
    foreach (var scene in Show.Scenes)
        Console.WriteLine(scene.Name);
    return 0;
}
if (!Package.Prepare())
    return 1;
var icon = Path.Combine(Package.Sources, "pictures", "brand", "window_icon_256.png");
try
{
    using var window = new Window("Dawnmere", options.Width, options.Height, icon: Texture2D.Decode(File.ReadAllBytes(icon), "icon"));
    using var sound = options.Shot == null ? AudioDevice.Open() : null;
    return options.Gallery == null ? GameStart.Run(window, options) : Show.Run(window, options);
}
catch (InvalidOperationException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 1;
}
