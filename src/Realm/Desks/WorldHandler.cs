using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Desks;

/// <summary>Takes what players do on the map. What cannot be is not believed, and dropped: it may have been on its way while
/// the role changed the map.</summary>
internal sealed class WorldHandler(WorldSimulation life, IReadOnlyCollection<string> masters)
{
    private const int Running = 600, AutoFightBegins = 1, Peace = 0, Standing = 0, FirstGreeting = 28, LastGreeting = 38;

    /// <summary>What a pet does that keeps pace with its master; else it goes as fast as it can.</summary>
    private const int KeepingPace = 2;

    private readonly Dictionary<ClientSession, Hero> _heroes = [];

    /// <summary>Whoever loads the map of a dungeon. Their roles are still saved where they came from.</summary>
    private readonly Dictionary<ClientSession, MapTransfer> _journeys = [];

    /// <summary>Whose diamonds have changed while its client could not hear of it.</summary>
    private readonly HashSet<Role> _surprised = [];

    public void Open(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_MOVE, SessionState.InWorld, Move);
        commands.Add(CMD_SPR_MOVEEND, SessionState.InWorld, Stop);
        commands.Add(CMD_SPR_STOPMOVE, SessionState.InWorld, StopHere);
        commands.Add(CMD_SPR_ACTTION, SessionState.InWorld, Act);
        commands.Add(CMD_SPR_AUTOFIGHT, SessionState.InWorld, FightByItself);
        commands.Add(CMD_SPR_REALIVE, SessionState.InWorld, Revive);
        commands.Add(CMD_SPR_NOTIFYGETGOODSPACK, SessionState.InWorld, (visitor, body) =>
        {
            var numbers = body.Numbers(2);
            if (FindLed(visitor, numbers[0]) is { Controller.IsAlive: true } taker) life.Loot.PickUp(taker, numbers[1]);
        });
        commands.Add(CMD_SPR_CLICKONGOODSPACK, SessionState.InWorld, (visitor, body) =>
        {
            var numbers = body.Numbers(3);
            if (FindEvenFallen(visitor, numbers[0]) is { } hero && hero.Map.FindDroppedItem(numbers[1]) is { } pack && pack.Owner == hero) pack.IsWanted = numbers[2] != 0;
        });
        // Only pets that lag behind ask for it.
        commands.Add(CMD_SPR_CHANGEPOS, SessionState.InWorld, (visitor, body) =>
        {
            if (FindLed(visitor, body.Numbers(5)[0]) is Pet pet) pet.ReturnToOwner(life.Now);
        });
        commands.Add(CMD_SPR_FINDMONSTER, SessionState.InWorld, FindBeast);
        commands.Add(CMD_SPR_CHGPKMODE, SessionState.InWorld, (visitor, _) => visitor.Send(CMD_SPR_CHGPKMODE, $"{visitor.Role!.Data.RoleID}:{Peace}"));
        commands.Add(CMD_SPR_CAIJI_START, SessionState.InWorld, (visitor, body) => Gather(visitor, body, CMD_SPR_CAIJI_START, life.Interactions.Begin));
        commands.Add(CMD_SPR_CAIJI_FINISH, SessionState.InWorld, (visitor, body) => Gather(visitor, body, CMD_SPR_CAIJI_FINISH, life.Interactions.Finish));
        commands.Add(CMD_SPR_ENDBOSSANIMATION, SessionState.InWorld, (visitor, body) =>
        {
            if (Find(visitor) is { } hero) life.Cutscenes.End(hero, body.Numbers(9)[1]);
        });
        commands.Add(CMD_SPR_GETATTRIB2, SessionState.InWorld, (visitor, _) => Find(visitor)?.UpdateStats());
    }

    /// <summary>Platforms call their players as they like: masters have accounts of the realm itself, where each name is there once.</summary>
    public void Prepare(Account account, Role role)
    {
        role.Data.GMAuth = account.Password != null && masters.Contains(account.Name) ? 1 : 0;
        life.PrepareRole(role);
    }

    /// <summary>Tells a client its role. Who was in a dungeon comes back there while it is open, but is still saved where he came from.</summary>
    public void Welcome(ClientSession visitor)
    {
        var role = visitor.Role!.Data;
        var saved = (role.MapCode, role.PosX, role.PosY, role.RoleDirection);
        if (life.DisconnectedHeroes.FindReturn(role.RoleID) is { } way)
        {
            _journeys[visitor] = way;
            (role.MapCode, role.PosX, role.PosY, role.RoleDirection) = (way.Map.Code, way.Position.X, way.Position.Y, way.Direction);
        }
        visitor.Send(CMD_INIT_GAME, role);
        (role.MapCode, role.PosX, role.PosY, role.RoleDirection) = saved;
    }

    /// <summary>The client has loaded the map: the role appears there, and sees who is around.</summary>
    public void Appear(ClientSession visitor)
    {
        if (Find(visitor) is { } known)
        {
            known.ForcePosition(known.PositionAt(life.Now), life.Now);
            life.ResendMap(known);
            return;
        }
        _journeys.Remove(visitor, out var journey);
        if (journey != null && life.IsClosed(journey))
        {
            var saved = visitor.Role!.Data;
            Send(visitor, saved.MapCode, new Position(saved.PosX, saved.PosY), saved.RoleDirection);
            return;
        }
        var told = journey?.Position ?? new Position(visitor.Role!.Data.PosX, visitor.Role.Data.PosY);
        if (life.Enter(visitor, visitor.Role!, journey) is not { } hero)
            return;
        _heroes.Add(visitor, hero);
        // Friends who set out together were told the same place. Who has fallen hears it when he wakes.
        if (hero.IsAlive && hero.PositionAt(life.Now) is var place && place != told) hero.ForcePosition(place, life.Now);
        if (hero.Data.LoginNum == 0) Announcements.Welcome(hero);
        hero.Data.LoginNum = 1;
        life.Quests.StartSideQuests(hero);
        if (_surprised.Remove(visitor.Role!)) hero.Bag.SendDiamonds();
    }

    /// <summary>A visitor has left the realm.</summary>
    public void Lose(ClientSession visitor)
    {
        if (Find(visitor) is { } hero) life.DisconnectedHeroes.Add(hero);
        Leave(visitor);
    }

    private void Leave(ClientSession visitor)
    {
        _journeys.Remove(visitor);
        if (_heroes.Remove(visitor, out var hero)) life.Leave(hero);
    }

    /// <summary>Takes the places of all heroes into their roles.</summary>
    public void Save()
    {
        foreach (var hero in _heroes.Values)
            hero.SavePosition(life.Now);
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
        _surprised.Add(role);
    }

    /// <summary>The role that somebody plays.</summary>
    public Hero? Find(ClientSession visitor) => _heroes.GetValueOrDefault(visitor);

    /// <summary>The same while it lives; none when the wish is about another one.</summary>
    public Hero? Find(ClientSession visitor, int role) => FindEvenFallen(visitor, role) is { IsAlive: true } hero ? hero : null;

    /// <summary>For what a player does in windows that were open when it fell: they stay open, and he has time.</summary>
    public Hero? FindEvenFallen(ClientSession visitor, int role) => Find(visitor) is { } hero && hero.ID == role ? hero : null;

    /// <summary>The role while it lives, or its pet, which comes home to the fallen too.</summary>
    private ClientControlledActor? FindLed(ClientSession visitor, int id) => Find(visitor) is { Pet: { } pet } && pet.ID == id ? pet : Find(visitor, id);

    /// <summary>Somebody who is in the world, by what is known of him.</summary>
    public Hero? Find(Func<Hero, bool> isMeant) => _heroes.Values.FirstOrDefault(isMeant);

    private void Move(ClientSession visitor, PacketBody body)
    {
        var wish = body.Record<SpriteMoveData>();
        if (FindLed(visitor, wish.roleID) is not { } walker || wish.mapCode != walker.Map.Data.Code || wish.pathString is not { Count: >= 2 and <= 1024 } path)
            return;
        var corners = new (int X, int Y)[path.Count / 2];
        for (var i = 0; i < corners.Length; i++)
            corners[i] = (path[2 * i], path[2 * i + 1]);
        var now = life.Now;
        var land = walker.Map.Data;
        var said = walker.SentTime(wish.startMoveTicks, now);
        var begin = Position.CellCenter(corners[0].X, corners[0].Y);
        // Cells are looked at first: places and ways are only reckoned for those that are on the map.
        if (!Array.TrueForAll(corners, corner => land.IsWalkable(corner.X, corner.Y)))
            return;
        for (var i = 1; i < corners.Length; i++)
            if (!land.IsLineWalkable(corners[i - 1], corners[i]))
                return;
        // Else it would run about alone on its own screen.
        if (walker.IsStunned(said) || !walker.TryAcceptPosition(begin, said))
        {
            walker.Correct(begin, walker.PositionAt(now), said, now);
            return;
        }
        if (walker is Hero hero) hero.Interaction = null;
        Go(walker, walker.PositionAt(said), corners, said, walker is Pet && wish.action != KeepingPace ? Pet.RunSpeed : Running);
    }

    private void Stop(ClientSession visitor, PacketBody body)
    {
        var end = body.Record<SCMoveEnd>();
        if (Find(visitor, end.RoleID) is not { } hero || end.MapCode != hero.Map.Data.Code)
            return;
        var said = hero.SentTime(end.clientTicks, life.Now);
        var told = new Position(end.ToMapX, end.ToMapY);
        var direction = Math.Clamp(end.ToDiection, 0, 7);
        var place = hero.ResolvePosition(told, said);
        if (place.DistanceTo(told) <= ClientControlledActor.MaxDesync)
            StandAt(hero, place, direction, said);
        // What is told of a way may come late and all at once: then the role is still on it, and goes on to its end.
        else if (hero.IsWalking(said) && hero.Waypoints[^1] == told.Cell)
            return;
        else if (hero.IsWalking(said) && hero.Map.Data.IsLineWalkable(place.Cell, told.Cell))
            Go(hero, place, [place.Cell, told.Cell], said);
        else
        {
            hero.Direction = direction;
            hero.Correct(told, place, said, life.Now);
        }
    }

    private void StopHere(ClientSession visitor, PacketBody body)
    {
        if (Find(visitor) is { IsAlive: true } hero && hero.SentTime(body.Record<SpriteStopMoveData>().ClientTicks, life.Now) is var said)
            StandAt(hero, hero.PositionAt(said), hero.Direction, said);
    }

    private void Go(ClientControlledActor walker, Position from, (int X, int Y)[] corners, TimeSpan said, int speed = Running)
    {
        var now = life.Now;
        walker.Walk(from, corners, speed, said);
        // Whoever is far on his way already has been seen to stand meanwhile.
        var isLate = (now - said).TotalSeconds * walker.Speed > ClientControlledActor.PositionTolerance;
        if (isLate) walker.BroadcastPosition(walker.PositionAt(now));
        if (!isLate || walker.IsWalking(now)) walker.Map.BroadcastToOthers(walker, CMD_SPR_MOVE, walker.ToMoveMessage(now));
    }

    private static void StandAt(Hero hero, Position place, int direction, TimeSpan said)
    {
        hero.StopAt(place, direction, said);
        hero.BroadcastPosition(place);
    }

    /// <summary>Where the nearest one of a kind is, and how many there are; the role's own place when there is none. 0 asks for anybody to fight.</summary>
    private void FindBeast(ClientSession visitor, PacketBody body)
    {
        var wish = body.Record<SCFindMonster>();
        if (Find(visitor, wish.RoleID) is not { } hero)
            return;
        var at = hero.PositionAt(life.Now);
        var found = hero.Map.Monsters.Where(beast => beast.IsAlive && (wish.MonsterID == 0 ? beast.Definition.CanFight : beast.Definition.ID == wish.MonsterID)).ToList();
        // Great ones are nobody's everyday foes, and many spare them: who was sent to one would only stand there.
        var place = found.MinBy(beast => (beast.Definition.IsElite, beast.PositionAt(life.Now).DistanceTo(at)))?.PositionAt(life.Now) ?? at;
        visitor.Send(CMD_SPR_FINDMONSTER, new SCFindMonster(hero.ID, place.X, place.Y, found.Count, wish.MonsterID, wish.tag));
    }

    private void Gather(ClientSession visitor, PacketBody body, TCPGameServerCmds command, Func<Hero, int, int> work)
    {
        var numbers = body.Numbers(2);
        if (Find(visitor, numbers[0]) is { } hero) visitor.Send(command, $"{hero.ID}:{numbers[1]}:{work(hero, numbers[1])}");
    }

    /// <summary>A cast, a greeting for all who are near, or only a turn of the body.</summary>
    private void Act(ClientSession visitor, PacketBody body)
    {
        var wish = body.Record<SpriteActionData>();
        if (Find(visitor, wish.roleID) is not { } hero || wish.mapCode != hero.Map.Data.Code)
            return;
        if (wish is { isAttack: 1, magicCode: > 0 })
        {
            // One fights on foot.
            hero.Mount(0);
            life.Combat.Cast(hero, wish);
        }
        else
        {
            hero.Direction = Math.Clamp(wish.direction, 0, 7);
            if (wish.action is >= FirstGreeting and <= LastGreeting) hero.SetPose(wish.action);
            // Towards a villager. Others have seen where the last steps led, which the realm has not reckoned. In a fight the blows show it.
            else if (wish.action == Standing)
            {
                // Who sat gets up. Who works has asked for that after his greeting, whose end is told only now.
                if (hero.Interaction == null) hero.SetPose(Standing);
                hero.Map.BroadcastToOthers(hero, CMD_SPR_CHANGEANGLE, $"{hero.ID}:{hero.Direction}:-1");
            }
        }
    }

    /// <summary>Only the beginning needs an answer.</summary>
    private static void FightByItself(ClientSession visitor, PacketBody body)
    {
        var numbers = body.Numbers(3);
        if (numbers[1] == AutoFightBegins)
            visitor.Send(CMD_SPR_AUTOFIGHT, new SCAutoFight(0, visitor.Role!.Data.RoleID, AutoFightBegins, numbers[2]));
    }

    private void Revive(ClientSession visitor, PacketBody body)
    {
        var numbers = body.Numbers(4);
        if (Find(visitor) is not { IsAlive: false } hero || numbers[0] != hero.ID)
            return;
        var onTheSpot = numbers[1] >= 0;
        var price = life.GameData.ReviveCost;
        if (onTheSpot && price.ItemID > 0 && hero.Level > price.FreeLevel)
        {
            if (hero.Bag.FindByItem(price.ItemID) == null)
            {
                hero.SendNotice(StdErrors.Missing);
                return;
            }
            hero.Bag.RemoveItems(new ItemStack(price.ItemID, 1, 0));
        }
        Revival.Revive(hero, onTheSpot, life.Now);
    }

    /// <summary>Sends a role to another map, where it appears once its client has loaded it.</summary>
    /// <param name="gate">-1 for another way.</param>
    public void Travel(Hero hero, MapTransfer journey, int gate = -1)
    {
        // What has fallen on him already counts, but where he goes nothing would wake him.
        life.Combat.Abilities.ResolveFor(hero);
        Revival.Revive(hero, onTheSpot: true, life.Now);
        if (!journey.Map.CanRide) hero.Mount(0);
        var visitor = hero.Session;
        var data = hero.Data;
        var arrival = life.FindInstance(journey, hero.Data.TeamID)?.FreePositionNear(journey.Position, life.Now)
            ?? journey.Map.NearestWalkable(journey.Position);
        Leave(visitor);
        if (journey.Dungeon == null)
            (data.MapCode, data.PosX, data.PosY, data.RoleDirection) = (journey.Map.Code, arrival.X, arrival.Y, journey.Direction);
        else
            _journeys[visitor] = journey with { Position = arrival };
        Send(visitor, journey.Map.Code, arrival, journey.Direction, gate);
    }

    private static void Send(ClientSession visitor, int map, Position place, int direction, int gate = -1)
    {
        visitor.Stage = SessionState.Loading;
        visitor.Send(CMD_SPR_MAPCHANGE, new SCMapChange(visitor.Role!.Data.RoleID, gate, map, place.X, place.Y, direction, 0));
    }

    /// <summary>Puts somebody elsewhere on the map.</summary>
    public void Carry(Hero hero, Position place)
    {
        hero.MoveByServer(hero.Map.Data.NearestWalkable(place), life.Now);
        hero.Map.Broadcast(hero, CMD_SPR_CHANGEPOS, $"{hero.ID}:{hero.PositionAt(life.Now).X}:{hero.PositionAt(life.Now).Y}:{hero.Direction}:0");
    }
}
