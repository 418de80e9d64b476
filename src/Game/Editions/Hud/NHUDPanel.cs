namespace Dawnmere.Game;

/// <summary>Renders the labels, sprites and bars that scripts attach to it as meshes, between the UI panels.</summary>
public sealed class NHUDPanel : ManualUpdateBehaviour
{
    private const int FirstQueue = 3000;

    private readonly List<NHUDLabel> _labels = [];
    private readonly Dictionary<(UIFont Font, Texture? Letters), Material> _fontMaterials = [];
    private readonly Dictionary<UIAtlas, Material> _spriteMaterials = [];

    /// <summary>Sorting depth among the UI panels.</summary>
    public int depth;

    /// <summary>Returns this panel's own material for a font. If the font's letters are spread over several textures, each has its own
    /// material.</summary>
    public Material? GetFontMaterial(UIFont? font, Texture? letters = null)
    {
        if (font == null)
            return null;
        if (!_fontMaterials.TryGetValue((font, letters), out var material))
            _fontMaterials[(font, letters)] = material = new Material(UIAtlas.SpriteShader) { Name = font.Name, MainTexture = letters };
        return material;
    }

    /// <summary>Returns this panel's own copy of an atlas material.</summary>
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

    /// <summary>Rebuilds all labels that use the font.</summary>
    public void OnFontTextureRebuilt(UIFont font)
    {
        foreach (var label in _labels)
            if (label.dynamicFont == font) label.OnFontTextureRebuilt();
    }

    /// <summary>Draws the sprites of this panel behind the first UI panel with a higher depth, and its texts in front of its
    /// sprites.</summary>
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
