using ProtoBuf;

namespace Server.Data;

/// <summary>The siege between servers, with its last winner.</summary>
[ProtoContract]
public class Protocol_HJSBK_ActInfo
{
    [ProtoMember(1)] public RoleData4Selector? ChengZhuRoleData;
    [ProtoMember(2)] public int IsMoBaied;
    [ProtoMember(3)] public HashSet<int>? ServerList;
    [ProtoMember(4)] public string? BZGuildName;
    [ProtoMember(5)] public int BZServerID;
    [ProtoMember(6)] public long NextOpenTick;
}

/// <summary>The attackers' ranking in the siege between servers.</summary>
[ProtoContract]
public class Protocol_HJSBK_AttackRank
{
    [ProtoMember(1)] public int ErroCode;
    [ProtoMember(2)] public int ServerID;
    [ProtoMember(3)] public List<PaiHangItemData>? rankList;
}

/// <summary>Details of one attacker in the siege between servers.</summary>
[ProtoContract]
public class Protocol_HJSBK_AttackRoleInfo
{
    [ProtoMember(1)] public int ErroCode;
    [ProtoMember(2)] public HJSBK_RoleDataDetail? RoleInfo;
}

/// <summary>The guild that holds the palace.</summary>
[ProtoContract]
public class Protocol_HJSBK_HGBelong
{
    [ProtoMember(1)] public long HGZhenDuoTick;
    [ProtoMember(2)] public string? GuildName;
    [ProtoMember(3)] public long RefreshGMTick;
    [ProtoMember(4)] public long GongMengBreak;
}

/// <summary>Result of worshipping the winner of the siege between servers.</summary>
[ProtoContract]
public class Protocol_HJSBK_MoBai
{
    [ProtoMember(1)] public int ErroCode;
}

/// <summary>Result of entering the siege between servers.</summary>
[ProtoContract]
public class Protocol_EnterHJSBK
{
    [ProtoMember(1)] public int ErroCode;
}

/// <summary>Details of a role from another server.</summary>
[ProtoContract]
public class HJSBK_RoleDataDetail
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public RoleData? RoleInfo;
    [ProtoMember(3)] public EquipPropsDataFromServer? EquipPropData;
    [ProtoMember(4)] public RoleData4Selector? selectData;
}
