using ProtoBuf;

namespace Server.Data;

/// <summary>Tells the new maximum and current life of a role.</summary>
[ProtoContract]
public class SpriteLifeChangeData
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public int lifeV;
    [ProtoMember(3)] public int currentLifeV;
    [ProtoMember(4)] public int recoverLife;
}

/// <summary>Tells the new maximum and current life and magic of a role.</summary>
[ProtoContract]
public class SpriteLifeManaChangeData
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public int lifeV;
    [ProtoMember(3)] public int magicV;
    [ProtoMember(4)] public int currentLifeV;
    [ProtoMember(5)] public int currentMagicV;
}

/// <summary>Tells the new maximum and current magic of a role.</summary>
[ProtoContract]
public class SpriteManaChangeData
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public int magicV;
    [ProtoMember(3)] public int currentMagicV;
}
