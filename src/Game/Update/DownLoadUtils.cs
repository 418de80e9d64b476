namespace Dawnmere.Game;

/// <summary>What of a map must still be fetched before it can be shown.</summary>
[Pending]
public static class DownLoadUtils
{
    public static string GetResName(string folder, string name) => name;

    public static bool NeedTipForDownLoadMap(int mapCode) => false;

    public static void ShowMsgBox(int mapCode, Action<bool> continueCallBack) => continueCallBack(true);
}
