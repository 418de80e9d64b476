using ProtoBuf;

namespace Server.Data;

/// <summary>Asks to set a stone.</summary>
[ProtoContract]
public class Protocal_LoadStone
{
    [ProtoMember(1)] public long GoodsID;
    [ProtoMember(2)] public int TabID;
    [ProtoMember(3)] public int TiaoID;
    [ProtoMember(4)] public int PosID;
}

/// <summary>Asks to take a stone out.</summary>
[ProtoContract]
public class Protocal_UnLoadStone
{
    [ProtoMember(1)] public int TabID;
    [ProtoMember(2)] public int TiaoID;
    [ProtoMember(3)] public int PosID;
}

/// <summary>Asks to fill a whole tab with stones.</summary>
[ProtoContract]
public class Protocal_OneKeyLoad
{
    [ProtoMember(1)] public int Rid;
    [ProtoMember(2)] public int TabID;
}

/// <summary>Whether the stones were changed.</summary>
[ProtoContract]
public class Protocal_StoneRet
{
    [ProtoMember(1)] public int ErrCode;
}
