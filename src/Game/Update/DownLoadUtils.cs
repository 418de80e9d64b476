namespace Dawnmere.Game;

/// <summary>What of a map must still be fetched before it can be shown, and under which names its parts are found.</summary>
public static class DownLoadUtils
{
    /// <summary>Makes room for a file: the old one goes, and its folder is there.</summary>
    public static void ExistsDirectoryAndCreate(string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.Delete(path);
    }

    public static void TryDeleteFile(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            OBDebug.Log("cannot delete ", path, error.Message);
        }
    }

    /// <summary>Whether a file was downloaded or came with the package. The package's own list is read by updates alone.</summary>
    public static bool IsContainsInLocal(string assestID) => KyAssetBundleLoader.Exists(assestID);

    /// <summary>The name of the simpler copy where the machine or the map wants one, else the name itself.</summary>
    public static string GetResName(string folder, string? name)
    {
        if (string.IsNullOrEmpty(name))
            return "";
        if (!WantsSimpleCopy(folder))
            return name;
        return name.EndsWith(".awb", StringComparison.Ordinal) ? name[..^4] + "_Low.awb" : name + "_Low";
    }

    /// <summary>Where the file of a thing lies.</summary>
    public static string GetResPath(int id, DownLoadType type) => type switch
    {
        DownLoadType.Map => "Map/" + GetResName("Map", ConfigSettings.GetMap3DResNameByCode(id)),
        DownLoadType.Monster => "Monster/" + GetResName("Monster", ConfigMonsters.GetMonster3DResNameByID(id)),
        DownLoadType.NPC => "NPC/" + GetResName("NPC", ConfigNPCs.GetNPC3DResNameByID(id)),
        DownLoadType.Decoration => "Decoration/" + GetResName("Decoration", ConfigDecoration.GetDecorationVOByCode(id)?.ResName),
        _ => "",
    };

    public static bool IsMapNeedDownload(int mapCode) =>
        Global.VersionCode <= 0 && !PlatSDKMgr.IsOwnChannel && !IsContainsInLocal(GetResPath(mapCode, DownLoadType.Map));

    /// <summary>Whether going to the map would cost the player's telephone a download.</summary>
    public static bool NeedTipForDownLoadMap(int mapCode) =>
        !Super.MessageBoxIsHint(MessBoxIsHintTypes.NotWifiXiaZaiTiShi) && Device.Reachability == Reachability.Carrier && IsMapNeedDownload(mapCode);

    /// <summary>Asks whether to download the map, and hands the answer on.</summary>
    public static void ShowMsgBox(int mapCode, Action<bool> continueCallBack)
    {
        OBDebug.Log("ask before the download of map ", mapCode);
        if (Super.MessageBoxIsHint(MessBoxIsHintTypes.DownloadBy4G))
            continueCallBack(true);
        else
            UI.UIMessageBoxMgr.ShowMessageBox(2, LangVO.GetContent(812), Colors.Bracket("5A260B", LangVO.GetContent(811)),
                (button, _) => continueCallBack(button == 0));
    }

    /// <summary>What to fetch before the map can be loaded.</summary>
    public static List<DownLoadData> GetNeedLoadResList(int mapCode)
    {
        var path = GetResPath(mapCode, DownLoadType.Map);
        return IsContainsInLocal(path) ? []
            : [new DownLoadData { Key = mapCode, Value = mapCode, FilePath = path, type = DownLoadType.Map, Size = DownloadedFiles.FormOf(path)?.Size ?? 0 }];
    }

    /// <summary>Looks once for packs that can be fetched while the player plays.</summary>
    public static void InitZipUpdate()
    {
        var manager = UpdateZipManager.Instance;
        if (manager.GetCheckZipUpdateState() != CkeckZipUpdateState.None)
            return;
        UpdateZipManager.hostUrl = Global.ReadXmlConfigStr(Global.NetVersionXML, "", "URL");
        manager.StartCheckZipUpdateState(Device.Reachability != Reachability.Carrier);
    }

    private static bool WantsSimpleCopy(string folder)
    {
        if (QdQualityManager.LowMem)
            return folder == "Decoration";
        if (folder is not ("Equip" or "Map") || Global.Data.roleData is not { } role ||
            ConfigSettings.GetSettingMapVOByCode(role.MapCode) is not { } map)
            return false;
        return (folder == "Equip" ? map.RoleLow : map.ResLow) == 0;
    }
}
