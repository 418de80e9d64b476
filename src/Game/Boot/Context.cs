namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Versions and surroundings of the client.</summary>
public static class Context
{
    public static int GameLang;
    public static string MainExeVer = "1";
    public static string ResSwfVer = "1";
    public static string IsolateResID = "1";
    public static string PingTaiName = "local";
    public static int CodeRevision = 2;
    public static string XapAbsoluteWebPath = "";
    public static string ReportStatURL = "";

    /// <summary>The version file asks for the tables and switches of a store review.</summary>
    public static bool IsAPPVerify;

    public static int ResVersion;
}
