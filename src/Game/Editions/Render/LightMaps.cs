using System.Numerics;

namespace Dawnmere.Game;

/// <summary>One set of baked lightmaps: colour, main direction and sun shadow.</summary>
[SerializableRecord]
public sealed class SliceLightmap
{
    public Texture2D? lightmapDir, lightmapColor, shadowMask;
}

/// <summary>On a part of a map: assigns lightmaps to its objects.</summary>
public class SliceLightMap : Behaviour
{
    // Parallel lists: renderer, index of its lightmap, and its area in that texture as size and offset.
    public List<MeshRenderer?> meshRenderers = [];
    public List<int> lightmapIndex = [];
    public List<Vector4> lightmapOffset = [];

    protected override void OnCreated()
    {
        for (var i = 0; i < Math.Min(meshRenderers.Count, Math.Min(lightmapIndex.Count, lightmapOffset.Count)); i++)
            if (meshRenderers[i].Exists())
                LightMaps.SetLightmap(meshRenderers[i]!, lightmapIndex[i], lightmapOffset[i]);
    }
}

/// <summary>A part of the scene that brings its own lightmaps. Those of the part that was loaded last apply to the whole map.</summary>
public sealed class SceneSlice : SliceLightMap
{
    public List<SliceLightmap> lightmap = [];

    protected override void OnCreated()
    {
        LightMaps.SetMaps(lightmap);
        base.OnCreated();
    }
}

/// <summary>Sets the lightmap index of its object.</summary>
public sealed class lightMapIndex : Behaviour
{
    public int index;

    protected override void OnCreated()
    {
        if (GetComponent<MeshRenderer>() is { } renderer)
            LightMaps.SetLightmap(renderer, index, new Vector4(1, 1, 0, 0));
    }
}

/// <summary>Lightmaps of the current map and the objects that use them. Either can be loaded first.</summary>
internal static class LightMaps
{
    private static readonly List<(MeshRenderer Renderer, int Index, Vector4 Place)> Assignments = [];
    private static List<SliceLightmap> _maps = [];

    public static void SetMaps(List<SliceLightmap> maps)
    {
        _maps = maps;
        Assignments.RemoveAll(static assignment => !assignment.Renderer.Exists());
        foreach (var (renderer, index, scaleOffset) in Assignments)
            Show(renderer, index, scaleOffset);
    }

    /// <summary>Sets the direction textures. Lightmaps beyond the end of the list get none.</summary>
    public static void SetDirections(List<Texture2D> directions) => SetMaps([.. _maps.Select((map, i) =>
        new SliceLightmap { lightmapColor = map.lightmapColor, shadowMask = map.shadowMask,
            lightmapDir = directions.ElementAtOrDefault(i) })]);

    public static void SetLightmap(MeshRenderer renderer, int index, Vector4 scaleOffset)
    {
        Assignments.RemoveAll(assignment => assignment.Renderer == renderer);
        Assignments.Add((renderer, index, scaleOffset));
        Show(renderer, index, scaleOffset);
    }

    private static void Show(MeshRenderer renderer, int index, Vector4 scaleOffset)
    {
        var map = _maps.ElementAtOrDefault(index);
        foreach (var material in renderer.Materials)
        {
            if (material == null)
                continue;
            material.SetKeyword("_LIGHT_MAP", map?.lightmapColor != null);
            material.SetKeyword("_LIGHT_MAP_DIR", map?.lightmapDir != null);
            material.SetVector("_LightMap_ST", scaleOffset);
            material.SetTexture("_LightMap", map?.lightmapColor);
            material.SetTexture("_LightMapDir", map?.lightmapDir);
            material.SetTexture("_ShadowMask", map?.shadowMask);
        }
    }
}
