namespace Dawnmere.Game;

/// <summary>Calls every registered object once per frame. New objects are called from the next frame on.</summary>
public static class RenderManager
{
    /// <summary>Names of the first sprite types.</summary>
    public static readonly string[] SpriteTypeNames = ["Leader", "Other", "Monster", "NPC", "Pet", "BiaoChe", "JunQi"];

    /// <summary>All registered objects, with the time of their registration.</summary>
    public static readonly Dictionary<IObject, long> _IObjectsDict = [];

    /// <summary>Objects to add or remove in the next frame. The value is the time of the call, or 0 to remove the object. The latest
    /// call counts.</summary>
    public static readonly Dictionary<IObject, long> _IObjectActionList = [];

    public static void AddObject(IObject obj) => _IObjectActionList[obj] = Global.GetCorrectLocalTime();

    public static void RemoveObject(IObject obj) => _IObjectActionList[obj] = 0;

    public static bool JugeIsLeader(IObject? obj) => obj is GSprite { SpriteType: GSpriteTypes.Leader };

    /// <summary>Calls all objects. An error in one of them does not stop the others.</summary>
    public static void ProcessRenderObject()
    {
        foreach (var obj in _IObjectsDict.Keys)
            try
            {
                // An object that was removed since the last frame is not called, because its map may be gone.
                if (_IObjectActionList.GetValueOrDefault(obj, 1) != 0) obj.OnFrameRender();
            }
            catch (Exception error)
            {
                OBDebug.LogException(error);
            }
        if (_IObjectActionList.Count == 0)
            return;
        foreach (var (obj, time) in _IObjectActionList)
            if (time == 0) _IObjectsDict.Remove(obj);
            else _IObjectsDict[obj] = time;
        _IObjectActionList.Clear();
    }
}
