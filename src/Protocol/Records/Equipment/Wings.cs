using ProtoBuf;

namespace Server.Data;

/// <summary>The player's wings.</summary>
[ProtoContract]
public class WingData
{
    [ProtoMember(1)] public long DbID;
    [ProtoMember(2)] public int WingID;
    [ProtoMember(3)] public int ForgeLevel;
    [ProtoMember(4)] public long AddDateTime;
    [ProtoMember(5)] public int JinJieFailedNum;
    [ProtoMember(6)] public int Using;
    [ProtoMember(7)] public int StarExp;
    [ProtoMember(8)] public int ZhuLingNum;
    [ProtoMember(9)] public int ZhuHunNum;

    // Not serialized.
    public int GoodsId;
    public string? WingResouce;
}

/// <summary>Result of upgrading light wings.</summary>
[ProtoContract]
public class Pro_LightWingUp
{
    [ProtoMember(1)] public int resultCode;
    [ProtoMember(2)] public LightWingInfo? LightWingData;
}
