using System.Globalization;
using Dawnmere.Builder;

namespace Dawnmere.Play;

/// <summary>What the command line asks for.</summary>
public sealed class Options
{
    /// <summary>The script that starts the game prints it from here.</summary>
    public const string Help = """
        play                         the game
        play --gallery               everything there is to see, one thing after another: arrow keys lead on
        play --gallery list          their names
        play --gallery NAME          one of them

        play --tour FOLDER           plays by itself and saves a picture at each station

          --open                     friends can come from other machines: it tells what to send them
          --connect ADDRESS          plays in a friend's world, such as 192.168.1.20
          --packs                    begins like somebody who has installed little: the rest comes in packs first
          --log                      tells here what the game logs, also its errors; otherwise nobody hears of them
          --lang en|zh               the language of the texts; the last choice otherwise
          --size 1280x720            the window's size; otherwise as it was left the last time
          --quality high|middle|low  how much is drawn; otherwise what the machine can, and all of it in pictures
          --shot FILE.png            saves a picture and ends; needs no screen
          --at SECONDS               when to take it (1)
        """;

    private const int LongestSide = 8192;

    /// <summary>"" for the whole gallery, "list" for its names; null for the game.</summary>
    public string? Gallery { get; private set; }

    public string? Tour { get; private set; }

    /// <summary>Friends on other machines play in the same world.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Where a friend's world serves its files; null for the one of this machine.</summary>
    public Uri? Connect { get; private set; }

    public bool UsesPacks { get; private set; }

    public bool PrintsLog { get; private set; }

    public string? Language { get; private set; }

    public int Width { get; private set; } = 1280;

    public int Height { get; private set; } = 720;

    /// <summary>The player wants this size, whatever the window had before.</summary>
    public bool HasWindowSize { get; private set; }

    public string? ShotFile { get; private set; }

    public KyDeviceLevel? Quality { get; private set; }

    public double ShotTime { get; private set; } = 1;

    public bool ShowsHelp { get; private set; }

    /// <summary>Fails with words for the player.</summary>
    public static Options Parse(string[] args)
    {
        var options = new Options();
        for (var i = 0; i < args.Length; i++)
            switch (args[i])
            {
                case "--help" or "-h":
                    options.ShowsHelp = true;
                    break;
                case "--gallery":
                    options.Gallery = i + 1 < args.Length && !args[i + 1].StartsWith("--", StringComparison.Ordinal) ? args[++i] : "";
                    break;
                case "--tour":
                    options.Tour = Value(args, ref i);
                    break;
                case "--packs":
                    options.UsesPacks = true;
                    break;
                case "--open":
                    options.IsOpen = true;
                    break;
                case "--connect":
                    options.Connect = ReadAddress(Value(args, ref i));
                    break;
                case "--log":
                    options.PrintsLog = true;
                    break;
                case "--lang":
                    options.Language = Value(args, ref i) is "en" or "zh" ? args[i] : throw new FormatException("--lang takes en or zh");
                    break;
                case "--size":
                    var sides = Value(args, ref i).Split('x');
                    if (sides.Length != 2 || !int.TryParse(sides[0], out var width) || !int.TryParse(sides[1], out var height) ||
                        width is < 1 or > LongestSide || height is < 1 or > LongestSide)
                        throw new FormatException($"--size takes a width and a height up to {LongestSide}, such as 1280x720");
                    options.Width = width;
                    options.Height = height;
                    options.HasWindowSize = true;
                    break;
                case "--shot":
                    options.ShotFile = Value(args, ref i);
                    options.Quality ??= KyDeviceLevel.High;
                    break;
                case "--quality":
                    options.Quality = Value(args, ref i) switch
                    {
                        "high" => KyDeviceLevel.High,
                        "middle" => KyDeviceLevel.Middle,
                        "low" => KyDeviceLevel.Low,
                        _ => throw new FormatException("--quality takes high, middle or low"),
                    };
                    break;
                case "--at":
                    options.ShotTime = double.TryParse(Value(args, ref i), CultureInfo.InvariantCulture, out var seconds) && seconds >= 0
                        ? seconds
                        : throw new FormatException("--at takes seconds, such as 2.5");
                    break;
                default:
                    throw new FormatException($"there is no option {args[i]}; play --help shows them all");
            }
        if (options is { IsOpen: true, Connect: not null })
            throw new FormatException("--open opens the world of this machine, --connect plays in another one: choose");
        return options;
    }

    private static Uri ReadAddress(string text) =>
        Uri.TryCreate($"http://{text}/", UriKind.Absolute, out var address) && address is { AbsolutePath: "/", UserInfo: "" }
            ? address.IsDefaultPort ? new UriBuilder(address) { Port = DefaultPorts.Files }.Uri : address
            : throw new FormatException("--connect takes the address of a friend's machine, such as 192.168.1.20");

    private static string Value(string[] args, ref int i) =>
        ++i < args.Length ? args[i] : throw new FormatException($"{args[i - 1]} needs a value; play --help shows which");
}
