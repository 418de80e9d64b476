using ProtoBuf;

namespace Server.Data;

/// <summary>One jade of a role.</summary>
[ProtoContract]
public class T_bowlder_Data
{
    [ProtoMember(1)] public int bowldertype;
    [ProtoMember(2)] public int level;
    [ProtoMember(3)] public int starlevel;
    [ProtoMember(4)] public long bowldermoney;
}

/// <summary>How the upgrade of a jade went.</summary>
[ProtoContract]
public class Protocol_BOWLDER_LevelUp
{
    [ProtoMember(1)] public int bowldertype;
    [ProtoMember(2)] public int level;
    [ProtoMember(3)] public int starlevel;
    [ProtoMember(4)] public long bowldermoney;
    [ProtoMember(5)] public int result;
}

/// <summary>The holy items of a role, as the panel asks for them.</summary>
[ProtoContract]
public class KingHolyQueryData
{
    [ProtoMember(1)] public int ErrorCode;
    [ProtoMember(2)] public List<KingHolyTypeData>? HolyList;
}

/// <summary>One kind of holy item.</summary>
[ProtoContract]
public class KingHolyTypeData
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int nExp;
}
