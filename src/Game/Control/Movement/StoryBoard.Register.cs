namespace Dawnmere.Game;

// All movements by role id. Movements that start or end while others run are added or removed in the next frame.
public sealed partial class StoryBoard
{
    private static readonly Dictionary<int, StoryBoard> _storyBoardDict = [];
    private static readonly List<StoryBoard> _addLst = [];
    private static readonly List<int> RemoveLst = [];

    // Copy of the running movements, because sprites may leave the map while the movements are processed.
    private static readonly List<StoryBoard> _runningBoards = [];

    /// <summary>Starts the movement with the next frame. It replaces an older one of the same sprite.</summary>
    public void Binding() => _addLst.Add(this);

    /// <summary>Ends the movement without notifying its listeners.</summary>
    public void Clear()
    {
        Completed = null;
        OnMoved = null;
        OnAgainAutoFindRoad = null;
        _completed = true;
        RemoveLst.Add(RoleID);
    }

    public static bool ContainStoryBoard(int roleID) => _storyBoardDict.ContainsKey(roleID);

    /// <summary>Returns the movement that begins with the next frame, else the running one; null if there is none.</summary>
    public static StoryBoard? FindStoryBoard(int roleID)
    {
        for (var i = _addLst.Count - 1; i >= 0; i--)
            if (_addLst[i].RoleID == roleID) return _addLst[i];
        return _storyBoardDict.GetValueOrDefault(roleID);
    }

    /// <summary>Ends the movement of a sprite where it is, without notifying the listeners.</summary>
    public static void RemoveStoryBoard(int roleID)
    {
        _storyBoardDict.GetValueOrDefault(roleID)?.Clear();
        RemoveFromAddList(roleID);
    }

    /// <summary>Removes the movement of a sprite that has not begun yet.</summary>
    public static void RemoveFromAddList(int roleID) => _addLst.RemoveAll(waiting => waiting.RoleID == roleID);

    public static int StopStoryBoard(int roleID, int stopIndex) => FindStoryBoard(roleID)?.StopOnNextGrid(stopIndex) ?? -1;

    public static void ClearStoryBoard()
    {
        foreach (var movement in _storyBoardDict.Values) movement.Clear();
        foreach (var movement in _addLst) movement.Clear();
        _storyBoardDict.Clear();
        _addLst.Clear();
        RemoveLst.Clear();
    }

    public static void runStoryBoards()
    {
        var now = VrelTime.CurMills();
        foreach (var id in RemoveLst) _storyBoardDict.Remove(id);
        RemoveLst.Clear();
        foreach (var movement in _addLst) _storyBoardDict[movement.RoleID] = movement;
        _addLst.Clear();
        _runningBoards.Clear();
        _runningBoards.AddRange(_storyBoardDict.Values);
        foreach (var movement in _runningBoards)
            try
            {
                movement.Run(now);
            }
            catch (Exception error)
            {
                OBDebug.LogException(error);
                movement.Clear();
            }
    }
}
