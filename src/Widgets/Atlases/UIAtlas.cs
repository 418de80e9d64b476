using System.Xml.Linq;

namespace Dawnmere.Widgets;

/// <summary>Many sprites in one texture, found by name. All sizes are in units. With a <see cref="scale"/> of 2, a unit is two
/// pixels.</summary>
public sealed class UIAtlas : EngineObject
{
    /// <summary>Default shader for sprites.</summary>
    public const string SpriteShader = "Unlit/Transparent Colored";

    private readonly Dictionary<string, UISpriteData> _byName = [];

    public UIAtlas(string name, Texture texture, IEnumerable<UISpriteData> sprites, int scale = 1)
    {
        Name = name;
        this.scale = scale;
        spriteMaterial = new Material(SpriteShader) { Name = name, MainTexture = texture };
        spriteList.AddRange(sprites);
        foreach (var sprite in spriteList)
            _byName.TryAdd(sprite.name, sprite);
    }

    /// <summary>Pixels per unit.</summary>
    public int scale { get; }

    public Material spriteMaterial { get; }

    public Texture texture => spriteMaterial.MainTexture ?? Texture2D.Missing;

    public List<UISpriteData> spriteList { get; } = [];

    /// <summary>Returns null if there is no sprite with this name.</summary>
    public UISpriteData? GetSprite(string? name) => name == null ? null : _byName.GetValueOrDefault(name);

    /// <summary>Returns the texture coordinates of a sprite: left, bottom, right, top.</summary>
    public Vector4 ToTexture(UISpriteData sprite) => ToTexture(sprite, Vector4.Zero);

    /// <summary>Returns the texture coordinates of the part of a sprite between its borders.</summary>
    public Vector4 MiddleToTexture(UISpriteData sprite) => ToTexture(sprite, sprite.border);

    /// <summary>Packs a folder with an "atlas.xml". Returns null, and logs an error, if there is none.</summary>
    public static UIAtlas? FromFolder(string folder) => AtlasPacker.Pack(folder)?.ToAtlas();

    /// <summary>Reads a list of sprites written by <see cref="AtlasPacker"/>.</summary>
    public static UIAtlas Read(XElement list, Texture2D texture)
    {
        texture.HasMipmaps = true;
        return new UIAtlas((string?)list.Attribute("Name") ?? "", texture, list.Elements("Sprite").Select(element => new UISpriteData
        {
            name = (string?)element.Attribute("Name") ?? "",
            x = Number(element, "X"),
            y = Number(element, "Y"),
            width = Number(element, "Width"),
            height = Number(element, "Height"),
            borderLeft = Number(element, "Left"),
            borderRight = Number(element, "Right"),
            borderTop = Number(element, "Top"),
            borderBottom = Number(element, "Bottom"),
        }), Math.Max(1, Number(list, "Scale")));
    }

    private static int Number(XElement element, string name) => (int?)element.Attribute(name) ?? 0;

    protected override void FreeAsset()
    {
        DestroyNow(spriteMaterial.MainTexture);
        DestroyNow(spriteMaterial);
    }

    private Vector4 ToTexture(UISpriteData sprite, Vector4 border)
    {
        var w = texture.Width / (float)scale;
        var h = texture.Height / (float)scale;
        return new Vector4((sprite.x + border.X) / w, 1 - (sprite.y + sprite.height - border.Y) / h,
            (sprite.x + sprite.width - border.Z) / w, 1 - (sprite.y + border.W) / h);
    }
}
