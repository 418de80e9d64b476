using ProtoBuf;

namespace Server.Data;

/// <summary>The player's artifact.</summary>
[ProtoContract]
public class ShenQiData
{
    [ProtoMember(1)] public int Step = 1;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int Exp;
    [ProtoMember(4)] public int State;
    [ProtoMember(5)] public int BaoJiState;
    [ProtoMember(6)] public int ret;
    [ProtoMember(7)] public int luckPoint;
}

/// <summary>The player's divine power.</summary>
[ProtoContract]
public class ShenLiData
{
    [ProtoMember(1)] public int Step;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int exp;
}

/// <summary>The player's guardian spirit.</summary>
[ProtoContract]
public class ShenLingData
{
    [ProtoMember(1)] public int StarLv;
    [ProtoMember(2)] public int StarExp;
    [ProtoMember(3)] public int Rank;
    [ProtoMember(4)] public int Luck;
    [ProtoMember(5)] public int ShenLiLv;
    [ProtoMember(6)] public int ShenLiExp;
}

/// <summary>Result of blessing the guardian spirit.</summary>
[ProtoContract]
public class ShenLingLuckUpData
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int Rank;
    [ProtoMember(3)] public int Luck;
    [ProtoMember(4)] public int Multiple;
    [ProtoMember(5)] public int StarLv;
    [ProtoMember(6)] public int StarExp;
}

/// <summary>Result of levelling up the power of the guardian spirit.</summary>
[ProtoContract]
public class ShenLingPercentUpData
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int ShenLiLv;
    [ProtoMember(3)] public int ShenLiExp;
}

/// <summary>Result of levelling up the star of the guardian spirit.</summary>
[ProtoContract]
public class ShenLingStarUpData
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int StarLv;
    [ProtoMember(3)] public int StarExp;
}
