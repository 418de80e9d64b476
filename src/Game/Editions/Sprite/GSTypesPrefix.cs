namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Sprite types, stored in the upper half of a sprite's ID: NPC 12 has the sprite ID 0x7F00000C.</summary>
public static class GSTypesPrefix
{
    public const int NPCPrefix = 0x7F00;
    public const int Monsterfix = 0x7F01;
    public const int Herofix = 0x7F40;
    public const int BiaoChePrefix = 0x7F41;
    public const int JunQifix = 0x7F42;
    public const int FakeRolePrefix = 0x7F43;
}
