/*
 * Holds the transmitted state of ancient bosses, from which the other part of the class derives
 * BossState and LeftTime on each read.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>An ancient boss with its respawn time.</summary>
[ProtoContract]
public partial class ShangGuBossInfoData
{
    [ProtoMember(1)] public int ShangGuBossId;
    [ProtoMember(2)] public int KillNum;
    [ProtoMember(3)] public string? LastKillerName;
    /// <summary>
    /// With a kill at 10:00 and this set to 12:00, BossState is 1 at 11:00 and 2 from 12:00 on.
    /// </summary>
    [ProtoMember(4)] public DateTime RefreshTime;
    [ProtoMember(5)] public DateTime KillTime;
    [ProtoMember(6)] public int RefreshMapId;
    /// <summary>
    /// Number 7 is skipped, so do not renumber to close the gap.
    /// </summary>
    [ProtoMember(8)] public int RefreshPointX;
    [ProtoMember(9)] public int RefreshPointY;

    // Not serialized.
    public int leftTime;
}

/// <summary>Ancient bosses by ID.</summary>
[ProtoContract]
public class ShangGuBossInfoDataDic
{
    [ProtoMember(1)] public int BossId;
    [ProtoMember(2)] public Dictionary<int, ShangGuBossInfoData>? BossInfoDic;
}

/// <summary>A list of ancient bosses.</summary>
[ProtoContract]
public class ShangGuBossInfoListData
{
    [ProtoMember(1)] public int BossId;
    [ProtoMember(2)] public List<ShangGuBossInfoData>? BossInfoList;
}
