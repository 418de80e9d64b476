namespace Dawnmere.Game;

public static partial class UIGlobal
{
    /// <summary>Whether a character nearby needs healing.</summary>
    public static bool NeedAddHP(int skillID) =>
        GetLeastBloodSpriteFromAround(skillID) is { } sprite && (int)(sprite.VLife / sprite.VLifeMax) < 1;
}
