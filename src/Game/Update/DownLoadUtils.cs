namespace Dawnmere.Game;

/// <summary>Finds the files that a map needs, and whether they have to be downloaded.</summary>
public static class DownLoadUtils
{
    /// <summary>Deletes a file, and creates its folder for a new one.</summary>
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

    /// <summary>Whether the file is downloaded or in the package.</summary>
    public static bool IsContainsInLocal(string assestID) => KyAssetBundleLoader.Exists(assestID);

    /// <summary>Returns the name of the low-detail copy if the device or the map needs it, else the name itself.</summary>
    public static string GetResName(string folder, string? name)
    {
        if (string.IsNullOrEmpty(name))
            return "";
        if (!WantsSimpleCopy(folder))
            return name;
        return name.EndsWith(".awb", StringComparison.Ordinal) ? name[..^4] + "_Low.awb" : name + "_Low";
    }

    /// <summary>Returns the path of a model or map.</summary>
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

    /// <summary>Whether to ask the player before a map is downloaded over a mobile network. False if he has switched off this
    /// question.</summary>
    public static bool NeedTipForDownLoadMap(int mapCode) =>
        !Super.MessageBoxIsHint(MessBoxIsHintTypes.NotWifiXiaZaiTiShi) && Device.Reachability == Reachability.Carrier
            && IsMapNeedDownload(mapCode);

    /// <summary>Asks the player whether to download the map, and passes the answer to the callback.</summary>
    public static void ShowMsgBox(int mapCode, Action<bool> continueCallBack)
    {
        OBDebug.Log("ask before the download of map ", mapCode);
        if (Super.MessageBoxIsHint(MessBoxIsHintTypes.DownloadBy4G))
            continueCallBack(true);
        else
            UI.UIMessageBoxMgr.ShowMessageBox(2, LangVO.GetContent(812), Colors.Bracket("5A260B", LangVO.GetContent(811)),
                (button, _) => continueCallBack(button == 0));
    }

    /// <summary>Returns the files to download before the map can be loaded.</summary>
    public static List<DownLoadData> GetNeedLoadResList(int mapCode)
    {
        var path = GetResPath(mapCode, DownLoadType.Map);
        return IsContainsInLocal(path) ? []
            : [new DownLoadData { Key = mapCode, Value = mapCode, FilePath = path, type = DownLoadType.Map,
            Size = DownloadedFiles.FingerprintOf(path)?.Size ?? 0 }];
    }

    /// <summary>Looks for packs to download while the player plays. Only the first call does something.</summary>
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
