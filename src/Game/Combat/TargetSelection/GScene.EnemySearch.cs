using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// The searches for an enemy: of the automatic fight, of a skill without a target, of the player's key.
public partial class GScene
{
    private const int AnyMonster = -1;
    private const int SummonedMonster = 111;
    private const int ArenaRange = 1200;

    /// <summary>In centimetres: who is no farther away than that behind the nearest counts as just as near.</summary>
    private const int NearTolerance = 300;

    /// <summary>In centimetres: behind whoever is pointed at the ground is seen so much farther away than he stands.</summary>
    private const int PointingTolerance = 200;

    /// <summary>In centimetres: who begins to fight so near to a boss means him, and who comes so near to an elite has come across it.</summary>
    private const int EncounterRange = 1000;

    /// <summary>The nearest monster that the automatic fight may have, around the place where it began.</summary>
    public GSprite? SeekingMonsterToLock(bool isAutoFighting, int targetMonsterID) =>
        SeekMonster(isAutoFighting, targetMonsterID, (sprite, _) => targetMonsterID != AnyMonster || IsAutoFightAllowed(sprite));

    /// <summary>No boss of his own level falls to blows and potions alone. So the leader goes to none for whom nobody has sent him: he fights the one
    /// before whom he was told to begin, and all in a dungeon.
    /// An elite is fought by whoever comes across it. Nobody crosses the land to one because the everyday foes before him have run home for a moment.</summary>
    private bool IsAutoFightAllowed(GSprite monster) =>
        !monster.IsGreat || DungeonAt(MapCode) != null
        || Global.InCircle(monster.Coordinate, Global.Data.AutoFightData!.FightPoint, EncounterRange)
        || monster.MonsterType != MonsterTypes.Boss && DistanceToLeader(monster) <= EncounterRange;

    /// <summary>The nearest of whom a quest asks for more: who lets his hero fight for everybody means them first, or he would stay with stronger ones who
    /// stand before them.</summary>
    public GSprite? SeekWantedMonsterToLock(int targetMonsterID) =>
        targetMonsterID == AnyMonster
        ? SeekMonster(true, AnyMonster, static (sprite, _) => !sprite.IsGreat && Global.IsWanted(sprite.ExtensionID)) : null;

    /// <summary>The same among those whom a friend near him fights.</summary>
    public GSprite? SeekFriendsMonsterToLock(int targetMonsterID) =>
        SeekMonster(true, targetMonsterID,
        (sprite, friends) => friends.Exists(friend => friend.Opponent == sprite) && IsWithinRange(sprite, selectRadius));

    private List<GSprite> NearbyTeammates() =>
        [.. ObjectsManager.SpriteList.Values.Where(sprite => sprite is { SpriteType: GSpriteTypes.Other, VLife: > 0 }
        && sprite.InSameTeam(sprite.RoleID) && IsWithinRange(sprite, selectRadius))];

    /// <summary>Who has struck the leader, if he may strike back.</summary>
    public GSprite? SeekAttackingMeMonsterToLock(int targetMonsterID)
    {
        if (Targets.LastAttacker is not { VLife: > 0,
            MonsterType: not (MonsterTypes.XueLingJiaoZhu_XueQiu or MonsterTypes.CityGuard) } attacker
            || targetMonsterID != AnyMonster && targetMonsterID != attacker.ExtensionID || AttackQueue.IsUnreachable(attacker)
            || !CanAttackTargetByOption(true, attacker, null))
            return null;
        return attacker.SpriteType == GSpriteTypes.Other && !Global.Data.AutoFightData!.AutoAntiAttack ? null : attacker;
    }

    /// <summary>The player who has struck the leader, when the settings strike back.</summary>
    public GSprite? CounterattackSprite(int targetMonsterID) => Global.Data.AutoFightData!.AutoAntiAttack
        && Targets.LastAttacker is { SpriteType: GSpriteTypes.Other, VLife: > 0 } attacker && CanAttackTargetByOption(true, attacker, null)
        ? attacker : null;

    /// <summary>The nearest one within a range that may be fought; players before monsters. In the arena one sees far, and called beasts do not count.</summary>
    public GSprite? SeekSpriteToLock(bool isNPC, int radius) =>
        Global.CurrentSceneUIClass == SceneUIClasses.JingJiChang ? _SeekSpriteToLock(isNPC, ArenaRange, true)
        : _SeekSpriteToLock(isNPC, radius, false);

    public GSprite? _SeekSpriteToLock(bool isNPC, int radius, bool IsIgnorCallMonster)
    {
        if (Leader == null)
            return null;
        var candidates = ObjectsManager.SpriteList.Values.Where(sprite => IsTargetable(sprite, IsIgnorCallMonster));
        return isNPC
            ? candidates.Where(static sprite => sprite.SpriteType == GSpriteTypes.NPC
                || sprite is { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DiaoXiang or FakeRoleTypes.DiaoXiang2 })
                .MinBy(DistanceToLeader)
            : PickNearest(candidates.Where(sprite => DistanceToLeader(sprite) <= radius && IsFoe(sprite)), playersFirst: true);
    }

