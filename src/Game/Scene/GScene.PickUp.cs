namespace ZaVidaRideva.GameEngine.Scene;

// What is picked up next: in the automatic fight, by the player's key, by the pet.
public partial class GScene
{
    /// <summary>Cells around the leader in which his hand looks for goods, and beyond which what he could not take is forgotten.</summary>
    private const int mMaxSerchRange = 10;

    // Answers that are kept until nothing of them is left.
    private List<GGoodsPack> mNearestGoodsPacks = [], mPet_NearestGoodsPacks = [];

    /// <summary>Where the scripts let the leader take something, and for how many milliseconds he stands there first; 0, 0 for nowhere.</summary>
    public Point packPoint;

    public float offsetTime;

    public uint DingDianShiQu => (uint)ConfigSystemParam.GetSystemParamIntByName("DingDianShiQu");

    public uint QuanPingShiQu => (uint)ConfigSystemParam.GetSystemParamIntByName("QuanPingShiQu");

    public uint QuanDiTuShiQu => (uint)ConfigSystemParam.GetSystemParamIntByName("QuanDiTuShiQu");

    public List<GGoodsPack> NearestGoodsPacks => mNearestGoodsPacks.Count > 0 ? mNearestGoodsPacks : mNearestGoodsPacks = GetGoodsPacks(isPet: false);

    public List<GGoodsPack> Pet_NearestGoodsPacks => mPet_NearestGoodsPacks.Count > 0 ? mPet_NearestGoodsPacks : mPet_NearestGoodsPacks = GetGoodsPacks(isPet: true);

    /// <summary>The best packs in reach: of the highest level, and of that the highest quality.</summary>
    public List<GGoodsPack> GetGoodsPacks(bool isPet)
    {
        if (NewCanPickGoodsPackDicIsEmpty()) RefreshPickableGoodsPacks();
        if (Leader is not { } leader)
            return [];
        var settings = Global.Data.AutoFightData!;
        var radius = settings.GetFightRadius();
        var (centre, range) = radius == Global.FightRadiu0 ? (settings.FightPoint, (int)DingDianShiQu)
            : radius == Global.FightRadiu1 ? (settings.FightPoint, (int)QuanPingShiQu) : (leader.Coordinate, (int)QuanDiTuShiQu);
        if (isPet) (centre, range) = (leader.Pet?.Coordinate ?? centre, ConfigCWInFo.Instance.PickUpRange);
        return Best(_wanted.Where(pack => (isPet ? PetCanPickUp(pack.PickSpriteType, pack.Coordinate) : LeaderCanPickUp(pack.PickSpriteType))
            && CellOf(pack.Coordinate) is var cell && CellOf(centre) is var middle && Math.Min(Math.Abs(cell.X - middle.X), Math.Abs(cell.Y - middle.Y)) <= range));
    }

    public bool HaveCanPickUpGoodsPack() => mCanPickUpGoodsPacks.Count > 0;

    /// <summary>Nobody reserves packs: never.</summary>
    public static bool HasOwnPack() => false;

