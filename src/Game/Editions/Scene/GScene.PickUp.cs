namespace ZaVidaRideva.GameEngine.Scene;

// Picking up items where scripts or the server want it, and the names that scripts use for items on the ground.
public partial class GScene
{
    /// <summary>Distance from the player, in cells, beyond which unreachable items are forgotten.</summary>
    private const int mMaxSerchRange = 10;

    /// <summary>Position where scripts let the player pick up an item, and how many ms he stands there first. 0, 0 for none.</summary>
    public Point packPoint;

    public float offsetTime;

    /// <summary>One step of picking up an item at <see cref="packPoint"/>. Returns whether the player is still on his way or waiting
    /// there.</summary>
    public bool PickUp()
    {
        if (Leader is not { } leader || !EnablePickUp)
            return false;
        var data = Global.Data;
        var isWanted = packPoint.X > 0 || packPoint.Y > 0;
        if (isWanted && leader.Coordinate != packPoint)
            return true;
        var isStanding = leader.Action is GActions.Stand or GActions.IdleStand;
        if (isWanted && isStanding && Global.GetCorrectLocalTime() - data.StandBegainTick <= offsetTime)
            return true;
        EnablePickUp = false;
        packPoint = default;
        if (!isWanted)
            return false;
        if (!isStanding) OBDebug.Log("Leader Action Changed");
        else if (offsetTime >= data.TingDunTime) GameInstance.Game.SpriteNotifyGetGoodsPack();
        else return false;
        data.StandBegainTick = -1;
        return false;
    }

    /// <summary>Walks to the item that the server expects, if it is not the one under the player.</summary>
    public void SynchronizationPos(int x, int y)
    {
        if (Leader is not { } leader)
            return;
        OBDebug.Log($"拾取坐标不同步，向{x},{y}移动 Leader.X :{leader.cx}| Leader.Y:{leader.cy}");
        var position = new Point(x, y);
        if (CellOf(position) != CellOf(leader.Coordinate))
            LinearMove(leader, position, GActions.Walk, ExtActionTypes.EXTACTION_AUTOFIGHTPACKUP);
    }

    public static bool TimeIsOver(GGoodsPack pack) =>
        pack.ProduceTicks > 0 && Global.GetCorrectLocalTime() - pack.ProduceTicks >= Global.Data.GoodsDestroytimeTick * 1000L;

    public static bool IsNotStandOtherPlayer(int gridX, int gridY) =>
        Global.CurrentMapData?._MapGrid?.GetGirdRoleNumber(gridX, gridY) is null or < 1;

