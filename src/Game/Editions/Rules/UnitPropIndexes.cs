namespace Dawnmere.Game;

/// <summary>For scripts: the four attributes that players can raise manually in other editions.</summary>
public static class UnitPropIndexes
{
    public const int Strength = 0;
    public const int Intelligence = 1;
    public const int Dexterity = 2;
    public const int Constitution = 3;
    public const int Max = 4;

    public static readonly string[] Names = Translated();
    public static readonly string[] UnitPropIndexeNames = Translated();

    private static string[] Translated() =>
        [Global.GetLang("力量"), Global.GetLang("智力"), Global.GetLang("敏捷"), Global.GetLang("体力")];
}
