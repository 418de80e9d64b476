namespace ZaVidaRideva.GameEngine.Scene;

// Loot appears and disappears, and the leader picks it up.
public partial class GScene
{
    internal const int LeaderPicksUp = 1, PetFetches = 2;

    /// <summary>Values of <see cref="GoodVO.PickUpType"/>. Each has a setting of its own.</summary>
    private enum LootKind
    {
        Equipment = 1,
        Diamonds = 2,
        Coins = 3,
        Potion = 4,
        Material = 5,
        OtherItem = 6,
        Card = 7,
        BossCard = 9,
        LevelUpPill = 10,
    }

    private const int BagFullText = 100014, ProtectedLootText = 10002268, LootHintInterval = 2000;

    public GroundLoot Goods { get; }

    public long lastHintTextTime { get; private set; }

    /// <summary>The loot that the player has clicked.</summary>
    public GGoodsPack? SelectedGoodsPack { get; private set; }

    public uint DingDianShiQu => (uint)ConfigSystemParam.GetSystemParamIntByName("DingDianShiQu");

    public uint QuanPingShiQu => (uint)ConfigSystemParam.GetSystemParamIntByName("QuanPingShiQu");

    public uint QuanDiTuShiQu => (uint)ConfigSystemParam.GetSystemParamIntByName("QuanDiTuShiQu");

    /// <summary>Called when loot has dropped or come into sight.</summary>
    public void ServerNewGoodsPack(GoodsPackData_Protocal goods, int forgeLevel = 0)
    {
        if (!EnableChangMap || Leader == null || goods.productTicks > 0
            && Global.GetCorrectLocalTime() - goods.productTicks >= Global.Data.GoodsDestroytimeTick * 1000L
            || Goods.Find(goods.autoID) != null || Goods.All.Count >= GData.MaxObjectsOfOneKind)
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

    /// <summary>Called when loot has disappeared.</summary>
    public void ServerDelGoodsPack(int autoID, int toRoleID)
    {
        if (!EnableChangMap || Leader == null)
            return;
        if (Goods.Find(autoID) is { } pack) RemoveLoot(pack);
        ShowPackUpHander();
        SelectedGoodsPack = null;
    }

    /// <summary>Whether the leader may take the loot: it belongs to him or his team, has no owner, or is no longer protected.</summary>
    public bool GoodsPackIsBelongToMe(GGoodsPack pack) => pack.OwnerRoleID <= 0 || pack.OwnerRoleID == Leader?.RoleID || pack.ContainTeam
        || Global.GetCorrectLocalTime() - pack.ProduceTicks >= Global.Data.GoodsPackOvertimeTick * 1000L;

    /// <summary>Checks the settings again: whether the leader and his pet pick this loot up automatically. The pet also leaves what the
    /// leader's settings reject.</summary>
    public void CheckGoodsPackable(ref GGoodsPack pack)
    {
        // Start anew, because the protection of the loot may have ended, or the pet may have come later.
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
            ApplyPickupSettings(pack, row, Global.Data.AutoFightData!);
            if (pack.Pickable) pack.PickSpriteType = LeaderPicksUp;
            SendIsWanted(pack, isWanted: pack.Pickable || row.AutoUse == 1);
        }
        if (pack.CWPickable = pack is { Pickable: true, CWPickable: true } && PetCanPickUpThisGoods(pack))
            pack.PickSpriteType |= PetFetches;
    }

    /// <summary>Called several times per second. Picks up loot near the leader, and any loot on which he walks or has stood for a moment,
    /// whatever the settings say.</summary>
    public void ProcessStandTime()
    {
        if (Leader is not { VLife: > 0 } leader)
            return;
        Goods.Update(leader);
        var data = Global.Data;
        var now = Global.GetCorrectLocalTime();
        if (Global.IsAutoFighting() || leader.Action != GActions.Walk
            && (leader.Action is not (GActions.Stand or GActions.IdleStand) || data.StandBegainTick < 1
            || now - data.StandBegainTick < data.TingDunTime))
            return;
        foreach (var pack in Goods.All)
            if (pack.Coordinate == leader.Coordinate)
            {
                // Once is enough: if the loot cannot be taken, the player has been told why.
                data.StandBegainTick = -1;
                PickUpLoot(leader, pack);
                return;
            }
    }

    public void ShowPackUpHander() =>
        PlayZone.ShowPickUpHanderBtn_Proxy(ShowPickHander() && Global.CurrentSceneUIClass != SceneUIClasses.JinBiFuBen);

    /// <summary>Called for the pick-up key and button. Picks up everything in reach, else walks to the nearest loot. Returns whether any
    /// loot is left.</summary>
    public bool DoClickHandlerEquip()
    {
        if (Leader is not { VLife: > 0 } leader || OnLeaderPreMove())
            return false;
        if (!Goods.PickUpInReach(leader, Looter.Player)
            && (Goods.FindNearest(leader, Looter.Player) ?? Goods.FindNearestOfAnyOwner(leader)) is { } pack)
            PickUpLoot(leader, pack);
        return ShowPickHander();
    }

    private bool CanPickUp(GGoodsPack pack) => GroundLoot.HasRoom(pack) && GoodsPackIsBelongToMe(pack);

