using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>Cooldowns by type of skill.</summary>
[ProtoContract]
public class SkillTypeCDData
{
    [ProtoMember(1)] public Dictionary<int, long> CDDict = [];
}

/// <summary>Tells that the player has stopped on his path.</summary>
[ProtoContract]
public class SpriteStopMoveData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int Index;
    [ProtoMember(3)] public long ClientTicks;
}

/// <summary>The shield of a monster.</summary>
[ProtoContract]
public class MonsterHuDun
{
    [ProtoMember(1)] public int MonsterRid;
    [ProtoMember(2)] public int HuDunVal;
    [ProtoMember(3)] public long NextFullTick;
}
