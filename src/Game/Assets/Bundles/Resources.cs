namespace Dawnmere.Game;

/// <summary>Assets of the program itself. They are loaded by their path without an extension.</summary>
public static class Resources
{
    internal const string File = "Resources.awb";

    private static Bundle? _bundle;

    public static T? Load<T>(string path) where T : EngineObject => Open()?.Load<T>(path);

    /// <summary>Loads all assets of a type whose path begins with this one.</summary>
    public static List<T> LoadAll<T>(string path) where T : EngineObject =>
    [
        .. (Open()?.AssetNames ?? []).Where(name => name.StartsWith(path, StringComparison.OrdinalIgnoreCase))
            .Select(name => _bundle!.Load<T>(name)).OfType<T>(),
    ];

    private static Bundle? Open()
    {
        if (!_bundle.Exists() && System.IO.File.Exists(PathUtils.SteamingAssetsBundlePath(File)))
            _bundle = Bundle.Open(PathUtils.SteamingAssetsBundlePath(File));
        return _bundle.OrNull();
    }
}
