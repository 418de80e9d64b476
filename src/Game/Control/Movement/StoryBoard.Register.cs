namespace Dawnmere.Game;

// All that run, by role. Who comes or goes while they are moved does so in the next frame.
public sealed partial class StoryBoard
{
    private static readonly Dictionary<int, StoryBoard> _storyBoardDict = [];
    private static readonly List<StoryBoard> _addLst = [];
    private static readonly List<int> RemoveLst = [];

    // Those of this frame: somebody may leave the map while they run.
    private static readonly List<StoryBoard> _running = [];

    /// <summary>Lets it begin with the next frame, in place of an older one.</summary>
    public void Binding() => _addLst.Add(this);

    /// <summary>Ends it without a word.</summary>
    public void Clear()
    {
        Completed = null;
        OnMoved = null;
        OnAgainAutoFindRoad = null;
        _completed = true;
        RemoveLst.Add(RoleID);
    }

    public static bool ContainStoryBoard(int roleID) => _storyBoardDict.ContainsKey(roleID);

    /// <summary>The one that begins with the next frame, or else the one that runs.</summary>
    public static StoryBoard? FindStoryBoard(int roleID)
    {
        for (var i = _addLst.Count - 1; i >= 0; i--)
            if (_addLst[i].RoleID == roleID) return _addLst[i];
        return _storyBoardDict.GetValueOrDefault(roleID);
    }

    /// <summary>Ends the movement of a being where it is, without a word to those who wait for its end.</summary>
    public static void RemoveStoryBoard(int roleID)
    {
        _storyBoardDict.GetValueOrDefault(roleID)?.Clear();
        RemoveFromAddList(roleID);
    }

    /// <summary>The same for one that has not begun yet.</summary>
    public static void RemoveFromAddList(int roleID) => _addLst.RemoveAll(waiting => waiting.RoleID == roleID);

    public static int StopStoryBoard(int roleID, int stopIndex) => FindStoryBoard(roleID)?.StopOnNextGrid(stopIndex) ?? -1;

    public static void ClearStoryBoard()
    {
        foreach (var board in _storyBoardDict.Values) board.Clear();
        foreach (var board in _addLst) board.Clear();
        _storyBoardDict.Clear();
        _addLst.Clear();
        RemoveLst.Clear();
    }

    public static void runStoryBoards()
    {
        var now = VrelTime.CurMills();
        foreach (var id in RemoveLst) _storyBoardDict.Remove(id);
        RemoveLst.Clear();
        foreach (var board in _addLst) _storyBoardDict[board.RoleID] = board;
        _addLst.Clear();
        _running.Clear();
        _running.AddRange(_storyBoardDict.Values);
        foreach (var board in _running)
            try
            {
                board.Run(now);
            }
            catch (Exception error)
            {
                OBDebug.LogException(error);
                board.Clear();
            }
    }
}
