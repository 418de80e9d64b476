namespace ZaVidaRideva.GameEngine.Logic;

// Auto-fight radius, and the loot filter that is sent to the server as bits.
public static partial class Global
{
    private const int BlueBit = 2;
    private const int RegionChatBit = 4;
    private const int SellAlbumGoodsBit = 5;

    /// <summary>Blue items, and six kinds that no setting excludes.</summary>
    private const int AlwaysPickedUpBits = 1 << BlueBit | 0x3F << 19;

    private delegate ref bool Setting(LocalAutoFightData data);

    /// <summary>Loot settings with their bits.</summary>
    private static readonly (int Bit, Setting Of)[] PickupSettings =
    [
        (0, static data => ref data.Color_Bai),
        (1, static data => ref data.Color_Lv),
        (3, static data => ref data.Color_Zi),
        (15, static data => ref data.ZhuangBei),
        (16, static data => ref data.YuanBao),
        (17, static data => ref data.CaiLiao),
        (18, static data => ref data.AutoPickUp),
        (25, static data => ref data.BaoShi),
        (26, static data => ref data.YuMao),
        (27, static data => ref data.YaoPin),
        (28, static data => ref data.JinBi),
        (29, static data => ref data.MenPiaoCaiLiao),
        (30, static data => ref data.QiTaDaoJu),
    ];

    /// <summary>Radius of the auto-fight in cells: around a point (0), on the screen (1), on the whole map (2).</summary>
    public static int FightRadiu0 => (int)ConfigSystemParam.GetSystemParamIntByName("GuaJiDingDian");

    public static int FightRadiu1 => (int)ConfigSystemParam.GetSystemParamIntByName("GuaJiQuanPing");

    public static int FightRadiu2 => (int)ConfigSystemParam.GetSystemParamIntByName("GuaJiDiTu");

    /// <summary>Returns the loot settings as bits for the server, which only sends them back. Loot is filtered by
    /// <see cref="GScene.ApplyPickupSettings"/>, which ignores colours such as <see cref="LocalAutoFightData.Color_Bai"/>.</summary>
    public static int GetAutoGetThingsFlag(LocalAutoFightData data)
    {
        var flags = AlwaysPickedUpBits;
        foreach (var (bit, setting) in PickupSettings) flags = SetIntSomeBit(bit, flags, setting(data));
        flags = SetIntSomeBit(RegionChatBit, flags, Data.SysSetting is { ChatDiYu: true });
        flags = SetIntSomeBit(SellAlbumGoodsBit, flags, Data.SysSetting is { AutoSellTuJian: true });
        data.AutoPickThingFlags = flags;
        return flags;
    }

    public static int SetIntSomeBit(int bit, int value, bool on) => on ? value | 1 << bit : value & ~(1 << bit);

    /// <summary>Whether the leader may mount again by himself: he has ridden before, has dismounted and is not in combat.</summary>
    public static bool CanAutoUseHorse() =>
        Data.roleData is { HorseDbID: < 1, LastHorseID: > 0 } && Data.GameScene?.Leader is not { FightState: > 0 };
}
