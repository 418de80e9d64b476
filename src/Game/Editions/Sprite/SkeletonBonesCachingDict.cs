namespace Dawnmere.Game;

/// <summary>Index of each bone of a skeleton, as meshes use it. Computed once for each skeleton.</summary>
public static class SkeletonBonesCachingDict
{
    public static readonly Dictionary<string, Dictionary<string, int>> SkeletonBonesDict = [];

    public static Dictionary<string, int> CalcBonesDict(string skeletonName, SkeletonRig rig)
    {
        if (SkeletonBonesDict.TryGetValue(skeletonName, out var known))
            return known;
        var bones = new Dictionary<string, int>(rig.Joints.Length);
        for (var i = 0; i < rig.Joints.Length; i++) bones[rig.Names[rig.Joints[i]]] = i;
        return SkeletonBonesDict[skeletonName] = bones;
    }
}
