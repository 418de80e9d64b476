namespace Dawnmere.Realms.World;

/// <summary>What is left of the dead: goods on the ground for those who may take them, the bodies of bosses, and a lamp for a hero.</summary>
internal sealed class Loot(WorldSimulation life, Random chance)
{
    /// <summary>Cells around the corpse, beyond which nothing falls.</summary>
    private const int Farthest = 6;

    private const int NoTaker = 0;

    /// <summary>How the lamp looks that burns for a hero, and how far from him it stands.</summary>
    private const int Lamp = 403, Aside = 90;

    /// <summary>For so long bodies lie there, and lamps burn at least.</summary>
    private static readonly TimeSpan Memory = TimeSpan.FromSeconds(60);

    /// <summary>Of what a great foe leaves each winner has his own, but there is only one of each single piece: that is for whoever did most and his
    /// friends, and so is all that common ones leave.</summary>
    public void Leave(Monster beast, List<Hero> winners, List<Hero> best)
    {
        if (!beast.Kind.IsGreat) Drop(beast, best, static _ => true);
        else
        {
            foreach (var hero in winners) Drop(beast, [hero], static thing => !thing.IsSingle);
            Drop(beast, best, static thing => thing.IsSingle);
        }
        // A lost line keeps nobody from what he has won.
        Settle(beast.Ground);
    }

    /// <summary>The body of a boss lies there for the winners.</summary>
    /// <returns>Its number.</returns>
    public int LayOut(Monster boss, List<Hero> winners)
    {
        var body = new Corpse(life.NextID(), boss.Ground, boss.At(life.Now), boss.Kind.Body)
        {
            Boss = boss.Kind,
            Return = (life.Date + boss.Rest).Ticks,
            Winners = winners.ToDictionary(static hero => hero.ID, static hero => (Hero?)hero),
            Direction = boss.Direction,
        };
        foreach (var hero in winners) hero.Waiting.AddRange(Draw(boss.Kind.Finds, thing => thing.Suits(hero.Data)).Select(pile => pile with { LiesIn = body.ID }));
        life.After(Memory, () =>
        {
            winners.ForEach(hero => Empty(body, hero));
            body.Ground.Remove(body);
        });
        Show(body);
        return body.ID;
    }

    /// <summary>A lamp burns beside a fallen hero, under his name.</summary>
    public void Remember(Hero hero)
    {
        var at = hero.At(life.Now);
        var land = hero.Ground.Land;
        var beside = new Position(at.X - Aside, at.Y + Aside);
        var lamp = new Corpse(life.NextID(), hero.Ground, land.IsWay(at.Cell, beside.Cell) ? beside : at, Lamp) { Fallen = hero.ID, Name = hero.Data.RoleName };
        Show(lamp);
        Burn();

        // In a dungeon he may lie there until his friends have won, and lose his line meanwhile.
        void Burn() => life.After(Memory, () =>
        {
            if (lamp.Ground.Bodies.Contains(lamp) && life.GuestsOf(lamp.Ground).Any(one => one.ID == hero.ID && !one.IsAlive)) Burn();
            else lamp.Ground.Remove(lamp);
        });
    }

    /// <summary>He has risen, and his name stands over himself again.</summary>
    public static void Forget(Hero hero)
    {
        foreach (var lamp in hero.Ground.Bodies.Where(body => body.Fallen == hero.ID).ToList()) hero.Ground.Remove(lamp);
    }

    /// <summary>What somebody has won there lies in it no more.</summary>
    public static void Empty(Corpse body, Hero hero)
    {
        body.Winners[hero.ID] = null;
        hero.Bag.Keep(hero.Bag.TakeFrom(body.ID));
    }

    /// <summary>Whoever has gone, or has lost his line, has what only he could still take there.</summary>
    public static void Settle(MapInstance ground)
    {
        foreach (var pack in ground.Packs.Where(pack => pack.IsWon && !pack.Takers.Any(IsThere)).ToList()) End(pack, ground);
        foreach (var body in ground.Bodies)
            foreach (var hero in body.Winners.Values.OfType<Hero>().Where(hero => !IsThere(hero.ID)).ToList()) Empty(body, hero);

        bool IsThere(int role) => ground.Find(role) != null;
    }

