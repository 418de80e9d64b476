namespace Dawnmere.Game;

public enum Looter
{
    /// <summary>The player himself, with a key or a click: everything that he may take.</summary>
    Player,

    /// <summary>The leader automatically: what the settings allow.</summary>
    Leader,

    /// <summary>The leader's pet.</summary>
    Pet,
}

/// <summary>All loot on the map, and who picks it up. The leader automatically picks up loot that he passes, also in a fight.</summary>
public sealed class GroundLoot(GScene scene)
{
    /// <summary>In cm: the leader can pick up loot within this distance.</summary>
    public const int PickUpRange = 500;

    /// <summary>In cells: the distance in which the pick-up key searches for loot.</summary>
    private const int ManualRange = 10;

    /// <summary>In seconds: how long the server has time to answer, and how often settings, owners and the bag are checked again.</summary>
    private const double AnswerTimeout = 1, RefreshInterval = 1;

    /// <summary>In seconds: how long loot is ignored that could not be picked up.</summary>
    private const double IgnoreTime = 10;

    private readonly List<GGoodsPack> _packs = [];
    private double _nextRefresh;

    /// <summary>In the order in which the loot has appeared.</summary>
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
    public static void IgnoreTemporarily(GGoodsPack pack) => pack.IgnoredUntil = GameTime.Time + IgnoreTime;

    /// <summary>Leaves loot to the leader for a while, because the pet has found no path to it.</summary>
    public void LeaveToLeader(GGoodsPack pack)
    {
        pack.PetIgnoresUntil = GameTime.Time + IgnoreTime;
        scene.CheckGoodsPackable(ref pack);
    }

    /// <summary>Checks all loot again, because settings, owners or the bag may have changed.</summary>
    public void Refresh()
    {
        _nextRefresh = GameTime.Time + RefreshInterval;
        for (var i = 0; i < _packs.Count; i++)
        {
            var pack = _packs[i];
            scene.CheckGoodsPackable(ref pack);
        }
    }

    /// <summary>Returns the loot on the cell of a sprite, or null.</summary>
    public GGoodsPack? FindUnder(GSprite character, Looter by) =>
        _packs.Find(pack => CellDistance(character, pack) == 0 && IsAvailableTo(pack, by));

    /// <summary>Returns the nearest of the best items in range. For the player's own key it is the nearest item, whatever it is.</summary>
    /// <param name="isWorthIt">Checked last, because it may have to search for a path.</param>
    public GGoodsPack? FindNearest(GSprite character, Looter by, Func<GGoodsPack, bool>? isWorthIt = null)
    {
        if (_packs.Count == 0)
            return null;
        var wanted = _packs.Where(pack => IsAvailableTo(pack, by) && IsInRange(character, pack, by))
            .Select(pack => (Pack: pack, Distance: CellDistance(character, pack), Row: ConfigGoods.GetGoodsXmlNodeByID(pack.GoodsID)));
        return by == Looter.Player ? wanted
            .OrderBy(static one => (one.Distance, -(one.Row?.ShiQuLevel ?? 0), -(one.Row?.GoodsQuality ?? 0), Random.Shared.Next()))
                .FirstOrDefault(one => isWorthIt?.Invoke(one.Pack) != false).Pack
            : wanted.Where(static one => one.Row is { ShiQuLevel: >= 0, GoodsQuality: >= 0 })
                .OrderBy(static one => (-one.Row!.ShiQuLevel, -one.Row.GoodsQuality, one.Distance, Random.Shared.Next()))
                .FirstOrDefault(one => isWorthIt?.Invoke(one.Pack) != false).Pack;
    }

    /// <summary>Returns the nearest loot that the leader does not pick up automatically, or null. For other loot the prompt would flash up
    /// after each victory.</summary>
    public GGoodsPack? FindForPrompt(GSprite leader) =>
        _packs.Where(pack => Global.InCircle(pack.Coordinate, leader.Coordinate, PickUpRange) && IsAvailableTo(pack, Looter.Player)
            && !IsAutomatic(pack))
        .MinBy(pack => CellDistance(leader, pack));

    /// <summary>Requests loot from the server, now or after some seconds. Does nothing while the last request may still be
    /// answered.</summary>
    public void Request(GGoodsPack pack, double after = 0)
    {
        if (GameTime.Time < pack.IgnoredUntil)
            return;
        pack.IgnoredUntil = GameTime.Time + after + AnswerTimeout;
        if (after > 0) UIHelper.DelayInvoke((float)after, (_, _) => SendRequest(pack));
        else SendRequest(pack);
    }