    /// <summary>Sets the walking animation speed of all visible monsters of a type.</summary>
    public static void ModifyMonstersSpeed(int extensionID, float speed)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Monster, CurrentObjectState: true } && sprite.ExtensionID == extensionID)
                EngineUtils.ModifyAnimationSpeed(sprite.The3DGameObject, speed);
    }

    public List<GGoodsPack> NearestGoodsPacks => GetGoodsPacks(isPet: false);

    public List<GGoodsPack> Pet_NearestGoodsPacks => GetGoodsPacks(isPet: true);

    public List<GGoodsPack> GetGoodsPacks(bool isPet) => GetNearestPickableGoodsPack(isPet) is { } pack ? [pack] : [];

    public GGoodsPack? GetNearestPickableGoodsPack_AutoFight(GSprite? sprite, bool isAutoUse) =>
        sprite == null ? null : Goods.FindNearest(sprite, Looter.Leader, pack => !isAutoUse || IsAutoUseGoods(pack.GoodsID));

    public GGoodsPack? GetNearestPickableGoodsPack_Pets(GSprite? sprite) => sprite == null ? null : Goods.FindNearest(sprite, Looter.Pet);

    public GGoodsPack? GetNearestGoodsPack(bool isAutoUse) =>
        Leader is { } leader ? Goods.FindNearest(leader, Looter.Player, pack => !isAutoUse || IsAutoUseGoods(pack.GoodsID)) : null;

    public GGoodsPack? GetAPickableGoodsPackFromAll() => Goods.All.FirstOrDefault();

    public bool HaveCanPickUpGoodsPack() => Leader is { } leader && Goods.FindNearest(leader, Looter.Leader) != null;

    public bool NewCanPickGoodsPackDicIsEmpty() => !HaveCanPickUpGoodsPack();

    public void AddPickableAllGoodsPack(GGoodsPack pack) => Goods.Add(pack);

    public void RefreshPickableGoodsPacks() => Goods.Refresh();

    public void RefreshPickAble() => Goods.Refresh();

    public void RemoveGoodsPackFromAll(GGoodsPack pack) => Goods.Remove(pack.AutoID);

    public void RemovePickableGoodsPack(int autoid) => IgnoreLoot(autoid);

    public void RemovePetPiackableGoodsPack(int autoid)
    {
        if (Goods.Find(autoid) is { } pack) Goods.LeaveToLeader(pack);
    }

    public void RemoveGoodsPackFromNear(int autoid) => IgnoreLoot(autoid);

    public void RemoveGoodsPackFromNewGoodsPacks(int autoid) => IgnoreLoot(autoid);

    public List<GGoodsPack> GetCirePointGoodsPacks(bool isAutoUse) => GetNearestGoodsPack(isAutoUse) is { } pack ? [pack] : [];

    /// <summary>Returns one of the items with the highest pick-up level and, among these, the highest quality; or null.</summary>
    public static GGoodsPack? GetGoodsPackByGridPoint(List<GGoodsPack> goodspacks) => goodspacks
        .Select(static pack => (Pack: pack, Row: ConfigGoods.GetGoodsXmlNodeByID(pack.GoodsID)))
        .Where(static one => one.Row is { ShiQuLevel: >= 0, GoodsQuality: >= 0 })
        .OrderByDescending(static one => (one.Row!.ShiQuLevel, one.Row.GoodsQuality, Random.Shared.Next()))
        .FirstOrDefault().Pack;

    /// <summary>Always false, because items cannot be reserved.</summary>
    public static bool HasOwnPack() => false;

    public void ClearAllPickGoodsData(bool clearAll)
    {
        if (clearAll) Goods.Clear();
    }

    /// <summary>Removes an item that is gone. One that has only left the scene can still be picked up by the pet.</summary>
    public void RealRemoveGoodsPack(GGoodsPack pack, bool isLeaveScene)
    {
        if (CanDeleteGoodsPack(isLeaveScene, pack)) Goods.Remove(pack.AutoID);
    }

    /// <summary>Ignores an item for a while. With <paramref name="deleteFormAll"/>, an item far from the player is removed
    /// instead.</summary>
    public void RemoveGoodsPack(int autoID, bool deleteFormAll)
    {
        if (autoID == Global.Data.PetPickAutoID) Global.Data.PetPickAutoID = -1;
        if (Goods.Find(autoID) is not { } pack)
            return;
        if (deleteFormAll && CanDelete(pack)) RemoveLoot(pack);
        else GroundLoot.IgnoreTemporarily(pack);
    }

    /// <summary>Whether the item is too far from both the pet and the player.</summary>
    public bool IsNotInRange(GGoodsPack pack) => Leader is { Pet: { } pet } leader && ConfigCWInFo.Instance.PickUpRange is var range
        && !IsInRectAngle(pet.Coordinate, pack.Coordinate, range) && !IsInRectAngle(leader.Coordinate, pack.Coordinate, range);

    /// <summary>Whether the item can be removed. False if it has only left the scene and the pet may still pick it up.</summary>
    public bool CanDeleteGoodsPack(bool isLeaveScene, GGoodsPack pack) => !isLeaveScene || !IsForPet(pack);

    /// <summary>Ignores an item for a while. A pet that is on its way to the item still picks it up.</summary>
    private void IgnoreLoot(int autoid)
    {
        if (Goods.Find(autoid) is { } pack) GroundLoot.IgnoreTemporarily(pack);
    }

    private bool IsForPet(GGoodsPack pack)
    {
        if (Leader?.Pet == null || !PetPickUpOpen() || !pack.CWPickable)
            return false;
        var isLeaders = pack.OwnerRoleID == Leader.RoleID || pack.OwnerRoleID == -1;
        return isLeaders && !TimeIsOver(pack) && !IsNotInRange(pack);
    }

    public bool CanDelete(GGoodsPack? pack) =>
        pack == null || Leader == null || !IsInRectAngle(Leader.Coordinate, pack.Coordinate, mMaxSerchRange);

    private GGoodsPack? GetNearestPickableGoodsPack(bool isPet) =>
        isPet ? GetNearestPickableGoodsPack_Pets(Leader?.Pet) : GetNearestPickableGoodsPack_AutoFight(Leader, false);
}
