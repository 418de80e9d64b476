namespace Dawnmere.Game;

/// <summary>Calls everything that stands on the map once in each frame. Who comes meanwhile is called from the next one on.</summary>
public static class RenderManager
{
    /// <summary>The names of the first kinds of beings.</summary>
    public static readonly string[] SpriteTypeNames = ["Leader", "Other", "Monster", "NPC", "Pet", "BiaoChe", "JunQi"];

    /// <summary>Who is called, with the time of coming.</summary>
    public static readonly Dictionary<IObject, long> _IObjectsDict = [];

    /// <summary>Who comes, with the time; 0 for who goes. The last word holds.</summary>
    public static readonly Dictionary<IObject, long> _IObjectActionList = [];

    public static void AddObject(IObject obj) => _IObjectActionList[obj] = Global.GetCorrectLocalTime();

    public static void RemoveObject(IObject obj) => _IObjectActionList[obj] = 0;

    public static bool JugeIsLeader(IObject? obj) => obj is GSprite { SpriteType: GSpriteTypes.Leader };

    /// <summary>One that fails stops neither the others nor the frame.</summary>
    public static void ProcessRenderObject()
    {
        foreach (var thing in _IObjectsDict.Keys)
            try
            {
                // Who has gone since the last frame is no part of the land that is there now.
                if (_IObjectActionList.GetValueOrDefault(thing, 1) != 0) thing.OnFrameRender();
            }
            catch (Exception error)
            {
                OBDebug.LogException(error);
            }
        if (_IObjectActionList.Count == 0)
            return;
        foreach (var (thing, time) in _IObjectActionList)
            if (time == 0) _IObjectsDict.Remove(thing);
            else _IObjectsDict[thing] = time;
        _IObjectActionList.Clear();
    }
}
