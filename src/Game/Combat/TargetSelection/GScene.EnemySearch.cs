using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Searches for enemies: for the auto-fight, for skills without a target and for the attack key.
public partial class GScene
{
    private const int AnyMonster = -1;
    private const int SummonedMonster = 111;
    private const int ArenaRange = 1200;

    /// <summary>In cm: enemies that are farther than the nearest one by at most this distance count as equally near.</summary>
    private const int NearTolerance = 300;

    /// <summary>In cm: how far an enemy may stand from the point on the ground at which the player points. When he points at the enemy's
    /// body, the ground behind it is hit.</summary>
    private const int PointingTolerance = 200;

    /// <summary>
    /// In cm: an auto-fight that starts this near to a boss is meant for it, and an elite this near is attacked on the way.
    /// </summary>
    private const int EncounterRange = 1000;

    /// <summary>Returns the nearest monster that the auto-fight may attack around its starting point, or null.</summary>
    public GSprite? SeekingMonsterToLock(bool isAutoFighting, int targetMonsterID) =>
        SeekMonster(isAutoFighting, targetMonsterID, (sprite, _) => targetMonsterID != AnyMonster || IsAutoFightAllowed(sprite));

    /// <summary>Whether the auto-fight may start with this monster. Outside of dungeons it attacks a boss only if it was started next to
    /// it, because a boss needs more than basic attacks and potions. It attacks an elite nearby, but never crosses the map to
    /// one.</summary>
    private bool IsAutoFightAllowed(GSprite monster)
    {
        if (!monster.IsEliteOrBoss || DungeonAt(MapCode) != null)
            return true;
        if (Global.InCircle(monster.Coordinate, Global.Data.AutoFightData!.FightPoint, EncounterRange))
            return true;
        return monster.MonsterType != MonsterTypes.Boss && DistanceToLeader(monster) <= EncounterRange;
    }

    /// <summary>Returns the nearest monster that a quest still needs, or null. Without this search the auto-fight would stay with stronger
    /// monsters that stand in front.</summary>
    public GSprite? SeekWantedMonsterToLock(int targetMonsterID)
    {
        if (targetMonsterID != AnyMonster)
            return null;
        return SeekMonster(true, AnyMonster, static (sprite, _) => !sprite.IsEliteOrBoss && Global.IsQuestTarget(sprite.ExtensionID));
    }

    /// <summary>Returns the nearest monster that a teammate nearby fights, or null.</summary>
    public GSprite? SeekFriendsMonsterToLock(int targetMonsterID) => SeekMonster(true, targetMonsterID, (sprite, friends) =>
        friends.Exists(friend => friend.Opponent == sprite) && IsWithinRange(sprite, selectRadius));

    private List<GSprite> NearbyTeammates() => [.. ObjectsManager.SpriteList.Values.Where(sprite =>
        sprite is { SpriteType: GSpriteTypes.Other, VLife: > 0, IsTeammate: true } && IsWithinRange(sprite, selectRadius))];

    /// <summary>Returns the latest attacker of the leader if the leader may attack back, else null.</summary>
    public GSprite? SeekAttackingMeMonsterToLock(int targetMonsterID)
    {
        if (Targets.LastAttacker is not { VLife: > 0 } attacker || AttackController.IsUnreachable(attacker))
            return null;
        if (targetMonsterID != AnyMonster && targetMonsterID != attacker.ExtensionID)
            return null;
        if (attacker.MonsterType is MonsterTypes.XueLingJiaoZhu_XueQiu or MonsterTypes.CityGuard
            || !CanAttackTargetByOption(true, attacker, null))
            return null;
        return attacker.SpriteType == GSpriteTypes.Other && !Global.Data.AutoFightData!.AutoAntiAttack ? null : attacker;
    }

    /// <summary>Returns the latest attacker of the leader, if it is a player and the settings allow to attack back; else null.</summary>
    public GSprite? CounterattackSprite(int targetMonsterID)
    {
        if (!Global.Data.AutoFightData!.AutoAntiAttack)
            return null;
        if (Targets.LastAttacker is not { SpriteType: GSpriteTypes.Other, VLife: > 0 } attacker)
            return null;
        return CanAttackTargetByOption(true, attacker, null) ? attacker : null;
    }

    /// <summary>Returns the nearest enemy in range, players before monsters. The arena has a range of its own, and summoned monsters are
    /// ignored there.</summary>
    /// <param name="isNPC">Returns the nearest NPC or statue instead, at any distance.</param>
    public GSprite? SeekSpriteToLock(bool isNPC, int radius) =>
        Global.CurrentSceneUIClass == SceneUIClasses.JingJiChang ? _SeekSpriteToLock(isNPC, ArenaRange, true)
        : _SeekSpriteToLock(isNPC, radius, false);

