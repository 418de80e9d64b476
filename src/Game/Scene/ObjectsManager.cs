namespace Dawnmere.Game;

/// <summary>Everything that stands on the map, by name, and the beings among it by role.</summary>
[Pending]
public static partial class ObjectsManager
{
    public static readonly Dictionary<int, GSprite> SpriteList = [];

    public static Dictionary<int, GSprite>.Enumerator GetSpriteEnumerator() => SpriteList.GetEnumerator();

    public static GSprite? FindSprite(int id) => SpriteList.GetValueOrDefault(id);

    /// <summary>Takes a thing out of the scene; it goes on to exist.</summary>
    public static void Remove(IObject thing)
    {
    }
}
