namespace Dawnmere.Realms.World;

/// <summary>What is left of the dead: goods on the ground for those who may take them, the bodies of bosses, and a lamp for a hero.</summary>
internal sealed class Loot(WorldSimulation world, Random random)
{
    /// <summary>Cells around the corpse, beyond which nothing falls.</summary>
    private const int MaxDropCells = 6;

    private const int NoTaker = 0;

    /// <summary>How the lamp looks that burns for a hero, and how far from him it stands.</summary>
    private const int GraveLampLook = 403, GraveLampOffset = 90;

    /// <summary>For so long bodies lie there, and lamps burn at least.</summary>
    private static readonly TimeSpan CorpseTime = TimeSpan.FromSeconds(60);

    /// <summary>Of what a great foe leaves each winner has his own, but there is only one of each single piece: that is for whoever did most and his
    /// friends, and so is all that common ones leave.</summary>
    public void DropLoot(Monster monster, List<Hero> winners, List<Hero> topHeroes)
    {
        if (!monster.Definition.IsElite) DropItems(monster, topHeroes, static _ => true);
        else
        {
            foreach (var hero in winners) DropItems(monster, [hero], static definition => !definition.IsUnstackable);
            DropItems(monster, topHeroes, static definition => definition.IsUnstackable);
        }
        // A lost line keeps nobody from what he has won.
        CollectForAbsent(monster.Map);
    }

    /// <summary>The body of a boss lies there for the winners.</summary>
    /// <returns>Its number.</returns>
    public int AddBossCorpse(Monster boss, List<Hero> winners)
    {
        var corpse = new Corpse(world.NextID(), boss.Map, boss.PositionAt(world.Now), boss.Definition.CorpseLook)
        {
            Boss = boss.Definition,
            RespawnTicks = (world.Date + boss.RespawnTime).Ticks,
            Looters = winners.ToDictionary(static hero => hero.ID, static hero => (Hero?)hero),
            Direction = boss.Direction,
        };
        foreach (var hero in winners)
            hero.QueuedItems.AddRange(Roll(boss.Definition.CorpseDrops, definition => definition.IsUsableBy(hero.Data))
                .Select(stack => stack with { ContainerID = corpse.ID }));
        world.Schedule(CorpseTime, () =>
        {
            winners.ForEach(hero => EmptyCorpse(corpse, hero));
            corpse.Map.Remove(corpse);
        });
        AddToMap(corpse);
        return corpse.ID;
    }

    /// <summary>A lamp burns beside a fallen hero, under his name.</summary>
    public void AddGraveLamp(Hero hero)
    {
        var position = hero.PositionAt(world.Now);
        var mapData = hero.Map.Data;
        var beside = new Position(position.X - GraveLampOffset, position.Y + GraveLampOffset);
        var corpse = new Corpse(world.NextID(), hero.Map, mapData.IsLineWalkable(position.Cell, beside.Cell)
            ? beside : position, GraveLampLook) { HeroID = hero.ID, Name = hero.Data.RoleName };
        AddToMap(corpse);
        RemoveWhenAlive();

        // In a dungeon he may lie there until his friends have won, and lose his line meanwhile.
        void RemoveWhenAlive() => world.Schedule(CorpseTime, () =>
        {
            if (corpse.Map.Corpses.Contains(corpse) && world.HeroesIn(corpse.Map).Any(one => one.ID == hero.ID && !one.IsAlive))
                RemoveWhenAlive();
            else corpse.Map.Remove(corpse);
        });
    }

    /// <summary>He has risen, and his name stands over himself again.</summary>
    public static void RemoveGraveLamp(Hero hero)
    {
        foreach (var graveLamp in hero.Map.Corpses.Where(corpse => corpse.HeroID == hero.ID).ToList()) hero.Map.Remove(graveLamp);
    }

    /// <summary>What somebody has won there lies in it no more.</summary>
    public static void EmptyCorpse(Corpse corpse, Hero hero)
    {
        corpse.Looters[hero.ID] = null;
        hero.Bag.Queue(hero.Bag.TakeFromContainer(corpse.ID));
    }

    /// <summary>Whoever has gone, or has lost his line, has what only he could still take there.</summary>
    public static void CollectForAbsent(MapInstance map)
    {
        foreach (var item in map.DroppedItems.Where(droppedItem => droppedItem.IsReserved && !droppedItem.AllowedHeroes.Any(IsThere))
            .ToList())
            Expire(item, map);
        foreach (var corpse in map.Corpses)
            foreach (var hero in corpse.Looters.Values.OfType<Hero>().Where(hero => !IsThere(hero.ID)).ToList()) EmptyCorpse(corpse, hero);

        bool IsThere(int role) => map.Find(role) != null;
    }

