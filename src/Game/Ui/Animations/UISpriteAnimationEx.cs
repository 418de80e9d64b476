using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>A sprite animation that caches its list of frames, so that all animations with the same frames share it.</summary>
public class UISpriteAnimationEx : UISpriteAnimation
{
    /// <summary>Frame names by name prefix. They are freed together with their atlas.</summary>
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
        if (lists.TryGetValue(namePrefix, out var cached))
        {
            spriteNames = cached;
            return;
        }
        base.RebuildSpriteList();
        if (namePrefix.Length > 0)
            lists[namePrefix] = spriteNames;
    }
}
