namespace ZaVidaRideva.GameEngine.Scene;

// Goods come onto the map and leave it, and the leader takes them.
public partial class GScene
{
    internal const int LeaderTakes = 1, PetTakes = 2;

    private const int BagIsFull = 100014, NotYours = 10002268, HintSpan = 2000;

    public GroundLoot Goods { get; }

    public long lastHintTextTime { get; private set; }

    /// <summary>The pack that the player has clicked.</summary>
    public GGoodsPack? SelectedGoodsPack { get; private set; }

    public uint DingDianShiQu => (uint)ConfigSystemParam.GetSystemParamIntByName("DingDianShiQu");

    public uint QuanPingShiQu => (uint)ConfigSystemParam.GetSystemParamIntByName("QuanPingShiQu");

    public uint QuanDiTuShiQu => (uint)ConfigSystemParam.GetSystemParamIntByName("QuanDiTuShiQu");

    /// <summary>Goods have fallen, or come in sight.</summary>
    public void ServerNewGoodsPack(GoodsPackData_Protocal goods, int forgeLevel = 0)
    {
        if (!EnableChangMap || Leader == null || goods.productTicks > 0
            && Global.GetCorrectLocalTime() - goods.productTicks >= Global.Data.GoodsDestroytimeTick * 1000L || Goods.Find(goods.autoID) != null)
            return;
        var pack = new GGoodsPack
        {
            AutoID = goods.autoID,
            Name = $"GoodsPack{goods.autoID}",
            Coordinate = new Point(goods.toX, goods.toY),
            OwnerRoleID = goods.ownerRoleID,
            ProduceTicks = goods.productTicks,
            GoodsPackType = goods.GoodsPackType,
            GoodsID = goods.goodsID,
            ExcellenceDic = goods.ExcellenceList,
            ForgeLevel = forgeLevel,
            teamid = goods.teamID,
            teamRoleIDs = goods.teamRoleIDs,
            groupid = goods.groupid,
            WhetherJianDing = goods.WhetherJianDing,
        };
        pack.Start();
        ObjectsManager.Add(pack);
        Goods.Add(pack);
        ShowPackUpHander();
        UpdateBackPackState();
    }

    /// <summary>The server takes goods away.</summary>
    public void ServerDelGoodsPack(int autoID, int toRoleID)
    {
        if (!EnableChangMap || Leader == null)
            return;
        if (Goods.Find(autoID) is { } pack) TakeAway(pack);
        ShowPackUpHander();
        SelectedGoodsPack = null;
    }

    /// <summary>The owner's, his team's, or anybody's once it has lain long enough.</summary>
    public bool GoodsPackIsBelongToMe(GGoodsPack pack) => pack.OwnerRoleID <= 0 || pack.OwnerRoleID == Leader?.RoleID || pack.ContainTeam
        || Global.GetCorrectLocalTime() - pack.ProduceTicks >= Global.Data.GoodsPackOvertimeTick * 1000L;

    /// <summary>Reads from the player's settings whether the leader and his pet take a pack by themselves. What he has chosen to leave his pet leaves, too.</summary>
    public void CheckGoodsPackable(ref GGoodsPack pack)
    {
        // What was somebody else's, or lay there before the pet came, may be brought now.
        pack.PickSpriteType = 0;
        pack.CWPickable = true;
        if (!GoodsPackIsBelongToMe(pack))
        {
            pack.Pickable = false;
            pack.CWPickable = false;
            return;
        }
        if (ConfigGoods.GetGoodsXmlNodeByID(pack.GoodsID) is not { } row) OBDebug.Log($" 没有找到掉落ID ：{pack.GoodsID}");
        else
        {
            AskSettings(pack, row, Global.Data.AutoFightData!);
            if (pack.Pickable) pack.PickSpriteType = LeaderTakes;
            TellWhetherWanted(pack, isWanted: pack.Pickable || row.AutoUse == 1);
        }
        if (pack.CWPickable = pack is { Pickable: true, CWPickable: true } && PetCanPickUpThisGoods(pack)) pack.PickSpriteType |= PetTakes;
    }

    /// <summary>Several times a second: takes what is near, and what the leader has stood on for a moment, whatever the settings say.</summary>
    public void ProcessStandTime()
    {
        if (Leader is not { VLife: > 0 } leader)
            return;
        Goods.Step(leader);
        var data = Global.Data;
        var now = Global.GetCorrectLocalTime();
        if (Global.IsAutoFighting() || leader.Action != GActions.Walk
            && (leader.Action is not (GActions.Stand or GActions.IdleStand) || data.StandBegainTick < 1 || now - data.StandBegainTick < data.TingDunTime))
            return;
        foreach (var pack in Goods.All)
            if (pack.Coordinate == leader.Coordinate)
            {
                // Said once: he who stands there knows it now.
                data.StandBegainTick = -1;
                Take(leader, pack);
                return;
            }
    }

    public void ShowPackUpHander() => PlayZone.ShowPickUpHanderBtn_Proxy(ShowPickHander() && Global.CurrentSceneUIClass != SceneUIClasses.JinBiFuBen);

    /// <summary>The button, or the key: takes all that lies at the leader's feet, else he goes to what lies nearest. Tells whether anything is left to take.</summary>
    public bool DoClickHandlerEquip()
    {
        if (Leader is not { VLife: > 0 } leader || OnLeaderPreMove())
            return false;
        if (!Goods.PickUpInReach(leader, Looter.Hand) && (Goods.FindNearest(leader, Looter.Hand) ?? Goods.NearestOfAll(leader)) is { } pack) Take(leader, pack);
        return ShowPickHander();
    }

    private bool MayTake(GGoodsPack pack) => GroundLoot.HasRoom(pack) && GoodsPackIsBelongToMe(pack);

