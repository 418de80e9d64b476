namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>How a character holds his weapon. His animations depend on it.</summary>
public enum WeaponStates
{
    None = -1,
    K = 0,
    D = 1, // blade
    S = 2,
    G = 3,
    N = 4,
    C = 5,
    SD = 6,
    DW = 7,
    CW = 8,
    J = 9, // sword
    Zh = 10, // staff
    Sh = 11, // fan
}
