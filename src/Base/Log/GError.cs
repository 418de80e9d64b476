using Dawnmere.Base;

namespace ZaVidaRideva.GameEngine.Common;

/// <summary>The latest errors of this run, for the debug tools. Main thread only.</summary>
public static class GError
{
    private const int MaxCount = 150;
    private const int TrimmedCount = 100;

    private static readonly List<string> _ErrMsgList = [];

    public static List<string> GetErrMsgList() => _ErrMsgList;

    public static void AddErrMsg(string text)
    {
        _ErrMsgList.Add(text);
        ClearErrMsgList();
    }

    public static void AddErrMsg(Exception error)
    {
        OBDebug.Log(error.Message);
        AddErrMsg($"{error.Message}:{error.StackTrace}");
    }

    public static void AddErrMsg2(string text) => AddErrMsg(text);

    public static void AddErrMsg2(Exception error) => AddErrMsg(error);

    /// <summary>Above 150 errors, drops the oldest and keeps 100.</summary>
    public static void ClearErrMsgList()
    {
        if (_ErrMsgList.Count > MaxCount)
            _ErrMsgList.RemoveRange(0, _ErrMsgList.Count - TrimmedCount);
    }
}
