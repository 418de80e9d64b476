namespace ZaVidaRideva.GameEngine.Scene;

// Goods that lie on the map: who may take them, and the one under the leader's feet.
public partial class GScene
{
    private const int BagIsFull = 100014, NotYours = 10002268, HintSpan = 2000, LeaderTakes = 1, PetTakes = 2;

    // The last pack of each cell, all and those the leader takes by himself; what his pet takes; and all that one of them takes, as they fell.
    private readonly Dictionary<int, GGoodsPack> mAllGoodsPacks = [], mCanPickUpGoodsPacks = [];
    private readonly HashSet<int> mPetCanPickUpGoodsPacks = [];
    private readonly List<GGoodsPack> _wanted = [];

    public long lastHintTextTime { get; private set; }

    /// <summary>The pack that the player has clicked.</summary>
    public GGoodsPack? SelectedGoodsPack { get; private set; }

    /// <summary>Goods have fallen, or come in sight.</summary>
    public void ServerNewGoodsPack(int owerRoleID, string owerRoleName, int autoID, int goodsPackID, int toX, int toY, int goodsID, int goodsNum, long productTicks, int teamID,
        string teamRoleIDs, int lucky, List<ExAttrData>? excellenceInfo, int appendPropLev, int forge_Level, int goodspacktype, int groupid, int WhetherJianDing)
    {
        if (!EnableChangMap || Leader == null || productTicks > 0 && Global.GetCorrectLocalTime() - productTicks >= Global.Data.GoodsDestroytimeTick * 1000L || FindPack(autoID) != null)
            return;
        var pack = new GGoodsPack
        {
            AutoID = autoID,
            Name = NameOf(autoID),
            Coordinate = new Point(toX, toY),
            GoodsPackID = goodsPackID,
            OwnerRoleID = owerRoleID,
            ProduceTicks = productTicks,
            GoodsPackType = goodspacktype,
            GoodsID = goodsID,
            ExcellenceDic = excellenceInfo,
            ForgeLevel = forge_Level,
            teamid = teamID,
            teamRoleIDs = teamRoleIDs,
            groupid = groupid,
            WhetherJianDing = WhetherJianDing,
        };
        pack.Start();
        ObjectsManager.Add(pack);
        AddPickableAllGoodsPack(pack);
        File(pack);
        ShowPackUpHander();
        IsUpdateBackPack(GetPickabllGoodsPackLeader());
    }

    /// <summary>The server takes goods away.</summary>
    public void ServerDelGoodsPack(int autoID, int toRoleID)
    {
        if (!EnableChangMap || Leader == null)
            return;
        if (FindPack(autoID) is { } pack)
        {
            RealRemoveGoodsPack(pack, false);
            Global.RemoveObject(pack, true);
        }
        else RemoveGoodsPack(autoID, true);
        ShowPackUpHander();
        SelectedGoodsPack = null;
    }

    /// <summary>The owner's, his team's, or anybody's once it has lain long enough.</summary>
    public bool GoodsPackIsBelongToMe(GGoodsPack pack) => pack.OwnerRoleID <= 0 || pack.OwnerRoleID == Leader?.RoleID || pack.teamid > 0 && pack.teamid == Global.Data.roleData?.TeamID
        || Global.GetCorrectLocalTime() - pack.ProduceTicks >= Global.Data.GoodsPackOvertimeTick * 1000L;

    /// <summary>Reads from the player's settings whether the leader and his pet take a pack by themselves.</summary>
    public void CheckGoodsPackable(ref GGoodsPack pack)
    {
        pack.PickSpriteType = 0;
        if (!GoodsPackIsBelongToMe(pack))
        {
            (pack.Pickable, pack.CWPickable) = (false, false);
            return;
        }
        if (ConfigGoods.GetGoodsXmlNodeByID(pack.GoodsID) is not { } row) OBDebug.Log($" 没有找到掉落ID ：{pack.GoodsID}");
        else
        {
            AskSettings(pack, row, Global.Data.AutoFightData!);
            if (pack.Pickable) pack.PickSpriteType = LeaderTakes;
        }
        if (pack.CWPickable && (pack.CWPickable = PetCanPickUpThisGoods(pack))) pack.PickSpriteType |= PetTakes;
    }

