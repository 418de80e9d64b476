namespace Dawnmere.Game;

/// <summary>
/// Decides what the leader does after the current attack: first the queued cast, then the approach to a target, then auto-attack until the
/// enemy dies, then the next enemy while the attack key is held. Selecting another enemy redirects a running attack.
/// </summary>
public sealed class AttackController(GScene scene)
{
    /// <summary>In seconds.</summary>
    private const double ApproachCheckInterval = 0.1;

    /// <summary>Failed path searches in a row after which an enemy counts as unreachable.</summary>
    private const int MaxPathFailures = 10;

    /// <summary>In seconds.</summary>
    private const int UnreachableTime = 30;

    /// <summary>In cm: how close the leader walks up to an enemy if he is stuck out of range.</summary>
    private const int StuckRange = 100;

    /// <summary>Seconds after a kill in which a newly selected enemy is attacked at once.</summary>
    private const double RetargetWindow = 1.5;

    private readonly Dictionary<int, double> _unreachableUntil = [];
    private double _nextApproachCheck;
    private double _lastKillTime = double.NegativeInfinity;
    private int _pathFailures;

    /// <summary>Where the current path into range ends.</summary>
    private Point _approachEnd;

    /// <summary>A cast that was requested too early. It starts as soon as the leader can attack again and its skill is off
    /// cooldown.</summary>
    public Cast? QueuedCast { get; private set; }

    /// <summary>The cast for which the leader is walking into range.</summary>
    public Cast? ApproachCast { get; private set; }

    public AutoAttack AutoAttack { get; private set; }

    /// <summary>Whether the player holds the attack key. Then the leader attacks the next enemy nearby after each kill.</summary>
    public bool IsKeyHeld { get; set; }

    /// <summary>Whether the leader auto-attacks or walks into range, or the attack key is held and an enemy is near. Auto-travel waits
    /// until this ends.</summary>
    public bool IsActive => ApproachCast != null || AutoAttack != AutoAttack.None || IsKeyHeld && FindNextCast() != null;

    /// <summary>Returns the basic attack on the next enemy, or null if there is none in reach.</summary>
    private Cast? FindNextCast()
    {
        if (GScene.BasicAttack is not { } basicAttack)
            return null;
        var cast = Cast.Create(scene, basicAttack, CastTrigger.Continuation);
        return cast.Target is { } enemy && !IsUnreachable(enemy) ? cast : null;
    }

    /// <summary>Whether the queued cast is off cooldown. Then it comes before every other attack.</summary>
    public bool IsQueuedCastReady => QueuedCast != null && !CooldownManager.SkillCoolDown(QueuedCast.Skill.ID);

    /// <summary>Whether the queued cast would start long after it was requested, because its skill has gone on cooldown since.</summary>
    private bool IsQueuedCastOutdated =>
        QueuedCast != null && CooldownManager.GetSkillCoolDownTimes(QueuedCast.Skill.ID) > GScene.QueueWindow;

    /// <summary>Starts the basic attack, unless the leader is walking into range for a skill that the player has chosen.</summary>
    public void StartAttack()
    {
        if (scene.Leader == null || GScene.BasicAttack is not { } basicAttack)
            return;
        var isWalkingForSkill = ApproachCast is { IsAutomatic: false } && ApproachCast.Skill != basicAttack;
        if (!isWalkingForSkill) StartAttack(Cast.Create(scene, basicAttack, CastTrigger.KeyPress), hint: true);
    }

    /// <summary>Uses a cast, then auto-attacks its target until it dies.</summary>
    public void StartAttack(Cast cast, bool hint)
    {
        if (!scene.TryCast(cast, hint) || cast is { KeepsSelection: true } or { Skill.TargetType: Cast.ForFriends }
            || cast.Target is not { VLife: > 0 } enemy)
            return;
        // Selects the target now, even if the attack itself has to wait.
        scene.Targets.SetTarget(enemy);
        if (AutoAttack == AutoAttack.None && !Global.IsAutoFighting()) AutoAttack = AutoAttack.AutoAttackMonster;
    }

    /// <summary>
    /// Queues a cast; null clears the queue. A basic attack never replaces a queued skill, because basic attacks continue anyway.
    /// </summary>
    public void Enqueue(Cast? cast)
    {
        if (QueuedCast == null || cast == null || cast.Skill == QueuedCast.Skill || cast.Skill != GScene.BasicAttack) QueuedCast = cast;
    }

    /// <summary>Sets the cast to walk into range for, or null for none.</summary>
    public void SetApproach(Cast? cast)
    {
        ApproachCast = cast;
        _pathFailures = 0;
    }

    public void SetAutoAttackMode(AutoAttack mode) => AutoAttack = mode;