    private static void Expire(DroppedItem item, MapInstance map)
    {
        if (!map.RemoveExpired(item))
            return;
        var won = item.Owner.Bag.TakeFromContainer(item.ID);
        if (item.IsWanted) item.Owner.Bag.Queue(won);
    }

    private void AddToMap(Corpse corpse)
    {
        corpse.Map.Add(corpse, world.Now);
        corpse.IsShownAtOnce = true;
    }

    /// <summary>Of each fall one thing that somebody can use, when chance has it.</summary>
    private IEnumerable<ItemStack> Roll(DropTableEntry[] drops, Func<ItemDefinition, bool> isUsable)
    {
        foreach (var entry in drops)
            if (random.Next(1000) < entry.Chance && entry.ItemIDs.Select(world.GameData.Items.GetValueOrDefault).OfType<ItemDefinition>()
                .Where(isUsable).ToArray() is { Length: > 0 } candidates && candidates[random.Next(candidates.Length)] is var definition)
                yield return new ItemStack(definition.ID, entry.Count, 0) { Affixes = definition.IsGear
                    ? world.GameData.GearAffixes.Roll(definition.Quality, random) : null };
    }

    /// <summary>Lets things fall to the nearest cells where nothing lies. What not all of the takers can use is for those who can: friends have no other
    /// way to give it to each other. It is the first one's of them, if none picks it up.</summary>
    private void DropItems(Monster monster, List<Hero> takers, Func<ItemDefinition, bool> filter)
    {
        var map = monster.Map;
        var team = world.Teams.Find(takers[0].ID);
        var isWon = monster.Definition.IsElite || map.Dungeon != null;
        var friends = takers.ConvertAll(static hero => hero.Data);
        if (!isWon && team != null) friends = [.. friends.Union(team.Members.Select(static member => member.Data))];
        // Great bodies keep one at a distance: what they leave comes to the feet of whoever stands there.
        var position = monster.PositionAt(world.Now);
        var heroPosition = takers[0].PositionAt(world.Now);
        if (monster.Definition.IsElite && position.DistanceTo(heroPosition) <= monster.Definition.AttackRange + Hero.PositionTolerance)
            position = heroPosition;
        foreach (var stack in Roll(monster.Definition.Drops, definition => filter(definition)
            && takers.Exists(hero => definition.IsUsableBy(hero.Data))))
        {
            var id = world.NextID();
            var cell = FreeCell(map, position.Cell);
            var definition = world.GameData.Items[stack.ItemID];
            var owner = takers.Find(hero => definition.IsUsableBy(hero.Data))!;
            if (isWon) owner.QueuedItems.Add(stack with { ContainerID = cell == null ? 0 : id });
            if (cell is not var (x, y))
                continue;
            var item = new DroppedItem(id, owner, stack, Position.CellCenter(x, y), world.Now, world.Clock)
            {
                IsReserved = isWon,
                AllowedHeroes = [.. friends.Where(definition.IsUsableBy).Select(static role => role.RoleID)],
                TeamID = team?.ID ?? 0,
            };
            map.Add(item);
            world.Schedule(DroppedItem.Lifetime, () => Expire(item, map));
        }
    }

    /// <summary>Clients ask again and again for what they still see, so one that has gone is told to have gone.</summary>
    /// <param name="taker">The role itself, or its pet.</param>
    public void PickUp(ClientControlledActor taker, int id)
    {
        if (taker.Controller is not { IsAlive: true } hero)
            return;
        if (hero.Map.FindDroppedItem(id) is not { } item)
        {
            hero.Session.Send(CMD_SPR_DELGOODSPACK, $"{id}:{NoTaker}");
            return;
        }
        if (!item.CanBeTakenBy(hero, taker, world.Now) || !hero.Bag.HasRoomFor([item.Stack]))
            return;
        taker.ConfirmPresence(item.Position, DroppedItem.PickupRadius, world.Now);
        item.Owner.Bag.TakeFromContainer(item.ID);
        hero.Bag.Add(item.Stack);
        hero.Map.RemoveTaken(item, hero);
    }

    private static (int X, int Y)? FreeCell(MapInstance map, (int X, int Y) from)
    {
        for (var ring = 0; ring <= MaxDropCells; ring++)
            for (var x = from.X - ring; x <= from.X + ring; x++)
                for (var y = from.Y - ring; y <= from.Y + ring; y++)
                    if (Math.Max(Math.Abs(x - from.X), Math.Abs(y - from.Y)) == ring && map.Data.IsLineWalkable(from, (x, y))
                        && !map.HasDroppedItemAt((x, y)))
                        return (x, y);
        return null;
    }
}
