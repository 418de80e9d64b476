namespace Dawnmere.Game;

/// <summary>Tabs of the daily dungeons window.</summary>
public enum RiChangFuBenTypes
{
    JingYanFuBen = 500, // experience
    JinBiFuBen = 501, // gold
}