    public GSprite? _SeekSpriteToLock(bool isNPC, int radius, bool IsIgnorCallMonster)
    {
        if (Leader == null)
            return null;
        var candidates = ObjectsManager.SpriteList.Values.Where(sprite => IsTargetable(sprite, IsIgnorCallMonster));
        if (isNPC)
            return candidates.Where(IsNpcOrStatue).MinBy(DistanceToLeader);
        return PickNearest(candidates.Where(sprite => DistanceToLeader(sprite) <= radius && IsEnemy(sprite)), playersFirst: true);
    }

    private static bool IsNpcOrStatue(GSprite sprite) => sprite.SpriteType == GSpriteTypes.NPC
        || sprite is { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DiaoXiang or FakeRoleTypes.DiaoXiang2 };

    /// <summary>
    /// Returns the enemy for an attack without a target: the nearest one on the screen or close by that can be reached without a long
    /// detour, else the nearest. A quest monster that is almost as near comes first, unless the nearest enemy has attacked the leader.
    /// </summary>
    internal GSprite? FindEnemyForAttack(int radius)
    {
        var nearest = SeekSpriteToLock(false, radius);
        if (nearest is not { SpriteType: GSpriteTypes.Monster } || nearest == Targets.LastAttacker && !Targets.IsOutOfSight(nearest))
            return nearest;
        var candidates = ObjectsManager.SpriteList.Values
            .Where(sprite => sprite.SpriteType == GSpriteTypes.Monster && DistanceToLeader(sprite) <= radius && IsTargetableEnemy(sprite))
            .OrderBy(DistanceToLeader).ToList();
        var visible = candidates.FindAll(sprite => DistanceToLeader(sprite) <= NearTolerance || ScreenPositionOf(sprite) != null);
        if (visible.Count > 0) candidates = visible;
        else candidates.RemoveAll(Targets.IsOutOfSight);
        // Checked from the nearest on, because searching for a detour is by far the most expensive test here.
        var reachable = candidates.Find(IsReachable);
        nearest = reachable ?? candidates.FirstOrDefault();
        if (nearest == null || Global.IsQuestTarget(nearest.ExtensionID))
            return nearest;
        var maxDistance = DistanceToLeader(nearest) + NearTolerance;
        return candidates.Find(sprite => Global.IsQuestTarget(sprite.ExtensionID) && DistanceToLeader(sprite) <= maxDistance
            && (reachable == null || IsReachable(sprite))) ?? nearest;

        bool IsReachable(GSprite sprite) => IsInReach(sprite, 0) || !IsLongDetour(Leader!.Coordinate, sprite.Coordinate);
    }

