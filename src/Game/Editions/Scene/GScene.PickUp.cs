namespace ZaVidaRideva.GameEngine.Scene;

// Taking things where scripts or the server want it, and the names by which scripts know what lies on the map. What they file or sort
// is found anew with each question.
public partial class GScene
{
    /// <summary>Cells around the leader beyond which what he could not reach is forgotten.</summary>
    private const int mMaxSerchRange = 10;

    /// <summary>Where the scripts let the leader take something, and for how many milliseconds he stands there first; 0, 0 for nowhere.</summary>
    public Point packPoint;

    public float offsetTime;

    /// <summary>A step of taking what lies at a point: true until the server has been asked for it, or the leader does something else.</summary>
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

    /// <summary>The server has another pack in mind than the one under the leader's feet: he goes there.</summary>
    public void SynchronizationPos(int x, int y)
    {
        if (Leader is not { } leader)
            return;
        OBDebug.Log($"拾取坐标不同步，向{x},{y}移动 Leader.X :{leader.cx}| Leader.Y:{leader.cy}");
        var place = new Point(x, y);
        if (CellOf(place) != CellOf(leader.Coordinate)) LinearMove(leader, place, GActions.Walk, ExtActionTypes.EXTACTION_AUTOFIGHTPACKUP);
    }

    public static bool TimeIsOver(GGoodsPack pack) => pack.ProduceTicks > 0 && Global.GetCorrectLocalTime() - pack.ProduceTicks >= Global.Data.GoodsDestroytimeTick * 1000L;

    public static bool IsNotStandOtherPlayer(int gridX, int gridY) => Global.CurrentMapData?._MapGrid?.GetGirdRoleNumber(gridX, gridY) is null or < 1;

    /// <summary>How fast the shown monsters of a kind move their legs.</summary>
    public static void ModifyMonstersSpeed(int extensionID, float speed)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Monster, CurrentObjectState: true } && sprite.ExtensionID == extensionID)
                EngineUtils.ModifyAnimationSpeed(sprite.The3DGameObject, speed);
    }

    public List<GGoodsPack> NearestGoodsPacks => GetGoodsPacks(isPet: false);

    public List<GGoodsPack> Pet_NearestGoodsPacks => GetGoodsPacks(isPet: true);

    public List<GGoodsPack> GetGoodsPacks(bool isPet) => GetNearestPickableGoodsPack(isPet) is { } pack ? [pack] : [];

    public GGoodsPack? GetNearestPickableGoodsPack_AutoFight(GSprite? sprite, bool isAutoUse) => sprite == null ? null : Goods.FindNearest(sprite, Looter.Leader);

    public GGoodsPack? GetNearestPickableGoodsPack_Pets(GSprite? sprite) => sprite == null ? null : Goods.FindNearest(sprite, Looter.Pet);

    public GGoodsPack? GetNearestGoodsPack(bool isAutoUse) => Leader is { } leader ? Goods.FindNearest(leader, Looter.Player) : null;

    public GGoodsPack? GetAPickableGoodsPackFromAll() => Goods.All.FirstOrDefault();

    public bool HaveCanPickUpGoodsPack() => Leader is { } leader && Goods.FindNearest(leader, Looter.Leader) != null;

    public bool NewCanPickGoodsPackDicIsEmpty() => !HaveCanPickUpGoodsPack();

    public void AddPickableAllGoodsPack(GGoodsPack pack) => Goods.Add(pack);

    public void RefreshPickableGoodsPacks() => Goods.Refresh();

    public void RefreshPickAble() => Goods.Refresh();

    public void RemoveGoodsPackFromAll(GGoodsPack pack) => Goods.Remove(pack.AutoID);

    public void RemovePickableGoodsPack(int autoid) => RemoveGoodsPack(autoid, false);

    public void RemovePetPiackableGoodsPack(int autoid) => RemoveGoodsPack(autoid, false);

    public void RemoveGoodsPackFromNear(int autoid) => RemoveGoodsPack(autoid, false);

    public void RemoveGoodsPackFromNewGoodsPacks(int autoid) => RemoveGoodsPack(autoid, false);

    public List<GGoodsPack> GetCirePointGoodsPacks(bool isAutoUse) => GetNearestGoodsPack(isAutoUse) is { } pack ? [pack] : [];

    public static GGoodsPack? GetGoodsPackByGridPoint(List<GGoodsPack> goodspacks) => goodspacks.FirstOrDefault();

    /// <summary>Nobody reserves packs: never.</summary>
    public static bool HasOwnPack() => false;

    public void ClearAllPickGoodsData(bool clearAll)
    {
        if (clearAll) Goods.Clear();
    }

    /// <summary>Forgets a pack that is gone; what has only left the scene may still wait for the pet.</summary>
    public void RealRemoveGoodsPack(GGoodsPack pack, bool isLeaveScene)
    {
        if (CanDeleteGoodsPack(isLeaveScene, pack)) Goods.Remove(pack.AutoID);
    }

    /// <summary>Leaves a pack lying that could not be taken; far from the leader it goes altogether.</summary>
    public void RemoveGoodsPack(int autoID, bool deleteFormAll)
    {
        if (Goods.Find(autoID) is not { } pack)
            return;
        if (deleteFormAll && CanDelete(pack)) RemoveLoot(pack);
        else GroundLoot.IgnoreTemporarily(pack);
    }

    /// <summary>Too far from the pet, and from the leader too.</summary>
    public bool IsNotInRange(GGoodsPack pack) => Leader is { Pet: { } pet } leader && ConfigCWInFo.Instance.PickUpRange is var range
        && !IsInRectAngle(pet.Coordinate, pack.Coordinate, range) && !IsInRectAngle(leader.Coordinate, pack.Coordinate, range);

    /// <summary>False for what leaves the scene while the pet is still on its way to it.</summary>
    public bool CanDeleteGoodsPack(bool isLeaveScene, GGoodsPack pack) => !isLeaveScene || !IsForPet(pack);

    private bool IsForPet(GGoodsPack pack)
    {
        if (Leader?.Pet == null || !PetPickUpOpen() || !pack.CWPickable)
            return false;
        var isLeaders = pack.OwnerRoleID == Leader.RoleID || pack.OwnerRoleID == -1;
        return isLeaders && !TimeIsOver(pack) && !IsNotInRange(pack);
    }

    public bool CanDelete(GGoodsPack? pack) => pack == null || Leader == null || !IsInRectAngle(Leader.Coordinate, pack.Coordinate, mMaxSerchRange);

    private GGoodsPack? GetNearestPickableGoodsPack(bool isPet) => isPet ? GetNearestPickableGoodsPack_Pets(Leader?.Pet) : GetNearestPickableGoodsPack_AutoFight(Leader, false);
}
