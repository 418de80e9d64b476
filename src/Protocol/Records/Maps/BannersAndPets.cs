/*
 * Defines the messages that describe guild banners and pets on a map, as plain protobuf-net data
 * whose member numbers form the wire format.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>A guild banner on the map.</summary>
[ProtoContract]
public class JunQiData
{
    [ProtoMember(1)] public int JunQiID;
    [ProtoMember(2)] public string QiName = "";
    [ProtoMember(3)] public int JunQiLevel;
    [ProtoMember(4)] public int ZoneID;
    [ProtoMember(5)] public int BHID;
    [ProtoMember(6)] public string BHName = "";
    [ProtoMember(7)] public int QiZuoNPC;
    [ProtoMember(8)] public int MapCode;
    [ProtoMember(9)] public int PosX;
    [ProtoMember(10)] public int PosY;
    [ProtoMember(11)] public int Direction;
    /// <summary>
    /// LifeV to CurrentLifeV have the same names and order as in BiaoCheData, but each number is 3
    /// higher: LifeV is 12 here and 9 there.
    /// </summary>
    [ProtoMember(12)] public int LifeV;
    [ProtoMember(13)] public int CutLifeV;
    [ProtoMember(14)] public long StartTime;
    [ProtoMember(15)] public int BodyCode;
    [ProtoMember(16)] public int PicCode;
    [ProtoMember(17)] public int CurrentLifeV;
}

/// <summary>A pet on the map.</summary>
[ProtoContract]
public class PetData
{
    [ProtoMember(1)] public int PetId;
    [ProtoMember(2)] public int ExtensionId;
    [ProtoMember(3)] public int State;
    [ProtoMember(4)] public int X;
    [ProtoMember(5)] public int Y;
    [ProtoMember(6)] public int Direction;
    [ProtoMember(7)] public int FashionPetCode;
    [ProtoMember(8)] public int OwnerRoleID;
    [ProtoMember(9)] public double MoveSpeed;
    /// <summary>
    /// Each item is a separate byte block, and the list is null when none is sent, so check it
    /// before looping.
    /// </summary>
    [ProtoMember(10)] public List<byte[]>? HotfixDatas;
}
