namespace Dawnmere.Realms.World;

/// <summary>Creates what the dead leave behind: dropped items, corpses of bosses, and lamps where heroes died.</summary>
internal sealed class Loot(WorldSimulation world, Random random)
{
    /// <summary>The maximum distance between a dropped item and the monster, in cells.</summary>
    private const int MaxDropCells = 6;

    private const int NoLooterID = 0;

    /// <summary>The NPC with the model of the lamp, and the lamp's offset from the hero in cm.</summary>
    private const int GraveLampModel = 403, GraveLampOffset = 90;

    /// <summary>How long corpses remain, and how often a lamp checks whether it is still needed.</summary>
    private static readonly TimeSpan CorpseTime = TimeSpan.FromSeconds(60);

    /// <summary>Drops the loot of a monster for the best group. An elite or boss drops loot for each winner instead; only items that do not
    /// stack drop once, for the best group.</summary>
    /// <param name="topHeroes">The best group: the hero with the most damage and his allies.</param>
    public void DropLoot(Monster monster, List<Hero> winners, List<Hero> topHeroes)
    {
        if (!monster.Definition.IsEliteOrBoss) DropItems(monster, topHeroes, static _ => true);
        else
        {
            foreach (var hero in winners) DropItems(monster, [hero], static definition => !definition.IsUnstackable);
            DropItems(monster, topHeroes, static definition => definition.IsUnstackable);
        }
        // Items that only disconnected heroes could take are delivered at once.
        CollectForAbsent(monster.Map);
    }

