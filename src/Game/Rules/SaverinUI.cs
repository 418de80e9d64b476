namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Ids of panels that the client opens by itself. The scripts own most other panels.</summary>
public enum SaverinUI
{
    Setting = 18,
    BackPack = 52,
    CoupleBattle = 710,
}

/// <summary>Why a panel opens.</summary>
public enum ShowUIOpenType
{
    None,
    AutoFindNpcOpen,
    AccessNpcOpen,
    UIForceOpen,
}
