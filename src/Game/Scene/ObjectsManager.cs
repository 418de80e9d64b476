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
        if (theObject is GSprite being)
            SpriteList.TryAdd(being.RoleID, being);
    }

    /// <summary>Removes an object from the lists, without destroying it.</summary>
    public static void Remove(IObject? theObject)
    {
        if (theObject == null)
            return;
        ObjectDict.Remove(theObject.Name);
        if (theObject is GSprite being)
            SpriteList.Remove(being.RoleID);
    }

    /// <summary>Destroys all objects on the map. An error in one of them does not stop the others.</summary>
    public static void Clear()
    {
        foreach (var thing in ObjectDict.Values.ToArray())
            try
            {
                thing.Destroy();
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
        foreach (var being in SpriteList.Values)
            if (being.ExtensionID == ExtensionID) return being;
        return null;
    }

    public static GSprite? FindSpriteByType(MonsterTypes types)
    {
        foreach (var being in SpriteList.Values)
            if (being.MonsterType == types) return being;
        return null;
    }

    /// <summary>Returns the sprite of this kind that is nearest to the leader, or null.</summary>
    public static GSprite? GetGSpriteByMinDistance(int TargetID)
    {
        if (Global.Data.GameScene?.Leader is not { } leader)
            return null;
        var nearest = (GSprite?)null;
        var shortest = double.MaxValue;
        foreach (var being in SpriteList.Values)
            if (being.ExtensionID == TargetID && Global.GetTwoPointDistance(leader.Coordinate, being.Coordinate) is var distance && distance < shortest)
                (nearest, shortest) = (being, distance);
        return nearest;
    }

    /// <summary>Registers a sprite under a new role id and name. The caller changes them in the sprite itself.</summary>
    public static void ReplaceSpriteID(int oldId, int newId, string oldName, string NewName)
    {
        if (SpriteList.Remove(oldId, out var being)) SpriteList[newId] = being;
        if (ObjectDict.Remove(oldName, out var thing)) ObjectDict[NewName] = thing;
    }

    public static bool RemoveSprite(int id, bool isDestroy)
    {
        if (!SpriteList.Remove(id, out var being))
            return false;
        ObjectDict.Remove(being.Name);
        if (isDestroy) being.Destroy();
        return true;
    }

    /// <summary>Removes the NPC at this position, because another one takes its place.</summary>
    public static void RemoveSamePosNPC(int x, int y)
    {
        foreach (var being in SpriteList.Values)
            if (being.SpriteType == GSpriteTypes.NPC && being.cx == x && being.cy == y)
            {
                RemoveSprite(being.RoleID, isDestroy: true);
                return;
            }
    }

    public static string GetAutoObjectName(string preName) => $"{preName}_ObjName_{ObjectNameIndex++}";
}
