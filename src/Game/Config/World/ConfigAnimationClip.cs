namespace Dawnmere.Game;

/// <summary>Lengths of animation clips by name, for models that are not loaded yet or lack the clip.</summary>
public static class ConfigAnimationClip
{
    private static readonly Table<AnimClipData, string> Clips = new();

    public static List<AnimClipData> AnimClipList => Clips.Rows;

    /// <summary>Returns the length in seconds, or -1 for an unknown clip.</summary>
    public static float GetClipLength(string clipName) => Clips.Find(clipName)?.Length ?? -1;
}
