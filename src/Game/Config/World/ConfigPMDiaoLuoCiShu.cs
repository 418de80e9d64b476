using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Bosses whose loot goes to the players with the most damage. Each player has a limited number of shares.</summary>
[ProtoContract, Table("PMDiaoLuoCiShu", "PaiMing")]
public sealed class PMDiaoLuoCiShuVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int Time;
    [ProtoMember(3)] public int BuChongCiShu;
    [ProtoMember(4)] public int ChuCunShangXian;
    [ProtoMember(5)] public int DayBuChong;
    [ProtoMember(6)] public int BanJing; // distance to the boss, in cells, within which players get a share
    [ProtoMember(7)] public int GongJiKaiGuan; // 1: players without a share left cannot attack the boss
    [ProtoMember(8)] public int Goods;
    [ProtoMember(9)] public string ShuoMing = "";
    [ProtoMember(10), ForeignKey("Monsters")] public string BossID = "";
    [ProtoMember(11)] public int JLWenBenYinCang;
    [ProtoMember(12)] public string Quest = ""; // a number
    [ProtoMember(13)] public int Type;
    [ProtoMember(14)] public string HotExtended = "";

    /// <summary>The boss IDs; key and value are equal.</summary>
    public Dictionary<int, int> BossIDDic => field ??= Global.SafeConvertToDic(BossID);

    public int m_Quest => ConvertExt.SafeConvertToInt32(Quest);
}

public sealed class ListPMDiaoLuoCiShuVO : ProtBufList<PMDiaoLuoCiShuVO>;

/// <summary>Bosses with a limited number of loot shares, by monster ID.</summary>
public sealed class ConfigPMDiaoLuoCiShu : ListTable<ConfigPMDiaoLuoCiShu, PMDiaoLuoCiShuVO>
{
    private const int AttackForbidden = 1;

    public List<PMDiaoLuoCiShuVO>? ListPMDiaoLuoCiShuVOCfg => Rows;

    public Dictionary<int, PMDiaoLuoCiShuVO> DictPMDiaoLuoCiShuVOCfg => RowsById;

    public PMDiaoLuoCiShuVO? GetPMDiaoLuoCiShuVODataById(int id) => Find(id);

    public PMDiaoLuoCiShuVO? GetPMDiaoLuoCiShuVODataByMonsterID(int ID) => Rows?.Find(row => row.BossIDDic.ContainsKey(ID));

    public PMDiaoLuoCiShuVO? GetPMDiaoLuoCiShuVODataByType(int type) => Rows?.Find(row => row.Type == type);

    /// <summary>Whether the player can attack the monster. Some bosses cannot be attacked without a share left.</summary>
    public bool CanAttackPmDiaLuoMonster(int monsterID) =>
        GetPMDiaoLuoCiShuVODataByMonsterID(monsterID) is not { GongJiKaiGuan: AttackForbidden } row ||
        Global.Data.roleData is not { } leader || leader.GetRankDropData(row.ID).CurrentV != 0;
}
