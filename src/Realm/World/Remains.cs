namespace Dawnmere.Realms.World;

/// <summary>What is left of the dead: goods on the ground for those who may take them, the bodies of bosses, and a lamp for a hero.</summary>
internal sealed class Remains(Life life, Random chance)
{
    /// <summary>Cells around the corpse, beyond which nothing falls.</summary>
    private const int Farthest = 6;

    private const int NoTaker = 0;

    /// <summary>A text of the client: the bag is full, and what was won comes as soon as it has room.</summary>
    private const int Later = 20;

    /// <summary>How the lamp looks that burns for a hero, and how far from him it stands.</summary>
    private const int Lamp = 403, Aside = 90;

    /// <summary>For so long bodies lie there, and lamps burn.</summary>
    private static readonly TimeSpan Memory = TimeSpan.FromSeconds(60);

    /// <summary>It is for whoever did most, and for his team; only what one of them can use falls.</summary>
    public void Leave(Beast beast, IReadOnlyCollection<Hero> winners)
    {
        if (winners.MaxBy(hero => beast.Wounds.GetValueOrDefault(hero)) is not { } first)
            return;
        // Great bodies keep one at a distance: what they leave comes to the feet of whoever stands there.
        var (at, feet) = (beast.At(life.Now), first.At(life.Now));
        if (beast.Kind.IsBoss && at.To(feet) <= beast.Kind.Reach + Hero.Slack) at = feet;
        var takers = winners.Where(hero => Fights.Share(beast, first, hero)).ToList();
        foreach (var pile in Draw(beast.Kind.Falls, thing => takers.Exists(hero => thing.Suits(hero.Data))))
            Drop(beast.Ground, at, first, pile, takers, isWon: beast.Kind.IsBoss || beast.Ground.Dungeon != null);
        foreach (var hero in winners)
            if (beast.Ground.Find(hero.ID) != hero) HandOver(hero);
    }

    /// <summary>The body of a boss lies there for the winners.</summary>
    /// <returns>Its number.</returns>
    public int LayOut(Beast boss, List<Hero> winners)
    {
        var body = new Relic(life.NextID(), boss.Ground, boss.At(life.Now), boss.Kind.Body)
        {
            Boss = boss.Kind,
            Return = (life.Date + boss.Rest).Ticks,
            Since = life.Now,
            Winners = winners.ToDictionary(static hero => hero.ID, hero => (List<Pile>?)[.. Draw(boss.Kind.Finds, thing => thing.Suits(hero.Data))]),
            Direction = boss.Direction,
        };
        winners.ForEach(hero => hero.Spoils.AddRange(body.Winners[hero.ID]!));
        life.After(Memory, () => winners.ForEach(hero => Keep(hero, body.Take(hero.ID))));
        return Stay(body);
    }

    /// <summary>A lamp burns beside a fallen hero, under his name.</summary>
    public void Remember(Hero hero)
    {
        var (at, land) = (hero.At(life.Now), hero.Ground.Land);
        var beside = new Place(at.X - Aside, at.Y + Aside);
        Stay(new Relic(life.NextID(), hero.Ground, land.IsWay(at.Cell, beside.Cell) ? beside : at, Lamp) { Name = hero.Data.RoleName });
    }

    public static void Search(Hero hero, Relic body)
    {
        Keep(hero, body.Take(hero.ID));
        hero.Bag.TakeWhatWaits();
        hero.Visitor.Send(CMD_SPR_DELFAKEROLE, $"{body.ID}");
    }

    /// <summary>Whoever has gone away, or has lost his line, has what he alone may take there.</summary>
    public void HandOver(Hero hero)
    {
        Keep(hero, [.. hero.Ground.Bodies.SelectMany(body => body.Take(hero.ID))]);
        Settle(hero.Ground);
    }

