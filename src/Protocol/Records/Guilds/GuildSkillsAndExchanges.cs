using ProtoBuf;

namespace Server.Data;

/// <summary>Skills of a guild.</summary>
[ProtoContract]
public class BangHuiSkillInfo
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public Dictionary<int, int>? SkillInfoDic;
}

/// <summary>Result of an exchange with the guild.</summary>
[ProtoContract]
public class BangHuiZhiHuanData
{
    [ProtoMember(1)] public int result;
    [ProtoMember(2)] public int todayZhanGong;
    [ProtoMember(3)] public GoodsData? goodsData;
}

/// <summary>Items available for exchange with the guild.</summary>
[ProtoContract]
public class QueryBangHuiZhiHuanData
{
    [ProtoMember(1)] public int TodayGetZhanGong;
    [ProtoMember(2)] public List<GoodsData>? GoodsList;
    [ProtoMember(3)] public int TotalZhanGong;
    [ProtoMember(4)] public int MinEquipRank;
    [ProtoMember(5)] public int AutoSwitch;
    [ProtoMember(6)] public Dictionary<int, List<int>>? Settings;
}

/// <summary>Settings for items that the guild storage destroys automatically.</summary>
[ProtoContract]
public class Protocol_BHZH_AutoDestroySettings
{
    [ProtoMember(1)] public int BHid;
    [ProtoMember(2)] public Dictionary<int, List<int>>? AutoSettingDict;
}
