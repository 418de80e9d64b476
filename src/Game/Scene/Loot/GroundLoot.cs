namespace Dawnmere.Game;

public enum Looter
{
    /// <summary>The player himself: anything that is his to take.</summary>
    Hand,

    /// <summary>The leader by himself: what the settings say.</summary>
    Leader,

    /// <summary>His pet.</summary>
    Pet,
}

/// <summary>What lies on the map, and who takes it. What the leader takes by himself comes along as he passes, in whatever fight.</summary>
public sealed class GroundLoot(GScene scene)
{
    /// <summary>Centimetres from which the leader takes something, by himself or when the player says so.</summary>
    public const int Reach = 500;

    /// <summary>Cells around the leader in which his hand looks for goods.</summary>
    private const int HandRange = 10;

    /// <summary>Seconds in which the server gives what it was asked for, and after which settings, owners and the bag are looked at again.</summary>
    private const double Patience = 1, SortSpan = 1;

    /// <summary>Seconds for which nobody goes for what could not be had.</summary>
    private const double RestSpan = 10;

    private readonly List<GGoodsPack> _packs = [];
    private double _nextSort;

    /// <summary>As they fell.</summary>
    public IReadOnlyList<GGoodsPack> All => _packs;

    public GGoodsPack? Find(int id) => _packs.Find(pack => pack.AutoID == id);

    public void Add(GGoodsPack pack)
    {
        if (Find(pack.AutoID) != null)
            return;
        _packs.Add(pack);
        scene.CheckGoodsPackable(ref pack);
    }

    public void Remove(int id) => _packs.RemoveAll(pack => pack.AutoID == id);

    public void Clear() => _packs.Clear();

    /// <summary>Ignores loot for a while that could not be picked up, so that other loot comes first.</summary>
    public static void IgnoreTemporarily(GGoodsPack pack) => pack.RestsUntil = GameTime.Time + RestSpan;

    /// <summary>The pet finds no way there. Its master may reach it from where he stands.</summary>
    public void LeaveToMaster(GGoodsPack pack)
    {
        pack.MastersUntil = GameTime.Time + RestSpan;
        scene.CheckGoodsPackable(ref pack);
    }

    /// <summary>Settings, owners and the bag may have changed.</summary>
    public void Sort()
    {
        _nextSort = GameTime.Time + SortSpan;
        for (var i = 0; i < _packs.Count; i++)
        {
            var pack = _packs[i];
            scene.CheckGoodsPackable(ref pack);
        }
    }

    /// <summary>What lies on somebody's cell.</summary>
    public GGoodsPack? Under(GSprite who, Looter by) => _packs.Find(pack => Rings(who, pack) == 0 && IsFor(pack, by));

    /// <summary>Returns the nearest of the best items in range. The player's own key takes the nearest item, whatever it is.</summary>
    /// <param name="isWorthIt">Asked last, because it may have to search for a path.</param>
    public GGoodsPack? FindNearest(GSprite who, Looter by, Func<GGoodsPack, bool>? isWorthIt = null)
    {
        if (_packs.Count == 0)
            return null;
        var wanted = _packs.Where(pack => IsFor(pack, by) && IsInRange(who, pack, by))
            .Select(pack => (Pack: pack, Far: Rings(who, pack), Row: ConfigGoods.GetGoodsXmlNodeByID(pack.GoodsID)));
        return by == Looter.Hand ? wanted.OrderBy(static one => (one.Far, -(one.Row?.ShiQuLevel ?? 0), -(one.Row?.GoodsQuality ?? 0), Random.Shared.Next())).FirstOrDefault().Pack
            : wanted.Where(static one => one.Row is { ShiQuLevel: >= 0, GoodsQuality: >= 0 })
                .OrderBy(static one => (-one.Row!.ShiQuLevel, -one.Row.GoodsQuality, one.Far, Random.Shared.Next()))
                .FirstOrDefault(one => isWorthIt?.Invoke(one.Pack) != false).Pack;
    }

    /// <summary>The nearest that only the hand takes from here. What comes by itself is gone in a moment: to offer it flashed up at each victory.</summary>
    public GGoodsPack? ForHand(GSprite leader) => _packs.Where(pack => Global.InCircle(pack.Coordinate, leader.Coordinate, Reach) && IsFor(pack, Looter.Hand) && !Comes(pack))
        .MinBy(pack => Rings(leader, pack));

