namespace Dawnmere.Game;

public static partial class UIGlobal
{
    /// <summary>Somebody around has lost life.</summary>
    public static bool NeedAddHP(int skillID) => GetLeastBloodSpriteFromAround(skillID) is { } sprite && (int)(sprite.VLife / sprite.VLifeMax) < 1;
}
