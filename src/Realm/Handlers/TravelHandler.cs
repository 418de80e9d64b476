using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Takes roles to other maps: through gates, into dungeons, and by scroll.</summary>
internal sealed class TravelHandler(WorldHandler world, WorldSimulation simulation)
{
    /// <summary>What clients know about maps that do not open.</summary>
    private const int SpecialMap = -2, LevelTooLow = -11, NoEntriesLeft = -12, WrongGate = -13, SameMap = -15, Closed = -17;

    private const int TeleportScroll = 30801001;

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_MAPCHANGE, SessionState.InWorld, GoThroughGate);
        commands.Add(CMD_SPR_ENTERFUBEN, SessionState.InWorld, (session, body) => HandleTravelRequest(session, body, 3, (hero, numbers) =>
            simulation.GameData.Dungeons.TryGetValue(numbers[1], out var dungeon) ? EnterDungeon(hero, dungeon, -1) : SpecialMap));
        commands.Add(CMD_SPR_GETFUBENBEGININFO, SessionState.InWorld, SendDungeonStatus);
        commands.Add(CMD_SPR_ENTERTASKFUBEN, SessionState.InWorld, (session, body) => HandleTravelRequest(session, body, 2, static (_, _) => Closed));
        commands.Add(CMD_SPR_GOTOMAP, SessionState.InWorld, (session, body) => HandleTravelRequest(session, body, 2, (hero, numbers) => UseScroll(hero, numbers[1], 0)));
        commands.Add(CMD_SPR_FINDMONSTERTRANSPORT, SessionState.InWorld, (session, body) => HandleTravelRequest(session, body, 3, (hero, numbers) => UseScroll(hero, numbers[1], numbers[2])));
        simulation.DungeonClosed += ReturnFromDungeon;
    }

    private static void Refuse(Hero hero, int gate, int reason) => hero.Session.Send(CMD_SPR_MAPCHANGE, new SCMapChange(hero.ID, gate, 0, 0, 0, 0, reason));

    private void HandleTravelRequest(ClientSession session, PacketBody body, int count, Func<Hero, int[], int> answer)
    {
        var numbers = body.Numbers(count);
        // Whoever has fallen meanwhile still waits for an answer.
        if (world.Find(session) is { } hero && hero.ID == numbers[0] && (hero.IsAlive ? answer(hero, numbers) : Closed) is var reason and not 0)
            Refuse(hero, -1, reason);
    }

    private void GoThroughGate(ClientSession session, PacketBody body)
    {
        var request = body.Read<SCMapChange>();
        if (world.Find(session) is not { } hero || request.RoleID != hero.ID)
            return;
        var reason = !hero.Map.Data.Gates.TryGetValue(request.TeleportID, out var gate)
            || hero.PositionAt(simulation.Now).DistanceTo(gate.Position) > gate.Radius + Hero.PositionTolerance
            || !gate.IsOpenTo(hero) ? WrongGate
            : !hero.IsAlive || !simulation.GameData.Maps.TryGetValue(gate.TargetMap, out var mapData) ? Closed
            : simulation.GameData.FindDungeon(gate.TargetMap) is { } dungeon ? EnterDungeon(hero, dungeon, request.TeleportID)
            : hero.Level < mapData.MinLevel ? LevelTooLow
            : Go(new MapTransfer(mapData, gate.Arrival, gate.Direction));
        if (reason != 0) Refuse(hero, request.TeleportID, reason);

        int Go(MapTransfer transfer)
        {
            world.Travel(hero, transfer, request.TeleportID);
            return 0;
        }
    }

    /// <summary>Before its gate somebody asks how his friends fare in there, or inside since when it is open. Whom today's visits keep out has no friends
    /// there: he would be asked whether he still wants to go in, and then refused.</summary>
    private void SendDungeonStatus(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(2);
        if (world.Find(session, numbers[0]) is { } hero && simulation.GameData.Dungeons.TryGetValue(numbers[1], out var dungeon)
            && simulation.GameData.Maps.TryGetValue(dungeon.MapCode, out var mapData))
            simulation.DungeonRuns.SendStatus(hero, dungeon, hero.Map.Dungeon == dungeon ? hero.Map
                : simulation.DungeonRuns.HasEntriesLeft(hero, dungeon)
                ? simulation.FindInstance(new MapTransfer(mapData, mapData.RespawnPosition, 0, dungeon), hero.Data.TeamID) : null);
    }

    private int EnterDungeon(Hero hero, Dungeon dungeon, int gate)
    {
        if (hero.Map.Dungeon != null || !simulation.GameData.Maps.TryGetValue(dungeon.MapCode, out var mapData))
            return Closed;
        if (hero.Level < dungeon.MinLevel)
            return LevelTooLow;
        if (!simulation.DungeonRuns.HasEntriesLeft(hero, dungeon))
            return NoEntriesLeft;
        world.Travel(hero, new MapTransfer(mapData, mapData.RespawnPosition, 0, dungeon), gate);
        return 0;
    }

    /// <summary>A scroll leads to where a land wakes its fallen, or to a kind of monster.</summary>
    private int UseScroll(Hero hero, int map, int kind)
    {
        if (simulation.FindMap(map) is not { Data: var mapData })
            return SpecialMap;
        if (hero.Level < mapData.MinLevel)
            return LevelTooLow;
        if (mapData == hero.Map.Data && kind == 0)
            return SameMap;
        // Nobody reads himself to where no gate leads him yet.
        var ways = simulation.GameData.Maps.Values.SelectMany(static from => from.Gates.Values).Where(gate => gate.TargetMap == map).ToList();
        if (ways.Count > 0 && !ways.Exists(gate => gate.IsOpenTo(hero)))
            return Closed;
        var place = mapData.RespawnPosition;
        if (kind != 0)
        {
            if (mapData.Spawns.Find(spawn => spawn.MonsterID == kind) is not { } home)
                return Closed;
            place = home.Position;
        }
        if (hero.Bag.FindByItem(TeleportScroll) is not { } scroll)
        {
            hero.SendNotice(StdErrors.ItemMissing);
            return 0;
        }
        hero.Bag.Remove(scroll, 1);
        if (mapData == hero.Map.Data) world.Teleport(hero, place);
        else world.Travel(hero, new MapTransfer(mapData, place, hero.Direction));
        return 0;
    }

    /// <summary>Whoever has to leave a dungeon stands where it came from, alive.</summary>
    private void ReturnFromDungeon(Hero hero)
    {
        if (simulation.FindMap(hero.Data.MapCode) is not { Data: var mapData })
            return;
        world.Travel(hero, new MapTransfer(mapData, new Position(hero.Data.PosX, hero.Data.PosY), hero.Data.RoleDirection));
    }
}