    /// <summary>Asks the server for a pack, now or in some seconds. While it may still answer it is not asked again.</summary>
    public void Ask(GGoodsPack pack, double after = 0)
    {
        if (GameTime.Time < pack.RestsUntil)
            return;
        pack.RestsUntil = GameTime.Time + after + Patience;
        if (after > 0) UIHelper.DelayInvoke((float)after, (_, _) => Send(pack));
        else Send(pack);
    }

    /// <summary>Where nothing is for the player's hand: of what belongs to others he is told.</summary>
    public GGoodsPack? NearestOfAll(GSprite who) => _packs.Where(pack => Rings(who, pack) <= HandRange).MinBy(pack => Rings(who, pack));

    /// <summary>The player himself waits for nobody.</summary>
    public void Demand(GGoodsPack pack)
    {
        pack.RestsUntil = 0;
        Ask(pack);
    }

    /// <summary>Requests all loot within reach. Returns false if there is none.</summary>
    public bool PickUpInReach(GSprite leader, Looter by)
    {
        var isAny = false;
        foreach (var pack in _packs)
            if (Global.InCircle(pack.Coordinate, leader.Coordinate, Reach) && IsFor(pack, by) && HasRoom(pack))
            {
                isAny = true;
                if (by == Looter.Hand) Demand(pack);
                else Ask(pack);
            }
        return isAny;
    }

    /// <summary>Several times a second.</summary>
    public void Step(GSprite leader)
    {
        if (_packs.Count == 0)
            return;
        if (GameTime.Time >= _nextSort) Sort();
        PickUpInReach(leader, Looter.Leader);
    }

    /// <summary>Whether the leader can take this loot. With a full bag he only takes what is used at once, or joins a stack in the
    /// bag.</summary>
    public static bool HasRoom(GGoodsPack pack) => !Global.IsBagFull() || GScene.IsAutoUseGoods(pack.GoodsID) || Global.HasPileFor(pack.GoodsID);

    /// <summary>He takes it by himself. That may be new: until now it was somebody else's.</summary>
    private bool Comes(GGoodsPack pack)
    {
        if (!pack.Pickable) scene.CheckGoodsPackable(ref pack);
        return pack.Pickable && HasRoom(pack);
    }

    private bool IsFor(GGoodsPack pack, Looter by) => by switch
    {
        Looter.Hand => scene.GoodsPackIsBelongToMe(pack),
        _ when GameTime.Time < pack.RestsUntil => false,
        // What lies too far from the pet is his.
        Looter.Leader => scene.LeaderCanPickUp(PetTakes(pack) ? pack.PickSpriteType : pack.PickSpriteType & GScene.LeaderTakes) && HasRoom(pack),
        _ => PetTakes(pack),
    };

    /// <summary>What friends only have to reach out for, its master does, too: it would come too late each time.</summary>
    private bool PetTakes(GGoodsPack pack) => scene.PetCanPickUp(pack.PickSpriteType, pack.Coordinate)
        && !(pack.IsShared && scene.Leader is { } leader && Global.InCircle(pack.Coordinate, leader.Coordinate, Reach));

    /// <summary>The settings of the automatic fight keep the leader near its place; there a pack counts that is near in one direction.</summary>
    private bool IsInRange(GSprite who, GGoodsPack pack, Looter by)
    {
        if (by == Looter.Hand)
            return Rings(who, pack) <= HandRange;
        if (by == Looter.Pet)
            return true;
        var settings = Global.Data.AutoFightData!;
        var radius = settings.GetFightRadius();
        var (centre, range) = radius == Global.FightRadiu0 ? (settings.FightPoint, scene.DingDianShiQu) : radius == Global.FightRadiu1 ? (settings.FightPoint, scene.QuanPingShiQu)
            : (who.Coordinate, scene.QuanDiTuShiQu);
        var there = GScene.CellOf(pack.Coordinate);
        var middle = GScene.CellOf(centre);
        return Math.Min(Math.Abs(there.X - middle.X), Math.Abs(there.Y - middle.Y)) <= range;
    }

    private static int Rings(GSprite who, GGoodsPack pack)
    {
        var here = GScene.CellOf(who.Coordinate);
        var there = GScene.CellOf(pack.Coordinate);
        return Math.Max(Math.Abs(here.X - there.X), Math.Abs(here.Y - there.Y));
    }

    private void Send(GGoodsPack pack)
    {
        // It may have gone while it was waited for.
        if (!_packs.Contains(pack))
            return;
        Global.Data.PickAutoID = pack.AutoID;
        GameInstance.Game.SpriteNotifyGetGoodsPack();
    }
}