    /// <summary>A step of taking what lies at a point: true until the server has been asked for it, or the leader does something else.</summary>
    public bool PickUp()
    {
        if (Leader is not { } leader || !EnablePickUp)
            return false;
        var (data, isWanted) = (Global.Data, packPoint.X > 0 || packPoint.Y > 0);
        if (isWanted && leader.Coordinate != packPoint)
            return true;
        var isStanding = leader.Action is GActions.Stand or GActions.IdleStand;
        if (isWanted && isStanding && Global.GetCorrectLocalTime() - data.StandBegainTick <= offsetTime)
            return true;
        (EnablePickUp, packPoint) = (false, default);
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

    /// <summary>Sorts all packs anew: settings, owners and the bag may have changed.</summary>
    public void RefreshPickableGoodsPacks()
    {
        ClearAllPickGoodsData(false);
        foreach (var pack in mAllGoodsPacks.Values) File(pack);
    }

    public void ClearAllPickGoodsData(bool clearAll)
    {
        mCanPickUpGoodsPacks.Clear();
        mPetCanPickUpGoodsPacks.Clear();
        _wanted.Clear();
        (mNearestGoodsPacks, mPet_NearestGoodsPacks) = ([], []);
        if (clearAll) mAllGoodsPacks.Clear();
    }

    public void RemovePickableGoodsPack(int autoid) => Forget(mCanPickUpGoodsPacks, autoid);

    public void RemovePetPiackableGoodsPack(int autoid) => mPetCanPickUpGoodsPacks.Remove(autoid);

    public void RemoveGoodsPackFromNear(int autoid)
    {
        RemovePetPiackableGoodsPack(autoid);
        mNearestGoodsPacks.RemoveAll(pack => pack.AutoID == autoid);
        mPet_NearestGoodsPacks.RemoveAll(pack => pack.AutoID == autoid);
        RemoveGoodsPackFromNewGoodsPacks(autoid);
    }

    public void RemoveGoodsPackFromNewGoodsPacks(int autoid) => _wanted.RemoveAll(pack => pack.AutoID == autoid);

    /// <summary>Another pack may lie on the same cell by now.</summary>
    public void RemoveGoodsPackFromAll(GGoodsPack pack) => Forget(mAllGoodsPacks, pack.AutoID);

    public bool NewCanPickGoodsPackDicIsEmpty() => _wanted.Count == 0;

    /// <summary>False for what leaves the scene while the pet is still on its way to it.</summary>
    public bool CanDeleteGoodsPack(bool isLeaveScene, GGoodsPack pack) => !isLeaveScene || Leader?.Pet == null || !PetPickUpOpen() || !pack.CWPickable || TimeIsOver(pack)
        || IsNotInRange(pack) || pack.OwnerRoleID != Leader.RoleID && pack.OwnerRoleID != -1;

    public bool CanDelete(GGoodsPack? pack) => pack == null || Leader == null || !IsInRectAngle(Leader.Coordinate, pack.Coordinate, mMaxSerchRange);

    /// <summary>Whether a place lies so many cells around another one, as a square.</summary>
    public static bool IsInRectAngle(Point target, Point center, int range) =>
        CellOf(target) is var cell && CellOf(center) is var middle && Math.Abs(cell.X - middle.X) <= range && Math.Abs(cell.Y - middle.Y) <= range;

    public static bool TimeIsOver(GGoodsPack pack) => pack.ProduceTicks > 0 && Global.GetCorrectLocalTime() - pack.ProduceTicks >= Global.Data.GoodsDestroytimeTick * 1000L;

    /// <summary>What a pet in sight can fetch is left to it.</summary>
    public bool LeaderCanPickUp(int pickuptype) => (pickuptype & LeaderTakes) != 0 && !((pickuptype & PetTakes) != 0 && Leader?.Pet is { CurrentObjectState: true } && PetPickUpOpen());

    /// <summary>The next pack of the automatic fight; with a full bag only goods that are used at once.</summary>
    public GGoodsPack? GetNearestPickableGoodsPack_AutoFight(GSprite? sprite, bool isAutoUse) =>
        sprite == null ? null : Nearest(sprite, NearestGoodsPacks.Where(pack => !isAutoUse || IsAutoUseGoods(pack.GoodsID)));

    public static bool IsAutoUseGoods(int goodsid) => ConfigGoods.GetGoodsXmlNodeByID(goodsid)?.AutoUse == 1;

    /// <summary>All packs that lie as near to the leader as the nearest one, counted in square rings of cells.</summary>
    public List<GGoodsPack> GetCirePointGoodsPacks(bool isAutoUse)
    {
        if (Leader is not { } leader)
            return [];
        var packs = (mCanPickUpGoodsPacks.Count > 0 ? mCanPickUpGoodsPacks : mAllGoodsPacks).Values.Where(pack => !isAutoUse || IsAutoUseGoods(pack.GoodsID));
        return [.. packs.GroupBy(pack => Rings(leader, pack)).Where(static ring => ring.Key <= mMaxSerchRange).MinBy(static ring => ring.Key) ?? Enumerable.Empty<GGoodsPack>()];
    }

    /// <summary>One of the best.</summary>
    public static GGoodsPack? GetGoodsPackByGridPoint(List<GGoodsPack> goodspacks) => Any(Best(goodspacks));

    public static bool IsNotStandOtherPlayer(int gridX, int gridY) => Global.CurrentMapData?._MapGrid?.GetGirdRoleNumber(gridX, gridY) is null or < 1;

    /// <summary>Whether the leader stands still on a pack; then the moment begins after which he takes it.</summary>
    public bool IsUpdateBackPack(GGoodsPack? pack)
    {
        if (pack == null || Leader is not { Action: GActions.Stand or GActions.IdleStand } leader)
            return false;
        var isThere = KeyOf(pack.Coordinate) == KeyOf(leader.Coordinate);
        if (!isThere) OBDebug.Log($"物品的位置和玩家位置不一致: {CellOf(pack.Coordinate).X}|  gridY : {CellOf(pack.Coordinate).Y}| value1 : {KeyOf(pack.Coordinate)}| value2 :{KeyOf(leader.Coordinate)}");
        Global.Data.StandBegainTick = isThere ? Global.GetCorrectLocalTime() : -1;
        return isThere;
    }

    public GGoodsPack? GetAPickableGoodsPackFromAll() => mAllGoodsPacks.Values.FirstOrDefault();

    /// <summary>How fast the shown monsters of a kind move their legs.</summary>
    public static void ModifyMonstersSpeed(int extensionID, float speed)
    {
        foreach (var sprite in ObjectsManager.SpriteList.Values)
            if (sprite is { SpriteType: GSpriteTypes.Monster, CurrentObjectState: true } && sprite.ExtensionID == extensionID) EngineUtils.ModifyAnimationSpeed(sprite.The3DGameObject, speed);
    }

    private static GGoodsPack? Nearest(GSprite sprite, IEnumerable<GGoodsPack> packs) => Any([.. packs.GroupBy(pack => Rings(sprite, pack)).MinBy(static ring => ring.Key) ?? Enumerable.Empty<GGoodsPack>()]);

    private static int Rings(GSprite sprite, GGoodsPack pack) =>
        CellOf(sprite.Coordinate) is var here && CellOf(pack.Coordinate) is var there ? Math.Max(Math.Abs(here.X - there.X), Math.Abs(here.Y - there.Y)) : 0;

    private static List<GGoodsPack> Best(IEnumerable<GGoodsPack> packs) =>
        [.. packs.Select(static pack => (Pack: pack, Row: ConfigGoods.GetGoodsXmlNodeByID(pack.GoodsID))).Where(static known => known.Row is { ShiQuLevel: >= 0, GoodsQuality: >= 0 })
            .GroupBy(static known => (known.Row!.ShiQuLevel, known.Row.GoodsQuality), static known => known.Pack).MaxBy(static best => best.Key) ?? Enumerable.Empty<GGoodsPack>()];

    private static GGoodsPack? Any(List<GGoodsPack> packs) => packs.Count == 0 ? null : packs[Random.Shared.Next(packs.Count)];

    private static void Forget(Dictionary<int, GGoodsPack> packs, int autoid)
    {
        foreach (var (key, pack) in packs)
            if (pack.AutoID == autoid)
            {
                packs.Remove(key);
                return;
            }
    }
}
