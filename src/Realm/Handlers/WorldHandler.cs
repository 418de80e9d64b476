using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Handles what players do on the map, and knows the hero of each session. Impossible requests are ignored: they may have been
/// sent before the hero changed the map.</summary>
internal sealed class WorldHandler(WorldSimulation simulation, IReadOnlyCollection<string> gameMasters)
{
    /// <summary>The length of a path as x and y of each cell: at least one cell, at most 512.</summary>
    private const int MinPathNumbers = 2, MaxPathNumbers = 1024;

    private const int MaxDirection = 7;

    /// <summary>Action of a pet that walks beside its owner. In other actions it runs as fast as it can.</summary>
    private const int PetFollowAction = 2;

    private const int StandAction = 0, FirstEmote = 28, LastEmote = 38;

    private const int AutoFightStarted = 1;

    /// <summary>The only PK mode.</summary>
    private const int PeaceMode = 0;

    private readonly Dictionary<ClientSession, Hero> _heroes = [];

    /// <summary>The dungeon that each client is loading. It is not saved: after a restart the hero stands where he was before the
    /// dungeon.</summary>
    private readonly Dictionary<ClientSession, MapTransfer> _pendingTransfers = [];

    /// <summary>Roles whose diamonds have changed while their hero was not on a map.</summary>
    private readonly HashSet<Role> _rolesWithUnsentDiamonds = [];

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_MOVE, SessionState.InWorld, Move);
        commands.Add(CMD_SPR_MOVEEND, SessionState.InWorld, Stop);
        commands.Add(CMD_SPR_STOPMOVE, SessionState.InWorld, StopAtCurrentPosition);
        commands.Add(CMD_SPR_ACTTION, SessionState.InWorld, OnAction);
        commands.Add(CMD_SPR_AUTOFIGHT, SessionState.InWorld, OnAutoFight);
        commands.Add(CMD_SPR_REALIVE, SessionState.InWorld, Revive);
        commands.Add(CMD_SPR_NOTIFYGETGOODSPACK, SessionState.InWorld, PickUp);
        commands.Add(CMD_SPR_CLICKONGOODSPACK, SessionState.InWorld, SetIsWanted);
        commands.Add(CMD_SPR_CHANGEPOS, SessionState.InWorld, ReturnPet);
        commands.Add(CMD_SPR_FINDMONSTER, SessionState.InWorld, FindMonster);
        commands.Add(CMD_SPR_CHGPKMODE, SessionState.InWorld,
            static (session, _) => session.Send(CMD_SPR_CHGPKMODE, $"{session.Role!.Data.RoleID}:{PeaceMode}"));
        commands.Add(CMD_SPR_CAIJI_START, SessionState.InWorld,
            (session, body) => Interact(session, body, CMD_SPR_CAIJI_START, simulation.Interactions.Begin));
        commands.Add(CMD_SPR_CAIJI_FINISH, SessionState.InWorld,
            (session, body) => Interact(session, body, CMD_SPR_CAIJI_FINISH, simulation.Interactions.Finish));
        commands.Add(CMD_SPR_ENDBOSSANIMATION, SessionState.InWorld, (session, body) =>
        {
            if (Find(session) is { } hero) simulation.Cutscenes.End(hero, body.Numbers(9)[1]);
        });
        commands.Add(CMD_SPR_GETATTRIB2, SessionState.InWorld, (session, _) => Find(session)?.UpdateStats());
    }

    /// <summary>Updates a role before it enters the world. Only accounts with a password can be game masters, because the names of platform
    /// accounts are not unique.</summary>
    public void PrepareRole(Account account, Role role)
    {
        role.Data.GMAuth = account.Password != null && gameMasters.Contains(account.Name) ? 1 : 0;
        simulation.PrepareRole(role);
    }

    /// <summary>Sends the client its character. After a disconnect in a dungeon the message contains the position there, but the saved
    /// position stays the one outside.</summary>
    public void SendRole(ClientSession session)
    {
        var role = session.Role!.Data;
        var saved = (role.MapCode, role.PosX, role.PosY, role.RoleDirection);
        if (simulation.DisconnectedHeroes.FindReturn(role.RoleID) is { } transfer)
        {
            _pendingTransfers[session] = transfer;
            (role.MapCode, role.PosX, role.PosY, role.RoleDirection) =
                (transfer.Map.Code, transfer.Position.X, transfer.Position.Y, transfer.Direction);
        }
        session.Send(CMD_INIT_GAME, role);
        (role.MapCode, role.PosX, role.PosY, role.RoleDirection) = saved;
    }

    /// <summary>Puts the hero on the map that his client has loaded.</summary>
    public void OnMapLoaded(ClientSession session)
    {
        if (Find(session) is { } known)
        {
            known.ForcePosition(known.PositionAt(simulation.Now), simulation.Now);
            simulation.ResendMap(known);
            return;
        }
        _pendingTransfers.Remove(session, out var transfer);
        var role = session.Role!.Data;
        var savedPosition = new Position(role.PosX, role.PosY);
        if (transfer != null && simulation.IsClosed(transfer))
        {
            SendMapChange(session, role.MapCode, savedPosition, role.RoleDirection);
            return;
        }
        if (simulation.Enter(session, session.Role!, transfer) is not { } hero)
            return;
        _heroes.Add(session, hero);
        CorrectArrival(hero, transfer?.Position ?? savedPosition);
        if (hero.Data.LoginNum == 0) Announcements.Welcome(hero);
        hero.Data.LoginNum = 1;
        simulation.Quests.StartSideQuests(hero);
        if (_rolesWithUnsentDiamonds.Remove(session.Role!)) hero.Bag.SendDiamonds();
    }

    /// <summary>Corrects the position on the client if another hero has taken it meanwhile. Dead heroes get their position when they are
    /// revived.</summary>
    private void CorrectArrival(Hero hero, Position expected)
    {
        var position = hero.PositionAt(simulation.Now);
        if (hero.IsAlive && position != expected) hero.ForcePosition(position, simulation.Now);
    }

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

    /// <summary>Copies the positions of all heroes to their roles, so that they are saved.</summary>
    public void SavePositions()
    {
        foreach (var hero in _heroes.Values)
            hero.SavePosition(simulation.Now);
    }

    /// <summary>Gives diamonds to a role, whether it is online or not.</summary>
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

    /// <summary>Returns the session's hero, alive or dead; null while he is not on a map.</summary>
    public Hero? Find(ClientSession session) => _heroes.GetValueOrDefault(session);

    /// <summary>Returns the session's hero if he is alive and has this ID.</summary>
    public Hero? Find(ClientSession session, int roleID) => FindAliveOrDead(session, roleID) is { IsAlive: true } hero ? hero : null;

    /// <summary>Returns the session's hero if he has this ID. For actions in windows, because they stay open when the hero dies.</summary>
    public Hero? FindAliveOrDead(ClientSession session, int roleID) => Find(session) is { } hero && hero.ID == roleID ? hero : null;

    /// <summary>Returns the session's living hero, or his pet, by ID. The pet can move even if the hero is dead.</summary>
    private ClientControlledActor? FindHeroOrPet(ClientSession session, int id) =>
        Find(session) is { Pet: { } pet } && pet.ID == id ? pet : Find(session, id);

    /// <summary>Returns the first hero in the world that fulfils the condition.</summary>
    public Hero? Find(Func<Hero, bool> condition) => _heroes.Values.FirstOrDefault(condition);

    private void Move(ClientSession session, PacketBody body)
    {
        var request = body.Read<SpriteMoveData>();
        if (FindHeroOrPet(session, request.roleID) is not { } actor || request.mapCode != actor.Map.Data.Code)
            return;
        if (request.pathString is not { Count: >= MinPathNumbers and <= MaxPathNumbers } numbers)
            return;
        var path = new (int X, int Y)[numbers.Count / 2];
        for (var i = 0; i < path.Length; i++)
            path[i] = (numbers[2 * i], numbers[2 * i + 1]);
        var now = simulation.Now;
        var sentAt = actor.RegisterMessage(request.startMoveTicks, now);
        if (!IsPathWalkable(actor.Map.Data, path))
            return;
        var start = Position.CellCenter(path[0].X, path[0].Y);
        // Correct the client, or it would show the actor elsewhere than all others.
        if (actor.IsStunned(sentAt) || !actor.TryAcceptPosition(start, sentAt))
        {
            actor.Correct(start, actor.PositionAt(now), sentAt, now);
            return;
        }
        if (actor is Hero hero) hero.Interaction = null;
        var speed = actor is Pet && request.action != PetFollowAction ? Pet.RunSpeed : actor.Controller!.RunSpeed;
        StartWalking(actor, actor.PositionAt(sentAt), path, sentAt, speed);
    }

    private static bool IsPathWalkable(MapData mapData, (int X, int Y)[] path)
    {
        // Check the cells first, because a line to a cell far outside of the map would take long.
        if (!Array.TrueForAll(path, cell => mapData.IsWalkable(cell.X, cell.Y)))
            return false;
        for (var i = 1; i < path.Length; i++)
            if (!mapData.IsLineWalkable(path[i - 1], path[i]))
                return false;
        return true;
    }

    /// <summary>Stops a hero where his client has stopped him, if that position is possible.</summary>
    private void Stop(ClientSession session, PacketBody body)
    {
        var request = body.Read<SCMoveEnd>();
        if (Find(session, request.RoleID) is not { } hero || request.MapCode != hero.Map.Data.Code)
            return;
        var sentAt = hero.RegisterMessage(request.clientTicks, simulation.Now);
        var reported = new Position(request.ToMapX, request.ToMapY);
        var direction = Math.Clamp(request.ToDiection, 0, MaxDirection);
        var position = hero.ResolvePosition(reported, sentAt);
        if (position.DistanceTo(reported) <= ClientControlledActor.MaxDesync)
        {
            StopAndBroadcast(hero, position, direction, sentAt);
            return;
        }
        // After a lag spike the messages of a whole path arrive at once. Then the hero is still on his way, and continues to its end.
        if (hero.IsWalking(sentAt) && hero.Waypoints[^1] == reported.Cell)
            return;
        if (hero.IsWalking(sentAt) && hero.Map.Data.IsLineWalkable(position.Cell, reported.Cell))
        {
            StartWalking(hero, position, [position.Cell, reported.Cell], sentAt, hero.RunSpeed);
            return;
        }
        hero.Direction = direction;
        hero.Correct(reported, position, sentAt, simulation.Now);
    }

    private void StopAtCurrentPosition(ClientSession session, PacketBody body)
    {
        if (Find(session) is not { IsAlive: true } hero)
            return;
        var sentAt = hero.RegisterMessage(body.Read<SpriteStopMoveData>().ClientTicks, simulation.Now);
        StopAndBroadcast(hero, hero.PositionAt(sentAt), hero.Direction, sentAt);
    }

    private void StartWalking(ClientControlledActor actor, Position from, (int X, int Y)[] path, TimeSpan sentAt, int speed)
    {
        var now = simulation.Now;
        actor.Walk(from, path, speed, sentAt);
        // Other players have seen the actor stand until now. If it is already far away, show its position first.
        var isLate = (now - sentAt).TotalSeconds * actor.Speed > ClientControlledActor.PositionTolerance;
        if (isLate) actor.BroadcastPosition(actor.PositionAt(now));
        if (!isLate || actor.IsWalking(now)) actor.Map.BroadcastToOthers(actor, CMD_SPR_MOVE, actor.ToMoveMessage(now));
    }

    private static void StopAndBroadcast(Hero hero, Position position, int direction, TimeSpan sentAt)
    {
        hero.StopAt(position, direction, sentAt);
        hero.BroadcastPosition(position);
    }

    /// <summary>Fields of the command: hero or pet, and the dropped item.</summary>
    private void PickUp(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(2);
        if (FindHeroOrPet(session, numbers[0]) is { Controller.IsAlive: true } taker) simulation.Loot.PickUp(taker, numbers[1]);
    }

    /// <summary>Saves whether a dropped item passes the owner's loot filter. Fields of the command: role, item, and 0 if it is
    /// rejected.</summary>
    private void SetIsWanted(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(3);
        if (FindAliveOrDead(session, numbers[0]) is { } hero && hero.Map.FindDroppedItem(numbers[1]) is { } item && item.Owner == hero)
            item.IsWanted = numbers[2] != 0;
    }

    /// <summary>Teleports a pet to its owner. Clients ask for it when the pet is too far behind.</summary>
    private void ReturnPet(ClientSession session, PacketBody body)
    {
        if (FindHeroOrPet(session, body.Numbers(5)[0]) is Pet pet) pet.ReturnToOwner(simulation.Now);
    }

    /// <summary>Sends the position of the nearest monster of a kind and the number of such monsters; the hero's own position if there is
    /// none. Kind 0 means any monster that can fight.</summary>
    private void FindMonster(ClientSession session, PacketBody body)
    {
        var request = body.Read<SCFindMonster>();
        if (Find(session, request.RoleID) is not { } hero)
            return;
        var heroPosition = hero.PositionAt(simulation.Now);
        var found = hero.Map.Monsters.Where(IsRequested).ToList();
        // Prefer common monsters, because auto-fight does not attack elites and bosses by default and would only stand there.
        var nearest = found.MinBy(monster => (monster.Definition.IsEliteOrBoss,
            monster.PositionAt(simulation.Now).DistanceTo(heroPosition)));
        var position = nearest?.PositionAt(simulation.Now) ?? heroPosition;
        session.Send(CMD_SPR_FINDMONSTER, new SCFindMonster(hero.ID, position.X, position.Y, found.Count, request.MonsterID, request.tag));

        bool IsRequested(Monster monster) => monster.IsAlive
            && (request.MonsterID == 0 ? monster.Definition.CanFight : monster.Definition.ID == request.MonsterID);
    }

    /// <summary>Begins or finishes an interaction, such as gathering a plant. Fields of the command: role and target.</summary>
    private void Interact(ClientSession session, PacketBody body, TCPGameServerCmds command, Func<Hero, int, int> interact)
    {
        var numbers = body.Numbers(2);
        if (Find(session, numbers[0]) is { } hero) session.Send(command, $"{hero.ID}:{numbers[1]}:{interact(hero, numbers[1])}");
    }

    /// <summary>Handles a skill, an emote, or a turn.</summary>
    private void OnAction(ClientSession session, PacketBody body)
    {
        var request = body.Read<SpriteActionData>();
        if (Find(session, request.roleID) is not { } hero || request.mapCode != hero.Map.Data.Code)
            return;
        if (request is { isAttack: 1, magicCode: > 0 })
        {
            // Heroes cannot fight on a mount.
            hero.Mount(0);
            simulation.Combat.Cast(hero, request);
            return;
        }
        hero.Direction = Math.Clamp(request.direction, 0, MaxDirection);
        if (request.action is >= FirstEmote and <= LastEmote)
        {
            hero.SetPose(request.action);
        }
        else if (request.action == StandAction)
        {
            // The end of an emote may be reported after the next interaction has begun. That one keeps its pose.
            if (hero.Interaction == null) hero.SetPose(StandAction);
            // Show the turn to other players, because the hero may face an NPC now.
            hero.Map.BroadcastToOthers(hero, CMD_SPR_CHANGEANGLE, $"{hero.ID}:{hero.Direction}:-1");
        }
    }

    /// <summary>Confirms the start of auto-fight. Its end needs no answer.</summary>
    private static void OnAutoFight(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(3);
        if (numbers[1] == AutoFightStarted)
            session.Send(CMD_SPR_AUTOFIGHT, new SCAutoFight(0, session.Role!.Data.RoleID, AutoFightStarted, numbers[2]));
    }

    /// <summary>Revives a hero on the spot or at the respawn position. The command begins with the role and a number that is negative for
    /// the respawn position.</summary>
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

    /// <summary>Sends a hero to another map. He appears there when his client has loaded it.</summary>
    /// <param name="gateID">-1 if he does not go through a gate.</param>
    public void Travel(Hero hero, MapTransfer transfer, int gateID = -1)
    {
        // Abilities that have already hit the hero still count. If he is dead, revive him now, because that is impossible while he changes
        // maps.
        simulation.Combat.Abilities.ResolveFor(hero);
        Revival.Revive(hero, onTheSpot: true, simulation.Now);
        if (!transfer.Map.CanRide) hero.Mount(0);
        var session = hero.Session;
        var role = hero.Data;
        var arrival = simulation.FindInstance(transfer, role.TeamID)?.FreePositionNear(transfer.Position, simulation.Now)
            ?? transfer.Map.NearestWalkable(transfer.Position);
        Leave(session);
        if (transfer.Dungeon == null)
            (role.MapCode, role.PosX, role.PosY, role.RoleDirection) = (transfer.Map.Code, arrival.X, arrival.Y, transfer.Direction);
        else
            _pendingTransfers[session] = transfer with { Position = arrival };
        SendMapChange(session, transfer.Map.Code, arrival, transfer.Direction, gateID);
    }

    private static void SendMapChange(ClientSession session, int mapCode, Position position, int direction, int gateID = -1)
    {
        session.State = SessionState.LoadingMap;
        session.Send(CMD_SPR_MAPCHANGE, new SCMapChange(session.Role!.Data.RoleID, gateID, mapCode, position.X, position.Y, direction, 0));
    }

    /// <summary>Moves a hero to another position on the same map.</summary>
    public void Teleport(Hero hero, Position position)
    {
        hero.MoveByServer(hero.Map.Data.NearestWalkable(position), simulation.Now);
        var arrival = hero.PositionAt(simulation.Now);
        hero.Map.Broadcast(hero, CMD_SPR_CHANGEPOS, $"{hero.ID}:{arrival.X}:{arrival.Y}:{hero.Direction}:0");
    }
}
