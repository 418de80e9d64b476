namespace Dawnmere.Game;

/// <summary>
/// What the leader does after this blow: what the player has asked for a little too early, else the way to his foe, else the next blow at
/// him until he falls, else the next foe while the player holds the key. Whom the player chooses meanwhile is fought from then on.
/// </summary>
public sealed class AttackQueue(GScene scene)
{
    /// <summary>Seconds from one look at a running enemy to the next.</summary>
    private const double ApproachCheckInterval = 0.1;

    /// <summary>How many looks in vain end a chase, and seconds until the automatic fight thinks of that enemy again.</summary>
    private const int MaxPathFailures = 10;

    private const int UnreachableTime = 30;

    /// <summary>In centimetres: on the next cell.</summary>
    private const int AdjacentRange = 100;

    /// <summary>Seconds after a foe has fallen in which whoever is chosen is still struck.</summary>
    private const double RetargetWindow = 1.5;

    private readonly Dictionary<int, double> _unreachableUntil = [];
    private double _nextApproachCheck;
    private double _lastKillTime = double.NegativeInfinity;
    private int _pathFailures;

    /// <summary>Where the way ends on which he goes after his foe.</summary>
    private Point _approachEnd;

    /// <summary>What the player has asked for a little too early.</summary>
    public Cast? QueuedCast { get; private set; }

    /// <summary>What the leader walks for.</summary>
    public Cast? ApproachCast { get; private set; }

    /// <summary>How he goes on after a blow.</summary>
    public AutoAttack AutoAttackMode { get; private set; }

    /// <summary>The player holds the key: after one foe comes the next one near.</summary>
    public bool IsKeyHeld { get; set; }

    /// <summary>He fights, or goes to whom the player wants struck or healed: until that is over a route waits.</summary>
    public bool IsActive => ApproachCast != null || AutoAttackMode != AutoAttack.None || IsKeyHeld && NextCast != null;

    /// <summary>Whom he strikes next while the player holds the key.</summary>
    private Cast? NextCast =>
        GScene.BasicAttack is { } basicAttack && Cast.Choose(scene, basicAttack, CastTrigger.Continuation) is { Target: { } enemy } cast
        && !IsUnreachable(enemy) ? cast : null;

    /// <summary>The player's wish could be done now, so nothing else comes first.</summary>
    public bool IsQueuedCastReady => QueuedCast != null && !CooldownManager.SkillCoolDown(QueuedCast.Skill.ID);

    /// <summary>He has pressed the key twice, and only now the server tells that the skill rests: half a minute later he wants it no more.</summary>
    private bool IsQueuedCastOutdated =>
        QueuedCast != null && CooldownManager.GetSkillCoolDownTimes(QueuedCast.Skill.ID) > GScene.QueueWindow;

    /// <summary>The player strikes. A skill for which he has sent the leader comes first: the blows go on after it.</summary>
    public void StartAttack()
    {
        if (scene.Leader != null && GScene.BasicAttack is { } basicAttack
            && (ApproachCast is null or { IsAutomatic: true } || ApproachCast.Skill == basicAttack))
            StartAttack(Cast.Choose(scene, basicAttack, CastTrigger.KeyPress), hint: true);
    }

    /// <summary>The player strikes, and the leader goes on until that one falls.</summary>
    public void StartAttack(Cast cast, bool hint)
    {
        if (!scene.TryCast(cast, hint) || cast is { KeepsSelection: true } or { Skill.TargetType: Cast.ForFriends }
            || cast.Target is not { VLife: > 0 } enemy)
            return;
        // He is meant from now on, even if the blow has to wait.
        scene.Targets.SetTarget(enemy);
        if (AutoAttackMode == AutoAttack.None && !Global.IsAutoFighting()) AutoAttackMode = AutoAttack.AutoAttackMonster;
    }

    /// <summary>It is done as soon as it can be. Blows follow each other anyway: one more takes no skill's place.</summary>
    public void Enqueue(Cast? cast)
    {
        if (QueuedCast == null || cast == null || cast.Skill == QueuedCast.Skill || cast.Skill != GScene.BasicAttack) QueuedCast = cast;
    }

