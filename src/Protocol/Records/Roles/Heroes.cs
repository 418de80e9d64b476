/*
 * Carries companions through protobuf-net in two forms: HeroData, which RoleData and the summoning
 * result hold, and HeroDataMini, which adds the name and owner that other players need. Members
 * are matched by number, and the two forms number the same values differently: HeroID is 7 in one
 * and 8 in the other. So the bytes of one form cannot be read as the other.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>The companion that fights for the player.</summary>
[ProtoContract]
public partial class HeroData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int AIMode;
    [ProtoMember(3)] public int PosX;
    [ProtoMember(4)] public int PosY;
    [ProtoMember(5)] public int LifeV;
    [ProtoMember(6)] public long HTSkillCD;
    [ProtoMember(7)] public int HeroID;
    [ProtoMember(8)] public int MaxLifeV;
    [ProtoMember(9)] public long RealiveTicks;
    [ProtoMember(10)] public string BDSkills = "";
    [ProtoMember(11)] public int TeHuiGift;

    // Not serialized.
    public int RoleDirection;
}

/// <summary>A companion as other players see it.</summary>
[ProtoContract]
public partial class HeroDataMini
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public string HeroName = "";
    [ProtoMember(3)] public int PosX;
    [ProtoMember(4)] public int PosY;
    /// <summary>
    /// Serialized here, while a HeroData read from bytes has direction 0.
    /// </summary>
    [ProtoMember(5)] public int RoleDirection;
    /// <summary>
    /// Wider than in HeroData, so copying it back to that int needs a cast.
    /// </summary>
    [ProtoMember(6)] public long LifeV;
    [ProtoMember(7)] public long MaxLifeV;
    [ProtoMember(8)] public int HeroID;
    [ProtoMember(9)] public int OwnerID;
    [ProtoMember(10)] public string? OwnerName;
    [ProtoMember(11)] public string? MoveData;
    [ProtoMember(12)] public Dictionary<int, long> StateTicks = [];
    [ProtoMember(13)] public int JMBHID;
}

/// <summary>Result of summoning a companion.</summary>
[ProtoContract]
public class Protocal_CreateHero
{
    [ProtoMember(1)] public int Ret;
    [ProtoMember(2)] public HeroData? heroData;
}
