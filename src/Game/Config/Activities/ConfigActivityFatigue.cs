using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Bosses that a player can fight only a limited number of times.</summary>
[ProtoContract, Table("ActivityFatigue", "ActivityFatigue")]
public sealed class ActivityFatigueVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int MapType;
    [ProtoMember(3)] public int SystemOpenID;
    [ProtoMember(4)] public int FatigueType;
    [ProtoMember(5)] public int ActIconId;
    [ProtoMember(6)] public int GroupID;
    [ProtoMember(7)] public string CostGoods = "";
    [ProtoMember(8), ForeignKey("Monsters")] public string MonsterGroup = "";
    [ProtoMember(9)] public int FatigueNum;
    [ProtoMember(10)] public string FallReduce = "";
    [ProtoMember(11)] public int Show;
    [ProtoMember(12)] public int QuestID;
    [ProtoMember(13)] public string ShuoMing1 = "";
    [ProtoMember(14)] public string ShuoMing2 = "";
    [ProtoMember(15)] public string ShuoMing3 = "";
    [ProtoMember(16)] public string ShuoMing4 = "";
    [ProtoMember(17)] public string HotExtended = "";
    [ProtoMember(18)] public int RecoverFatigueNum;
    [ProtoMember(19)] public int BanJing; // distance to the boss, in cells, within which players get a share

    /// <summary>The boss IDs of the group; key and value are equal.</summary>
    public Dictionary<int, int> BossIDDic => field ??= Global.SafeConvertToDic(MonsterGroup);
}

public sealed class ListActivityFatigueVO : ProtBufList<ActivityFatigueVO>;

/// <summary>Bosses with a limited number of fights.</summary>
public sealed class ConfigActivityFatigue : ListTable<ConfigActivityFatigue, ActivityFatigueVO>
{
    public List<ActivityFatigueVO>? ListActivityFatigueVOCfg => Rows;

    public Dictionary<int, ActivityFatigueVO> DictActivityFatigueVOCfg => RowsById;

    public ActivityFatigueVO? GetActivityFatigueVODataById(int id) => Find(id);

    public ActivityFatigueVO? GetActivieyFatigueVODataByMapType(int mapType) => Rows?.Find(row => row.MapType == mapType);

    public ActivityFatigueVO? GetActivityFatigueVOByMonsterID(int ID) => Rows?.Find(row => row.BossIDDic.ContainsKey(ID));

    /// <summary>Whether the player has fights left against this monster. Monsters outside the table have no limit.</summary>
    public bool CanActivityFatigueDiaLuoMonster(int monsterID) => GetActivityFatigueVOByMonsterID(monsterID) is not { } row ||
        Global.Data.roleData?.FatiGueInfoDic?.GetValueOrDefault(row.ID)?.Value > 0;
}
