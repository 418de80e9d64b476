namespace Dawnmere.Game;

/// <summary>One picture of an atlas.</summary>
public readonly record struct AtlasSprite(UIAtlas Atlas, UISpriteData Data)
{
    public static AtlasSprite? Find(UIAtlas? atlas, string name) =>
        atlas.OrNull()?.GetSprite(name) is { } data ? new AtlasSprite(atlas!, data) : null;
}

/// <summary>Finds the pictures of signs and bars over heads by the names of their atlas and their own.</summary>
public sealed class CanvasAtlasManager
{
    public const string Sprite_HeadBoxAtlas = "SpriteHeadAtlas";

    private readonly Dictionary<string, UIAtlas?> _atlases = [];

    public static CanvasAtlasManager Instance { get; } = new();

    /// <summary>Null for a name that the atlas lacks.</summary>
    public AtlasSprite? GetSpriteForAtlas(string atlas, string name) => AtlasSprite.Find(GetAtlas(atlas), name);

    internal UIAtlas? GetAtlas(string atlas)
    {
        if (!_atlases.TryGetValue(atlas, out var known) || !known.Exists())
            _atlases[atlas] = known = Resources.Load<UIAtlas>("CanvasAtlas/" + atlas);
        return known;
    }

    /// <summary>A new display of an activity, from the program's own templates; null for an unknown one.</summary>
    public T? CreateDuoBaoBoxHead<T>(string name) where T : Component
    {
        if (Resources.Load<SceneObject>("HUD_Role_Info/" + name) is { } template)
            return SceneObject.Instantiate(template).GetComponent<T>();
        OBDebug.LogError("加载ObjDuoBaoBoxHead失败 name is  " + name);
        return null;
    }
}
