using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Reports how much memory the objects in the scene need. The graphics card may hold more.</summary>
internal static class MemoryReport
{
    private const int Mebibyte = 1 << 20;

    public static void Write()
    {
        var renderers = World.FindAll<Renderer>(includeInactive: true);
        var materials = renderers.SelectMany(static renderer => renderer.SharedMaterials).OfType<Material>().Distinct().ToList();
        var textures = materials.SelectMany(static material => material.Textures.Values).OfType<Texture>().Distinct()
            .Select(static texture => (texture.Name, Bytes: 4L * texture.Width * texture.Height))
            .OrderByDescending(static texture => texture.Bytes).ToList();
        foreach (var (name, bytes) in textures.Where(static texture => texture.Bytes >= Mebibyte))
            OBDebug.Log($"Texture object {name} using: {bytes / Mebibyte}M");
        ReportTotal("TotalTextureSize:", textures.Sum(static texture => texture.Bytes));
        ReportTotal("totalMeshSize:",
            renderers.OfType<MeshRenderer>().Select(static renderer => renderer.Mesh).OfType<Mesh>().Distinct().Sum(Size));
        ReportTotal("totalAudioSize:", World.FindAll<AudioSource>(includeInactive: true).Select(static source => source.Clip)
            .OfType<AudioClip>().Distinct().Sum(static clip => 4L * clip.Samples.Length));
        ReportTotal("totalAnimationsSize:", World.FindAll<ClipPlayer>(includeInactive: true).SelectMany(static player => player.Clips)
            .Distinct().SelectMany(static clip => clip.Tracks).Sum(Size));
        ReportTotal("totalMaterialSize:", materials.Sum(static material => 16L * material.Values.Count));
        GC.Collect();
        ReportTotal("heap in use:", GC.GetTotalMemory(false), "M");
        ReportTotal("heap reserved:", GC.GetGCMemoryInfo().TotalCommittedBytes, "M");
    }

    private static long Size(Mesh mesh) => 12L * (mesh.Positions.Count + mesh.Normals.Count) + 8L * (mesh.Uv.Count + mesh.Uv2.Count) +
        4L * (mesh.Colors.Count + mesh.BoneIndices.Count + mesh.BoneWeights.Count + mesh.SubMeshes.Sum(static part => part.Count));

    private static long Size(AnimationClip.Track track) =>
        16L * (track.Rotations?.Length ?? 0) + 12L * (track.Positions?.Length ?? 0) + 4L * (track.Scales?.Length ?? 0);

    private static void ReportTotal(string what, long bytes, string unit = "") =>
        GmTools.ShowResult(what + (bytes / (double)Mebibyte).ToString(CultureInfo.InvariantCulture) + unit);
}
