namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>
/// The upper half of a sprite's id tells what kind of sprite it is: NPC 12 is the sprite 0x7F00000C.
/// </summary>
public static class GSTypesPrefix
{
    public const int NPCPrefix = 0x7F00;
    public const int Monsterfix = 0x7F01;
    public const int Herofix = 0x7F40;
    public const int BiaoChePrefix = 0x7F41;
    public const int JunQifix = 0x7F42;
    public const int FakeRolePrefix = 0x7F43;
}
