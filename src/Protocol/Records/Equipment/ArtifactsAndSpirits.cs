using ProtoBuf;

namespace Server.Data;

/// <summary>The artifact of a role.</summary>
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

/// <summary>The divine power of a role.</summary>
[ProtoContract]
public class ShenLiData
{
    [ProtoMember(1)] public int Step;
    [ProtoMember(2)] public int Level;
    [ProtoMember(3)] public int exp;
}

/// <summary>The spirit that accompanies a role.</summary>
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

/// <summary>How the blessing of the spirit went.</summary>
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

/// <summary>How far the power of the spirit has grown.</summary>
[ProtoContract]
public class ShenLingPercentUpData
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int ShenLiLv;
    [ProtoMember(3)] public int ShenLiExp;
}

/// <summary>How far the star of the spirit has grown.</summary>
[ProtoContract]
public class ShenLingStarUpData
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int StarLv;
    [ProtoMember(3)] public int StarExp;
}
