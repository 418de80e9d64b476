namespace Dawnmere.Game;

/// <summary>Everything that stands on the map, by name, and the beings among it by role.</summary>
public static class ObjectsManager
{
    /// <summary>Counts the names that things get by themselves.</summary>
    public static int ObjectNameIndex = 1;

    public static readonly Dictionary<string, IObject> ObjectDict = [];
    public static readonly Dictionary<int, GSprite> SpriteList = [];

    public static Dictionary<string, IObject>.Enumerator GetEnumerator() => ObjectDict.GetEnumerator();

    public static Dictionary<int, GSprite>.Enumerator GetSpriteEnumerator() => SpriteList.GetEnumerator();

    public static Dictionary<int, GSprite> GetSpriteDictionary() => SpriteList;

    /// <summary>The first one keeps its name.</summary>
    public static void Add(IObject? theObject)
    {
        if (theObject == null || !ObjectDict.TryAdd(theObject.Name, theObject))
            return;
        if (theObject is GSprite being)
            SpriteList.TryAdd(being.RoleID, being);
    }

    /// <summary>Takes a thing out of the lists; it goes on to exist.</summary>
    public static void Remove(IObject? theObject)
    {
        if (theObject == null)
            return;
        ObjectDict.Remove(theObject.Name);
        if (theObject is GSprite being)
            SpriteList.Remove(being.RoleID);
    }

    /// <summary>Ends everything on the map; what fails to end is forgotten all the same.</summary>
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

    /// <summary>The being of a kind that stands nearest to the leader.</summary>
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

    /// <summary>Tells the lists of a new number and name; the being learns them from the caller.</summary>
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

    /// <summary>Makes room for a villager where another one stands.</summary>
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
