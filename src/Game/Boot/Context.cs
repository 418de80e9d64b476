namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Versions and environment of the client.</summary>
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

    /// <summary>Whether the version file requests the tables and switches for a store review.</summary>
    public static bool IsAPPVerify;

    public static int ResVersion;
}
