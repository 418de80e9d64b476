using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Which edition of the game this is: for which countries, with how much of it installed, and who sells it. A file of the package says so before
/// anything else is looked at; what it leaves out is as on a desktop.</summary>
public sealed class Edition
{
    public const string FileName = "edition.xml";

    public static Edition Current { get; set; } = new();

    /// <summary>Above 0 for other countries, and for reviews and tests.</summary>
    public float Code { get; set; }

    /// <summary>Few files were installed. The others come in packs before the first login.</summary>
    public bool IsMini { get; set; }

    /// <summary>What only some of the shops have.</summary>
    public HashSet<ChannelFeature> Features { get; } = [];

    /// <summary>What the shop says about this copy of the game, by the name of the question. The first eight letters of the service id are no part of it.</summary>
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

    /// <summary>Numbers under which channels stand in reports of logins and payments.</summary>
    public Dictionary<string, int> Channels { get; } = [];

    /// <summary>Reads the package's file, such as <c>&lt;Edition Code="1"&gt;&lt;Fact Name="getPlatName" Value="shop"/&gt;&lt;Feature Name="LevelGiftCodes"/&gt;&lt;Channel
    /// Name="shop" Value="7"/&gt;&lt;/Edition&gt;</c>.</summary>
    public static void Read()
    {
        Current = new Edition();
        if (PathUtils.SteamingAssetsBundlePath(FileName) is not { } path || !File.Exists(path) || XElement.Load(path) is not { } file)
            return;
        Current.Code = float.TryParse(file.GetAttributeStr("Code"), CultureInfo.InvariantCulture, out var code) ? code : 0;
        foreach (var fact in file.ElementsList("Fact")) Current.Facts[fact.GetAttributeStr("Name")] = fact.GetAttributeStr("Value");
        foreach (var channel in file.ElementsList("Channel")) Current.Channels[channel.GetAttributeStr("Name")] = channel.GetAttributeInt("Value", 0);
        foreach (var feature in file.ElementsList("Feature"))
            if (Enum.TryParse<ChannelFeature>(feature.GetAttributeStr("Name"), out var known)) Current.Features.Add(known);
            else OBDebug.LogError("the edition has a feature that this program does not know: ", feature.GetAttributeStr("Name"));
    }
}
