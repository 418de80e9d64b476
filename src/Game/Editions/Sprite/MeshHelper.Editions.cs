namespace Dawnmere.Game;

// Merges the parts of a character into one mesh: head, clothes, boots.
public static partial class MeshHelper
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