    private static void End(DroppedItem pack, MapInstance ground)
    {
        if (!ground.Clear(pack))
            return;
        var won = pack.Owner.Bag.TakeFrom(pack.ID);
        if (pack.IsWanted) pack.Owner.Bag.Keep(won);
    }

    private void Show(Corpse relic)
    {
        relic.Ground.Add(relic, life.Now);
        relic.IsLaidOut = true;
    }

    /// <summary>Of each fall one thing that somebody can use, when chance has it.</summary>
    private IEnumerable<ItemStack> Draw(DropTableEntry[] falls, Func<ItemDefinition, bool> isUseful)
    {
        foreach (var fall in falls)
            if (chance.Next(1000) < fall.Chance && fall.Things.Select(life.Atlas.Things.GetValueOrDefault).OfType<ItemDefinition>()
                .Where(isUseful).ToArray() is { Length: > 0 } things && things[chance.Next(things.Length)] is var thing)
                yield return new ItemStack(thing.ID, fall.Count, 0) { Stars = thing.IsGear ? life.Atlas.Stars.Draw(thing.Grade, chance) : null };
    }

    /// <summary>Lets things fall to the nearest cells where nothing lies. What not all of the takers can use is for those who can: friends have no other
    /// way to give it to each other. It is the first one's of them, if none picks it up.</summary>
    private void Drop(Monster beast, List<Hero> takers, Func<ItemDefinition, bool> isMeant)
    {
        var ground = beast.Ground;
        var team = life.Teams.Find(takers[0].ID);
        var isWon = beast.Kind.IsGreat || ground.Dungeon != null;
        var friends = takers.ConvertAll(static hero => hero.Data);
        if (!isWon && team != null) friends = [.. friends.Union(team.Members.Select(static member => member.Data))];
        // Great bodies keep one at a distance: what they leave comes to the feet of whoever stands there.
        var at = beast.At(life.Now);
        var feet = takers[0].At(life.Now);
        if (beast.Kind.IsGreat && at.To(feet) <= beast.Kind.Reach + Hero.Slack) at = feet;
        foreach (var pile in Draw(beast.Kind.Falls, thing => isMeant(thing) && takers.Exists(hero => thing.Suits(hero.Data))))
        {
            var id = life.NextID();
            var cell = FreeCell(ground, at.Cell);
            var thing = life.Atlas.Things[pile.Thing];
            var owner = takers.Find(hero => thing.Suits(hero.Data))!;
            if (isWon) owner.Waiting.Add(pile with { LiesIn = cell == null ? 0 : id });
            if (cell is not var (x, y))
                continue;
            var pack = new DroppedItem(id, owner, pile, Position.Middle(x, y), life.Now, life.Clock)
            {
                IsWon = isWon,
                Takers = [.. friends.Where(thing.Suits).Select(static role => role.RoleID)],
                Team = team?.ID ?? 0,
            };
            ground.Add(pack);
            life.After(DroppedItem.Rest, () => End(pack, ground));
        }
    }

    /// <summary>Clients ask again and again for what they still see, so one that has gone is told to have gone.</summary>
    /// <param name="taker">The role itself, or its pet.</param>
    public void Take(ClientControlledActor taker, int id)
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
        taker.HasBeenAt(pack.At, DroppedItem.Reach, life.Now);
        pack.Owner.Bag.TakeFrom(pack.ID);
        hero.Bag.Add(pack.Pile);
        hero.Ground.Take(pack, hero);
    }

    private static (int X, int Y)? FreeCell(MapInstance ground, (int X, int Y) from)
    {
        for (var ring = 0; ring <= Farthest; ring++)
            for (var x = from.X - ring; x <= from.X + ring; x++)
                for (var y = from.Y - ring; y <= from.Y + ring; y++)
                    if (Math.Max(Math.Abs(x - from.X), Math.Abs(y - from.Y)) == ring && ground.Land.IsWay(from, (x, y)) && !ground.HasPackAt((x, y)))
                        return (x, y);
        return null;
    }
}