    /// <summary>The leader goes after somebody, or with null after nobody.</summary>
    public void StartApproach(Cast? cast)
    {
        ApproachCast = cast;
        _pathFailures = 0;
    }

    /// <summary>Scripts decide how he goes on.</summary>
    public void SetAutoAttackMode(AutoAttack mode) => AutoAttackMode = mode;

    /// <summary>Whatever the player does next, the attack ends.</summary>
    public void Cancel()
    {
        ApproachCast = null;
        QueuedCast = null;
        AutoAttackMode = AutoAttack.None;
        _lastKillTime = double.NegativeInfinity;
        scene.AutoRetaliation.Stop();
    }

    /// <summary>No way leads to him: he stands behind a wall, or others are in between.</summary>
    public void GiveUp(GSprite enemy)
    {
        _unreachableUntil[enemy.RoleID] = GameTime.Time + UnreachableTime;
        ApproachCast = null;
        QueuedCast = null;
        AutoAttackMode = AutoAttack.None;
        scene.AttackingTargetID = 0;
        if (Global.IsAutoFighting() && scene.SelectedSprite == enemy) scene.SelectedSprite = null;
    }

    /// <summary>The leader has tried in vain to get there, a moment ago.</summary>
    public bool IsUnreachable(GSprite enemy) => _unreachableUntil.GetValueOrDefault(enemy.RoleID) > GameTime.Time;

    /// <summary>Whoever comes near is tried anew.</summary>
    public void ClearUnreachable(GSprite enemy) => _unreachableUntil.Remove(enemy.RoleID);

    /// <summary>Somebody else is chosen, or nobody: what was to be done to a foe is done to that one, if he is one, or not at all.</summary>
    public void OnSelectionChanged(GSprite? selected)
    {
        var interrupted = Array.Find([QueuedCast, ApproachCast], cast => IsForOtherEnemy(cast, selected));
        var isFighting = interrupted != null || AutoAttackMode != AutoAttack.None || scene.AutoRetaliation.IsActive
            || GameTime.Time < _lastKillTime + RetargetWindow;
        if (IsForOtherEnemy(QueuedCast, selected) && (selected != null || QueuedCast!.Target!.VLife > 0)) QueuedCast = null;
        StopApproachExcept(selected);
        if (AutoAttackMode != AutoAttack.AutoAttack) AutoAttackMode = AutoAttack.None;
        if (selected == null)
        {
            if (isFighting && scene.Targets.Selected is { VLife: <= 0 }) _lastKillTime = GameTime.Time;
            return;
        }
        ClearUnreachable(selected);
        if (!isFighting || Global.IsAutoFighting() || !scene.IsFoe(selected))
            return;
        if (interrupted != null) QueuedCast ??= interrupted with { Target = selected };
        AutoAttackMode = AutoAttack.AutoAttackMonster;
    }

    /// <summary>He goes after this one now, or after nobody.</summary>
    internal void StopApproachExcept(GSprite? enemy)
    {
        if (IsForOtherEnemy(ApproachCast, enemy)) StopApproach(scene.Leader!);
    }

    private static bool IsForOtherEnemy(Cast? cast, GSprite? selected) =>
        cast is { IsAimed: false, Skill.TargetType: not Cast.ForFriends, Target: { } enemy } && enemy != selected;

