namespace Dawnmere.Game;

/// <summary>Remembers when named actions last happened.</summary>
public static class ActionCoolDownMgr
{
    /// <summary>Last time of each action, in ms of the server's clock.</summary>
    public static readonly Dictionary<string, long> _ActionDict = [];

    public static void AddAction(string name) => _ActionDict[name] = TimeManager.GetCorrectLocalTime();

    /// <summary>Whether the action happened within the last <paramref name="window"/> ms.</summary>
    public static bool FindAction(string name, long window) =>
        _ActionDict.TryGetValue(name, out var time) && time + window >= TimeManager.GetCorrectLocalTime();
}
