using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Takes heroes to other maps: through gates, into dungeons and by scroll.</summary>
internal sealed class TravelHandler(WorldHandler world, WorldSimulation simulation)
{
    /// <summary>Reasons why a hero cannot change the map, as clients number them.</summary>
    private const int SpecialMap = -2, LevelTooLow = -11, NoEntriesLeft = -12, WrongGate = -13, SameMap = -15, Closed = -17;

    /// <summary>Sent instead of a gate for other ways to travel.</summary>
    private const int NoGate = -1;

    /// <summary>The item that a hero needs to teleport.</summary>
    private const int TeleportScroll = 30801001;

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_MAPCHANGE, SessionState.InWorld, GoThroughGate);
        commands.Add(CMD_SPR_ENTERFUBEN, SessionState.InWorld, (session, body) => HandleTravelRequest(session, body, 3, EnterDungeonByID));
        commands.Add(CMD_SPR_GETFUBENBEGININFO, SessionState.InWorld, SendDungeonStatus);
        commands.Add(CMD_SPR_ENTERTASKFUBEN, SessionState.InWorld,
            (session, body) => HandleTravelRequest(session, body, 2, static (_, _) => Closed));
        commands.Add(CMD_SPR_GOTOMAP, SessionState.InWorld,
            (session, body) => HandleTravelRequest(session, body, 2, (hero, numbers) => UseScroll(hero, numbers[1], 0)));
        commands.Add(CMD_SPR_FINDMONSTERTRANSPORT, SessionState.InWorld,
            (session, body) => HandleTravelRequest(session, body, 3, (hero, numbers) => UseScroll(hero, numbers[1], numbers[2])));
        simulation.DungeonClosed += ReturnFromDungeon;
    }

    private static void Refuse(Hero hero, int gate, int reason) =>
        hero.Session.Send(CMD_SPR_MAPCHANGE, new SCMapChange(hero.ID, gate, 0, 0, 0, 0, reason));

    /// <summary>Handles a request to travel without a gate. The command begins with the role.</summary>
    /// <param name="travel">Returns 0, or the reason why the hero cannot travel.</param>
    private void HandleTravelRequest(ClientSession session, PacketBody body, int fieldCount, Func<Hero, int[], int> travel)
    {
        var numbers = body.Numbers(fieldCount);
        if (world.Find(session) is not { } hero || hero.ID != numbers[0])
            return;
        // A hero who has died meanwhile gets an answer, too, because his client waits for it.
        var reason = hero.IsAlive ? travel(hero, numbers) : Closed;
        if (reason != 0) Refuse(hero, NoGate, reason);
    }

    private void GoThroughGate(ClientSession session, PacketBody body)
    {
        var request = body.Read<SCMapChange>();
        if (world.Find(session) is not { } hero || request.RoleID != hero.ID)
            return;
        var reason = EnterGate(hero, request.TeleportID);
        if (reason != 0) Refuse(hero, request.TeleportID, reason);
    }

    /// <returns>0, or the reason why the hero cannot pass.</returns>
    private int EnterGate(Hero hero, int gateID)
    {
        if (!hero.Map.Data.Gates.TryGetValue(gateID, out var gate) || !gate.IsOpenTo(hero))
            return WrongGate;
        if (hero.PositionAt(simulation.Now).DistanceTo(gate.Position) > gate.Radius + Hero.PositionTolerance)
            return WrongGate;
        if (!hero.IsAlive || !simulation.GameData.Maps.TryGetValue(gate.TargetMap, out var mapData))
            return Closed;
        if (simulation.GameData.FindDungeon(gate.TargetMap) is { } dungeon)
            return EnterDungeon(hero, dungeon, gateID);
        if (hero.Level < mapData.MinLevel)
            return LevelTooLow;
        world.Travel(hero, new MapTransfer(mapData, gate.Arrival, gate.Direction), gateID);
        return 0;
    }

    /// <summary>Sends the status of the dungeon that the hero is in or would enter. Without entries left today, he gets the status of a new
    /// dungeon. Otherwise his client would ask whether he wants to join his team there, and then he would be refused.</summary>
    private void SendDungeonStatus(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(2);
        if (world.Find(session, numbers[0]) is not { } hero || !simulation.GameData.Dungeons.TryGetValue(numbers[1], out var dungeon)
            || !simulation.GameData.Maps.TryGetValue(dungeon.MapCode, out var mapData))
            return;
        MapInstance? instance = null;
        if (hero.Map.Dungeon == dungeon)
            instance = hero.Map;
        else if (simulation.DungeonRuns.HasEntriesLeft(hero, dungeon))
            instance = simulation.FindInstance(new MapTransfer(mapData, mapData.RespawnPosition, 0, dungeon), hero.Data.TeamID);
        simulation.DungeonRuns.SendStatus(hero, dungeon, instance);
    }

    private int EnterDungeonByID(Hero hero, int[] numbers) =>
        simulation.GameData.Dungeons.TryGetValue(numbers[1], out var dungeon) ? EnterDungeon(hero, dungeon, NoGate) : SpecialMap;

    /// <returns>0, or the reason why the hero cannot enter.</returns>
    private int EnterDungeon(Hero hero, Dungeon dungeon, int gateID)
    {
        if (hero.Map.Dungeon != null || !simulation.GameData.Maps.TryGetValue(dungeon.MapCode, out var mapData))
            return Closed;
        if (hero.Level < dungeon.MinLevel)
            return LevelTooLow;
        if (!simulation.DungeonRuns.HasEntriesLeft(hero, dungeon))
            return NoEntriesLeft;
        world.Travel(hero, new MapTransfer(mapData, mapData.RespawnPosition, 0, dungeon), gateID);
        return 0;
    }

    /// <summary>Teleports a hero with a scroll.</summary>
    /// <param name="monsterID">The kind of monster at the destination, which is its spawn point; 0 for the map's respawn position.</param>
    /// <returns>0 if he travels or has been told that he needs a scroll, else the reason why he cannot go there.</returns>
    private int UseScroll(Hero hero, int mapCode, int monsterID)
    {
        if (simulation.FindMap(mapCode) is not { Data: var mapData })
            return SpecialMap;
        if (hero.Level < mapData.MinLevel)
            return LevelTooLow;
        if (mapData == hero.Map.Data && monsterID == 0)
            return SameMap;
        if (!IsReachableByGate(hero, mapCode))
            return Closed;
        var position = mapData.RespawnPosition;
        if (monsterID != 0)
        {
            if (mapData.Spawns.Find(spawn => spawn.MonsterID == monsterID) is not { } monsterSpawn)
                return Closed;
            position = monsterSpawn.Position;
        }
        if (hero.Bag.FindByItem(TeleportScroll) is not { } scroll)
        {
            hero.SendNotice(StdErrors.ItemMissing);
            return 0;
        }
        hero.Bag.Remove(scroll, 1);
        if (mapData == hero.Map.Data) world.Teleport(hero, position);
        else world.Travel(hero, new MapTransfer(mapData, position, hero.Direction));
        return 0;
    }

    /// <summary>Whether a gate to the map is open to the hero, or none leads there. Otherwise scrolls would skip a part of the
    /// story.</summary>
    private bool IsReachableByGate(Hero hero, int mapCode)
    {
        var gates = simulation.GameData.Maps.Values.SelectMany(static map => map.Gates.Values)
            .Where(gate => gate.TargetMap == mapCode).ToList();
        return gates.Count == 0 || gates.Exists(gate => gate.IsOpenTo(hero));
    }

    /// <summary>Takes a hero from a closed dungeon to where he was before he entered it.</summary>
    private void ReturnFromDungeon(Hero hero)
    {
        // In a dungeon the saved position stays the one outside.
        if (simulation.FindMap(hero.Data.MapCode) is { Data: var mapData })
            world.Travel(hero, new MapTransfer(mapData, new Position(hero.Data.PosX, hero.Data.PosY), hero.Data.RoleDirection));
    }
}
