namespace Dawnmere.Game;

/// <summary>Lengths of clips by name, for actions that are timed before their model is there.</summary>
public static class ConfigAnimationClip
{
    private static readonly Table<AnimClipData, string> Clips = new();

    public static List<AnimClipData> AnimClipList => Clips.Rows;

    /// <summary>Seconds, or -1 for an unknown name.</summary>
    public static float GetClipLength(string clipName) => Clips.Find(clipName)?.Length ?? -1;
}
