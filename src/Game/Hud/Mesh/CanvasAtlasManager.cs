namespace Dawnmere.Game;

/// <summary>A sprite and its atlas.</summary>
public readonly record struct AtlasSprite(UIAtlas Atlas, UISpriteData Data)
{
    public static AtlasSprite? Find(UIAtlas? atlas, string name) =>
        atlas.OrNull()?.GetSprite(name) is { } data ? new AtlasSprite(atlas!, data) : null;
}

/// <summary>Finds the sprites of nameplate icons and bars by atlas and name.</summary>
public sealed class CanvasAtlasManager
{
    public const string Sprite_HeadBoxAtlas = "SpriteHeadAtlas";

    private readonly Dictionary<string, UIAtlas?> _atlases = [];

    public static CanvasAtlasManager Instance { get; } = new();

    /// <summary>Returns null if the atlas does not contain the sprite.</summary>
    public AtlasSprite? GetSpriteForAtlas(string atlas, string name) => AtlasSprite.Find(GetAtlas(atlas), name);

    internal UIAtlas? GetAtlas(string atlas)
    {
        if (!_atlases.TryGetValue(atlas, out var cached) || !cached.Exists())
            _atlases[atlas] = cached = Resources.Load<UIAtlas>("CanvasAtlas/" + atlas);
        return cached;
    }

    /// <summary>Creates the nameplate part of an activity from its template. Returns null for an unknown name.</summary>
    public T? CreateDuoBaoBoxHead<T>(string name) where T : Component
    {
        if (Resources.Load<SceneObject>("HUD_Role_Info/" + name) is { } template)
            return SceneObject.Instantiate(template).GetComponent<T>();
        OBDebug.LogError($"Nameplate template not found: HUD_Role_Info/{name}");
        return null;
    }
}
