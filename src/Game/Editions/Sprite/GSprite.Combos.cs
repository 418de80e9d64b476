namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Attack combos: each hit has its own effect and skill.</remarks>
public partial class GSprite
{
    private static readonly int[][] ComboSkills = [[100, 187, 188, 189, 190], [200, 287, 288, 289, 290], [300, 388, 389, 390, 391],
        [400, 487, 488, 489, 490]];

    /// <summary>Returns the effect of the current combo hit, or -1.</summary>
    public int GetLianZhaoDecorationCode() => (Global.CalcOriginalOccupationID(Occupation), WeaponState) switch
    {
        (0, WeaponStates.K or WeaponStates.D) => 100,
        (0, WeaponStates.S) => 112,
        (0, WeaponStates.DW) => 1010,
        (0, WeaponStates.CW) => 1020,
        (1, WeaponStates.K or WeaponStates.D) => 200,
        (1, WeaponStates.S) => 215,
        (1, WeaponStates.DW) => 1110,
        (1, WeaponStates.CW) => 1120,
        (2, WeaponStates.K or WeaponStates.D or WeaponStates.DW or WeaponStates.CW) => 300,
        (2, WeaponStates.S) => 313,
        (3, _) => 400,
        ( > 3 or < 0, WeaponStates.G) => 1999,
        ( > 3 or < 0, WeaponStates.N) => 2099,
        _ => -1,
    } is var first and >= 0 ? first + AttackNum : -1;

    /// <summary>Returns the skill of the current combo hit, or -1.</summary>
    public int GetLianZhaoMagicCode() =>
        Global.CalcOriginalOccupationID(Occupation) is >= 0 and <= 3 and var occupation && AttackNum is >= 1 and <= 5
        ? ComboSkills[occupation][AttackNum - 1]
        : -1;
}
