/*
 * Defines the keys that go over the wire in the dictionaries of SC_HeroDataChg, so both sides must
 * agree on them. They are not interchangeable with other key sets: BDSkill is 16 here but 2 in
 * DGFieldsConsts.
 */
namespace Server.Data;

/// <summary>Keys of <see cref="SC_HeroDataChg"/>.</summary>
public static class HeroFieldsConsts
{
    public const int RoleID = 0;
    public const int AIMode = 1;
    public const int PosX = 4;
    public const int PosY = 5;
    public const int RoleDirection = 6;
    public const int LifeV = 7;
    public const int HTSkillCD = 8;
    public const int HeroID = 9;
    public const int MaxLifeV = 10;
    public const int RealiveTicks = 11;
    public const int ComSkillID = 12;
    public const int LifePer = 13;
    public const int RecoverLife = 14;
    public const int MoveData = 15;
    public const int BDSkill = 16;
    public const int TeHuiGift = 17;
}
