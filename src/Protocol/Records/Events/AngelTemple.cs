using ProtoBuf;

namespace Server.Data;

/// <summary>What a guild has dealt in the temple of the angel.</summary>
[ProtoContract]
public class AngelTempleBHDamage
{
    [ProtoMember(1)] public int BhId;
    [ProtoMember(2)] public string? BhName;
    [ProtoMember(3)] public long Damage;
}

/// <summary>The leading guilds in the temple of the angel.</summary>
[ProtoContract]
public class Protocol_AngelTempleBHDamage
{
    [ProtoMember(1)] public List<AngelTempleBHDamage>? Top3List;
    [ProtoMember(2)] public long MyBhDamage;
    [ProtoMember(3)] public int MyIndex;
}