    public void Cancel()
    {
        ApproachCast = null;
        QueuedCast = null;
        AutoAttack = AutoAttack.None;
        _lastKillTime = double.NegativeInfinity;
        scene.AutoRetaliation.Stop();
    }

    /// <summary>Ends the attack on an enemy and ignores it for a while, because there is no path to it or it has reset.</summary>
    public void GiveUp(GSprite enemy)
    {
        _unreachableUntil[enemy.RoleID] = GameTime.Time + UnreachableTime;
        ApproachCast = null;
        QueuedCast = null;
        AutoAttack = AutoAttack.None;
        scene.AttackingTargetID = 0;
        if (Global.IsAutoFighting() && scene.SelectedSprite == enemy) scene.SelectedSprite = null;
    }

    /// <summary>Whether the attack on this enemy was given up less than <see cref="UnreachableTime"/> seconds ago.</summary>
    public bool IsUnreachable(GSprite enemy) => _unreachableUntil.GetValueOrDefault(enemy.RoleID) > GameTime.Time;

    public void ClearUnreachable(GSprite enemy) => _unreachableUntil.Remove(enemy.RoleID);

    /// <summary>Redirects a running attack to the newly selected enemy. Selecting nothing or a friend ends it.</summary>
    public void OnSelectionChanged(GSprite? selected)
    {
        var interrupted = Array.Find([QueuedCast, ApproachCast], cast => IsForOtherEnemy(cast, selected));
        var isFighting = interrupted != null || AutoAttack != AutoAttack.None || scene.AutoRetaliation.IsActive
            || GameTime.Time < _lastKillTime + RetargetWindow;
        if (IsForOtherEnemy(QueuedCast, selected) && (selected != null || QueuedCast!.Target!.VLife > 0)) QueuedCast = null;
        StopApproachExcept(selected);
        if (AutoAttack != AutoAttack.AutoAttack) AutoAttack = AutoAttack.None;
        if (selected == null)
        {
            if (isFighting && scene.Targets.Selected is { VLife: <= 0 }) _lastKillTime = GameTime.Time;
            return;
        }
        ClearUnreachable(selected);
        if (!isFighting || Global.IsAutoFighting() || !scene.IsEnemy(selected))
            return;
        if (interrupted != null) QueuedCast ??= interrupted with { Target = selected };
        AutoAttack = AutoAttack.AutoAttackMonster;
    }

    /// <summary>Stops walking to any enemy but this one; null stops all.</summary>
    internal void StopApproachExcept(GSprite? enemy)
    {
        if (IsForOtherEnemy(ApproachCast, enemy)) StopApproach(scene.Leader!);
    }

    private static bool IsForOtherEnemy(Cast? cast, GSprite? selected) =>
        cast is { IsAimed: false, Skill.TargetType: not Cast.ForFriends, Target: { } enemy } && enemy != selected;

    /// <summary>Ends auto-attack after a cast without a target, unless it was aimed and a sprite is selected. During the auto-fight every
    /// cast ends it, because the auto-fight chooses each target anew.</summary>
    public void OnCastStarted(GSprite? enemy, bool isAimed)
    {
        if (!Global.IsAutoFighting())
        {
            if (enemy != null || isAimed && scene.SelectedSprite != null)
                return;
            if (!isAimed && ImitateHandAttck.Instance.IsSelectOtherFocus())
            {
                ImitateHandAttck.Instance.Request_CMD_SPR_START_TRACE_ROLE();
                return;
            }
        }
        AutoAttack = AutoAttack.None;
    }

    /// <summary>Called once per frame. Starts the next cast as soon as the leader can attack again.</summary>
    public void Update()
    {
        if (IsQueuedCastOutdated) QueuedCast = null;
        if (scene.Leader is not { VLife: > 0 } leader || !GScene.CanAttack(leader))
            return;
        if (IsQueuedCastReady)
        {
            var cast = Refresh(QueuedCast!);
            QueuedCast = null;
            if (!cast.TurnsBack(scene)) StartAttack(cast, hint: false);
        }
        else if (ApproachCast is { } cast)
        {
            if (TryBeginApproachCheck()) UpdateApproach(leader, cast);
        }
        else
        {
            if (AutoAttack != AutoAttack.None) ContinueAutoAttack();
            else if (IsKeyHeld && !Global.IsAutoFighting() && !StoryBoard.ContainStoryBoard(leader.RoleID) && TryBeginApproachCheck())
                AttackNext();
            scene.AutoRetaliation.Update(leader);
        }
    }

