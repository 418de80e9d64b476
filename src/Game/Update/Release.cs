namespace Dawnmere.Game;

/// <summary>What this game takes from the server on which it plays. Scripts, panels, effects and the program's own resources are made for each other, so
/// they come together or not at all: from whoever has signed the scripts of this game. Of a friend's server it takes what his world is made of, and
/// plays there with what lies in its own package. A server that names nobody is a stranger's.</summary>
public static class Release
{
    /// <summary>Raised with a change after which games of before cannot play with those of today, as host or as guest: a command that one of them must
    /// know, a table in another form. Each player is told then whose game is to be renewed.</summary>
    public const int Generation = 1;

    /// <summary>The list of panels.</summary>
    public const string Panels = "main.txt";

    /// <summary>The address of a version file, as games ask for it that know the difference between the world and the program.</summary>
    public static string AskFor(string version) => $"{version}?v={Global.GetTimeStamp()}&generation={Generation}";

    /// <summary>Whether whoever has made this game has also made what the server has. Until it answers, that of the last start counts.</summary>
    public static bool IsOwn => SignerOf(Global.NetVersionXML ?? Global.PersistentVersionXML) == SignedModule.Signer;

    /// <summary>A friend's realm from before games told their generation: some of them know too few commands to let us in.</summary>
    public static bool IsOfAnOlderFriend => Global.NetVersionXML != null && !IsOwn && Global.ReadXmlConfigInt(Global.NetVersionXML, "AppLevelUp", "isOpen") != 1;

    /// <summary>Whether a file of the server may be fetched, or used when it was fetched before.</summary>
    public static bool Takes(string file) => !BelongsToProgram(file) || IsOwn || IsEffect(file) && !File.Exists(PathUtils.PackagedBundlePath(file));

    public static bool BelongsToProgram(string file) =>
        file is Panels or ModuleFile.Name or ModuleFile.Patches or Resources.File || file.StartsWith("UI/", StringComparison.Ordinal) || IsEffect(file);

    /// <summary>Made of the program's components. One that only the friend's world has comes from there.</summary>
    private static bool IsEffect(string file) => file.StartsWith("Decoration/", StringComparison.Ordinal) || file.StartsWith("OtherModel/", StringComparison.Ordinal);

    private static string SignerOf(XElement? version) => Global.ReadXmlConfigStr(version, "Resource", FileList.Signer);
}
