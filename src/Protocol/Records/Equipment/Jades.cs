using ProtoBuf;

namespace Server.Data;

/// <summary>A jade of the player.</summary>
[ProtoContract]
public class T_bowlder_Data
{
    [ProtoMember(1)] public int bowldertype;
    [ProtoMember(2)] public int level;
    [ProtoMember(3)] public int starlevel;
    [ProtoMember(4)] public long bowldermoney;
}

/// <summary>Result of levelling up a jade.</summary>
[ProtoContract]
public class Protocol_BOWLDER_LevelUp
{
    [ProtoMember(1)] public int bowldertype;
    [ProtoMember(2)] public int level;
    [ProtoMember(3)] public int starlevel;
    [ProtoMember(4)] public long bowldermoney;
    [ProtoMember(5)] public int result;
}

/// <summary>All holy items of the player.</summary>
[ProtoContract]
public class KingHolyQueryData
{
    [ProtoMember(1)] public int ErrorCode;
    [ProtoMember(2)] public List<KingHolyTypeData>? HolyList;
}

/// <summary>One type of holy item.</summary>
[ProtoContract]
public class KingHolyTypeData
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int nExp;
}
