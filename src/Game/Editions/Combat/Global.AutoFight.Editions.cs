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
}
