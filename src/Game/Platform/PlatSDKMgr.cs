namespace Dawnmere.Game;

/// <summary>Access to the app store that sells the game: its name, its login, and the addresses of its services.</summary>
public static partial class PlatSDKMgr
{
    /// <summary>Our own channel, which has no app store. Players log in with name and password.</summary>
    public const string DirectChannel = "own";

    private const string DefaultPackage = "org.dawnmere.game";
    private const int ServiceIdPrefixLength = 8;

    private static string _platName = "", _gameId = "", _version = "", _buildTime = "";
    private static int _platform = -1;

    /// <summary>1 as soon as a character has requested to enter the world.</summary>
    public static int _bReConnect;

    /// <summary>Whether the app store counts the player among its best customers.</summary>
    public static string isBvtkVip = "";

    /// <summary>Name of the channel.</summary>
    public static string PlatName { get => GetCached(ref _platName, AndroidSDKPlugin.PlatName); set => _platName = value; }

    /// <summary>Name of the channel if it was already requested, else "".</summary>
    internal static string StoredPlatName => _platName;

    public static string GetGameId { get => GetCached(ref _gameId, AndroidSDKPlugin.GameId); set => _gameId = value; }

    public static string GetChannelId => AndroidSDKPlugin.Channel;

    /// <summary>Numbers of the channels that sell the game.</summary>
    public static IReadOnlyDictionary<string, int> PlatCodeDict { get; } = new Dictionary<string, int>
    {
        [DirectChannel] = 0,
        ["desktop"] = 1,
    };

    /// <summary>Whether players log in with name and password instead of at an app store.</summary>
    public static bool IsOwnChannel => PlatName == DirectChannel;

    /// <summary>Version in the channel's file. The login shows it.</summary>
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

    /// <summary>Returns the app store's id for this edition, without its prefix. Names of folders and images contain it.</summary>
    public static string GetServiceId() =>
        AndroidSDKPlugin.GetServiceId() is { Length: > ServiceIdPrefixLength } id ? id[ServiceIdPrefixLength..] : "";

    public static string GetServiceCode() => AndroidSDKPlugin.GetServiceCode();

    public static string GetAndriodPackName()
    {
        var name = !IsOwnChannel && AndroidSDKPlugin.GetPackageName() is { Length: > 0 } package ? package : DefaultPackage;
        OBDebug.Log("GetAndriodPackName=" + name);
        return name;
    }

    internal static bool Has(ChannelFeature feature) => Edition.Current.Features.Contains(feature);

    private static string GetCached(ref string cached, string value) => cached.Length > 0 ? cached : cached = value;

    private static string GetFromChannelFile(ref string cached)
    {
        if (cached.Length == 0) ReadChannelFile();
        return cached;
    }

    /// <summary>Reads the channel file, which only some editions have. Its channel name, or else our own channel, is only used
    /// if the app store has none.</summary>
    private static void ReadChannelFile()
    {
        var file = ChannelFile.Read();
        _platform = file?.Id ?? 0;
        if (PlatName.Length == 0) _platName = file?.Name ?? DirectChannel;
        if (file == null)
            return;
        _version = file.Version;
        _buildTime = file.BuildTime;
    }
}

/// <summary>Channel of an edition, from the resource "platconfig".</summary>
internal sealed record ChannelFile(int Id, string Name, string Version, string BuildTime)
{
    public static ChannelFile? Read()
    {
        if (Resources.Load<TextAsset>("platconfig") is not { } file || XElement.Parse(file.Text).ElementEx("root") is not { } root)
            return null;
        var channel = new ChannelFile(Global.SafeConvertToInt32(root.GetAttributeStr("platID")), root.GetAttributeStr("platName"),
            OrDefault(root.GetAttributeStr("version"), "1.0.1"), OrDefault(root.GetAttributeStr("buildTime"), "2014-10-10"));
        OBDebug.Log($"platID = {channel.Id} name = {channel.Name} version = {channel.Version} buildTime = {channel.BuildTime}");
        return channel;

        static string OrDefault(string text, string fallback) => text.Length > 0 ? text : fallback;
    }
}
