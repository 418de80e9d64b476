namespace ZaVidaRideva.GameEngine.Logic;

// What others ask of the leader's route.
public static partial class Global
{
    internal static bool HasRoute => Data.AutoTravel.Legs != null;

    /// <summary>True as well while nothing is known of the settings.</summary>
    public static bool IsAutoFighting() => Data?.AutoFightData?.Fighting ?? true;

    /// <summary>Whether a gate takes the leader now. Whoever goes to somebody, friend or foe, does not mean the gate on his way.</summary>
    public static bool CanBeTransport(int mapCode, int teleportKey) => Data.PlayGame && !IsAutoFighting()
        && (HasRoute ? Data.AutoTravel.Opens(mapCode, teleportKey) : Data is { AutoTravel.ArrivalAction.Action: ExtActionTypes.EXTACTION_NONE, GameScene.AttackController.ApproachCast: null });
}
