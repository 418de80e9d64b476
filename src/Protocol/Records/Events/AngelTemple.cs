using ProtoBuf;

namespace Server.Data;

/// <summary>A guild's damage in the angel temple.</summary>
[ProtoContract]
public class AngelTempleBHDamage
{
    [ProtoMember(1)] public int BhId;
    [ProtoMember(2)] public string? BhName;
    [ProtoMember(3)] public long Damage;
}

/// <summary>The three best guilds in the angel temple, and the player's own guild.</summary>
[ProtoContract]
public class Protocol_AngelTempleBHDamage
{
    [ProtoMember(1)] public List<AngelTempleBHDamage>? Top3List;
    [ProtoMember(2)] public long MyBhDamage;
    [ProtoMember(3)] public int MyIndex;
}
