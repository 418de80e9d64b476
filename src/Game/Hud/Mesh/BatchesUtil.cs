namespace Dawnmere.Game;

/// <summary>The materials of the meshes over heads. Meshes of one material need no more than one change of state, so all share as few
/// copies as their pictures allow: in most games one.</summary>
public static class BatchesUtil
{
    private static readonly Dictionary<Material, List<Material>> _sharedMaterials = [];

    private static Material? _defaultMaterial;

    /// <summary>How many pixels of the window a unit of the interface covers.</summary>
    internal static float PixelsPerUnit => UIRoot.list is [var root, ..] ? 1 / root.pixelSizeAdjustment : 1;

    /// <summary>The nearest place of the interface at which letters cover whole pixels.</summary>
    internal static float SnapToPixel(float units) => MathF.Round(units * PixelsPerUnit) / PixelsPerUnit;

    public static Material? GetDefaultMaterial() => _defaultMaterial.OrNull() ?? (_defaultMaterial = Resources.Load<Material>("Materials/SpritesBatches"));

    public static UIFont GetDefaultFont() => UIFont.Default;

    /// <summary>The first copy of a material.</summary>
    public static Material? GetStoredSharedMaterial(Material? material) => material == null ? null : GetCopies(material)[0];

    /// <summary>The copy that has this picture in this place, or room for it there.</summary>
    internal static Material? GetStoredSharedMaterial(Material? material, string place, Texture picture)
    {
        if (material == null)
            return null;
        var copies = GetCopies(material);
        for (var i = 0; i <= copies.Count; i++)
        {
            if (i == copies.Count) copies.Add(new Material(material));
            if (copies[i].GetTexture(place) is { } other && other != picture)
                continue;
            copies[i].SetTexture(place, picture);
            return copies[i];
        }
        return null;
    }

    private static List<Material> GetCopies(Material material)
    {
        if (!_sharedMaterials.TryGetValue(material, out var copies)) _sharedMaterials[material] = copies = [];
        if (copies.Count == 0) copies.Add(new Material(material));
        return copies;
    }
}
