namespace Dawnmere.Realms.World;

/// <summary>Something that lies on the ground until somebody takes it.</summary>
/// <param name="ClientTime">When it fell, as clients read it: they count from there how long it belongs to its owner.</param>
internal sealed record DroppedItem(int ID, Hero Owner, ItemStack Stack, Position Position, TimeSpan DroppedAt, long ClientTime)
{
    /// <summary>From how near one takes it.</summary>
    public const int PickupRadius = 570;

    /// <summary>For so long it belongs to its takers alone.</summary>
    public static readonly TimeSpan OwnerOnlyTime = TimeSpan.FromSeconds(60);

    public static readonly TimeSpan Lifetime = TimeSpan.FromSeconds(90);

    /// <summary>A great foe has left it, or it lies in a dungeon: others do not even see it, and its owner gets it in the end if nobody has taken it.</summary>
    public bool IsReserved { get; init; }

    /// <summary>False when its owner has said that he leaves things like this lying. Then he does not get it in the end, either.</summary>
    public bool IsWanted { get; set; } = true;

    /// <summary>Its owner, and whoever may take it too.</summary>
    public required int[] AllowedHeroes { get; init; }

    /// <summary>The team of its owner, 0 for none.</summary>
    public int TeamID { get; init; }

    public bool IsVisibleTo(Hero hero) => !IsReserved || AllowedHeroes.Contains(hero.ID);

    /// <param name="taker">The role itself, or its pet.</param>
    public bool CanBeTakenBy(Hero hero, Actor taker, TimeSpan now) =>
        (AllowedHeroes.Contains(hero.ID) || !IsReserved && now - DroppedAt >= OwnerOnlyTime)
            && taker.PositionAt(now).DistanceTo(Position) <= PickupRadius;

    public NewGoodsPackData ToMessage(int map) => new()
    {
        ownerRoleID = Owner.ID,
        autoID = ID,
        mapCode = map,
        toX = Position.X,
        toY = Position.Y,
        goodsID = Stack.ItemID,
        productTicks = ClientTime,
        teamID = TeamID,
        teamRoleIDs = string.Join(',', AllowedHeroes),
        ExcellenceList = Stack.Affixes,
        WhetherJianDing = Stack.Affixes != null ? 1 : 0,
    };
}

/// <summary>What a monster may leave behind: one of several things, so many of it, so many times in a thousand.</summary>
internal sealed record DropTableEntry(int[] ItemIDs, int Count, int Chance)
{
    /// <summary>Reads "thing/thing,count,chance|…".</summary>
    public static DropTableEntry[] Parse(string text) =>
        [.. text.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(static part => part.Split(','))
        .Select(static part => new DropTableEntry(Array.ConvertAll(part[0].Split('/'), int.Parse), int.Parse(part[1]),
            int.Parse(part[2])))];
}
