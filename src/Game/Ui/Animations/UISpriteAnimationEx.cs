namespace Dawnmere.Game;

/// <summary>An animation of sprites that shares its list of frames with all others of the same pictures.</summary>
public class UISpriteAnimationEx : UISpriteAnimation
{
    private static readonly Dictionary<(UIAtlas, string), List<string>> SpriteNamesDict = [];

    public override void RebuildSpriteList()
    {
        sprite ??= GetComponent<UISprite>();
        if (sprite.OrNull()?.atlas.OrNull() is not { } atlas)
        {
            spriteNames = [];
            return;
        }
        if (SpriteNamesDict.TryGetValue((atlas, namePrefix), out var known))
        {
            spriteNames = known;
            return;
        }
        base.RebuildSpriteList();
        if (namePrefix.Length > 0)
            SpriteNamesDict[(atlas, namePrefix)] = spriteNames;
    }
}
