namespace Dawnmere.Game;

/// <summary>Through this the game reaches the shop that sells it: who it is, how players log in there, and where its services are.</summary>
public static partial class PlatSDKMgr
{
    /// <summary>The channel of our own that has no shop: players log in with a name and a password at once.</summary>
    public const string DirectChannel = "own";

    private const string DefaultPackage = "org.dawnmere.game";
    private const int ServiceIdPrefixLength = 8;

    private static string _platName = "", _gameId = "", _version = "", _buildTime = "";
    private static int _platform = -1;

    /// <summary>1 once a role has entered the world.</summary>
    public static int _bReConnect;

    /// <summary>Whether the shop counts the player among its best customers.</summary>
    public static string isBvtkVip = "";

    /// <summary>The channel's code.</summary>
    public static string PlatName { get => GetCached(ref _platName, AndroidSDKPlugin.PlatName); set => _platName = value; }

    /// <summary>That code as far as somebody has asked for it.</summary>
    internal static string StoredPlatName => _platName;

    public static string GetGameId { get => GetCached(ref _gameId, AndroidSDKPlugin.GameId); set => _gameId = value; }

    public static string GetChannelId => AndroidSDKPlugin.Channel;

    /// <summary>The channels that sell the game, and their numbers.</summary>
    public static IReadOnlyDictionary<string, int> PlatCodeDict { get; } = new Dictionary<string, int> { [DirectChannel] = 0, ["desktop"] = 1 };

    /// <summary>Whether players log in with a name and password of ours.</summary>
    public static bool IsOwnChannel => PlatName == DirectChannel;

    /// <summary>The version of the channel's file; the login shows it.</summary>
    public static string Version => GetFromChannelFile(ref _version);

    public static string BuildTime => GetFromChannelFile(ref _buildTime);

    public static int Platform
    {
        get
        {
            if (_platform == -1) ReadChannelFile();
            return _platform;
        }
    }

    /// <summary>What the shop calls this edition; names folders and pictures.</summary>
    public static string GetServiceId() => AndroidSDKPlugin.GetServiceId() is { Length: > ServiceIdPrefixLength } id ? id[ServiceIdPrefixLength..] : "";

    public static string GetServiceCode() => AndroidSDKPlugin.GetServiceCode();

    public static string GetAndriodPackName()
    {
        var name = !IsOwnChannel && AndroidSDKPlugin.GetPackageName() is { Length: > 0 } package ? package : DefaultPackage;
        OBDebug.Log("GetAndriodPackName=" + name);
        return name;
    }

    internal static bool Has(ChannelFeature feature) => Edition.Current.Features.Contains(feature);

    private static string GetCached(ref string known, string asked) => known.Length > 0 ? known : known = asked;

    private static string GetFromChannelFile(ref string known)
    {
        if (known.Length == 0) ReadChannelFile();
        return known;
    }

    /// <summary>The file that some editions carry. It names the channel only where the shop does not: that name never changes on the way.</summary>
    private static void ReadChannelFile()
    {
        if (ChannelFile.Read() is { } file)
        {
            (_platform, _version, _buildTime) = (file.Id, file.Version, file.BuildTime);
            if (PlatName.Length == 0) _platName = file.Name;
        }
        else _platform = 0;
    }
}

/// <summary>Which channel an edition belongs to, as a file beside it says.</summary>
internal sealed record ChannelFile(int Id, string Name, string Version, string BuildTime)
{
    public static ChannelFile? Read()
    {
        if (Resources.Load<TextAsset>("platconfig") is not { } file || XElement.Parse(file.Text) is not { } root)
            return null;
        var channel = new ChannelFile(Global.SafeConvertToInt32(root.GetAttributeStr("platID")), root.GetAttributeStr("platName"),
            Or(root.GetAttributeStr("version"), "1.0.1"), Or(root.GetAttributeStr("buildTime"), "2014-10-10"));
        OBDebug.Log($"platID = {channel.Id} name = {channel.Name} version = {channel.Version} buildTime = {channel.BuildTime}");
        return channel;

        static string Or(string text, string missing) => text.Length > 0 ? text : missing;
    }
}
