namespace Dawnmere.Game;

/// <summary>Merges the parts of a character into one mesh: head, clothes, boots.</summary>
public static class MeshHelper
{
    /// <summary>Shows all parts with one renderer on the root, animated by its bones.</summary>
    public static void MergeMeshes(string skeletonName, SceneObject root, List<SceneObject> parts)
    {
        if (root.GetComponentInChildren<Skeleton>(includeInactive: true) is not { Rig: { } rig } skeleton)
            return;
        var bones = SkeletonBonesCachingDict.CalcBonesDict(skeletonName, rig);
        var merged = new Mesh { Name = skeletonName };
        var materials = new List<Material?>();
        merged.SubMeshes.Clear();
        foreach (var part in parts.SelectMany(static part => part.GetComponentsInChildren<SkinnedMeshRenderer>(includeInactive: true)))
        {
            if (!part.Mesh.Exists() || part.Skeleton is not { Rig: { } own })
                continue;
            var joints = Array.ConvertAll(own.Joints, joint => (uint)bones.GetValueOrDefault(own.Names[joint]));
            foreach (var piece in SplitHead(part.Name, part.Mesh)) Append(merged, piece, joints);
            materials.AddRange(part.SharedMaterials);
        }
        merged.RecalculateBounds();
        merged.MarkChanged();
        var renderer = root.GetOrAddComponent<SkinnedMeshRenderer>();
        renderer.Mesh = merged;
        renderer.Skeleton = skeleton;
        renderer.SharedMaterials = materials;
    }

    public static Mesh CreateMesh(Mesh source, int subMesh) => CreateMesh(source, source.SubMeshes[subMesh]);

    /// <summary>Creates a mesh with only the vertices that some triangles use, in the order of their use.</summary>
    public static Mesh CreateMesh(Mesh source, List<int> triangles)
    {
        var copy = new Mesh { Name = source.Name };
        var places = new Dictionary<int, int>();
        foreach (var corner in triangles)
        {
            if (!places.TryGetValue(corner, out var place))
            {
                places[corner] = place = places.Count;
                Copy(source.Positions, copy.Positions, corner);
                Copy(source.Normals, copy.Normals, corner);
                Copy(source.Uv, copy.Uv, corner);
                Copy(source.Uv2, copy.Uv2, corner);
                Copy(source.Colors, copy.Colors, corner);
                Copy(source.BoneIndices, copy.BoneIndices, corner);
                Copy(source.BoneWeights, copy.BoneWeights, corner);
            }
            copy.Triangles.Add(place);
        }
        copy.RecalculateBounds();
        copy.MarkChanged();
        return copy;

        static void Copy<T>(List<T> from, List<T> to, int place)
        {
            if (place < from.Count) to.Add(from[place]);
        }
    }

    /// <summary>Splits a head into skin and hair. Each head is split only once.</summary>
    private static Mesh[] SplitHead(string name, Mesh mesh)
    {
        if (mesh.SubMeshes.Count != 2)
            return [mesh];
        if (!GeneralCacheManager.TryGetCachedHeadMeshes(name, out var pieces))
            GeneralCacheManager.AddHeadMeshes(name, pieces = [CreateMesh(mesh, 0), CreateMesh(mesh, 1)]);
        return pieces!;
    }

    private static void Append(Mesh merged, Mesh piece, uint[] joints)
    {
        var first = merged.Positions.Count;
        merged.Positions.AddRange(piece.Positions);
        merged.Normals.AddRange(piece.Normals);
        merged.Uv.AddRange(piece.Uv);
        merged.BoneWeights.AddRange(piece.BoneWeights);
        foreach (var four in piece.BoneIndices)
            merged.BoneIndices.Add(joints[four & 255] | joints[four >> 8 & 255] << 8 | joints[four >> 16 & 255] << 16
                | joints[four >> 24] << 24);
        merged.SubMeshes.Add([.. piece.Triangles.Select(corner => corner + first)]);
    }
}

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