    /// <summary>Whom a blow is for that the player has aimed at nobody: the nearest whom he sees or who is close by, and on this side of a river; else the
    /// nearest, if he is not too far away to be found unseen. Who hunts a kind for a quest
    /// stays with it, unless another one stands much nearer or bites him.</summary>
    internal GSprite? FindEnemyForAttack(int radius)
    {
        var nearest = SeekSpriteToLock(false, radius);
        if (nearest is not { SpriteType: GSpriteTypes.Monster } || nearest == Targets.LastAttacker && !Targets.IsOutOfSight(nearest))
            return nearest;
        var candidates = ObjectsManager.SpriteList.Values.Where(sprite => sprite.SpriteType == GSpriteTypes.Monster
            && DistanceToLeader(sprite) <= radius
            && IsTargetable(sprite, false) && IsFoe(sprite)).OrderBy(DistanceToLeader).ToList();
        if (candidates.FindAll(sprite => DistanceToLeader(sprite) <= NearTolerance || ScreenPositionOf(sprite) != null)
            is { Count: > 0 } visible) candidates = visible;
        else candidates.RemoveAll(Targets.IsOutOfSight);
        // The nearest are asked first: a search for a way around costs more than all else here.
        var reachable = candidates.Find(IsReachable);
        nearest = reachable ?? candidates.FirstOrDefault();
        if (nearest == null || Global.IsWanted(nearest.ExtensionID))
            return nearest;
        var maxDistance = DistanceToLeader(nearest) + NearTolerance;
        return candidates.Find(sprite => Global.IsWanted(sprite.ExtensionID) && DistanceToLeader(sprite) <= maxDistance
            && (reachable == null || IsReachable(sprite))) ?? nearest;

        bool IsReachable(GSprite sprite) => IsInReach(sprite, 0) || !IsFarAround(Leader!.Coordinate, sprite.Coordinate);
    }