    /// <summary>Adds the body of a boss, which its winners may loot.</summary>
    /// <returns>The ID of the corpse.</returns>
    public int AddBossCorpse(Monster boss, List<Hero> winners)
    {
        var corpse = new DeathMarker(world.NextID(), boss.Map, boss.PositionAt(world.Now), boss.Definition.CorpseModel)
        {
            Boss = boss.Definition,
            RespawnTicks = (world.LocalTime + boss.RespawnTime).Ticks,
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

    /// <summary>Adds a lamp with the hero's name where he died.</summary>
    public void AddGraveLamp(Hero hero)
    {
        var position = hero.PositionAt(world.Now);
        var mapData = hero.Map.Data;
        var beside = new Position(position.X - GraveLampOffset, position.Y + GraveLampOffset);
        var isBesideFree = mapData.IsLineWalkable(position.Cell, beside.Cell);
        var graveLamp = new DeathMarker(world.NextID(), hero.Map, isBesideFree ? beside : position, GraveLampModel)
        {
            HeroID = hero.ID,
            Name = hero.Data.RoleName,
        };
        AddToMap(graveLamp);
        RemoveWhenAlive();

        // The lamp stays while the hero is dead on this map, even if he is disconnected: in a dungeon he may wait until his team has won.
        void RemoveWhenAlive() => world.Schedule(CorpseTime, () =>
        {
            if (graveLamp.Map.DeathMarkers.Contains(graveLamp)
                && world.HeroesExceptQuit(graveLamp.Map).Any(one => one.ID == hero.ID && !one.IsAlive))
                RemoveWhenAlive();
            else graveLamp.Map.Remove(graveLamp);
        });
    }

    /// <summary>Removes the lamp of a hero after his revival, or when he will not come back.</summary>
    public static void RemoveGraveLamp(Hero hero)
    {
        foreach (var graveLamp in hero.Map.DeathMarkers.Where(marker => marker.HeroID == hero.ID).ToList()) hero.Map.Remove(graveLamp);
    }

    /// <summary>Moves a hero's items from the corpse to his queued items.</summary>
    public static void EmptyCorpse(DeathMarker corpse, Hero hero)
    {
        corpse.Looters[hero.ID] = null;
        hero.Bag.AddToQueue(hero.Bag.TakeFromContainer(corpse.ID));
    }

    /// <summary>Delivers items that only absent heroes could still take.</summary>
    public static void CollectForAbsent(MapInstance map)
    {
        var unclaimed = map.DroppedItems.Where(item => item.IsReserved && !item.AllowedHeroes.Any(IsThere)).ToList();
        foreach (var item in unclaimed) Expire(item, map);
        foreach (var corpse in map.DeathMarkers)
            foreach (var hero in corpse.Looters.Values.OfType<Hero>().Where(hero => !IsThere(hero.ID)).ToList()) EmptyCorpse(corpse, hero);

        bool IsThere(int role) => map.Find(role) != null;
    }

    private static void Expire(DroppedItem item, MapInstance map)
    {
        if (!map.RemoveExpired(item))
            return;
        var won = item.Owner.Bag.TakeFromContainer(item.ID);
        if (item.IsWanted) item.Owner.Bag.AddToQueue(won);
    }

    private void AddToMap(DeathMarker marker)
    {
        marker.Map.Add(marker, world.Now);
        marker.IsShownAtOnce = true;
    }

    /// <summary>Rolls each entry of a drop table, and picks one of its items that the heroes can use.</summary>
    private IEnumerable<ItemStack> Roll(DropTableEntry[] drops, Func<ItemDefinition, bool> isUsable)
    {
        foreach (var entry in drops)
        {
            if (random.Next(1000) >= entry.Chance)
                continue;
            var candidates = entry.ItemIDs.Select(world.GameData.Items.GetValueOrDefault).OfType<ItemDefinition>()
                .Where(isUsable).ToArray();
            if (candidates.Length == 0)
                continue;
            var definition = candidates[random.Next(candidates.Length)];
            var affixes = definition.IsGear ? world.GameData.GearAffixes.Roll(definition.Quality, random) : null;
            yield return new ItemStack(definition.ID, entry.Count, 0) { Affixes = affixes };
        }
    }

    /// <summary>Drops items on the nearest free cells. An item belongs to the first hero that can use it. Other heroes may not take it at
    /// first, because players cannot trade.</summary>
    private void DropItems(Monster monster, List<Hero> takers, Func<ItemDefinition, bool> filter)
    {
        var map = monster.Map;
        var team = world.Teams.Find(takers[0].ID);
        var isReserved = monster.Definition.IsEliteOrBoss || map.Dungeon != null;
        var friends = takers.ConvertAll(static hero => hero.Data);
        if (!isReserved && team != null) friends = [.. friends.Union(team.Members.Select(static member => member.Data))];
        // Elites and bosses are large, so their items drop at the hero's feet if he is near them.
        var position = monster.PositionAt(world.Now);
        var heroPosition = takers[0].PositionAt(world.Now);
        var reach = monster.Definition.AttackRange + Hero.PositionTolerance;
        if (monster.Definition.IsEliteOrBoss && position.DistanceTo(heroPosition) <= reach)
            position = heroPosition;
        foreach (var stack in Roll(monster.Definition.Drops, IsDropped))
        {
            var id = world.NextID();
            var cell = FreeCell(map, position.Cell);
            var definition = world.GameData.Items[stack.ItemID];
            var owner = takers.Find(hero => definition.IsUsableBy(hero.Data))!;
            if (isReserved) owner.QueuedItems.Add(stack with { ContainerID = cell == null ? 0 : id });
            if (cell is not var (x, y))
                continue;
            var item = new DroppedItem(id, owner, stack, Position.CellCenter(x, y), world.Now, world.Clock)
            {
                IsReserved = isReserved,
                AllowedHeroes = [.. friends.Where(definition.IsUsableBy).Select(static role => role.RoleID)],
                Winners = [.. takers.Select(static hero => hero.ID)],
                TeamID = team?.ID ?? 0,
            };
            map.Add(item);
            world.Schedule(DroppedItem.Lifetime, () => Expire(item, map));
        }

        bool IsDropped(ItemDefinition definition) => filter(definition) && takers.Exists(hero => definition.IsUsableBy(hero.Data));
    }

    /// <summary>Picks up an item. Clients repeat the request while they see the item, so they are told if it no longer exists.</summary>
    /// <param name="taker">The hero or the hero's pet.</param>
    public void PickUp(ClientControlledActor taker, int id)
    {
        if (taker.Controller is not { IsAlive: true } hero)
            return;
        if (hero.Map.FindDroppedItem(id) is not { } item)
        {
            hero.Session.Send(CMD_SPR_DELGOODSPACK, $"{id}:{NoLooterID}");
            return;
        }
        if (!item.CanBeTakenBy(hero, taker, world.Now) || !hero.Bag.HasRoomFor([item.Stack]))
            return;
        taker.RecordActionNear(item.Position, DroppedItem.PickupRadius, world.Now);
        item.Owner.Bag.TakeFromContainer(item.ID);
        if (item.Stack.ItemID == ItemDefinition.Coins && item.AllowedHeroes.Contains(hero.ID)) DivideCoins(item, hero);
        else hero.Bag.Add(item.Stack);
        hero.Map.RemoveTaken(item, hero);
    }

    /// <summary>Divides coins among the hero that picks them up and their winners. The others get their shares within a second, or after a
    /// reconnect. Winners that have quit or gone to another map get none.</summary>
    private void DivideCoins(DroppedItem coins, Hero taker)
    {
        var others = world.HeroesExceptQuit(taker.Map).Where(hero => hero != taker && coins.Winners.Contains(hero.ID));
        var heroes = others.Append(taker).ToArray();
        var (share, rest) = Math.DivRem(coins.Stack.Count, heroes.Length);
        // Random heroes get the coins that are left. Most drops are small, so one hero would otherwise get far more in the long run.
        random.Shuffle(heroes);
        for (var i = 0; i < heroes.Length; i++)
        {
            var stack = coins.Stack with { Count = i < rest ? share + 1 : share };
            if (stack.Count == 0)
                continue;
            if (heroes[i] == taker) taker.Bag.Add(stack);
            else heroes[i].Bag.AddToQueue([stack]);
        }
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