    /// <summary>Returns the nearest loot of any owner, so that the player can be told why he may not take it.</summary>
    public GGoodsPack? FindNearestOfAnyOwner(GSprite character) =>
        _packs.Where(pack => CellDistance(character, pack) <= ManualRange).MinBy(pack => CellDistance(character, pack));

    /// <summary>Requests loot for the player, without waiting for the last request.</summary>
    public void RequestNow(GGoodsPack pack)
    {
        pack.IgnoredUntil = 0;
        Request(pack);
    }

    /// <summary>Requests all loot within reach. Returns false if there is none.</summary>
    public bool PickUpInReach(GSprite leader, Looter by)
    {
        var isAny = false;
        foreach (var pack in _packs)
            if (Global.InCircle(pack.Coordinate, leader.Coordinate, PickUpRange) && IsAvailableTo(pack, by) && HasRoom(pack))
            {
                isAny = true;
                if (by == Looter.Player) RequestNow(pack);
                else Request(pack);
            }
        return isAny;
    }

    /// <summary>Called several times per second.</summary>
    public void Update(GSprite leader)
    {
        if (_packs.Count == 0)
            return;
        if (GameTime.Time >= _nextRefresh) Refresh();
        PickUpInReach(leader, Looter.Leader);
    }

    /// <summary>Whether the leader can take this loot. With a full bag he only takes what is used at once, or joins a stack in the
    /// bag.</summary>
    public static bool HasRoom(GGoodsPack pack) =>
        !Global.IsBagFull() || GScene.IsAutoUseGoods(pack.GoodsID) || Global.CanStackInBag(pack.GoodsID);

    /// <summary>Whether the leader picks the loot up automatically. Checks the settings again, because its protection may have
    /// ended.</summary>
    private bool IsAutomatic(GGoodsPack pack)
    {
        if (!pack.Pickable) scene.CheckGoodsPackable(ref pack);
        return pack.Pickable && HasRoom(pack);
    }

    private bool IsAvailableTo(GGoodsPack pack, Looter by) => by switch
    {
        Looter.Player => scene.GoodsPackIsBelongToMe(pack),
        _ when GameTime.Time < pack.IgnoredUntil => false,
        // Loot that is too far from the pet is left to the leader.
        Looter.Leader => scene.LeaderCanPickUp(IsLeftToPet(pack) ? pack.PickSpriteType : pack.PickSpriteType & GScene.LeaderPicksUp)
            && HasRoom(pack),
        _ => IsLeftToPet(pack),
    };

    /// <summary>Whether the pet fetches this loot. The leader takes shared loot in his reach himself, because the pet would always come too
    /// late.</summary>
    private bool IsLeftToPet(GGoodsPack pack) => scene.PetCanPickUp(pack.PickSpriteType, pack.Coordinate)
        && !(pack.IsShared && scene.Leader is { } leader && Global.InCircle(pack.Coordinate, leader.Coordinate, PickUpRange));

    /// <summary>Whether loot is in range. The settings of the auto-fight keep the leader near its starting point. Loot counts as near if it
    /// is near on one axis.</summary>
    private bool IsInRange(GSprite character, GGoodsPack pack, Looter by)
    {
        if (by == Looter.Player)
            return CellDistance(character, pack) <= ManualRange;
        if (by == Looter.Pet)
            return true;
        var settings = Global.Data.AutoFightData!;
        var radius = settings.GetFightRadius();
        var (centre, range) = radius == Global.FightRadiu0 ? (settings.FightPoint, scene.DingDianShiQu)
            : radius == Global.FightRadiu1 ? (settings.FightPoint, scene.QuanPingShiQu)
            : (character.Coordinate, scene.QuanDiTuShiQu);
        var there = GScene.CellOf(pack.Coordinate);
        var middle = GScene.CellOf(centre);
        return Math.Min(Math.Abs(there.X - middle.X), Math.Abs(there.Y - middle.Y)) <= range;
    }

    private static int CellDistance(GSprite character, GGoodsPack pack)
    {
        var here = GScene.CellOf(character.Coordinate);
        var there = GScene.CellOf(pack.Coordinate);
        return Math.Max(Math.Abs(here.X - there.X), Math.Abs(here.Y - there.Y));
    }

    private void SendRequest(GGoodsPack pack)
    {
        // The loot may have disappeared during the delay.
        if (!_packs.Contains(pack))
            return;
        Global.Data.PickAutoID = pack.AutoID;
        GameInstance.Game.SpriteNotifyGetGoodsPack();
    }
}
