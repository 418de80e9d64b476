using ProtoBuf;

namespace Server.Data;

/// <summary>A goddess in the player's collection.</summary>
[ProtoContract]
public class NvShenInfo
{
    [ProtoMember(1, IsRequired = true)] public int nRoleID;
    [ProtoMember(2, IsRequired = true)] public int nNvShenID;
    [ProtoMember(3, IsRequired = true)] public int nLevel;
    [ProtoMember(4, IsRequired = true)] public int nStar;
    [ProtoMember(5, IsRequired = true)] public int nQinMiValue;
    [ProtoMember(6, IsRequired = true)] public int nBattleState;
    [ProtoMember(7, IsRequired = true)] public int nKissTimes;
    [ProtoMember(8, IsRequired = true)] public int nHugTimes;
    [ProtoMember(9, IsRequired = true)] public int nGooeyTimes;
    [ProtoMember(10, IsRequired = true)] public int SP_Level;
    [ProtoMember(11, IsRequired = true)] public int SO_Level;
    [ProtoMember(12, IsRequired = true)] public int SG_Level;
    [ProtoMember(13, IsRequired = true)] public int isNew;
    [ProtoMember(14, IsRequired = true)] public int Skill_EXP;
    [ProtoMember(15, IsRequired = true)] public int isTuJianNew;
}

/// <summary>Request to send a goddess into battle or to recall her.</summary>
[ProtoContract]
public class CMD_SPR_NVSHEN_BATTLE_C2S
{
    [ProtoMember(1, IsRequired = true)] public int nOpType;
    [ProtoMember(2, IsRequired = true)] public int nNvShenID;
}

/// <summary>Result of sending a goddess into battle or recalling her.</summary>
[ProtoContract]
public class CMD_SPR_NVSHEN_BATTLE_S2C
{
    [ProtoMember(1, IsRequired = true)] public int nResult;
    [ProtoMember(2, IsRequired = true)] public NvShenInfo? pNvShenInfo;
}

/// <summary>Request to level up a goddess or to interact with her.</summary>
[ProtoContract]
public class CMD_SPR_NVSHEN_LEVELUP_C2S
{
    [ProtoMember(1, IsRequired = true)] public int nOpType;
    [ProtoMember(2, IsRequired = true)] public int nNvShenID;
    [ProtoMember(3)] public int nHuDongType;
    [ProtoMember(4)] public Dictionary<long, int>? needsGoods;
}

/// <summary>Result of levelling up a goddess or interacting with her.</summary>
[ProtoContract]
public class CMD_SPR_NVSHEN_LEVELUP_S2C
{
    [ProtoMember(1, IsRequired = true)] public int nResult;
    [ProtoMember(2)] public NvShenInfo? pNvShenInfo;
}
