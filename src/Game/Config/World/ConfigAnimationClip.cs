namespace Dawnmere.Game;

/// <summary>Lengths of clips by name, for actions that are timed before their model is there.</summary>
public static class ConfigAnimationClip
{
    public static readonly List<AnimClipData> AnimClipList = [];

    public static void PreAnimClipNodes() => XmlTable.Load("Config/SkeletonAnimClip.xml", Consts.GAME_RES_NAME, static (text, xmlName, resName) =>
        XmlTable.Fill<AnimClipData>(text, "Clip", xmlName, resName, AnimClipList.Add));

    /// <summary>Seconds, or -1 for an unknown name.</summary>
    public static float GetClipLength(string clipName)
    {
        if (AnimClipList.Count == 0)
            PreAnimClipNodes();
        return AnimClipList.Find(clip => clip.AnimName == clipName)?.Length ?? -1;
    }
}
