/*
 * Defines the escort messages, with the cart as an object on the map in one class and the mission
 * of the player in the other, both plain protobuf-net data.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A cart that is being escorted.</summary>
[ProtoContract]
public class BiaoCheData
{
    [ProtoMember(1)] public int OwnerRoleID;
    [ProtoMember(2)] public int BiaoCheID;
    [ProtoMember(3)] public string BiaoCheName = "";
    /// <summary>
    /// The same ID is number 1 in YaBiaoData, where it identifies the mission rather than
    /// describing the cart.
    /// </summary>
    [ProtoMember(4)] public int YaBiaoID;
    [ProtoMember(5)] public int MapCode;
    [ProtoMember(6)] public int PosX;
    [ProtoMember(7)] public int PosY;
    [ProtoMember(8)] public int Direction;
    [ProtoMember(9)] public int LifeV;
    [ProtoMember(10)] public int CutLifeV;
    [ProtoMember(11)] public long StartTime;
    [ProtoMember(12)] public int BodyCode;
    [ProtoMember(13)] public int PicCode;
    [ProtoMember(14)] public int CurrentLifeV;
    [ProtoMember(15)] public string OwnerRoleName = "";
}

/// <summary>The player's escort mission.</summary>
[ProtoContract]
public class YaBiaoData
{
    [ProtoMember(1)] public int YaBiaoID;
    /// <summary>
    /// Also present in BiaoCheData as number 11; neither class keeps the two in step.
    /// </summary>
    [ProtoMember(2)] public long StartTime;
    [ProtoMember(3)] public int State;
    [ProtoMember(4)] public int LineID;
    [ProtoMember(5)] public int TouBao;
    [ProtoMember(6)] public int YaBiaoDayID;
    [ProtoMember(7)] public int YaBiaoNum;
    [ProtoMember(8)] public int TakeGoods;
}