    /// <summary>Whom the player means who points at a place, if he is in reach.</summary>
    internal GSprite? FindEnemyAt(Point place, int radius) => ObjectsManager.SpriteList.Values
        .Where(sprite => Global.InCircle(sprite.Coordinate, place, PointingTolerance) && DistanceToLeader(sprite) <= radius
        && IsTargetable(sprite, false) && IsFoe(sprite))
        .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, place));

    /// <summary>Somebody stands there whom the leader would have to fight.</summary>
    internal bool HasEnemyNear(Point place) =>
        ObjectsManager.SpriteList.Values.Any(sprite => Global.InCircle(sprite.Coordinate, place, EncounterRange)
        && IsTargetable(sprite, false) && IsFoe(sprite));

    /// <summary>The nearest who stands before the leader, no farther aside than ahead, and to whom he has not to go around.</summary>
    internal GSprite? FindEnemyAhead(int radius)
    {
        var here = Leader!.Coordinate;
        var ahead = Vector3.Transform(Vector3.UnitZ, Heading);
        return ObjectsManager.SpriteList.Values.Where(sprite => DistanceToLeader(sprite) <= radius && IsBefore(sprite.Coordinate)
            && IsTargetable(sprite, false) && IsFoe(sprite))
            .OrderBy(DistanceToLeader).FirstOrDefault(sprite => !IsFarAround(here, sprite.Coordinate)
                && IsChargePathFree(Leader, sprite.Coordinate, radius));

        bool IsBefore(Point place)
        {
            var x = place.X - here.X;
            var z = place.Y - here.Y;
            return x * ahead.X + z * ahead.Z >= MathF.Abs(x * ahead.Z - z * ahead.X);
        }
    }

    private bool IsTargetable(GSprite sprite, bool ignoresCalled)
    {
        if (sprite == Leader || sprite is not { IsDeath: false, CurrentObjectState: true, MonsterType: not MonsterTypes.CaiJi })
            return false;
        return sprite.SpriteType != GSpriteTypes.Monster || IsWild(sprite, ignoresCalled) && IsAwake(sprite);
    }

    /// <summary>The same in a sector ahead of the leader; monsters before players.</summary>
    public GSprite? _SeekSpriteToLock(bool isNPC, int radius, double angleLimit, bool IsIgnorCallMonster)
    {
        if (Leader is not { VLife: > 0 } leader)
            return null;
        Global.GetAngleRangeByDirection(leader.Direction, angleLimit, out var low, out var high);
        var ahead = ObjectsManager.SpriteList.Values.Where(sprite => sprite != leader && MayBeMeant(sprite)
            && Global.InCircleByAngle(sprite.Coordinate, leader.Coordinate, radius, low, high));
        return isNPC ? ahead.Where(static sprite => sprite.SpriteType == GSpriteTypes.NPC).MinBy(DistanceToLeader)
            : PickNearest(ahead.Where(IsFoe), playersFirst: false);

        bool MayBeMeant(GSprite sprite) => sprite is { CurrentObjectState: true, MonsterType: not MonsterTypes.CaiJi }
            && (sprite.SpriteType != GSpriteTypes.Monster || IsWild(sprite, IsIgnorCallMonster));
    }

    private GSprite? SeekMonster(bool isAutoFighting, int kind, Func<GSprite, List<GSprite>, bool> filter) =>
        FindNearestEnemy(isAutoFighting, kind, static sprite => sprite.SpriteType == GSpriteTypes.Monster,
        (sprite, friends) => filter(sprite, friends) && IsInGuaJiRange(sprite) && !AttackQueue.IsUnreachable(sprite),
            [MonsterTypes.CityGuard, MonsterTypes.XueLingJiaoZhu_XueQiu], awake: true);

    private GSprite? FindNearestEnemy(bool isAutoFighting, int kind, Predicate<GSprite> filter,
        Func<GSprite, List<GSprite>, bool> isInRange, MonsterTypes[] excluded, bool awake)
    {
        if (Leader is not { VLife: > 0 })
            return null;
        // Whoever is in the middle of all of them: friends who look at the same time choose the same one.
        var nearest = (GSprite?)null;
        var leastSum = double.MaxValue;
        var friends = NearbyTeammates();
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            var isArenaPrey = Global.CurrentSceneUIClass == SceneUIClasses.JingJiChang && sprite.SpriteType == GSpriteTypes.Other;
            if (!filter(sprite) && !isArenaPrey || sprite is not { IsDeath: false, VLife: > 0 })
                continue;
            if (FarFromAll(sprite) > leastSum || !isInRange(sprite, friends) || !CanAttackTargetByOption(true, sprite, null))
                continue;
            if (sprite.SpriteType == GSpriteTypes.Monster && !MayBeFought(sprite))
                continue;
            nearest = sprite;
            leastSum = FarFromAll(sprite);
        }
        return nearest;

        bool MayBeFought(GSprite monster)
        {
            var isWantedKind = kind == AnyMonster || kind == monster.ExtensionID;
            if (!isWantedKind || excluded.Contains(monster.MonsterType) || !IsWild(monster, false))
                return false;
            if (awake && !IsAwake(monster))
                return false;
            if (ConfigMonsters.GetMonsterXmlNodeByID(monster.ExtensionID) is { } row && Global.IsPeaceful(row))
                return false;
            return CanAttackTargetByOption(isAutoFighting, monster, Global.Data.SystemMonsters[monster.RoleID]);
        }

        double FarFromAll(GSprite sprite) => Math.Pow(DistanceToLeader(sprite), 2)
            + friends.Sum(friend => Math.Pow(Global.GetTwoPointDistance(sprite.Coordinate, friend.Coordinate), 2));
    }

    private GSprite? PickNearest(IEnumerable<GSprite> foes, bool playersFirst) =>
        foes.Where(static sprite =>
        sprite.SpriteType is GSpriteTypes.Monster or GSpriteTypes.JunQi or GSpriteTypes.Other or GSpriteTypes.FakeRole)
        .OrderBy(sprite => (sprite.SpriteType is GSpriteTypes.Other or GSpriteTypes.FakeRole) != playersFirst).ThenBy(DistanceToLeader)
            .FirstOrDefault();

    /// <summary>The server knows the monster, and it belongs to nobody.</summary>
    private static bool IsWild(GSprite monster, bool ignoresCalled) =>
        Global.Data.SystemMonsters.TryGetValue(monster.RoleID, out var known) && known.MasterRoleID <= 0
        && !(ignoresCalled && monster.ExtensionID == SummonedMonster);

    /// <summary>It neither sleeps nor has it vanished.</summary>
    private static bool IsAwake(GSprite monster) =>
        monster.Action is not (GActions.WakeUp or GActions.Sleep or GActions.ChuSheng) && !HasExpired(monster);

    /// <summary>Dragon pearls say when they vanish, in seconds of the calendar.</summary>
    private static bool HasExpired(GSprite monster) =>
        monster.MonsterType == MonsterTypes.ShenLongZhu && long.TryParse(monster.TagType, out var end)
        && end * TimeSpan.TicksPerSecond < Global.GetCorrectDateTime().Ticks;

    /// <summary>Whole centimetres.</summary>
    private int DistanceToLeader(GSprite sprite) =>
        Leader is { } leader ? (int)Global.GetTwoPointDistance(sprite.Coordinate, leader.Coordinate) : int.MaxValue;
}
