using System.Globalization;
using Dawnmere.Builder;

namespace Dawnmere.Play;

/// <summary>The command-line options.</summary>
public sealed class Options
{
    /// <summary>The script `play` cuts this text out of this file, so that --help needs no build.</summary>
    public const string Help = """
        play                         the game
        play --gallery               shows all effects, models and panels, one after another; arrow keys: next, previous
        play --gallery list          the names of these scenes
        play --gallery NAME          one of them

        play --tour FOLDER           plays the game automatically and saves a screenshot at each station

          --open                     lets friends on other machines join, and prints what to send them
          --connect ADDRESS          joins a friend's world, such as 192.168.1.20
          --packs                    starts with a small installation and downloads the rest, as players do
          --log                      prints the log of the game
          --lang en|zh               language of the texts; default: the last choice
          --size 1280x720            size of the window; default: as it was last time
          --quality high|middle|low  graphics quality; default: what suits the machine, for screenshots high
          --shot FILE.png            saves a screenshot and ends; needs no screen
          --at SECONDS               time of the screenshot; default: 1
        """;

    private const int MaxWindowSide = 8192;

    /// <summary>The scene with its arguments, "" for all scenes, "list" for their names. Null for the game.</summary>
    public string? Gallery { get; private set; }

    public string? TourFolder { get; private set; }

    /// <summary>Whether other machines can connect to this world.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>The HTTP address of a friend's world. Null for the world on this machine.</summary>
    public Uri? FriendAddress { get; private set; }

    public bool UsesPacks { get; private set; }

    public bool PrintsLog { get; private set; }

    public string? Language { get; private set; }

    public int Width { get; private set; } = 1280;

    public int Height { get; private set; } = 720;

    /// <summary>Whether the size was given. Otherwise the window gets the size of last time.</summary>
    public bool HasWindowSize { get; private set; }

    public string? ScreenshotFile { get; private set; }

    public KyDeviceLevel? Quality { get; private set; }

    /// <summary>Seconds from the first frame to the screenshot.</summary>
    public double ScreenshotTime { get; private set; } = 1;

    public bool ShowsHelp { get; private set; }

    /// <exception cref="FormatException">An option is wrong. The message is for the player.</exception>
    public static Options Parse(string[] args)
    {
        var options = new Options();
        for (var i = 0; i < args.Length; i++)
            options.ParseOption(args, ref i);
        if (options is { IsOpen: true, FriendAddress: not null })
            throw new FormatException("--open and --connect exclude each other: one opens your own world, the other joins a friend's");
        return options;
    }

    private void ParseOption(string[] args, ref int i)
    {
        switch (args[i])
        {
            case "--help" or "-h":
                ShowsHelp = true;
                break;
            case "--gallery":
                Gallery = i + 1 < args.Length && !args[i + 1].StartsWith("--", StringComparison.Ordinal) ? args[++i] : "";
                break;
            case "--tour":
                TourFolder = ReadValue(args, ref i);
                break;
            case "--packs":
                UsesPacks = true;
                break;
            case "--open":
                IsOpen = true;
                break;
            case "--connect":
                FriendAddress = ParseAddress(ReadValue(args, ref i));
                break;
            case "--log":
                PrintsLog = true;
                break;
            case "--lang":
                Language = ReadValue(args, ref i) is "en" or "zh" ? args[i] : throw new FormatException("--lang takes en or zh");
                break;
            case "--size":
                ParseWindowSize(ReadValue(args, ref i));
                break;
            case "--shot":
                ScreenshotFile = ReadValue(args, ref i);
                Quality ??= KyDeviceLevel.High;
                break;
            case "--quality":
                Quality = ParseQuality(ReadValue(args, ref i));
                break;
            case "--at":
                ScreenshotTime = double.TryParse(ReadValue(args, ref i), CultureInfo.InvariantCulture, out var seconds) && seconds >= 0
                    ? seconds
                    : throw new FormatException("--at takes seconds, such as 2.5");
                break;
            default:
                throw new FormatException($"there is no option {args[i]}; play --help shows them all");
        }
    }

    private void ParseWindowSize(string text)
    {
        if (text.Split('x') is not [var widthText, var heightText] || !TryParseSide(widthText, out var width)
            || !TryParseSide(heightText, out var height))
            throw new FormatException($"--size takes a width and a height up to {MaxWindowSide}, such as 1280x720");
        Width = width;
        Height = height;
        HasWindowSize = true;
    }

    private static bool TryParseSide(string text, out int side) => int.TryParse(text, out side) && side is >= 1 and <= MaxWindowSide;

    private static KyDeviceLevel ParseQuality(string text) => text switch
    {
        "high" => KyDeviceLevel.High,
        "middle" => KyDeviceLevel.Middle,
        "low" => KyDeviceLevel.Low,
        _ => throw new FormatException("--quality takes high, middle or low"),
    };

    /// <summary>Parses a host with an optional port. Without one it is the port at which servers offer the game's files.</summary>
    private static Uri ParseAddress(string text)
    {
        if (!Uri.TryCreate($"http://{text}/", UriKind.Absolute, out var address) || address is not { AbsolutePath: "/", UserInfo: "" })
            throw new FormatException("--connect takes the address of a friend's machine, such as 192.168.1.20");
        return address.IsDefaultPort ? new UriBuilder(address) { Port = DefaultPorts.Files }.Uri : address;
    }

    /// <summary>Returns the argument after an option and moves on to it.</summary>
    private static string ReadValue(string[] args, ref int i) =>
        ++i < args.Length ? args[i] : throw new FormatException($"{args[i - 1]} needs a value; play --help shows which");
}
