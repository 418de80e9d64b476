namespace Dawnmere.Game;

/// <summary>Draws the labels, pictures and bars that scripts hang below it as meshes, between the panels of the interface.</summary>
public sealed class NHUDPanel : ManualUpdateBehaviour
{
    private const int FirstQueue = 3000;

    private readonly List<NHUDLabel> _labels = [];
    private readonly Dictionary<(UIFont Font, Texture? Letters), Material> _fontMaterials = [];
    private readonly Dictionary<UIAtlas, Material> _spriteMaterials = [];

    /// <summary>Its place among the panels.</summary>
    public int depth;

    /// <summary>This panel's own material for a font. The letters of a font may lie in several pictures, each with a material.</summary>
    public Material? GetFontMaterial(UIFont? font, Texture? letters = null)
    {
        if (font == null)
            return null;
        if (!_fontMaterials.TryGetValue((font, letters), out var material))
            _fontMaterials[(font, letters)] = material = new Material(UIAtlas.SpriteShader) { Name = font.Name, MainTexture = letters };
        return material;
    }

    /// <summary>This panel's own copy of an atlas's material.</summary>
    public Material? GetSpriteMaterial(UIAtlas? atlas)
    {
        if (atlas == null)
            return null;
        if (!_spriteMaterials.TryGetValue(atlas, out var material)) _spriteMaterials[atlas] = material = new Material(atlas.spriteMaterial);
        return material;
    }

    public void AddLabel(NHUDLabel? label)
    {
        if (label.Exists() && !_labels.Contains(label)) _labels.Add(label);
    }

    public void RemoveLabel(NHUDLabel label) => _labels.Remove(label);

    /// <summary>All labels of a font are written anew.</summary>
    public void OnFontTextureRebuilt(UIFont font)
    {
        foreach (var label in _labels)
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
        foreach (var material in _spriteMaterials.Values) Move(material, queue);
        foreach (var material in _fontMaterials.Values) Move(material, queue + 1);
    }

    protected override void OnDestroyed()
    {
        foreach (var material in _spriteMaterials.Values.Concat(_fontMaterials.Values)) Destroy(material);
    }

    private static void Move(Material material, int queue)
    {
        if (material.RenderQueue != queue) material.RenderQueue = queue;
    }
}
