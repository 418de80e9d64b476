namespace Dawnmere.Game;

/// <summary>Keeps the scripts from doing a thing again too soon.</summary>
public static class ActionCoolDownMgr
{
    /// <summary>When each thing was last done, in ms of the server's clock.</summary>
    public static readonly Dictionary<string, long> _ActionDict = [];

    public static void AddAction(string name) => _ActionDict[name] = TimeManager.GetCorrectLocalTime();

    /// <summary>Whether it was done within the last so many ms.</summary>
    public static bool FindAction(string name, long window) => _ActionDict.TryGetValue(name, out var time) && time + window >= TimeManager.GetCorrectLocalTime();
}
