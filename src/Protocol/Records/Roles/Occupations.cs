using ProtoBuf;

namespace Server.Data;

/// <summary>The player's occupations, and the active one.</summary>
[ProtoContract]
public class ViceOcc
{
    [ProtoMember(1)] public int OriginalOcc;
    [ProtoMember(2)] public int ViceOcc1;
    [ProtoMember(3)] public int ViceOcc2;
    [ProtoMember(4)] public int CurrentOcc;
    [ProtoMember(5)] public long NextSwitchTime;
    [ProtoMember(6)] public List<GoodsData>? ViceGoods;
    [ProtoMember(7)] public int Rid;
}

/// <summary>Request to learn another occupation.</summary>
[ProtoContract]
public class ChangeOccReq
{
    [ProtoMember(1)] public int Rid;
    [ProtoMember(2)] public int ToOcc;
}

/// <summary>Result of learning another occupation.</summary>
[ProtoContract]
public class ChangeOccRsp
{
    [ProtoMember(1)] public int Err;
    [ProtoMember(2)] public int ToOcc;
}

/// <summary>Request to switch to a learned occupation.</summary>
[ProtoContract]
public class SwitchOccReq
{
    [ProtoMember(1)] public int Rid;
    [ProtoMember(2)] public int ToOcc;
    [ProtoMember(3)] public int SwithType;
}

/// <summary>Result of switching to a learned occupation.</summary>
[ProtoContract]
public class SwitchOccRsp
{
    [ProtoMember(1)] public int Err;
    [ProtoMember(2)] public int ToOcc;
    [ProtoMember(3)] public int SwithType;
}

/// <summary>Tells that a role in view has another occupation.</summary>
[ProtoContract]
public class FreshOcc
{
    [ProtoMember(1)] public int Rid;
    [ProtoMember(2)] public int NewOcc;
}
