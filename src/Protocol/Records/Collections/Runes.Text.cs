/*
 * Formats a medal as comma-separated names and values on a single line; PrestigeLeft is not
 * included.
 */
namespace Server.Data;

public partial class PrestigeMedalData
{
    public override string ToString() =>
        $"RoleID, {RoleID}, MedalID, {MedalID}, LifeAdd, {LifeAdd}, AttackAdd, {AttackAdd}, DefenseAdd, {DefenseAdd}"
        + $", HitAdd, {HitAdd}, Prestige, {Prestige}, Diamond, {Diamond}, BurstType, {BurstType}"
        + $", UpResultType, {UpResultType}";
}
