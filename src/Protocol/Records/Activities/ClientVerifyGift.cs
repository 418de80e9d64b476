/*
 * Carries a gift code with the zone, role, user and channel it is redeemed for; userId may be
 * null, while the other strings start empty.
 */
using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>Request to redeem a gift code.</summary>
[ProtoContract]
public class ClientVerifyGift
{
    [ProtoMember(1)] public string codeNo = "";
    [ProtoMember(2)] public int zoneId;
    [ProtoMember(3)] public int roleId;
    [ProtoMember(4)] public string? userId;
    [ProtoMember(5)] public int ptId;
    [ProtoMember(6)] public string channelId = "";
    [ProtoMember(7)] public long lTime;
    [ProtoMember(8)] public string sign = "";
    [ProtoMember(9)] public int appId;
}
