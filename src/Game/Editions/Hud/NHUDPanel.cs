namespace Dawnmere.Game;

/// <summary>Draws the labels, pictures and bars that scripts hang below it as meshes, between the panels of the interface.</summary>
public sealed class NHUDPanel : ManualUpdateBehaviour
{
    private const int FirstQueue = 3000;

    private readonly List<NHUDLabel> mLabels = [];
    private readonly Dictionary<(UIFont Font, Texture? Letters), Material> mFontMaterials = [];
    private readonly Dictionary<UIAtlas, Material> mSpriteMaterials = [];

    /// <summary>Its place among the panels.</summary>
    public int depth;

    /// <summary>This panel's own material for a font. The letters of a font may lie in several pictures, each with a material.</summary>
    public Material? GetFontMaterial(UIFont? font, Texture? letters = null)
    {
        if (font == null)
            return null;
        if (!mFontMaterials.TryGetValue((font, letters), out var material))
            mFontMaterials[(font, letters)] = material = new Material(UIAtlas.SpriteShader) { Name = font.Name, MainTexture = letters };
        return material;
    }

    /// <summary>This panel's own copy of an atlas's material.</summary>
    public Material? GetSpriteMaterial(UIAtlas? atlas)
    {
        if (atlas == null)
            return null;
        if (!mSpriteMaterials.TryGetValue(atlas, out var material)) mSpriteMaterials[atlas] = material = new Material(atlas.spriteMaterial);
        return material;
    }

    public void AddLabel(NHUDLabel? label)
    {
        if (label.Exists() && !mLabels.Contains(label)) mLabels.Add(label);
    }

    public void RemoveLabel(NHUDLabel label) => mLabels.Remove(label);

    /// <summary>All labels of a font are written anew.</summary>
    public void OnFontTextureRebuilt(UIFont font)
    {
        foreach (var label in mLabels)
            if (label.dynamicFont == font) label.OnFontTextureRebuilt();
    }

    /// <summary>Pictures lie behind the first panel of more depth, texts over them.</summary>
    public override void ManualUpdate()
    {
        var queue = FirstQueue;
        for (var i = UIPanel.list.Count - 1; i >= 0; i--)
        {
            if (UIPanel.list[i] is not { } panel || panel.depth > depth)
                continue;
            queue = i + 1 < UIPanel.list.Count ? UIPanel.list[i + 1].startingRenderQueue - 2
                : (panel.drawCalls is [.., var last] ? last.renderQueue : panel.startingRenderQueue) + 3;
            break;
        }
        foreach (var material in mSpriteMaterials.Values) Move(material, queue);
        foreach (var material in mFontMaterials.Values) Move(material, queue + 1);
    }

    protected override void OnDestroyed()
    {
        foreach (var material in mSpriteMaterials.Values.Concat(mFontMaterials.Values)) Destroy(material);
    }

    private static void Move(Material material, int queue)
    {
        if (material.RenderQueue != queue) material.RenderQueue = queue;
    }
}