    /// <summary>What the winners who are gone have left is theirs, unless a friend may still pick it up.</summary>
    private void Settle(Ground ground)
    {
        foreach (var pack in ground.Packs.Where(pack => pack.IsWon && !IsThere(pack.Owner.ID) && (life.Now - pack.Fallen >= Pack.Claim || !pack.Team.Members.Any(IsThere))).ToList())
            End(pack, ground);

        bool IsThere(int role) => ground.Find(role) != null;
    }

    private static void End(Pack pack, Ground ground)
    {
        if (ground.Clear(pack) && pack.IsWon) Keep(pack.Owner, [pack.Pile]);
    }

    /// <summary>It comes into his bag when that has room, even if he has left the realm by now.</summary>
    public static void Keep(Hero hero, List<Pile> won)
    {
        foreach (var pile in won) hero.Spoils.Remove(pile);
        hero.Waiting.AddRange(won);
        if (won.Count > 0 && !hero.Bag.HasRoomFor(hero.Waiting)) hero.Refuse(Later);
    }

    private int Stay(Relic relic)
    {
        relic.Ground.Add(relic, life.Now);
        life.After(Memory, () => relic.Ground.Remove(relic));
        return relic.ID;
    }

    /// <summary>Of each fall one thing that somebody can use, when chance has it.</summary>
    private IEnumerable<Pile> Draw(Fall[] falls, Func<Thing, bool> isUseful)
    {
        foreach (var fall in falls)
            if (chance.Next(1000) < fall.Chance && fall.Things.Select(life.Atlas.Things.GetValueOrDefault).OfType<Thing>().Where(isUseful).ToArray() is { Length: > 0 } things && things[chance.Next(things.Length)] is var thing)
                yield return new Pile(thing.ID, fall.Count, 0) { Stars = thing.IsGear ? life.Atlas.Stars.Draw(thing.Grade, chance) : null };
    }

    /// <summary>Lets something fall to the nearest cell where nothing lies.</summary>
    private void Drop(Ground ground, Place near, Hero owner, Pile pile, List<Hero> takers, bool isWon)
    {
        if (FreeCell(ground, near.Cell) is not { } cell)
            return;
        var team = life.Teams.Find(owner.ID);
        var pack = new Pack(life.NextID(), owner, pile, Place.Middle(cell.X, cell.Y), life.Now, life.Clock)
        { IsWon = isWon, Team = (team?.ID ?? 0, [.. (team?.Members.Select(static member => member.Hero) ?? []).Concat(takers).Select(static friend => friend.ID).Distinct()]) };
        if (isWon) owner.Spoils.Add(pile);
        ground.Add(pack);
        life.After(Pack.Claim, () => Settle(ground));
        life.After(Pack.Rest, () => End(pack, ground));
    }

    /// <summary>Clients ask again and again for what they still see, so one that has gone is told to have gone.</summary>
    /// <param name="taker">The role itself, or its pet.</param>
    public void Take(Actor taker, int id)
    {
        if (taker.Player is not { IsAlive: true } hero)
            return;
        if (hero.Ground.FindPack(id) is not { } pack)
        {
            hero.Visitor.Send(CMD_SPR_DELGOODSPACK, $"{id}:{NoTaker}");
            return;
        }
        if (!pack.IsFor(hero, taker, life.Now) || !hero.Bag.HasRoomFor([pack.Pile]))
            return;
        if (pack.IsWon) pack.Owner.Spoils.Remove(pack.Pile);
        hero.Bag.Add(pack.Pile);
        hero.Ground.Take(pack, hero);
    }

    private static (int X, int Y)? FreeCell(Ground ground, (int X, int Y) from)
    {
        for (var ring = 0; ring <= Farthest; ring++)
            for (var x = from.X - ring; x <= from.X + ring; x++)
                for (var y = from.Y - ring; y <= from.Y + ring; y++)
                    if (Math.Max(Math.Abs(x - from.X), Math.Abs(y - from.Y)) == ring && ground.Land.IsWay(from, (x, y)) && !ground.HasPackAt((x, y)))
                        return (x, y);
        return null;
    }
}