    /// <summary>A blow has begun. In the automatic fight another one is chosen each time, and after one at nobody comes none.</summary>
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
        AutoAttackMode = AutoAttack.None;
    }

    /// <summary>Once a frame: as soon as the leader can strike again he does.</summary>
    public void Step()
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
        else if (ApproachCast is { } pursued)
        {
            if (IsApproachCheckDue()) UpdateApproach(leader, pursued);
        }
        else
        {
            if (AutoAttackMode != AutoAttack.None) ContinueAutoAttack();
            else if (IsKeyHeld && !Global.IsAutoFighting() && !StoryBoard.ContainStoryBoard(leader.RoleID) && IsApproachCheckDue())
                AttackNext();
            scene.AutoRetaliation.Step(leader);
        }
    }

    private void ContinueAutoAttack()
    {
        // Who strikes whom another player strikes has chosen nobody himself.
        if (AutoAttackMode == AutoAttack.HandAttack)
            AutoAttackMode = ImitateHandAttck.Instance.IsSelectOtherFace() ? AutoAttack.AutoAttack
                : scene.IsInAutoAttackRange(scene.SelectedSprite)
                ? AutoAttack.AutoAttackMonster : AutoAttack.None;
        else if (TunnelManager.Instance.IsLinked(Tunnels.NextSkill)) TunnelManager.Instance.UseSingle(Tunnels.NextSkill);
        else if (GScene.BasicAttack is { } basicAttack) StartAttack(Cast.Choose(scene, basicAttack, CastTrigger.Continuation), hint: true);
    }

    private void AttackNext()
    {
        if (NextCast is { } cast) StartAttack(cast, hint: false);
    }

    /// <summary>What had to wait, now that its moment has come. Whom it was for may have fallen meanwhile.</summary>
    private Cast Refresh(Cast cast)
    {
        var skill = CurrentRankOf(cast.Skill);
        return cast.IsAimed || cast.Target is { VLife: > 0, mDestroyed: false } ? cast with { Skill = skill }
            : Cast.Choose(scene, skill, CastTrigger.Continuation) with { MustNotTurnBack = cast.MustNotTurnBack };
    }

    /// <summary>He may have learnt it better on his way, and no server knows the lower rank of him any more.</summary>
    private static MagicInfoVO CurrentRankOf(MagicInfoVO skill) =>
        Global.GetSkillDataByID(skill.ID) == null
        && SkillDataMgr.GetSkillDataList().Find(known => known.SkillType == skill.SkillType) is { } better
        && ConfigMagicInfos.GetMaigcInfoVOByCode(better.SkillID) is { } row ? row : skill;

    private bool IsApproachCheckDue()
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
            // What is refused now is no wish any more.
            ApproachCast = null;
            leader.FindRoadType = AutoFindRoadType.None;
            StartAttack(Refresh(cast), hint: false);
        }
        else if (enemy != null && !leader.IsHeld && (!isWalking || NeedsNewPath(leader, enemy, skill)))
            MoveIntoRange(leader, enemy, skill, isWalking);
    }

    /// <summary>The way that he is on ends out of reach of his foe, who has moved on, or before a danger. As long as his foe stands he stays on it: begun
    /// anew at each look, it led him to and fro beside a stone.</summary>
    private bool NeedsNewPath(GSprite leader, GSprite enemy, MagicInfoVO skill)
    {
        var isUnchanged = leader.Destination == _approachEnd && leader.EnemyTarget == enemy.Coordinate
            && !scene.Telegraphs.IsBlockingLeader;
        return !isUnchanged && Global.GetTwoPointDistance(leader.Destination, enemy.Coordinate) > skill.AttackDistance;
    }

    private void MoveIntoRange(GSprite leader, GSprite enemy, MagicInfoVO skill, bool isWalking)
    {
        // Where he should stand is a stone, and from beside it he does not reach his foe: he goes up to him until he does, instead of round the stone for ever.
        var isStuck = !isWalking && leader.EnemyTarget == enemy.Coordinate
            && GScene.CellOf(leader.Coordinate) == GScene.CellOf(_approachEnd);
        leader.EnemyTarget = enemy.Coordinate;
        _pathFailures = scene.MoveToCasting(isStuck ? AdjacentRange : skill.AttackDistance, skill.ID) ? 0 : _pathFailures + 1;
        _approachEnd = leader.Destination;
        if (_pathFailures >= MaxPathFailures) GiveUp(enemy);
    }

    private void StopApproach(GSprite leader)
    {
        ApproachCast = null;
        leader.AttackingSprite = null;
        if (leader.FindRoadType == AutoFindRoadType.MoveToCasting) scene.StopHere(leader);
    }
}
