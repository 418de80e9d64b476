namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>The rules of the game, and what all of them share.</summary>
public static partial class Global
{
    /// <summary>What the running game knows.</summary>
    public static GData Data { get; set; } = new();

    /// <summary>What the game was started with.</summary>
    public static Dictionary<string, string> RootParams { get; } = [];

    public static string GetXapParamByName(string key, string missing) => RootParams.GetValueOrDefault(key, missing);

    /// <summary>"0" where the accounts are the server's own.</summary>
    [Pending]
    public static string GetLoginMode() => GetXapParamByName("login", "0");

    [Pending]
    public static string GetLang(string text) => text;

    /// <summary>The server's time in milliseconds.</summary>
    public static long GetCorrectLocalTime() => TimeManager.GetCorrectLocalTime();

    /// <summary>Shows the player's money anew; -1 stands for every kind.</summary>
    [Pending]
    public static void RefreshHuoBi_Proxy(int kind)
    {
    }
}
