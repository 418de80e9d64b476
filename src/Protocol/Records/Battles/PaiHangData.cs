/*
 * Carries rankings in two ways. PaiHangData holds its entries as a byte block that Init turns into
 * PaiHangList, whereas Protocol_HD_Ranking nests the entries directly. Both use PaiHangItemData,
 * which can hold a second role.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A ranking. Its entries are serialized separately.</summary>
[ProtoContract]
public partial class PaiHangData
{
    [ProtoMember(1)] public int PaiHangType;
    /// <summary>
    /// Must hold a serialized list of PaiHangItemData. After receiving the message, call Init
    /// before reading PaiHangList, which is not sent itself.
    /// </summary>
    [ProtoMember(2)] public byte[]? PaiHangListByte;
    [ProtoMember(3)] public List<int>? HaveAdmiredPlayers;
    [ProtoMember(4)] public int MyRank;
    [ProtoMember(5)] public int MyValue;

    // Not serialized.
    public List<PaiHangItemData>? PaiHangList;
}

/// <summary>One entry of a ranking.</summary>
[ProtoContract]
public class PaiHangItemData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string? RoleName;
    [ProtoMember(3)] public long Val1;
    [ProtoMember(4)] public int Val2;
    [ProtoMember(5)] public int Val3;
    [ProtoMember(6)] public int sex;
    [ProtoMember(7)] public int Occupation;
    [ProtoMember(8)] public int ZuanShi;
    [ProtoMember(9)] public PaiHangItemData2? ItemData2;
    [ProtoMember(10)] public int ServerId;

    // Not serialized.
    public int rankPos;
    /// <summary>
    /// Has no member number either, so it is 0 after deserialization until local code sets it.
    /// </summary>
    public int PaiHangType;
}

/// <summary>The second role of a ranking entry for couples.</summary>
[ProtoContract]
public class PaiHangItemData2
{
    /// <summary>
    /// Numbers 1 to 8 match those of PaiHangItemData.
    /// </summary>
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string? RoleName;
    [ProtoMember(3)] public long Val1;
    [ProtoMember(4)] public int Val2;
    [ProtoMember(5)] public int Val3;
    [ProtoMember(6)] public int Sex;
    [ProtoMember(7)] public int Occupation;
    [ProtoMember(8)] public int ZuanShi;
}

/// <summary>The ranking of an activity.</summary>
[ProtoContract]
public class Protocol_HD_Ranking
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int Type;
    [ProtoMember(3)] public List<PaiHangItemData> PaiHangList = [];
}