    private void ContinueAutoAttack()
    {
        if (AutoAttack == AutoAttack.HandAttack) AutoAttack = ResolveHandAttack();
        else if (TunnelManager.Instance.IsLinked(TunnelIds.NextSkill)) TunnelManager.Instance.UseSingle(TunnelIds.NextSkill);
        else if (GScene.BasicAttack is { } basicAttack) StartAttack(Cast.Create(scene, basicAttack, CastTrigger.Continuation), hint: true);
    }

    /// <summary>Scripts start an attack with <see cref="AutoAttack.HandAttack"/>. Returns the mode in which the attack continues.</summary>
    private AutoAttack ResolveHandAttack()
    {
        // While the leader follows another player, the scripts choose his targets.
        if (ImitateHandAttck.Instance.IsSelectOtherFace())
            return AutoAttack.AutoAttack;
        return scene.IsInAutoAttackRange(scene.SelectedSprite) ? AutoAttack.AutoAttackMonster : AutoAttack.None;
    }

    private void AttackNext()
    {
        if (FindNextCast() is { } cast) StartAttack(cast, hint: false);
    }

    /// <summary>Updates a cast that had to wait: its skill may have a new rank, and its target may have died.</summary>
    private Cast Refresh(Cast cast)
    {
        var skill = CurrentRankOf(cast.Skill);
        if (cast.IsAimed || cast.Target is { VLife: > 0, mDestroyed: false })
            return cast with { Skill = skill };
        return Cast.Create(scene, skill, CastTrigger.Continuation) with { MustNotTurnBack = cast.MustNotTurnBack };
    }

    /// <summary>Returns the learnt rank of a skill, because the server rejects lower ranks.</summary>
    private static MagicInfoVO CurrentRankOf(MagicInfoVO skill)
    {
        if (Global.GetSkillDataByID(skill.ID) != null)
            return skill;
        var learned = SkillDataMgr.GetSkillDataList().Find(known => known.SkillType == skill.SkillType);
        return learned != null && ConfigMagicInfos.GetMaigcInfoVOByCode(learned.SkillID) is { } row ? row : skill;
    }

    /// <summary>Returns false if the last check was less than <see cref="ApproachCheckInterval"/> seconds ago.</summary>
    private bool TryBeginApproachCheck()
    {
        if (GameTime.Time < _nextApproachCheck)
            return false;
        _nextApproachCheck = GameTime.Time + ApproachCheckInterval;
        return true;
    }

    private void UpdateApproach(GSprite leader, Cast cast)
    {
        var isWalking = StoryBoard.ContainStoryBoard(leader.RoleID);
        var enemy = cast.Target;
        var skill = cast.Skill;
        if (enemy is { VLife: <= 0 } or { mDestroyed: true })
            StopApproach(leader);
        else if (enemy == null ? !isWalking : scene.CanSpellCasting(skill.AttackDistance, skill.ID))
        {
            // Cleared first, so that a refused cast is not retried.
            ApproachCast = null;
            leader.FindRoadType = AutoFindRoadType.None;
            StartAttack(Refresh(cast), hint: false);
        }
        else if (enemy != null && !leader.IsRooted && (!isWalking || NeedsNewPath(leader, enemy, skill)))
            MoveIntoRange(leader, enemy, skill, isWalking);
    }

    /// <summary>Whether the leader needs a new path, because the enemy has moved or a telegraph blocks the old one. Otherwise the old path
    /// is kept: a new search at each check would make him run to and fro beside an obstacle.</summary>
    private bool NeedsNewPath(GSprite leader, GSprite enemy, MagicInfoVO skill)
    {
        var isUnchanged = leader.Destination == _approachEnd && leader.EnemyTarget == enemy.Coordinate
            && !scene.Telegraphs.IsBlockingLeader;
        return !isUnchanged && Global.GetTwoPointDistance(leader.Destination, enemy.Coordinate) > skill.AttackDistance;
    }

    private void MoveIntoRange(GSprite leader, GSprite enemy, MagicInfoVO skill, bool isWalking)
    {
        // The leader has reached the end of his path and is still out of range: he walks up to the enemy, or he would circle the obstacle
        // forever.
        var isStuck = !isWalking && leader.EnemyTarget == enemy.Coordinate
            && GScene.CellOf(leader.Coordinate) == GScene.CellOf(_approachEnd);
        leader.EnemyTarget = enemy.Coordinate;
        var hasPath = scene.MoveToCasting(isStuck ? StuckRange : skill.AttackDistance, skill.ID);
        _pathFailures = hasPath ? 0 : _pathFailures + 1;
        _approachEnd = leader.Destination;
        if (_pathFailures >= MaxPathFailures) GiveUp(enemy);
    }

    private void StopApproach(GSprite leader)
    {
        ApproachCast = null;
        leader.AttackingSprite = null;
        if (leader.FindRoadType == AutoFindRoadType.MoveToCasting) scene.StopMoving(leader);
    }
}
