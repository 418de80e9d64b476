using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Edition of the game: its countries, and the app store that sells it. Both come from a file in the package. Values that it does
/// not contain are those of a desktop.</summary>
public sealed class Edition
{
    public const string FileName = "edition.xml";

    public static Edition Current { get; set; } = new();

    /// <summary>Above 0 for editions of other countries, and for reviews and tests.</summary>
    public float Code { get; set; }

    /// <summary>Whether the package contains only a few files. The others must be downloaded. Set from the package's version
    /// file.</summary>
    public bool IsMini { get; set; }

    /// <summary>Features that only some app stores have.</summary>
    public HashSet<ChannelFeature> Features { get; } = [];

    /// <summary>Facts about this edition and its app store, by name.</summary>
    public Dictionary<string, string> Facts { get; } = new()
    {
        ["getPlatName"] = "desktop",
        ["getGameId"] = "1",
        ["getChannelId"] = "1",
        ["getServiceId"] = "dawnmere1",
        ["getPackageName"] = "org.dawnmere.desktop",
        ["SVUNI_GAMENAME"] = "Dawnmere",
        ["TestServerId"] = "1",
    };

    /// <summary>Numbers of the channels in reports about logins and payments, by the name of the channel.</summary>
    public Dictionary<string, int> Channels { get; } = [];

    /// <summary>Reads the edition from a file in the package, if there is one. Its root has the attribute <c>Code</c>, and elements named
    /// <c>Fact</c>, <c>Feature</c> and <c>Channel</c>.</summary>
    public static void Read()
    {
        Current = new Edition();
        if (PathUtils.SteamingAssetsBundlePath(FileName) is not { } path || !File.Exists(path) || XElement.Load(path) is not { } file)
            return;
        Current.Code = float.TryParse(file.GetAttributeStr("Code"), CultureInfo.InvariantCulture, out var code) ? code : 0;
        foreach (var fact in file.ElementsList("Fact")) Current.Facts[fact.GetAttributeStr("Name")] = fact.GetAttributeStr("Value");
        foreach (var channel in file.ElementsList("Channel"))
            Current.Channels[channel.GetAttributeStr("Name")] = channel.GetAttributeInt("Value", 0);
        foreach (var feature in file.ElementsList("Feature"))
            if (Enum.TryParse<ChannelFeature>(feature.GetAttributeStr("Name"), out var known)) Current.Features.Add(known);
            else OBDebug.LogError("the edition lists an unknown feature: ", feature.GetAttributeStr("Name"));
    }
}
