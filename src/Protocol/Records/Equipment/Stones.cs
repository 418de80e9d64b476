using ProtoBuf;

namespace Server.Data;

/// <summary>Request to insert a stone.</summary>
[ProtoContract]
public class Protocal_LoadStone
{
    [ProtoMember(1)] public long GoodsID;
    [ProtoMember(2)] public int TabID;
    [ProtoMember(3)] public int TiaoID;
    [ProtoMember(4)] public int PosID;
}

/// <summary>Request to remove a stone.</summary>
[ProtoContract]
public class Protocal_UnLoadStone
{
    [ProtoMember(1)] public int TabID;
    [ProtoMember(2)] public int TiaoID;
    [ProtoMember(3)] public int PosID;
}

/// <summary>Request to fill a tab with stones.</summary>
[ProtoContract]
public class Protocal_OneKeyLoad
{
    [ProtoMember(1)] public int Rid;
    [ProtoMember(2)] public int TabID;
}

/// <summary>Result of inserting or removing stones.</summary>
[ProtoContract]
public class Protocal_StoneRet
{
    [ProtoMember(1)] public int ErrCode;
}