    /// <summary>Returns the enemy in range at which the player points, or null.</summary>
    internal GSprite? FindEnemyAt(Point place, int radius) => ObjectsManager.SpriteList.Values
        .Where(sprite => Global.InCircle(sprite.Coordinate, place, PointingTolerance) && DistanceToLeader(sprite) <= radius
            && IsTargetableEnemy(sprite))
        .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, place));

    /// <summary>Whether an enemy stands near this place.</summary>
    internal bool HasEnemyNear(Point place) => ObjectsManager.SpriteList.Values
        .Any(sprite => Global.InCircle(sprite.Coordinate, place, EncounterRange) && IsTargetableEnemy(sprite));

    /// <summary>Returns the nearest enemy that a charge straight ahead can reach, at most 45° to either side; null if none.</summary>
    internal GSprite? FindEnemyAhead(int radius)
    {
        var here = Leader!.Coordinate;
        var forward = Vector3.Transform(Vector3.UnitZ, Heading);
        return ObjectsManager.SpriteList.Values
            .Where(sprite => DistanceToLeader(sprite) <= radius && IsAhead(sprite.Coordinate) && IsTargetableEnemy(sprite))
            .OrderBy(DistanceToLeader)
            .FirstOrDefault(sprite => !IsLongDetour(here, sprite.Coordinate) && IsChargePathFree(Leader, sprite.Coordinate, radius));

        bool IsAhead(Point place)
        {
            var x = place.X - here.X;
            var z = place.Y - here.Y;
            return x * forward.X + z * forward.Z >= MathF.Abs(x * forward.Z - z * forward.X);
        }
    }

    private bool IsTargetableEnemy(GSprite sprite) => IsTargetable(sprite, false) && IsEnemy(sprite);

    private bool IsTargetable(GSprite sprite, bool ignoresSummoned)
    {
        if (sprite == Leader || sprite is not { IsDeath: false, CurrentObjectState: true, MonsterType: not MonsterTypes.CaiJi })
            return false;
        return sprite.SpriteType != GSpriteTypes.Monster || IsWildMonster(sprite, ignoresSummoned) && IsAwake(sprite);
    }

    private GSprite? SeekMonster(bool isAutoFighting, int kind, Func<GSprite, List<GSprite>, bool> filter)
    {
        return FindNearestEnemy(isAutoFighting, kind, static sprite => sprite.SpriteType == GSpriteTypes.Monster, IsInRange,
            [MonsterTypes.CityGuard, MonsterTypes.XueLingJiaoZhu_XueQiu], awake: true);

        bool IsInRange(GSprite sprite, List<GSprite> friends) =>
            filter(sprite, friends) && IsInGuaJiRange(sprite) && !AttackController.IsUnreachable(sprite);
    }

    private GSprite? FindNearestEnemy(bool isAutoFighting, int kind, Predicate<GSprite> filter,
        Func<GSprite, List<GSprite>, bool> isInRange, MonsterTypes[] excluded, bool awake)
    {
        if (Leader is not { VLife: > 0 })
            return null;
        // Nearest to the whole group, so that teammates who search at the same time choose the same enemy.
        GSprite? nearest = null;
        var minSum = double.MaxValue;
        var friends = NearbyTeammates();
        foreach (var sprite in ObjectsManager.SpriteList.Values)
        {
            var isArenaOpponent = Global.CurrentSceneUIClass == SceneUIClasses.JingJiChang && sprite.SpriteType == GSpriteTypes.Other;
            if (!filter(sprite) && !isArenaOpponent || sprite is not { IsDeath: false, VLife: > 0 })
                continue;
            if (DistanceSum(sprite) > minSum || !isInRange(sprite, friends) || !CanAttackTargetByOption(true, sprite, null))
                continue;
            if (sprite.SpriteType == GSpriteTypes.Monster && !MayBeFought(sprite))
                continue;
            nearest = sprite;
            minSum = DistanceSum(sprite);
        }
        return nearest;

        bool MayBeFought(GSprite monster)
        {
            var isWantedKind = kind == AnyMonster || kind == monster.ExtensionID;
            if (!isWantedKind || excluded.Contains(monster.MonsterType) || !IsWildMonster(monster, false))
                return false;
            if (awake && !IsAwake(monster))
                return false;
            if (ConfigMonsters.GetMonsterXmlNodeByID(monster.ExtensionID) is { } row && Global.IsPeaceful(row))
                return false;
            return CanAttackTargetByOption(isAutoFighting, monster, Global.Data.SystemMonsters[monster.RoleID]);
        }

        // Squared distances to the leader and to his teammates nearby.
        double DistanceSum(GSprite sprite) => Math.Pow(DistanceToLeader(sprite), 2)
            + friends.Sum(friend => Math.Pow(Global.GetTwoPointDistance(sprite.Coordinate, friend.Coordinate), 2));
    }

    private GSprite? PickNearest(IEnumerable<GSprite> enemies, bool playersFirst)
    {
        return enemies.Where(static sprite => IsPlayer(sprite) || sprite.SpriteType is GSpriteTypes.Monster or GSpriteTypes.JunQi)
            .OrderBy(sprite => IsPlayer(sprite) != playersFirst)
            .ThenBy(DistanceToLeader)
            .FirstOrDefault();

        static bool IsPlayer(GSprite sprite) => sprite.SpriteType is GSpriteTypes.Other or GSpriteTypes.FakeRole;
    }

    /// <summary>Whether the monster's data is known, and it belongs to no player.</summary>
    private static bool IsWildMonster(GSprite monster, bool ignoresSummoned)
    {
        if (ignoresSummoned && monster.ExtensionID == SummonedMonster)
            return false;
        return Global.Data.SystemMonsters.TryGetValue(monster.RoleID, out var known) && known.MasterRoleID <= 0;
    }

    /// <summary>Whether the monster has not expired, and does not sleep, wake up or appear at the moment.</summary>
    private static bool IsAwake(GSprite monster) =>
        monster.Action is not (GActions.WakeUp or GActions.Sleep or GActions.ChuSheng) && !HasExpired(monster);

    /// <summary>Whether a dragon pearl has expired. Its tag contains the end of its life in seconds.</summary>
    private static bool HasExpired(GSprite monster) =>
        monster.MonsterType == MonsterTypes.ShenLongZhu && long.TryParse(monster.TagType, out var end)
        && end * TimeSpan.TicksPerSecond < Global.GetCorrectDateTime().Ticks;

    /// <summary>Returns the distance in whole cm.</summary>
    private int DistanceToLeader(GSprite sprite) =>
        Leader is { } leader ? (int)Global.GetTwoPointDistance(sprite.Coordinate, leader.Coordinate) : int.MaxValue;
}
