namespace Dawnmere.Realms.World;

/// <summary>An item on the ground.</summary>
/// <param name="ServerTime">When it was dropped, in ms of the server's time. Clients compute from it how long the item belongs to its
/// owner.</param>
internal sealed record DroppedItem(int ID, Hero Owner, ItemStack Stack, Position Position, TimeSpan DroppedAt, long ServerTime)
{
    /// <summary>In cm.</summary>
    public const int PickupRadius = 570;

    /// <summary>After this time all heroes may take the item, unless it is reserved.</summary>
    public static readonly TimeSpan OwnerOnlyTime = TimeSpan.FromSeconds(60);

    public static readonly TimeSpan Lifetime = TimeSpan.FromSeconds(90);

    /// <summary>Whether the item is from an elite, a boss or a dungeon. Only the allowed heroes see it, and the owner gets it if no
    /// hero picks it up.</summary>
    public bool IsReserved { get; init; }

    /// <summary>False if the owner's loot filter rejects the item. Then it is not delivered to him in the end.</summary>
    public bool IsWanted { get; set; } = true;

    public required int[] AllowedHeroes { get; init; }

    /// <summary>IDs of the heroes that have won the item together. They share coins.</summary>
    public required int[] Winners { get; init; }

    /// <summary>The team for which the item was dropped; 0 if none.</summary>
    public int TeamID { get; init; }

    public bool IsVisibleTo(Hero hero) => !IsReserved || AllowedHeroes.Contains(hero.ID);

    /// <param name="taker">The hero or the hero's pet.</param>
    public bool CanBeTakenBy(Hero hero, Actor taker, TimeSpan now)
    {
        if (taker.PositionAt(now).DistanceTo(Position) > PickupRadius)
            return false;
        return AllowedHeroes.Contains(hero.ID) || !IsReserved && now - DroppedAt >= OwnerOnlyTime;
    }

    public NewGoodsPackData ToMessage(int map) => new()
    {
        ownerRoleID = Owner.ID,
        autoID = ID,
        mapCode = map,
        toX = Position.X,
        toY = Position.Y,
        goodsID = Stack.ItemID,
        productTicks = ServerTime,
        teamID = TeamID,
        teamRoleIDs = string.Join(',', AllowedHeroes),
        ExcellenceList = Stack.Affixes,
        WhetherJianDing = Stack.Affixes != null ? 1 : 0,
    };
}

/// <summary>One possible drop of a monster: one of these items.</summary>
/// <param name="Chance">Per 1000 kills.</param>
internal sealed record DropTableEntry(int[] ItemIDs, int Count, int Chance)
{
    /// <summary>Reads "item/item,count,chance|…".</summary>
    public static DropTableEntry[] Parse(string text)
    {
        return Array.ConvertAll(text.Split('|', StringSplitOptions.RemoveEmptyEntries), ParseEntry);

        static DropTableEntry ParseEntry(string entry)
        {
            var parts = entry.Split(',');
            return new DropTableEntry(Array.ConvertAll(parts[0].Split('/'), int.Parse), int.Parse(parts[1]), int.Parse(parts[2]));
        }
    }
}
