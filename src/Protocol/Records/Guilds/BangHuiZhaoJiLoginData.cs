using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>The guild leader's summons to a position, for members who log in later.</summary>
[ProtoContract]
public class BangHuiZhaoJiLoginData
{
    [ProtoMember(1)] public string? ShouLingRoleName;
    [ProtoMember(2)] public int mapCode = -1;
    [ProtoMember(3)] public int toX = -1;
    [ProtoMember(4)] public int toY = -1;
    [ProtoMember(5)] public long ResponseTicks;
}

/// <summary>The winner of a vote for guild leader.</summary>
[ProtoContract]
public class ImpeachNotifyData
{
    [ProtoMember(1)] public string? WinnerName;
}
