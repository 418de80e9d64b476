using ProtoBuf;

namespace Server.Data;

/// <summary>The life of a role has changed.</summary>
[ProtoContract]
public class SpriteLifeChangeData
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public int lifeV;
    [ProtoMember(3)] public int currentLifeV;
    [ProtoMember(4)] public int recoverLife;
}

/// <summary>Life and magic of a role have changed.</summary>
[ProtoContract]
public class SpriteLifeManaChangeData
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public int lifeV;
    [ProtoMember(3)] public int magicV;
    [ProtoMember(4)] public int currentLifeV;
    [ProtoMember(5)] public int currentMagicV;
}

/// <summary>The magic of a role has changed.</summary>
[ProtoContract]
public class SpriteManaChangeData
{
    [ProtoMember(1)] public int roleID;
    [ProtoMember(2)] public int magicV;
    [ProtoMember(3)] public int currentMagicV;
}