    public bool PetCanPickUpThisGoods(GGoodsPack pack) => PetPickUpOpen() && ConfigCWInFo.Instance.GetCWInFoVODataById(1) is { } pet
        && (pet.ShiQuType != 1 || pack.OwnerRoleID == Leader?.RoleID) && (pet.ShiQuGoods.Contains(-1) || pet.ShiQuGoods.Contains(pack.PickUpType));

    /// <summary>The pack that the leader stands on; in the automatic fight only what he takes by himself.</summary>
    public GGoodsPack? GetPickabllGoodsPackLeader() =>
        Leader is { } leader ? (Global.IsAutoFighting() ? mCanPickUpGoodsPacks : mAllGoodsPacks).GetValueOrDefault(KeyOf(leader.Coordinate)) : null;

    public bool UpdateBackPackState() => IsUpdateBackPack(GetPickabllGoodsPackLeader());

    /// <summary>Whoever stands on goods for a moment takes them.</summary>
    public void ProcessStandTime()
    {
        var (data, now) = (Global.Data, Global.GetCorrectLocalTime());
        if (Global.IsAutoFighting() || Leader is not { VLife: > 0 } leader)
            return;
        if (leader.Action != GActions.Walk && (leader.Action is not (GActions.Stand or GActions.IdleStand) || data.StandBegainTick < 1 || now - data.StandBegainTick < data.TingDunTime))
            return;
        if (GetPickabllGoodsPackLeader() is not { } pack)
            return;
        if (Global.IsBagFull() && !IsAutoUseGoods(pack.GoodsID))
        {
            // Said once: he who stands there knows it now.
            data.StandBegainTick = -1;
            Super.HintMainText(LangVO.GetContent(BagIsFull));
            return;
        }
        if (leader.Coordinate != pack.Coordinate)
            return;
        var isTeams = pack.teamid > 0 && pack.teamid == data.roleData?.TeamID && pack.ContainTeam;
        if (pack.OwnerRoleID > 0 && pack.OwnerRoleID != leader.RoleID && !isTeams && now < pack.ProduceTicks + data.GoodsPackOvertimeTick * 1000L + data.TingDunTime)
        {
            TellProtection(pack);
            return;
        }
        (data.PickAutoID, data.StandBegainTick) = (pack.AutoID, -1);
        GameInstance.Game.SpriteNotifyGetGoodsPack();
    }

    /// <summary>Whether the hand has anything to take on this map.</summary>
    public bool ShowPickHander() => mAllGoodsPacks.Count > 0;

    public void ShowPackUpHander() => PlayZone.ShowPickUpHanderBtn_Proxy(ShowPickHander() && Global.CurrentSceneUIClass != SceneUIClasses.JinBiFuBen);

    /// <summary>The best of the nearest packs.</summary>
    public GGoodsPack? GetNearestGoodsPack(bool isAutoUse)
    {
        if (mCanPickUpGoodsPacks.Count == 0) RefreshPickableGoodsPacks();
        return GetGoodsPackByGridPoint(GetCirePointGoodsPacks(isAutoUse));
    }

    /// <summary>Forgets a pack that is gone; what has only left the scene may still wait for the pet.</summary>
    public void RealRemoveGoodsPack(GGoodsPack pack, bool isLeaveScene)
    {
        RemovePickableGoodsPack(pack.AutoID);
        if (!CanDeleteGoodsPack(isLeaveScene, pack))
            return;
        RemoveGoodsPackFromNear(pack.AutoID);
        RemoveGoodsPackFromAll(pack);
    }

    /// <summary>Leaves a pack lying that could not be taken; far from the leader it goes altogether.</summary>
    public void RemoveGoodsPack(int autoID, bool deleteFormAll)
    {
        RemovePickableGoodsPack(autoID);
        RemoveGoodsPackFromNear(autoID);
        if (autoID == Global.Data.PetPickAutoID) Global.Data.PetPickAutoID = -1;
        var pack = FindPack(autoID);
        if (!deleteFormAll || pack != null && !CanDelete(pack))
            return;
        Global.RemoveObject(pack, true);
        foreach (var (key, known) in mAllGoodsPacks)
            if (known.AutoID == autoID)
            {
                mAllGoodsPacks.Remove(key);
                return;
            }
    }

