using ProtoBuf;

namespace Server.Data;

/// <summary>A buff on the player's own character.</summary>
[ProtoContract]
public partial class BufferData
{
    [ProtoMember(1)] public int BufferID;
    [ProtoMember(2)] public long StartTime;
    [ProtoMember(3)] public int BufferSecs;
    [ProtoMember(4)] public int BufferCount;
    [ProtoMember(5)] public long BufferVal;
    [ProtoMember(6)] public int BufferType;

    // Not serialized.
    public int BuffGoodsId;
    public bool IsRefresh = true;
}

/// <summary>A buff on another role.</summary>
[ProtoContract]
public class BufferDataMini
{
    [ProtoMember(1)] public int BufferID;
    [ProtoMember(2)] public long StartTime;
    [ProtoMember(3)] public int BufferSecs;
    [ProtoMember(4)] public long BufferVal;
}

/// <summary>A buff on another role or a monster, with the role that caused it.</summary>
[ProtoContract]
public class OtherBufferData
{
    [ProtoMember(1)] public int BufferID;
    [ProtoMember(2)] public long StartTime;
    [ProtoMember(3)] public int BufferSecs;
    [ProtoMember(4)] public long BufferVal;
    [ProtoMember(5)] public int BufferType;
    [ProtoMember(6)] public int RoleID;
    [ProtoMember(7)] public int TiggerRoleID;
}

/// <summary>A buff that changes one attribute.</summary>
[ProtoContract]
public class AttributeBufferData
{
    [ProtoMember(1)] public int BufferType;
    [ProtoMember(2)] public int AttributeType;
    [ProtoMember(3)] public double AttributeValue;
    [ProtoMember(4)] public long InsistTimeTick;
    [ProtoMember(5)] public int param;
}

/// <summary>Changed attribute buffs.</summary>
[ProtoContract]
public class Protocol_Modife_AttrBuffer
{
    [ProtoMember(1)] public List<AttributeBufferData>? bufferList;
}
