using ProtoBuf;

namespace Server.Data;

/// <summary>A costume in the player's wardrobe.</summary>
[ProtoContract]
public class NewFashionData
{
    [ProtoMember(1)] public int FashionID;
    [ProtoMember(2)] public int TypeID;
    [ProtoMember(3)] public int GoodsID;
    [ProtoMember(4)] public int Using;
    [ProtoMember(5)] public int Level;
    [ProtoMember(6)] public int EndTime;
    [ProtoMember(7)] public int ShowNew;
}

/// <summary>Result of a change in the wardrobe.</summary>
[ProtoContract]
public class NewFashionRspInfo
{
    [ProtoMember(1)] public int errorCode;
    [ProtoMember(2)] public NewFashionData? newFashionData;
}

/// <summary>Tells that a role in view has changed its costume.</summary>
[ProtoContract]
public class ChangeFashionData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int FashionIdOn;
    [ProtoMember(3)] public int FashionIdOff;
}
