namespace Dawnmere.Realms.World;

/// <summary>Something that lies on the ground until somebody takes it.</summary>
/// <param name="Date">When it fell, as clients read it: they count from there how long it belongs to its owner.</param>
internal sealed record DroppedItem(int ID, Hero Owner, ItemStack Pile, Position At, TimeSpan Fallen, long Date)
{
    /// <summary>From how near one takes it.</summary>
    public const int Reach = 570;

    /// <summary>For so long it belongs to its takers alone.</summary>
    public static readonly TimeSpan Claim = TimeSpan.FromSeconds(60);

    public static readonly TimeSpan Rest = TimeSpan.FromSeconds(90);

    /// <summary>A great foe has left it, or it lies in a dungeon: others do not even see it, and its owner gets it in the end if nobody has taken it.</summary>
    public bool IsWon { get; init; }

    /// <summary>False when its owner has said that he leaves things like this lying. Then he does not get it in the end, either.</summary>
    public bool IsWanted { get; set; } = true;

    /// <summary>Its owner, and whoever may take it too.</summary>
    public required int[] Takers { get; init; }

    /// <summary>The team of its owner, 0 for none.</summary>
    public int Team { get; init; }

    public bool IsSeenBy(Hero hero) => !IsWon || Takers.Contains(hero.ID);

    /// <param name="taker">The role itself, or its pet.</param>
    public bool IsFor(Hero hero, Actor taker, TimeSpan now) => (Takers.Contains(hero.ID) || !IsWon && now - Fallen >= Claim) && taker.At(now).To(At) <= Reach;

    public NewGoodsPackData ToSend(int map) => new()
    {
        ownerRoleID = Owner.ID,
        autoID = ID,
        mapCode = map,
        toX = At.X,
        toY = At.Y,
        goodsID = Pile.Thing,
        productTicks = Date,
        teamID = Team,
        teamRoleIDs = string.Join(',', Takers),
        ExcellenceList = Pile.Stars,
        WhetherJianDing = Pile.Stars != null ? 1 : 0,
    };
}

/// <summary>What a monster may leave behind: one of several things, so many of it, so many times in a thousand.</summary>
internal sealed record DropTableEntry(int[] Things, int Count, int Chance)
{
    /// <summary>Reads "thing/thing,count,chance|…".</summary>
    public static DropTableEntry[] Read(string text) => [.. text.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(static part => part.Split(','))
        .Select(static part => new DropTableEntry(Array.ConvertAll(part[0].Split('/'), int.Parse), int.Parse(part[1]), int.Parse(part[2])))];
}
