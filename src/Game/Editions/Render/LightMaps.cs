using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Pictures of light that was worked out before the game: what arrives from all around, from where most of it comes, and
/// whether the sun does.</summary>
[SerializableRecord]
public sealed class SliceLightmap
{
    public Texture2D? lightmapDir, lightmapColor, shadowMask;
}

/// <summary>On a piece of a land: gives its things their places in the pictures of light.</summary>
public class SliceLightMap : Behaviour
{
    // Side by side: a thing, which picture it is in, and its part of that as size and corner.
    public List<MeshRenderer?> meshRenderers = [];
    public List<int> lightmapIndex = [];
    public List<Vector4> lightmapOffset = [];

    protected override void OnCreated()
    {
        for (var i = 0; i < Math.Min(meshRenderers.Count, Math.Min(lightmapIndex.Count, lightmapOffset.Count)); i++)
            if (meshRenderers[i].Exists())
                LightMaps.Give(meshRenderers[i]!, lightmapIndex[i], lightmapOffset[i]);
    }
}

/// <summary>The same, and it brings the pictures. Those of the last piece that came count for the whole land.</summary>
public sealed class SceneSlice : SliceLightMap
{
    public List<SliceLightmap> lightmap = [];

    protected override void OnCreated()
    {
        LightMaps.Bring(lightmap);
        base.OnCreated();
    }
}

/// <summary>Says in which picture of light its thing is.</summary>
public sealed class lightMapIndex : Behaviour
{
    public int index;

    protected override void OnCreated()
    {
        if (GetComponent<MeshRenderer>() is { } renderer)
            LightMaps.Give(renderer, index, new Vector4(1, 1, 0, 0));
    }
}

/// <summary>The pictures of light of the land that is shown, and the things in them, whichever come first.</summary>
internal static class LightMaps
{
    private static readonly List<(MeshRenderer Renderer, int Index, Vector4 Place)> Things = [];
    private static List<SliceLightmap> _maps = [];

    public static void Bring(List<SliceLightmap> maps)
    {
        _maps = maps;
        Things.RemoveAll(static thing => !thing.Renderer.Exists());
        foreach (var (renderer, index, place) in Things)
            Show(renderer, index, place);
    }

    /// <summary>Tells for each picture from where most of its light comes; for those beyond the end nobody knows.</summary>
    public static void Turn(List<Texture2D> directions) => Bring([.. _maps.Select((map, i) =>
        new SliceLightmap { lightmapColor = map.lightmapColor, shadowMask = map.shadowMask, lightmapDir = directions.ElementAtOrDefault(i) })]);

    public static void Give(MeshRenderer renderer, int index, Vector4 place)
    {
        Things.RemoveAll(thing => thing.Renderer == renderer);
        Things.Add((renderer, index, place));
        Show(renderer, index, place);
    }

    private static void Show(MeshRenderer renderer, int index, Vector4 place)
    {
        var map = _maps.ElementAtOrDefault(index);
        foreach (var material in renderer.Materials)
        {
            if (material == null)
                continue;
            material.SetKeyword("_LIGHT_MAP", map?.lightmapColor != null);
            material.SetKeyword("_LIGHT_MAP_DIR", map?.lightmapDir != null);
            material.SetVector("_LightMap_ST", place);
            material.SetTexture("_LightMap", map?.lightmapColor);
            material.SetTexture("_LightMapDir", map?.lightmapDir);
            material.SetTexture("_ShadowMask", map?.shadowMask);
        }
    }
}
