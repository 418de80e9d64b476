/*
 * Carries the medal and the two runes with their bonuses as protobuf-net messages. The medal and
 * the achievement rune have parallel layouts, except that number 6 is HitAdd in one and DodgeAdd
 * in the other. YiBoYunTianData follows the achievement rune just up to number 6.
 */
using ProtoBuf;

namespace Server.Data;

/// <summary>The prestige medal and its bonuses.</summary>
[ProtoContract]
public partial class PrestigeMedalData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int MedalID;
    [ProtoMember(3)] public int LifeAdd;
    [ProtoMember(4)] public int AttackAdd;
    [ProtoMember(5)] public int DefenseAdd;
    [ProtoMember(6)] public int HitAdd;
    [ProtoMember(7)] public int Prestige;
    [ProtoMember(8)] public int Diamond;
    [ProtoMember(9)] public int BurstType;
    [ProtoMember(10)] public int UpResultType;
    [ProtoMember(11)] public int PrestigeLeft;
}

/// <summary>The achievement rune and its bonuses.</summary>
[ProtoContract]
public class AchievementRuneData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int RuneID;
    [ProtoMember(3)] public int LifeAdd;
    [ProtoMember(4)] public int AttackAdd;
    [ProtoMember(5)] public int DefenseAdd;
    [ProtoMember(6)] public int DodgeAdd;
    [ProtoMember(7)] public int Achievement;
    [ProtoMember(8)] public int Diamond;
    [ProtoMember(9)] public int BurstType;
    [ProtoMember(10)] public int UpResultType;
    [ProtoMember(11)] public int AchievementLeft;
}

/// <summary>The guild contribution rune, with its bonuses before and after an upgrade.</summary>
[ProtoContract]
public class YiBoYunTianData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int RuneID;
    [ProtoMember(3)] public int LifeAdd;
    [ProtoMember(4)] public int AttackAdd;
    [ProtoMember(5)] public int DefenseAdd;
    [ProtoMember(6)] public int DodgeAdd;
    /// <summary>
    /// Takes number 7 because there are no counterparts here to Achievement and Diamond; in
    /// AchievementRuneData, BurstType is number 9.
    /// </summary>
    [ProtoMember(7)] public int BurstType;
    [ProtoMember(8)] public int UpResultType;
    [ProtoMember(9)] public int BangGongLeft;
    [ProtoMember(10)] public int DayID;
    [ProtoMember(11)] public int DayCount;
    /// <summary>
    /// The four Pre values repeat the bonuses of numbers 3 to 6 in the same order, so number 12
    /// pairs with 3 and number 15 with 6. A new bonus needs a field in both groups to stay
    /// comparable.
    /// </summary>
    [ProtoMember(12)] public int PreLifeAdd;
    [ProtoMember(13)] public int PreAttackAdd;
    [ProtoMember(14)] public int PreDefenseAdd;
    [ProtoMember(15)] public int PreDodgeAdd;
}