    /// <summary>Takes a pack as the player wants it, whatever the settings say, or tells him why not.</summary>
    private void Take(GSprite leader, GGoodsPack pack)
    {
        if (!MayTake(pack))
        {
            if (!GroundLoot.HasRoom(pack)) Super.HintMainText(LangVO.GetContent(BagIsFull));
            else TellProtection(pack);
        }
        else if (Global.InCircle(pack.Coordinate, leader.Coordinate, GroundLoot.Reach)) Goods.Demand(pack);
        else Approach(leader, pack, new ArrivalAction(ExtActionTypes.EXTACTION_GETGOODSPACK, pack.AutoID), GroundLoot.Reach);
    }

    /// <summary>Says, now and then, how long a pack is somebody else's.</summary>
    public void TellProtection(GGoodsPack pack)
    {
        var now = Global.GetCorrectLocalTime();
        if (now - lastHintTextTime <= HintSpan)
            return;
        lastHintTextTime = now;
        if (pack.ProduceTicks + Global.Data.GoodsPackOvertimeTick * 1000L - now is > 999 and var left) Super.HintMainText(string.Format(LangVO.GetContent(NotYours), left / 1000));
    }

    /// <summary>Whether a place lies so many cells around another one, as a square.</summary>
    public static bool IsInRectAngle(Point target, Point center, int range) =>
        CellOf(target) is var cell && CellOf(center) is var middle && Math.Abs(cell.X - middle.X) <= range && Math.Abs(cell.Y - middle.Y) <= range;

    /// <summary>What a pet in sight can fetch is left to it. With a full bag it fetches nothing, and he takes what needs no room.</summary>
    public bool LeaderCanPickUp(int pickuptype) => (pickuptype & LeaderTakes) != 0 && ((pickuptype & PetTakes) == 0 || FetchingPet == null || Global.IsBagFull());

    public static bool IsAutoUseGoods(int goodsid) => ConfigGoods.GetGoodsXmlNodeByID(goodsid)?.AutoUse == 1;

    public GGoodsPack? GetPickabllGoodsPackLeader() => Leader is { } leader ? Goods.Under(leader, Global.IsAutoFighting() ? Looter.Leader : Looter.Hand) : null;

    /// <summary>Whether the leader stands still on a pack; then the moment begins after which he takes it.</summary>
    public bool IsUpdateBackPack(GGoodsPack? pack)
    {
        if (pack == null || Leader is not { Action: GActions.Stand or GActions.IdleStand } leader)
            return false;
        var isThere = CellOf(pack.Coordinate) == CellOf(leader.Coordinate);
        Global.Data.StandBegainTick = isThere ? Global.GetCorrectLocalTime() : -1;
        return isThere;
    }

    public bool UpdateBackPackState() => IsUpdateBackPack(GetPickabllGoodsPackLeader());

    public bool ShowPickHander() => Goods.All.Count > 0;

    /// <summary>Of what a hero has won the server brings him in the end whatever he has not taken. So it hears what he leaves lying on purpose; what takes
    /// no room he gets all the same.</summary>
    private void TellWhetherWanted(GGoodsPack pack, bool isWanted)
    {
        if (isWanted == pack.IsWanted || pack.OwnerRoleID != Leader?.RoleID)
            return;
        pack.IsWanted = isWanted;
        GameInstance.Game.SpriteClickOnGoodsPack(pack.AutoID, isWanted ? 1 : 0);
    }

    private void TakeAway(GGoodsPack pack)
    {
        Goods.Remove(pack.AutoID);
        if (pack.AutoID == Global.Data.PetPickAutoID) Global.Data.PetPickAutoID = -1;
        Global.RemoveObject(pack, true);
    }

    private static void AskSettings(GGoodsPack pack, GoodVO row, LocalAutoFightData settings)
    {
        switch (row.PickUpType)
        {
            case 2:
                pack.Pickable = settings.YuanBao;
                break;
            case 3:
                pack.Pickable = settings.JinBi;
                pack.CWPickable = settings.CWJinBi;
                break;
            case 4:
                (pack.Pickable, pack.CWPickable) = (Both(settings.YaoPin, settings.yaoshuiDic, row.ID), Both(settings.CWYaoPin, settings.CWyaoshuiDic, row.ID));
                break;
            case 5:
                pack.Pickable = settings.CaiLiao;
                break;
            case 6:
                pack.Pickable = settings.QiTaDaoJu;
                pack.CWPickable = settings.CWQiTaDaoJu;
                break;
            case 7:
                pack.Pickable = settings.TuJian;
                break;
            case 9:
                pack.Pickable = settings.BossTuJian;
                break;
            case 10:
                (pack.Pickable, pack.CWPickable) = (Both(settings.ZhiShengDan, settings.ZhiShengDanDic, row.ID), Both(settings.CWZhiShengDan, settings.CWZhiShengDanDic, row.ID));
                break;
            case var kind when ConfigSystemParam.IsConfigByPZTypeCategoriys("ZBShiQuCategoriy", row.Categoriy):
                pack.Pickable = settings.ZhuangBei && settings.GetIsPickUpData(pack, row);
                pack.CWPickable = (kind == 1 ? settings.CWZhuangBei : settings.CWOtherZhuangBei)
                    && settings.GetIsPickUpDataByNew(pack, row, (int)HuiShouSettingType.CWNewShiQuEquip);
                break;
            default:
                (pack.Pickable, pack.CWPickable) = (Both(settings.WuPin, settings.wupinDic, row.PickUpType), Both(settings.CWWuPin, settings.CWwupinDic, row.PickUpType));
                break;
        }

        static bool Both(bool all, Dictionary<int, bool> each, int key) => all && each.GetValueOrDefault(key, true);
    }
}
