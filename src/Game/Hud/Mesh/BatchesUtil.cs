namespace Dawnmere.Game;

/// <summary>Materials of the nameplate meshes. They share as few material copies as their textures allow, usually one, because each change
/// of material costs rendering time.</summary>
public static class BatchesUtil
{
    private static readonly Dictionary<Material, List<Material>> _sharedMaterials = [];

    private static Material? _defaultMaterial;

    /// <summary>Window pixels per interface unit.</summary>
    internal static float PixelsPerUnit => UIRoot.list is [var root, ..] ? 1 / root.pixelSizeAdjustment : 1;

    /// <summary>Rounds a coordinate to whole pixels, so that letters stay sharp.</summary>
    internal static float SnapToPixel(float units) => MathF.Round(units * PixelsPerUnit) / PixelsPerUnit;

    public static Material? GetDefaultMaterial() =>
        _defaultMaterial.OrNull() ?? (_defaultMaterial = Resources.Load<Material>("Materials/SpritesBatches"));

    public static UIFont GetDefaultFont() => UIFont.Default;

    /// <summary>Returns the first copy of a material.</summary>
    public static Material? GetStoredSharedMaterial(Material? material) => material == null ? null : GetCopies(material)[0];

    /// <summary>Returns a copy of the material with this texture in the given slot. A copy with an empty slot is used before a new one is
    /// created.</summary>
    internal static Material? GetStoredSharedMaterial(Material? material, string textureProperty, Texture texture)
    {
        if (material == null)
            return null;
        var copies = GetCopies(material);
        for (var i = 0; i <= copies.Count; i++)
        {
            if (i == copies.Count) copies.Add(new Material(material));
            if (copies[i].GetTexture(textureProperty) is { } other && other != texture)
                continue;
            copies[i].SetTexture(textureProperty, texture);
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
