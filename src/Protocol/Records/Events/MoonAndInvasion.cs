using ProtoBuf;

namespace ZaVidaRideva.GameEngine.Data;

/// <summary>A guild's damage in the moon temple.</summary>
[ProtoContract]
public class CYSDPaiHangData
{
    [ProtoMember(1)] public int GuildId;
    [ProtoMember(2)] public string? GuildName;
    [ProtoMember(3)] public long HurtValues;
    [ProtoMember(4)] public Dictionary<int, long> DamageDic = [];
}

/// <summary>The best guilds in the moon temple.</summary>
[ProtoContract]
public class Protocol_CYSD_PaiHangData_Notify
{
    [ProtoMember(1)] public List<CYSDPaiHangData>? PaiHangDatas;
    [ProtoMember(2)] public long MyGuildValues;
    [ProtoMember(3)] public int IsBossDead;
}

/// <summary>A guild's damage in the invasion.</summary>
[ProtoContract]
public class HuanQuanPaiHangData
{
    [ProtoMember(1)] public int GuildId;
    [ProtoMember(2)] public string? GuildName;
    [ProtoMember(3)] public long HurtValues;
}

/// <summary>A monster of the invasion and its life.</summary>
[ProtoContract]
public class HuanQuanMonsterData
{
    [ProtoMember(1)] public int Id;
    [ProtoMember(2)] public int MonsterId;
    [ProtoMember(3)] public long CurrentHP;
}

/// <summary>The current wave of the invasion.</summary>
[ProtoContract]
public class Protocol_HQ_HuoDongInfo_Notify
{
    [ProtoMember(1)] public int CurrentWave;
    [ProtoMember(2)] public long MyGuildValues;
    [ProtoMember(3)] public List<HuanQuanMonsterData>? MonsterDatas;
}

/// <summary>The best guilds in the invasion.</summary>
[ProtoContract]
public class Protocol_HQ_PaiHangData_Notify
{
    [ProtoMember(1)] public List<HuanQuanPaiHangData>? PaiHangDatas;
    [ProtoMember(2)] public long MyGuildValues;
}

/// <summary>State of the invasion, with its next start.</summary>
[ProtoContract]
public class Protocol_HuangQuanRuQin_GetInfo
{
    [ProtoMember(1)] public DateTime NextStartTime;
    [ProtoMember(2)] public int CurrentWave;
    [ProtoMember(3)] public List<HuanQuanMonsterData>? MonsterDatas;
    [ProtoMember(4)] public int State;
}
