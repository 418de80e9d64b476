namespace ZaVidaRideva.GameEngine.Logic;

// What others ask of the leader's route.
public static partial class Global
{
    internal static bool HasRoute => Data.AutoRoadItemsList is { Count: > 0 };

    /// <summary>True as well while nothing is known of the settings.</summary>
    public static bool IsAutoFighting() => Data?.AutoFightData?.Fighting ?? true;

    /// <summary>Whether a gate takes the leader now: on a route only those that belong to it, and all of the last map.</summary>
    public static bool CanBeTransport(int mapCode, int teleportKey)
    {
        if (!Data.PlayGame || IsAutoFighting())
            return false;
        return !HasRoute || Data.AutoRoadItemsList!.Exists(leg => leg.MapID == mapCode && leg.TeleportKey == teleportKey) || Data.AutoRoadItemsList[^1].MapID == mapCode;
    }
}
