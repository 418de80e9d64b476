using System.Collections;
using System.Globalization;

namespace Dawnmere.Game;

// The servers that the player has used last.
public partial class PlatformUserLogin
{
    private const int RecentServers = 5;
    private const string RecentServersKey = "LastServerInfoID", ClearedKey = "ClearServerInfoID";

    /// <summary>Moves a server to the front of a list and keeps at most five.</summary>
    public static string GetOrderServerIDs(string serverIDs, BuffServerInfo infoVo)
    {
        var ids = serverIDs.Split(',').ToList();
        if (ids.FindIndex(id => !id.Contains('|') && Global.SafeConvertToInt32(id) == infoVo.nServerID) is >= 0 and var at)
            ids.RemoveAt(at);
        return string.Join(',', ids.Prepend(infoVo.nServerID.ToString(CultureInfo.InvariantCulture)).Take(RecentServers));
    }

    /// <summary>Stores the last server for each account, because several players may use this machine.</summary>
    public static IEnumerator GetLocalLastSeverData()
    {
        var uid = AccountId;
        if (!IsLoggedIn)
            yield break;
        if (LocalStorage.GetIntValue(uid + ClearedKey) == 0)
        {
            LocalStorage.SetString(RecentServersKey, "");
            LocalStorage.SetInt(uid + ClearedKey, 1);
        }
        var last = LocalStorage.GetString(uid) is { Length: > 0 } own ? own : LocalStorage.GetString(RecentServersKey);
        if (last.Length == 0)
            yield break;
        LocalStorage.SetString(uid, last);
        LocalStorage.SetString(RecentServersKey, last);
    }

    public void RecordLoginServerIDs(bool isCreateRole)
    {
    }
}
