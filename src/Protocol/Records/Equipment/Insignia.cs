using ProtoBuf;

namespace Server.Data;

/// <summary>The player's medal.</summary>
[ProtoContract]
public class XunZhangData
{
    [ProtoMember(1)] public int XunZhangID;
    [ProtoMember(2)] public int ForgeLevel;
    [ProtoMember(3)] public int StarExp;
}

/// <summary>The player's emblem of fighting spirit.</summary>
[ProtoContract]
public class DouLiData
{
    [ProtoMember(1)] public int DouLiID;
    [ProtoMember(2)] public int ForgeLevel;
    [ProtoMember(3)] public int StarExp;
}

/// <summary>One type of spirit feather.</summary>
[ProtoContract]
public class LingYuData
{
    [ProtoMember(1)] public int Type = -1;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int Suit;
}
