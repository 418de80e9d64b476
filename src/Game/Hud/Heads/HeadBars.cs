namespace Dawnmere.Game;

/// <summary>How bars over heads look.</summary>
public static class HeadBars
{
    public const string Life = "zjm_touding_hong", Weakened = "zjm_touding_zi", Friendly = "zjm_touding_lv", Shield = "zjm_touding_huang", Returning = "zjm_touding_hui";
}
