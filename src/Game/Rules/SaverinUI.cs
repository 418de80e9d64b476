namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Numbers of the panels. Scripts own most of them; these are the ones that the client opens by itself.</summary>
public enum SaverinUI
{
    Setting = 18,
    BackPack = 52,
    CoupleBattle = 710,
}

/// <summary>What made a panel open.</summary>
public enum ShowUIOpenType
{
    None,
    AutoFindNpcOpen,
    AccessNpcOpen,
    UIForceOpen,
}