    /// <summary>The button, or the key, that takes what lies nearest: from here, or the leader goes there. Tells whether anything is left to take.</summary>
    public bool DoClickHandlerEquip()
    {
        if (Leader is not { VLife: > 0 } leader || OnLeaderPreMove())
            return false;
        if (GetNearestGoodsPack(Global.IsBagFull()) is { } pack) Take(leader, pack);
        else if (ShowPickHander() && Global.IsBagFull()) Super.HintMainText(LangVO.GetContent(BagIsFull));
        return ShowPickHander();
    }

    /// <summary>Takes a pack as the player wants it, whatever the settings say.</summary>
    private void Take(GSprite leader, GGoodsPack pack)
    {
        if (Global.IsBagFull() && !IsAutoUseGoods(pack.GoodsID))
        {
            Super.HintMainText(LangVO.GetContent(BagIsFull));
            return;
        }
        if (!GoodsPackIsBelongToMe(pack))
        {
            TellProtection(pack);
            return;
        }
        Global.Data.PickAutoID = pack.AutoID;
        if (KeyOf(leader.Coordinate) == KeyOf(pack.Coordinate)) GameInstance.Game.SpriteNotifyGetGoodsPack();
        else LinearMoveByRunTo(pack.Coordinate, 0, ExtActionTypes.EXTACTION_GETGOODSPACK);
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

    private static void AskSettings(GGoodsPack pack, GoodVO row, LocalAutoFightData settings)
    {
        switch (row.PickUpType)
        {
            case 2:
                pack.Pickable = settings.YuanBao;
                break;
            case 3:
                (pack.Pickable, pack.CWPickable) = (settings.JinBi, settings.CWJinBi);
                break;
            case 4:
                (pack.Pickable, pack.CWPickable) = (Both(settings.YaoPin, settings.yaoshuiDic, row.ID), Both(settings.CWYaoPin, settings.CWyaoshuiDic, row.ID));
                break;
            case 5:
                pack.Pickable = settings.CaiLiao;
                break;
            case 6:
                (pack.Pickable, pack.CWPickable) = (settings.QiTaDaoJu, settings.CWQiTaDaoJu);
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
                pack.CWPickable = (kind == 1 ? settings.CWZhuangBei : settings.CWOtherZhuangBei) && settings.GetIsPickUpDataByNew(pack, row, (int)HuiShouSettingType.CWNewShiQuEquip);
                break;
            default:
                (pack.Pickable, pack.CWPickable) = (Both(settings.WuPin, settings.wupinDic, row.PickUpType), Both(settings.CWWuPin, settings.CWwupinDic, row.PickUpType));
                break;
        }

        static bool Both(bool all, Dictionary<int, bool> each, int key) => all && each.GetValueOrDefault(key, true);
    }

    public void AddPickableAllGoodsPack(GGoodsPack pack) => mAllGoodsPacks[KeyOf(pack.Coordinate)] = pack;

    public void AddCanPickUpGoodsPack(GGoodsPack pack)
    {
        if ((pack.PickSpriteType & LeaderTakes) != 0) mCanPickUpGoodsPacks[KeyOf(pack.Coordinate)] = pack;
    }

    public void AddPetCanPickUpGoodsPack(GGoodsPack pack)
    {
        if ((pack.PickSpriteType & PetTakes) != 0) mPetCanPickUpGoodsPacks.Add(pack.AutoID);
    }

    public void AddGoodsPackToNewGoodsPacks(GGoodsPack pack)
    {
        if (!_wanted.Exists(known => known.AutoID == pack.AutoID)) _wanted.Add(pack);
    }

    /// <summary>Files a pack as the settings are now.</summary>
    private void File(GGoodsPack pack)
    {
        CheckGoodsPackable(ref pack);
        AddCanPickUpGoodsPack(pack);
        AddPetCanPickUpGoodsPack(pack);
        if (pack.Pickable || pack.CWPickable) AddGoodsPackToNewGoodsPacks(pack);
    }

    private static GGoodsPack? FindPack(int autoID) => ObjectsManager.FindSprite(NameOf(autoID)) as GGoodsPack;

    private static string NameOf(int autoID) => $"GoodsPack{autoID}";

    private static int KeyOf(Point place) => MapGrid.KeyOf(Global.CentiMeter2Grid(place.X), Global.CentiMeter2Grid(place.Y));
}
