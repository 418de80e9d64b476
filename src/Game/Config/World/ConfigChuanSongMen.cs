namespace Dawnmere.Game;

/// <summary>Gates that are visible only under a condition.</summary>
public sealed class ConfigChuanSongMen : ListTable<ConfigChuanSongMen, ChuanSongMenVO>
{
    private const int MainQuest = 1, AdventureQuest = 2, SiegeOwner = 3;

    public List<ChuanSongMenVO>? ListChuanSongMenVOCfg => Rows;

    public Dictionary<int, ChuanSongMenVO> DictChuanSongMenVOCfg => RowsById;

    public ChuanSongMenVO? GetChuanSongMenVODataById(int id) => Find(id);

    public ChuanSongMenVO? GetChuanSongMenVOByType(int type)
    {
        var row = Rows?.Find(row => row.Type == type);
        if (row == null)
            OBDebug.Log("ChuanSongMenVO type is Null" + type);
        return row;
    }

    public bool ContainChuanSongMen(int mapCode, int key, out ChuanSongMenVO? vo)
    {
        vo = Rows?.Find(row => row.MapID == mapCode && row.Key == key);
        return vo != null;
    }

    /// <summary>Whether the gate is visible to the player.</summary>
    public bool IsSeen(int mapCode, int key) => !ContainChuanSongMen(mapCode, key, out var gate) || ConditionIsEnough(gate!);

    /// <summary>Whether the player meets the gate's condition.</summary>
    public bool ConditionIsEnough(ChuanSongMenVO item)
    {
        if (Global.Data.roleData is not { } role)
            return false;
        switch (item.Type)
        {
            case MainQuest:
                return role.CompletedMainTaskID >= item.TiaoJian;
            case AdventureQuest:
                if (role.QiYuTaskDic.TryGetValue(item.TiaoJian, out var quest))
                    return quest.CompletedTaskID > 0;
                OBDebug.LogError("配置错误， 奇遇任务没有这个ID" + item.TiaoJian);
                return false;
            case SiegeOwner:
                return role.WangDuGongHuiID > 0 && role.WangDuGongHuiID == role.HangHuiID;
            default:
                return false;
        }
    }
}
