namespace Dawnmere.Game;

/// <summary>All objects on the map by name, and the sprites among them also by role id.</summary>
public static class ObjectsManager
{
    /// <summary>Number for the next automatic name.</summary>
    public static int ObjectNameIndex = 1;

    public static readonly Dictionary<string, IObject> ObjectDict = [];
    public static readonly Dictionary<int, GSprite> SpriteList = [];

    public static Dictionary<string, IObject>.Enumerator GetEnumerator() => ObjectDict.GetEnumerator();

    public static Dictionary<int, GSprite>.Enumerator GetSpriteEnumerator() => SpriteList.GetEnumerator();

    public static Dictionary<int, GSprite> GetSpriteDictionary() => SpriteList;

    /// <summary>Adds an object, unless its name is already in use.</summary>
    public static void Add(IObject? theObject)
    {
        if (theObject == null || !ObjectDict.TryAdd(theObject.Name, theObject))
            return;
        if (theObject is GSprite sprite)
            SpriteList.TryAdd(sprite.RoleID, sprite);
    }

    /// <summary>Removes an object from the lists, without destroying it.</summary>
    public static void Remove(IObject? theObject)
    {
        if (theObject == null)
            return;
        ObjectDict.Remove(theObject.Name);
        if (theObject is GSprite sprite)
            SpriteList.Remove(sprite.RoleID);
    }

    /// <summary>Destroys all objects on the map. An error in one of them does not stop the others.</summary>
    public static void Clear()
    {
        foreach (var obj in ObjectDict.Values.ToArray())
            try
            {
                obj.Destroy();
            }
            catch (Exception error)
            {
                OBDebug.LogError("ObjectManger Clear Error" + error);
            }
        ObjectDict.Clear();
        SpriteList.Clear();
    }

    public static IObject? FindSprite(string? name) => string.IsNullOrEmpty(name) ? null : ObjectDict.GetValueOrDefault(name);

    public static GSprite? FindSprite(int id) => SpriteList.GetValueOrDefault(id);

    public static GSprite? FindSpriteByExtensionID(int ExtensionID)
    {
        foreach (var sprite in SpriteList.Values)
            if (sprite.ExtensionID == ExtensionID) return sprite;
        return null;
    }

    public static GSprite? FindSpriteByType(MonsterTypes types)
    {
        foreach (var sprite in SpriteList.Values)
            if (sprite.MonsterType == types) return sprite;
        return null;
    }

    /// <summary>Returns the sprite of this kind that is nearest to the leader, or null.</summary>
    public static GSprite? GetGSpriteByMinDistance(int TargetID)
    {
        if (Global.Data.GameScene?.Leader is not { } leader)
            return null;
        var nearest = (GSprite?)null;
        var shortest = double.MaxValue;
        foreach (var sprite in SpriteList.Values)
            if (sprite.ExtensionID == TargetID && Global.GetTwoPointDistance(leader.Coordinate, sprite.Coordinate) is var distance
                && distance < shortest)
            {
                nearest = sprite;
                shortest = distance;
            }
        return nearest;
    }

    /// <summary>Registers a sprite under a new role id and name. The caller changes them in the sprite itself.</summary>
    public static void ReplaceSpriteID(int oldId, int newId, string oldName, string NewName)
    {
        if (SpriteList.Remove(oldId, out var sprite)) SpriteList[newId] = sprite;
        if (ObjectDict.Remove(oldName, out var obj)) ObjectDict[NewName] = obj;
    }

    public static bool RemoveSprite(int id, bool isDestroy)
    {
        if (!SpriteList.Remove(id, out var sprite))
            return false;
        ObjectDict.Remove(sprite.Name);
        if (isDestroy) sprite.Destroy();
        return true;
    }

    /// <summary>Removes the NPC at this position, because another one takes its place.</summary>
    public static void RemoveSamePosNPC(int x, int y)
    {
        foreach (var sprite in SpriteList.Values)
            if (sprite.SpriteType == GSpriteTypes.NPC && sprite.cx == x && sprite.cy == y)
            {
                RemoveSprite(sprite.RoleID, isDestroy: true);
                return;
            }
    }

    public static string GetAutoObjectName(string preName) => $"{preName}_ObjName_{ObjectNameIndex++}";
}