    /// <summary>Picks up loot for the player, whatever the settings say, or tells him why this is not possible.</summary>
    private void PickUpLoot(GSprite leader, GGoodsPack pack)
    {
        if (!CanPickUp(pack))
        {
            if (!GroundLoot.HasRoom(pack)) Super.HintMainText(LangVO.GetContent(BagFullText));
            else HintProtection(pack);
        }
        else if (Global.InCircle(pack.Coordinate, leader.Coordinate, GroundLoot.PickUpRange)) Goods.RequestNow(pack);
        else Approach(leader, pack, new ArrivalAction(ExtActionTypes.EXTACTION_GETGOODSPACK, pack.AutoID), GroundLoot.PickUpRange);
    }

    /// <summary>Tells the player from time to time how long loot is still protected.</summary>
    public void HintProtection(GGoodsPack pack)
    {
        var now = Global.GetCorrectLocalTime();
        if (now - lastHintTextTime <= LootHintInterval)
            return;
        lastHintTextTime = now;
        if (pack.ProduceTicks + Global.Data.GoodsPackOvertimeTick * 1000L - now is > 999 and var left)
            Super.HintMainText(string.Format(LangVO.GetContent(ProtectedLootText), left / 1000));
    }

    /// <summary>Whether a place lies in the square of this many cells around another place.</summary>
    public static bool IsInRectAngle(Point target, Point center, int range) =>
        CellOf(target) is var cell && CellOf(center) is var middle && Math.Abs(cell.X - middle.X) <= range
            && Math.Abs(cell.Y - middle.Y) <= range;

    /// <summary>Whether the leader picks this up himself. Loot that his pet can fetch is left to the pet. With a full bag the pet fetches
    /// nothing, and he takes what needs no room.</summary>
    public bool LeaderCanPickUp(int pickuptype) =>
        (pickuptype & LeaderPicksUp) != 0 && ((pickuptype & PetFetches) == 0 || FetchingPet == null || Global.IsBagFull());

    public static bool IsAutoUseGoods(int goodsid) => ConfigGoods.GetGoodsXmlNodeByID(goodsid)?.AutoUse == 1;

    public GGoodsPack? GetPickabllGoodsPackLeader() =>
        Leader is { } leader ? Goods.FindUnder(leader, Global.IsAutoFighting() ? Looter.Leader : Looter.Player) : null;

    /// <summary>Whether the leader stands still on this loot. If so, the time begins after which he picks it up.</summary>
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

    /// <summary>Tells the server whether the player's filter rejects an item. Otherwise the server later delivers what its owner has left
    /// behind.</summary>
    private void SendIsWanted(GGoodsPack pack, bool isWanted)
    {
        if (isWanted == pack.IsWanted || pack.OwnerRoleID != Leader?.RoleID)
            return;
        pack.IsWanted = isWanted;
        GameInstance.Game.SpriteClickOnGoodsPack(pack.AutoID, isWanted ? 1 : 0);
    }

    private void RemoveLoot(GGoodsPack pack)
    {
        Goods.Remove(pack.AutoID);
        if (pack.AutoID == Global.Data.PetPickAutoID) Global.Data.PetPickAutoID = -1;
        Global.RemoveObject(pack, true);
    }

    /// <summary>Sets whether the player and his pet may pick up this loot. Some kinds have no setting for the pet.</summary>
    private static void ApplyPickupSettings(GGoodsPack pack, GoodVO row, LocalAutoFightData settings)
    {
        (pack.Pickable, pack.CWPickable) = (LootKind)row.PickUpType switch
        {
            LootKind.Diamonds => (settings.YuanBao, pack.CWPickable),
            LootKind.Coins => (settings.JinBi, settings.CWJinBi),
            LootKind.Potion => (Both(settings.YaoPin, settings.yaoshuiDic, row.ID), Both(settings.CWYaoPin, settings.CWyaoshuiDic, row.ID)),
            LootKind.Material => (settings.CaiLiao, pack.CWPickable),
            LootKind.OtherItem => (settings.QiTaDaoJu, settings.CWQiTaDaoJu),
            LootKind.Card => (settings.TuJian, pack.CWPickable),
            LootKind.BossCard => (settings.BossTuJian, pack.CWPickable),
            LootKind.LevelUpPill => (Both(settings.ZhiShengDan, settings.ZhiShengDanDic, row.ID),
                Both(settings.CWZhiShengDan, settings.CWZhiShengDanDic, row.ID)),
            var kind when ConfigSystemParam.IsConfigByPZTypeCategoriys("ZBShiQuCategoriy", row.Categoriy) =>
                (settings.ZhuangBei && settings.GetIsPickUpData(pack, row),
                (kind == LootKind.Equipment ? settings.CWZhuangBei : settings.CWOtherZhuangBei)
                    && settings.GetIsPickUpDataByNew(pack, row, (int)HuiShouSettingType.CWNewShiQuEquip)),
            _ => (Both(settings.WuPin, settings.wupinDic, row.PickUpType), Both(settings.CWWuPin, settings.CWwupinDic, row.PickUpType)),
        };

        static bool Both(bool all, Dictionary<int, bool> each, int key) => all && each.GetValueOrDefault(key, true);
    }
}
