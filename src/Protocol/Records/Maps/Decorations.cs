using ProtoBuf;

namespace Server.Data;

/// <summary>A temporary visual effect on the map.</summary>
[ProtoContract]
public class DecorationData
{
    [ProtoMember(1)] public int AutoID;
    [ProtoMember(2)] public int DecoID;
    [ProtoMember(3)] public int PosX;
    [ProtoMember(4)] public int PosY;
    [ProtoMember(5)] public int MapCode = -1;
    [ProtoMember(6)] public long StartTicks;
    [ProtoMember(7)] public int MaxLiveTicks;
    [ProtoMember(8)] public int AlphaTicks;
    [ProtoMember(9)] public int OwnerID; // the role or monster that caused the effect
}

/// <summary>A visual effect at several points or roles.</summary>
[ProtoContract]
public class DecorationExData
{
    [ProtoMember(1)] public int AutoID;
    [ProtoMember(2)] public int AttackerID;
    [ProtoMember(3)] public int DecoID;
    [ProtoMember(4)] public int MapCode;
    [ProtoMember(5)] public int CopyMapID;
    [ProtoMember(6)] public List<string>? DecoPointList;
    [ProtoMember(7)] public List<int>? DecoRoleList;
    [ProtoMember(8)] public long maxTime;
}
