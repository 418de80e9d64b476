using ProtoBuf;

namespace Server.Data;

/// <summary>The teleport circles of a map.</summary>
[ProtoContract]
public class FazhenMapProtoData
{
    [ProtoMember(1)] public int SrcMapCode;
    [ProtoMember(2)] public List<FazhenTelegateProtoData>? listTelegate;
}

/// <summary>A teleport circle and its target map.</summary>
[ProtoContract]
public class FazhenTelegateProtoData
{
    [ProtoMember(1)] public int gateId;
    [ProtoMember(2)] public int DestMapCode;
}

/// <summary>State of a door on a map.</summary>
[ProtoContract]
public class TeleportDoorInfo
{
    [ProtoMember(1)] public int MapId;
    [ProtoMember(2)] public int Key;
    [ProtoMember(3)] public int IsShow;
    [ProtoMember(4)] public int CanUse;
}

/// <summary>Doors whose state has changed.</summary>
[ProtoContract]
public class Protocol_TeleportDoorInfo
{
    [ProtoMember(1)] public List<TeleportDoorInfo>? Infos;
}

/// <summary>Whether the player can use a door.</summary>
[ProtoContract]
public class Protocol_CanUseTeleportDoor
{
    [ProtoMember(1)] public int MapID;
    [ProtoMember(2)] public int Key;
    [ProtoMember(3)] public int CanUse;
}
