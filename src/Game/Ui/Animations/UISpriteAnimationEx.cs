using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>An animation of sprites that shares its list of frames with all others of the same pictures.</summary>
public class UISpriteAnimationEx : UISpriteAnimation
{
    /// <summary>By the beginning of the names, as long as the atlas is there.</summary>
    private static readonly ConditionalWeakTable<UIAtlas, Dictionary<string, List<string>>> SpriteNamesDict = [];

    public override void RebuildSpriteList()
    {
        sprite ??= GetComponent<UISprite>();
        if (sprite.OrNull()?.atlas.OrNull() is not { } atlas)
        {
            spriteNames = [];
            return;
        }
        var lists = SpriteNamesDict.GetValue(atlas, static _ => []);
        if (lists.TryGetValue(namePrefix, out var known))
        {
            spriteNames = known;
            return;
        }
        base.RebuildSpriteList();
        if (namePrefix.Length > 0)
            lists[namePrefix] = spriteNames;
    }
}
