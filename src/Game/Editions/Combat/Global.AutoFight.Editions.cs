namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static void SetAutoGetThingsValus(LocalAutoFightData data, int flags)
    {
        data.AutoPickThingFlags = flags;
        data.Color_Lan = IsOn(BlueBit);
        foreach (var (bit, setting) in PickupSettings) setting(data) = IsOn(bit);

        bool IsOn(int bit) => (flags >> bit & 1) != 0;
    }

    /// <summary>Does nothing, because <see cref="UIGlobal.OnHorseTimeTic"/> mounts the leader after a while of walking.</summary>
    public static void QuickUseHorse()
    {
    }
}
