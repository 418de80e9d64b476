using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>The leader's call to arms, for those who log in later.</summary>
[ProtoContract]
public class BangHuiZhaoJiLoginData
{
    [ProtoMember(1)] public string? ShouLingRoleName;
    [ProtoMember(2)] public int mapCode = -1;
    [ProtoMember(3)] public int toX = -1;
    [ProtoMember(4)] public int toY = -1;
    [ProtoMember(5)] public long ResponseTicks;
}

/// <summary>Who has become leader by vote.</summary>
[ProtoContract]
public class ImpeachNotifyData
{
    [ProtoMember(1)] public string? WinnerName;
}
