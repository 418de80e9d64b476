namespace ZaVidaRideva.GameEngine.Logic;

// What the role does by itself: how far from its place it fights, and what it picks up, as one number for the server.
public static partial class Global
{
    private const int Blue = 2, RegionChat = 4, SellAlbumGoods = 5;

    /// <summary>Blue goods, and six kinds that no setting leaves out.</summary>
    private const int AlwaysPickedUp = 1 << Blue | 0x3F << 19;

    /// <summary>Radius of automatic fighting around a point, on the screen, on the whole map (in cells).</summary>
    public static int FightRadiu0 => (int)ConfigSystemParam.GetSystemParamIntByName("GuaJiDingDian");

    public static int FightRadiu1 => (int)ConfigSystemParam.GetSystemParamIntByName("GuaJiQuanPing");

    public static int FightRadiu2 => (int)ConfigSystemParam.GetSystemParamIntByName("GuaJiDiTu");

    public static int GetAutoGetThingsFlag(LocalAutoFightData data)
    {
        var flags = AlwaysPickedUp;
        flags = SetIntSomeBit(0, flags, data.Color_Bai);
        flags = SetIntSomeBit(1, flags, data.Color_Lv);
        flags = SetIntSomeBit(3, flags, data.Color_Zi);
        flags = SetIntSomeBit(15, flags, data.ZhuangBei);
        flags = SetIntSomeBit(16, flags, data.YuanBao);
        flags = SetIntSomeBit(17, flags, data.CaiLiao);
        flags = SetIntSomeBit(18, flags, data.AutoPickUp);
        flags = SetIntSomeBit(25, flags, data.BaoShi);
        flags = SetIntSomeBit(26, flags, data.YuMao);
        flags = SetIntSomeBit(27, flags, data.YaoPin);
        flags = SetIntSomeBit(28, flags, data.JinBi);
        flags = SetIntSomeBit(29, flags, data.MenPiaoCaiLiao);
        flags = SetIntSomeBit(30, flags, data.QiTaDaoJu);
        flags = SetIntSomeBit(RegionChat, flags, Data.SysSetting is { ChatDiYu: true });
        flags = SetIntSomeBit(SellAlbumGoods, flags, Data.SysSetting is { AutoSellTuJian: true });
        return data.AutoPickThingFlags = flags;
    }

    public static void SetAutoGetThingsValus(LocalAutoFightData data, int flags)
    {
        data.AutoPickThingFlags = flags;
        data.Color_Lan = IsOn(Blue);
        data.Color_Bai = IsOn(0);
        data.Color_Lv = IsOn(1);
        data.Color_Zi = IsOn(3);
        data.ZhuangBei = IsOn(15);
        data.YuanBao = IsOn(16);
        data.CaiLiao = IsOn(17);
        data.AutoPickUp = IsOn(18);
        data.BaoShi = IsOn(25);
        data.YuMao = IsOn(26);
        data.YaoPin = IsOn(27);
        data.JinBi = IsOn(28);
        data.MenPiaoCaiLiao = IsOn(29);
        data.QiTaDaoJu = IsOn(30);

        bool IsOn(int bit) => (flags >> bit & 1) != 0;
    }

    public static int SetIntSomeBit(int bit, int value, bool on) => on ? value | 1 << bit : value & ~(1 << bit);

    /// <summary>The role has dismounted and can mount again.</summary>
    public static bool CanAutoUseHorse() => Data.roleData is { HorseDbID: < 1, LastHorseID: > 0 };

    /// <summary>Kept for the scripts, which mount themselves.</summary>
    public static void QuickUseHorse()
    {
    }
}
