namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static void SetAutoGetThingsValus(LocalAutoFightData data, int flags)
    {
        data.AutoPickThingFlags = flags;
        data.Color_Lan = IsOn(Blue);
        foreach (var (bit, setting) in PickedUp) setting(data) = IsOn(bit);

        bool IsOn(int bit) => (flags >> bit & 1) != 0;
    }
}
