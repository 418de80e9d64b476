using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Takes what players do on the map. What cannot be is not believed, and dropped: it may have been on its way while
/// the role changed the map.</summary>
internal sealed class WorldHandler(WorldSimulation simulation, IReadOnlyCollection<string> masters)
{
    private const int RunSpeed = 600, AutoFightStarted = 1, PeaceMode = 0, Standing = 0, FirstEmote = 28, LastEmote = 38;

    /// <summary>What a pet does that keeps pace with its master; else it goes as fast as it can.</summary>
    private const int PetFollowAction = 2;

    private readonly Dictionary<ClientSession, Hero> _heroes = [];

    /// <summary>Whoever loads the map of a dungeon. Their roles are still saved where they came from.</summary>
    private readonly Dictionary<ClientSession, MapTransfer> _pendingTransfers = [];

    /// <summary>Whose diamonds have changed while its client could not hear of it.</summary>
    private readonly HashSet<Role> _rolesWithUnsentDiamonds = [];

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_MOVE, SessionState.InWorld, Move);
        commands.Add(CMD_SPR_MOVEEND, SessionState.InWorld, Stop);
        commands.Add(CMD_SPR_STOPMOVE, SessionState.InWorld, StopAtCurrentPosition);
        commands.Add(CMD_SPR_ACTTION, SessionState.InWorld, OnAction);
        commands.Add(CMD_SPR_AUTOFIGHT, SessionState.InWorld, OnAutoFight);
        commands.Add(CMD_SPR_REALIVE, SessionState.InWorld, Revive);
        commands.Add(CMD_SPR_NOTIFYGETGOODSPACK, SessionState.InWorld, (session, body) =>
        {
            var numbers = body.Numbers(2);
            if (FindHeroOrPet(session, numbers[0]) is { Controller.IsAlive: true } taker) simulation.Loot.PickUp(taker, numbers[1]);
        });
        commands.Add(CMD_SPR_CLICKONGOODSPACK, SessionState.InWorld, (session, body) =>
        {
            var numbers = body.Numbers(3);
            if (FindAliveOrDead(session, numbers[0]) is { } hero && hero.Map.FindDroppedItem(numbers[1]) is { } item && item.Owner == hero) item.IsWanted = numbers[2] != 0;
        });
        // Only pets that lag behind ask for it.
        commands.Add(CMD_SPR_CHANGEPOS, SessionState.InWorld, (session, body) =>
        {
            if (FindHeroOrPet(session, body.Numbers(5)[0]) is Pet pet) pet.ReturnToOwner(simulation.Now);
        });
        commands.Add(CMD_SPR_FINDMONSTER, SessionState.InWorld, FindMonster);
        commands.Add(CMD_SPR_CHGPKMODE, SessionState.InWorld, (session, _) => session.Send(CMD_SPR_CHGPKMODE, $"{session.Role!.Data.RoleID}:{PeaceMode}"));
        commands.Add(CMD_SPR_CAIJI_START, SessionState.InWorld, (session, body) => Gather(session, body, CMD_SPR_CAIJI_START, simulation.Interactions.Begin));
        commands.Add(CMD_SPR_CAIJI_FINISH, SessionState.InWorld, (session, body) => Gather(session, body, CMD_SPR_CAIJI_FINISH, simulation.Interactions.Finish));
        commands.Add(CMD_SPR_ENDBOSSANIMATION, SessionState.InWorld, (session, body) =>
        {
            if (Find(session) is { } hero) simulation.Cutscenes.End(hero, body.Numbers(9)[1]);
        });
        commands.Add(CMD_SPR_GETATTRIB2, SessionState.InWorld, (session, _) => Find(session)?.UpdateStats());
    }

    /// <summary>Platforms call their players as they like: masters have accounts of the realm itself, where each name is there once.</summary>
    public void Prepare(Account account, Role role)
    {
        role.Data.GMAuth = account.Password != null && masters.Contains(account.Name) ? 1 : 0;
        simulation.PrepareRole(role);
    }

    /// <summary>Tells a client its role. Who was in a dungeon comes back there while it is open, but is still saved where he came from.</summary>
    public void SendRole(ClientSession session)
    {
        var role = session.Role!.Data;
        var saved = (role.MapCode, role.PosX, role.PosY, role.RoleDirection);
        if (simulation.DisconnectedHeroes.FindReturn(role.RoleID) is { } transfer)
        {
            _pendingTransfers[session] = transfer;
            (role.MapCode, role.PosX, role.PosY, role.RoleDirection) = (transfer.Map.Code, transfer.Position.X, transfer.Position.Y, transfer.Direction);
        }
        session.Send(CMD_INIT_GAME, role);
        (role.MapCode, role.PosX, role.PosY, role.RoleDirection) = saved;
    }

    /// <summary>The client has loaded the map: the role appears there, and sees who is around.</summary>
    public void OnMapLoaded(ClientSession session)
    {
        if (Find(session) is { } known)
        {
            known.ForcePosition(known.PositionAt(simulation.Now), simulation.Now);
            simulation.ResendMap(known);
            return;
        }
        _pendingTransfers.Remove(session, out var transfer);
        if (transfer != null && simulation.IsClosed(transfer))
        {
            var saved = session.Role!.Data;
            SendMapChange(session, saved.MapCode, new Position(saved.PosX, saved.PosY), saved.RoleDirection);
            return;
        }
        var told = transfer?.Position ?? new Position(session.Role!.Data.PosX, session.Role.Data.PosY);
        if (simulation.Enter(session, session.Role!, transfer) is not { } hero)
            return;
        _heroes.Add(session, hero);
        // Friends who set out together were told the same place. Who has fallen hears it when he wakes.
        if (hero.IsAlive && hero.PositionAt(simulation.Now) is var place && place != told) hero.ForcePosition(place, simulation.Now);
        if (hero.Data.LoginNum == 0) Announcements.Welcome(hero);
        hero.Data.LoginNum = 1;
        simulation.Quests.StartSideQuests(hero);
        if (_rolesWithUnsentDiamonds.Remove(session.Role!)) hero.Bag.SendDiamonds();
    }

    /// <summary>A visitor has left the realm.</summary>
    public void OnDisconnected(ClientSession session)
    {
        if (Find(session) is { } hero) simulation.DisconnectedHeroes.Add(hero);
        Leave(session);
    }

    private void Leave(ClientSession session)
    {
        _pendingTransfers.Remove(session);
        if (_heroes.Remove(session, out var hero)) simulation.Leave(hero);
    }

    /// <summary>Takes the places of all heroes into their roles.</summary>
    public void SavePositions()
    {
        foreach (var hero in _heroes.Values)
            hero.SavePosition(simulation.Now);
    }

    /// <summary>Gives diamonds to a role, whether it is there or not.</summary>
    public void GiveDiamonds(Role role, int diamonds)
    {
        if (Find(hero => hero.Session.Role == role) is { } hero)
        {
            hero.Bag.AddDiamonds(diamonds);
            return;
        }
        role.Data.UserMoney = Bag.AddCapped(role.Data.UserMoney, diamonds);
        _rolesWithUnsentDiamonds.Add(role);
    }

    /// <summary>The role that somebody plays.</summary>
    public Hero? Find(ClientSession session) => _heroes.GetValueOrDefault(session);

    /// <summary>The same while it lives; none when the wish is about another one.</summary>
    public Hero? Find(ClientSession session, int role) => FindAliveOrDead(session, role) is { IsAlive: true } hero ? hero : null;

    /// <summary>For what a player does in windows that were open when it fell: they stay open, and he has time.</summary>
    public Hero? FindAliveOrDead(ClientSession session, int role) => Find(session) is { } hero && hero.ID == role ? hero : null;

    /// <summary>The role while it lives, or its pet, which comes home to the fallen too.</summary>
    private ClientControlledActor? FindHeroOrPet(ClientSession session, int id) => Find(session) is { Pet: { } pet } && pet.ID == id ? pet : Find(session, id);

    /// <summary>Somebody who is in the world, by what is known of him.</summary>
    public Hero? Find(Func<Hero, bool> isMeant) => _heroes.Values.FirstOrDefault(isMeant);

    private void Move(ClientSession session, PacketBody body)
    {
        var request = body.Read<SpriteMoveData>();
        if (FindHeroOrPet(session, request.roleID) is not { } walker || request.mapCode != walker.Map.Data.Code || request.pathString is not { Count: >= 2 and <= 1024 } path)
            return;
        var corners = new (int X, int Y)[path.Count / 2];
        for (var i = 0; i < corners.Length; i++)
            corners[i] = (path[2 * i], path[2 * i + 1]);
        var now = simulation.Now;
        var mapData = walker.Map.Data;
        var said = walker.RegisterMessage(request.startMoveTicks, now);
        var begin = Position.CellCenter(corners[0].X, corners[0].Y);
        // Cells are looked at first: places and ways are only reckoned for those that are on the map.
        if (!Array.TrueForAll(corners, corner => mapData.IsWalkable(corner.X, corner.Y)))
            return;
        for (var i = 1; i < corners.Length; i++)
            if (!mapData.IsLineWalkable(corners[i - 1], corners[i]))
                return;
        // Else it would run about alone on its own screen.
        if (walker.IsStunned(said) || !walker.TryAcceptPosition(begin, said))
        {
            walker.Correct(begin, walker.PositionAt(now), said, now);
            return;
        }
        if (walker is Hero hero) hero.Interaction = null;
        StartWalking(walker, walker.PositionAt(said), corners, said, walker is Pet && request.action != PetFollowAction ? Pet.RunSpeed : RunSpeed);
    }

    private void Stop(ClientSession session, PacketBody body)
    {
        var end = body.Read<SCMoveEnd>();
        if (Find(session, end.RoleID) is not { } hero || end.MapCode != hero.Map.Data.Code)
            return;
        var said = hero.RegisterMessage(end.clientTicks, simulation.Now);
        var told = new Position(end.ToMapX, end.ToMapY);
        var direction = Math.Clamp(end.ToDiection, 0, 7);
        var place = hero.ResolvePosition(told, said);
        if (place.DistanceTo(told) <= ClientControlledActor.MaxDesync)
            StopAndBroadcast(hero, place, direction, said);
        // What is told of a way may come late and all at once: then the role is still on it, and goes on to its end.
        else if (hero.IsWalking(said) && hero.Waypoints[^1] == told.Cell)
            return;
        else if (hero.IsWalking(said) && hero.Map.Data.IsLineWalkable(place.Cell, told.Cell))
            StartWalking(hero, place, [place.Cell, told.Cell], said);
        else
        {
            hero.Direction = direction;
            hero.Correct(told, place, said, simulation.Now);
        }
    }

    private void StopAtCurrentPosition(ClientSession session, PacketBody body)
    {
        if (Find(session) is { IsAlive: true } hero && hero.RegisterMessage(body.Read<SpriteStopMoveData>().ClientTicks, simulation.Now) is var said)
            StopAndBroadcast(hero, hero.PositionAt(said), hero.Direction, said);
    }

    private void StartWalking(ClientControlledActor walker, Position from, (int X, int Y)[] corners, TimeSpan said, int speed = RunSpeed)
    {
        var now = simulation.Now;
        walker.Walk(from, corners, speed, said);
        // Whoever is far on his way already has been seen to stand meanwhile.
        var isLate = (now - said).TotalSeconds * walker.Speed > ClientControlledActor.PositionTolerance;
        if (isLate) walker.BroadcastPosition(walker.PositionAt(now));
        if (!isLate || walker.IsWalking(now)) walker.Map.BroadcastToOthers(walker, CMD_SPR_MOVE, walker.ToMoveMessage(now));
    }

    private static void StopAndBroadcast(Hero hero, Position place, int direction, TimeSpan said)
    {
        hero.StopAt(place, direction, said);
        hero.BroadcastPosition(place);
    }

    /// <summary>Where the nearest one of a kind is, and how many there are; the role's own place when there is none. 0 asks for anybody to fight.</summary>
    private void FindMonster(ClientSession session, PacketBody body)
    {
        var request = body.Read<SCFindMonster>();
        if (Find(session, request.RoleID) is not { } hero)
            return;
        var at = hero.PositionAt(simulation.Now);
        var found = hero.Map.Monsters.Where(monster => monster.IsAlive && (request.MonsterID == 0 ? monster.Definition.CanFight : monster.Definition.ID == request.MonsterID))
            .ToList();
        // Great ones are nobody's everyday foes, and many spare them: who was sent to one would only stand there.
        var place = found.MinBy(monster => (monster.Definition.IsEliteOrBoss, monster.PositionAt(simulation.Now).DistanceTo(at)))?.PositionAt(simulation.Now) ?? at;
        session.Send(CMD_SPR_FINDMONSTER, new SCFindMonster(hero.ID, place.X, place.Y, found.Count, request.MonsterID, request.tag));
    }

    private void Gather(ClientSession session, PacketBody body, TCPGameServerCmds command, Func<Hero, int, int> work)
    {
        var numbers = body.Numbers(2);
        if (Find(session, numbers[0]) is { } hero) session.Send(command, $"{hero.ID}:{numbers[1]}:{work(hero, numbers[1])}");
    }

    /// <summary>A cast, a greeting for all who are near, or only a turn of the body.</summary>
    private void OnAction(ClientSession session, PacketBody body)
    {
        var request = body.Read<SpriteActionData>();
        if (Find(session, request.roleID) is not { } hero || request.mapCode != hero.Map.Data.Code)
            return;
        if (request is { isAttack: 1, magicCode: > 0 })
        {
            // One fights on foot.
            hero.Mount(0);
            simulation.Combat.Cast(hero, request);
        }
        else
        {
            hero.Direction = Math.Clamp(request.direction, 0, 7);
            if (request.action is >= FirstEmote and <= LastEmote) hero.SetPose(request.action);
            // Towards a villager. Others have seen where the last steps led, which the realm has not reckoned. In a fight the blows show it.
            else if (request.action == Standing)
            {
                // Who sat gets up. Who works has asked for that after his greeting, whose end is told only now.
                if (hero.Interaction == null) hero.SetPose(Standing);
                hero.Map.BroadcastToOthers(hero, CMD_SPR_CHANGEANGLE, $"{hero.ID}:{hero.Direction}:-1");
            }
        }
    }

    /// <summary>Only the beginning needs an answer.</summary>
    private static void OnAutoFight(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(3);
        if (numbers[1] == AutoFightStarted)
            session.Send(CMD_SPR_AUTOFIGHT, new SCAutoFight(0, session.Role!.Data.RoleID, AutoFightStarted, numbers[2]));
    }

    private void Revive(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(4);
        if (Find(session) is not { IsAlive: false } hero || numbers[0] != hero.ID)
            return;
        var onTheSpot = numbers[1] >= 0;
        var price = simulation.GameData.ReviveCost;
        if (onTheSpot && price.ItemID > 0 && hero.Level > price.FreeLevel)
        {
            if (hero.Bag.FindByItem(price.ItemID) == null)
            {
                hero.SendNotice(StdErrors.ItemMissing);
                return;
            }
            hero.Bag.RemoveItems(new ItemStack(price.ItemID, 1, 0));
        }
        Revival.Revive(hero, onTheSpot, simulation.Now);
    }

    /// <summary>Sends a role to another map, where it appears once its client has loaded it.</summary>
    /// <param name="gate">-1 for another way.</param>
    public void Travel(Hero hero, MapTransfer transfer, int gate = -1)
    {
        // What has fallen on him already counts, but where he goes nothing would wake him.
        simulation.Combat.Abilities.ResolveFor(hero);
        Revival.Revive(hero, onTheSpot: true, simulation.Now);
        if (!transfer.Map.CanRide) hero.Mount(0);
        var session = hero.Session;
        var data = hero.Data;
        var arrival = simulation.FindInstance(transfer, hero.Data.TeamID)?.FreePositionNear(transfer.Position, simulation.Now)
            ?? transfer.Map.NearestWalkable(transfer.Position);
        Leave(session);
        if (transfer.Dungeon == null)
            (data.MapCode, data.PosX, data.PosY, data.RoleDirection) = (transfer.Map.Code, arrival.X, arrival.Y, transfer.Direction);
        else
            _pendingTransfers[session] = transfer with { Position = arrival };
        SendMapChange(session, transfer.Map.Code, arrival, transfer.Direction, gate);
    }

    private static void SendMapChange(ClientSession session, int map, Position place, int direction, int gate = -1)
    {
        session.State = SessionState.LoadingMap;
        session.Send(CMD_SPR_MAPCHANGE, new SCMapChange(session.Role!.Data.RoleID, gate, map, place.X, place.Y, direction, 0));
    }

    /// <summary>Puts somebody elsewhere on the map.</summary>
    public void Teleport(Hero hero, Position place)
    {
        hero.MoveByServer(hero.Map.Data.NearestWalkable(place), simulation.Now);
        hero.Map.Broadcast(hero, CMD_SPR_CHANGEPOS, $"{hero.ID}:{hero.PositionAt(simulation.Now).X}:{hero.PositionAt(simulation.Now).Y}:{hero.Direction}:0");
    }
}
