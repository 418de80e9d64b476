namespace Dawnmere.Realms.World;

/// <summary>Puts on the ground what falls from dead monsters, and gives it to those who may take it.</summary>
internal sealed class Remains(Life life, Random chance)
{
    /// <summary>Cells around the corpse, beyond which nothing falls.</summary>
    private const int Farthest = 6;

    private const int NoTaker = 0;

    /// <summary>Only what somebody who fought can use falls; it is for whoever did most.</summary>
    public void Leave(Beast beast)
    {
        var fighters = beast.Wounds.Where(wound => wound.Value > 0 && beast.Ground.Find(wound.Key.ID) == wound.Key).OrderByDescending(static wound => wound.Value).ToList();
        if (fighters.Count == 0)
            return;
        foreach (var fall in beast.Kind.Falls)
        {
            if (chance.Next(1000) >= fall.Chance)
                continue;
            var things = fall.Things.Where(id => life.Atlas.Things.TryGetValue(id, out var thing) && fighters.Exists(fighter => thing.Suits(fighter.Key.Data))).ToArray();
            if (things.Length > 0)
                Drop(beast.Ground, beast.At(life.Now), fighters[0].Key, new Pile(things[chance.Next(things.Length)], fall.Count, 0));
        }
    }

    /// <summary>Lets something fall to the nearest cell where nothing lies.</summary>
    public void Drop(Ground ground, Place near, Hero owner, Pile pile)
    {
        if (FreeCell(ground, near.Cell) is not { } cell)
            return;
        var pack = new Pack(life.NextID(), owner.ID, pile, Place.Middle(cell.X, cell.Y), life.Now, life.Clock);
        ground.Add(pack);
        life.After(Pack.Rest, () => ground.Clear(pack));
    }

    /// <summary>Clients ask again and again for what they still see, so one that has gone is told to have gone.</summary>
    public void Take(Hero hero, int id)
    {
        if (hero.Ground.FindPack(id) is not { } pack)
        {
            hero.Visitor.Send(CMD_SPR_DELGOODSPACK, $"{id}:{NoTaker}");
            return;
        }
        if (!pack.IsFor(hero, life.Now) || !hero.Bag.HasRoomFor([pack.Pile]))
            return;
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
