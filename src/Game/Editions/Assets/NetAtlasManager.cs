using System.Collections;

namespace Dawnmere.Game;

/// <summary>Sprite atlases that an update can replace: an image and its sprite list, loaded at runtime and cached by name.</summary>
public static class NetAtlasManager
{
    private const string SkillIcons = "SkillIconAtlas";

    private static readonly Dictionary<string, UIAtlas> NetAtlasMap = [];
    private static readonly Dictionary<string, UIAtlas> SkillIconAtlas = [];

    /// <summary>Coroutine that loads an atlas. Skill icons are stored separately, unless <paramref name="isZhuanZhi"/> is true.</summary>
    public static IEnumerator LoadAtlas(string assetName, bool isZhuanZhi)
    {
        var isSkillIcons = assetName.Contains(SkillIcons, StringComparison.Ordinal) && !isZhuanZhi;
        var map = isSkillIcons ? SkillIconAtlas : NetAtlasMap;
        if (map.ContainsKey(assetName))
            yield break;
        var path = Find(assetName, ".png.lm");
        OBDebug.Log("NetAtlasManager.LoadAtlas assetPath:" + path);
        using var picture = WebRequest.Get(path);
        yield return picture;
        if (picture.Error != null || Texture2D.Decode(picture.Bytes, path) is not { } texture)
        {
            OBDebug.LogError("Load Net Atlas Texture Failed " + assetName + ", " + (picture.Error ?? "it is not an image"));
            yield break;
        }
        path = Find(assetName, ".txt");
        OBDebug.Log("NetAtlasManager.LoadAtlas  txt assetPath:" + path);
        using var list = WebRequest.Get(path);
        yield return list;
        if (list.Error != null || ReadSprites(list.Text) is not { } sprites)
        {
            OBDebug.LogError("Load Net Atlas Config Failed " + (list.Error ?? "it lists no sprites"));
            EngineObject.DestroyNow(texture);
            yield break;
        }
        texture.HasMipmaps = true;
        var atlas = new UIAtlas(assetName, texture, sprites);
        if (isSkillIcons)
            UnloadSkillIconAtlas(assetName);
        // Another coroutine may have loaded it meanwhile.
        if (!map.TryAdd(assetName, atlas))
            EngineObject.DestroyNow(atlas);
    }

    /// <summary>Returns null if the atlas is not loaded.</summary>
    public static UIAtlas? GetAtlas(string name) => NetAtlasMap.GetValueOrDefault(name);

    public static UIAtlas? GetMainUIActivityAtlas() => GetAtlas("MainUIActivityAtlas");

    public static string GetSkillAtalsName(int occ) => SkillIcons + occ;

    /// <exception cref="KeyNotFoundException">The atlas is not loaded.</exception>
    public static UIAtlas GetSkillIconAtlas(int occ) => SkillIconAtlas[GetSkillAtalsName(occ)];

    /// <summary>Returns the skill icon atlas for the player's occupation.</summary>
    public static UIAtlas GetSkillIconAtlas() => GetSkillIconAtlas(ViceOccUtils.GetRoleOcc());

    public static void UnloadSkillIconAtlas(string name)
    {
        if (SkillIconAtlas.Remove(name, out var atlas))
            EngineObject.DestroyNow(atlas);
    }

    public static void UnloadAtlas(UIAtlas? atlas)
    {
        if (!atlas.Exists())
            return;
        if (GetAtlas(atlas.Name) == atlas)
            NetAtlasMap.Remove(atlas.Name);
        EngineObject.DestroyNow(atlas);
    }

    /// <summary>Returns the downloaded file, or else the packaged one.</summary>
    private static string Find(string name, string extension)
    {
        var file = "/NetImages/Atlas/" + name + extension;
        return DownloadedFiles.Find(file) is { } copy ? PathUtils.GetWWWPath(copy) : PathUtils.streamingAssetsPath + file;
    }

    /// <summary>Parses {"frames": {"name": {"frame": {"x": 0, "y": 0, "w": 0, "h": 0}}}}, with "sourceSize" and "spriteSourceSize" where
    /// transparent edges were trimmed. Returns null for any other text.</summary>
    private static List<UISpriteData>? ReadSprites(string text)
    {
        try
        {
            if (OBJson.jsonDecode(text) is not Dictionary<string, object?> root
                || root.GetValueOrDefault("frames") is not Dictionary<string, object?> frames)
                return null;
            var sprites = new List<UISpriteData>();
            foreach (var (name, value) in frames)
                if (value is Dictionary<string, object?> entry && entry.GetValueOrDefault("frame") is Dictionary<string, object?> frame)
                    sprites.Add(ReadSprite(name, frame, entry));
            return sprites;
        }
        catch (FormatException)
        {
            return null;
        }

        static UISpriteData ReadSprite(string name, Dictionary<string, object?> frame, Dictionary<string, object?> entry)
        {
            var sprite = new UISpriteData
            {
                name = name,
                x = Number(frame, "x"),
                y = Number(frame, "y"),
                width = Number(frame, "w"),
                height = Number(frame, "h")
            };
            if (entry.GetValueOrDefault("sourceSize") is Dictionary<string, object?> whole
                && entry.GetValueOrDefault("spriteSourceSize") is Dictionary<string, object?> part)
            {
                (sprite.paddingLeft, sprite.paddingTop) = (Number(part, "x"), Number(part, "y"));
                sprite.paddingRight = Number(whole, "w") - sprite.width - sprite.paddingLeft;
                sprite.paddingBottom = Number(whole, "h") - sprite.height - sprite.paddingTop;
            }
            return sprite;
        }

        static int Number(Dictionary<string, object?> frame, string key) => frame.GetValueOrDefault(key) is double value ? (int)value : 0;
    }
}
