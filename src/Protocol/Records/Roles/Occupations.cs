using ProtoBuf;

namespace Server.Data;

/// <summary>The occupations a role has learnt and the one it plays now.</summary>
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

/// <summary>Asks for another occupation.</summary>
[ProtoContract]
public class ChangeOccReq
{
    [ProtoMember(1)] public int Rid;
    [ProtoMember(2)] public int ToOcc;
}

/// <summary>Whether the occupation was changed.</summary>
[ProtoContract]
public class ChangeOccRsp
{
    [ProtoMember(1)] public int Err;
    [ProtoMember(2)] public int ToOcc;
}

/// <summary>Asks to play one of the learnt occupations.</summary>
[ProtoContract]
public class SwitchOccReq
{
    [ProtoMember(1)] public int Rid;
    [ProtoMember(2)] public int ToOcc;
    [ProtoMember(3)] public int SwithType;
}

/// <summary>Whether the role plays the other occupation now.</summary>
[ProtoContract]
public class SwitchOccRsp
{
    [ProtoMember(1)] public int Err;
    [ProtoMember(2)] public int ToOcc;
    [ProtoMember(3)] public int SwithType;
}

/// <summary>Tells those around that a role plays another occupation.</summary>
[ProtoContract]
public class FreshOcc
{
    [ProtoMember(1)] public int Rid;
    [ProtoMember(2)] public int NewOcc;
}
