namespace ZaVidaRideva.GameEngine.Logic;

// Checks of the leader's route and auto-fight.
public static partial class Global
{
    internal static bool HasRoute => Data.AutoTravel.Legs != null;

    /// <summary>Whether the auto-fight is on. Also true while its settings are not loaded yet.</summary>
    public static bool IsAutoFighting() => Data?.AutoFightData?.Fighting ?? true;

    /// <summary>Whether a gate may take the leader now. Without a route, it does not take the leader while he walks to a sprite.</summary>
    public static bool CanBeTransport(int mapCode, int teleportKey) => Data.PlayGame && !IsAutoFighting()
        && (HasRoute ? Data.AutoTravel.UsesGate(mapCode, teleportKey)
        : Data is { AutoTravel.ArrivalAction.Action: ExtActionTypes.EXTACTION_NONE, GameScene.AttackController.ApproachCast: null });
}
