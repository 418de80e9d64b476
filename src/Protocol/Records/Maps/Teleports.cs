using ProtoBuf;

namespace Server.Data;

/// <summary>The magic circles of a map.</summary>
[ProtoContract]
public class FazhenMapProtoData
{
    [ProtoMember(1)] public int SrcMapCode;
    [ProtoMember(2)] public List<FazhenTelegateProtoData>? listTelegate;
}

/// <summary>A magic circle and where it leads.</summary>
[ProtoContract]
public class FazhenTelegateProtoData
{
    [ProtoMember(1)] public int gateId;
    [ProtoMember(2)] public int DestMapCode;
}

/// <summary>A door on a map: shown or not, open or not.</summary>
[ProtoContract]
public class TeleportDoorInfo
{
    [ProtoMember(1)] public int MapId;
    [ProtoMember(2)] public int Key;
    [ProtoMember(3)] public int IsShow;
    [ProtoMember(4)] public int CanUse;
}

/// <summary>The doors that have changed.</summary>
[ProtoContract]
public class Protocol_TeleportDoorInfo
{
    [ProtoMember(1)] public List<TeleportDoorInfo>? Infos;
}

/// <summary>Whether a door lets the player through.</summary>
[ProtoContract]
public class Protocol_CanUseTeleportDoor
{
    [ProtoMember(1)] public int MapID;
    [ProtoMember(2)] public int Key;
    [ProtoMember(3)] public int CanUse;
}
