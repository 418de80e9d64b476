namespace Dawnmere.Game;

/// <summary>
/// What the leader does after this blow: what the player has asked for a little too early, else the way to his foe, else the next blow at
/// him until he falls, else the next foe while the player holds the key. Whom the player chooses meanwhile is fought from then on.
/// </summary>
public sealed class AttackQueue(GScene scene)
{
    /// <summary>Seconds from one look at a running enemy to the next.</summary>
    private const double LookSpan = 0.1;

    /// <summary>How many looks in vain end a chase, and seconds until the automatic fight thinks of that enemy again.</summary>
    private const int MostDeadEnds = 10, ForgetSpan = 30;

    /// <summary>In centimetres: on the next cell.</summary>
    private const int AtHisFeet = 100;

    /// <summary>Seconds after a foe has fallen in which whoever is chosen is still struck.</summary>
    private const double Momentum = 1.5;

    private readonly Dictionary<int, double> _outOfReach = [];
    private double _nextLook, _won = double.NegativeInfinity;
    private int _deadEnds;

    /// <summary>Where the way ends on which he goes after his foe.</summary>
    private Point _way;

    /// <summary>What the player has asked for a little too early.</summary>
    public Cast? Wish { get; private set; }

    /// <summary>What the leader walks for.</summary>
    public Cast? Pursued { get; private set; }

    /// <summary>How he goes on after a blow.</summary>
    public AutoAttack Then { get; private set; }

    /// <summary>The player holds the key: after one foe comes the next one near.</summary>
    public bool IsHeld { get; set; }

    /// <summary>He fights, or goes to whom the player wants struck or healed: until that is over a route waits.</summary>
    public bool IsOn => Pursued != null || Then != AutoAttack.None || IsHeld && Next != null;

    /// <summary>Whom he strikes next while the player holds the key.</summary>
    private Cast? Next => GScene.PlainBlow is { } blow && Cast.Choose(scene, blow, CastTrigger.GoesOn) is { At: { } foe } cast && !IsOutOfReach(foe) ? cast : null;

    /// <summary>The player's wish could be done now, so nothing else comes first.</summary>
    public bool IsWishDue => Wish != null && !CooldownManager.SkillCoolDown(Wish.Skill.ID);

    /// <summary>He has pressed the key twice, and only now the server tells that the skill rests: half a minute later he wants it no more.</summary>
    private bool IsWishInVain => Wish != null && CooldownManager.GetSkillCoolDownTimes(Wish.Skill.ID) > GScene.Early;

    /// <summary>The player strikes. A skill for which he has sent the leader comes first: the blows go on after it.</summary>
    public void Strike()
    {
        if (scene.Leader != null && GScene.PlainBlow is { } blow && (Pursued is null or { IsOwnIdea: true } || Pursued.Skill == blow))
            Strike(Cast.Choose(scene, blow, CastTrigger.Now), hint: true);
    }

    /// <summary>The player strikes, and the leader goes on until that one falls.</summary>
    public void Strike(Cast cast, bool hint)
    {
        if (!scene.Use(cast, hint) || cast is { KeepsChoice: true } or { Skill.TargetType: Cast.ForFriends } || cast.At is not { VLife: > 0 } foe)
            return;
        // He is meant from now on, even if the blow has to wait.
        scene.Targets.Take(foe);
        if (Then == AutoAttack.None && !Global.IsAutoFighting()) Then = AutoAttack.AutoAttackMonster;
    }

    /// <summary>It is done as soon as it can be. Blows follow each other anyway: one more takes no skill's place.</summary>
    public void Ask(Cast? wish)
    {
        if (Wish == null || wish == null || wish.Skill == Wish.Skill || wish.Skill != GScene.PlainBlow) Wish = wish;
    }

    /// <summary>The leader goes after somebody, or with null after nobody.</summary>
    public void Pursue(Cast? cast) => (Pursued, _deadEnds) = (cast, 0);

    /// <summary>Scripts decide how he goes on.</summary>
    public void GoOn(AutoAttack how) => Then = how;

    /// <summary>Whatever the player does next, the attack ends.</summary>
    public void End()
    {
        Pursued = null;
        Wish = null;
        Then = AutoAttack.None;
        _won = double.NegativeInfinity;
        scene.Defence.End();
    }

    /// <summary>No way leads to him: he stands behind a wall, or others are in between.</summary>
    public void GiveUp(GSprite enemy)
    {
        _outOfReach[enemy.RoleID] = GameTime.Time + ForgetSpan;
        Pursued = null;
        Wish = null;
        Then = AutoAttack.None;
        scene.AttackingTargetID = 0;
        if (Global.IsAutoFighting() && scene.SelectedSprite == enemy) scene.SelectedSprite = null;
    }

    /// <summary>The leader has tried in vain to get there, a moment ago.</summary>
    public bool IsOutOfReach(GSprite enemy) => _outOfReach.GetValueOrDefault(enemy.RoleID) > GameTime.Time;

    /// <summary>Whoever comes near is tried anew.</summary>
    public void TryAnew(GSprite enemy) => _outOfReach.Remove(enemy.RoleID);

    /// <summary>Somebody else is chosen, or nobody: what was to be done to a foe is done to that one, if he is one, or not at all.</summary>
    public void Turn(GSprite? chosen)
    {
        var begun = Array.Find([Wish, Pursued], cast => IsForAnother(cast, chosen));
        var isFighting = begun != null || Then != AutoAttack.None || scene.Defence.IsOn || GameTime.Time < _won + Momentum;
        if (IsForAnother(Wish, chosen) && (chosen != null || Wish!.At!.VLife > 0)) Wish = null;
        LeaveOthers(chosen);
        if (Then != AutoAttack.AutoAttack) Then = AutoAttack.None;
        if (chosen == null)
        {
            if (isFighting && scene.Targets.Chosen is { VLife: <= 0 }) _won = GameTime.Time;
            return;
        }
        TryAnew(chosen);
        if (!isFighting || Global.IsAutoFighting() || !scene.IsFoe(chosen))
            return;
        if (begun != null) Wish ??= begun with { At = chosen };
        Then = AutoAttack.AutoAttackMonster;
    }

    /// <summary>He goes after this one now, or after nobody.</summary>
    internal void LeaveOthers(GSprite? foe)
    {
        if (IsForAnother(Pursued, foe)) EndChase(scene.Leader!);
    }

    private static bool IsForAnother(Cast? cast, GSprite? chosen) => cast is { IsAimed: false, Skill.TargetType: not Cast.ForFriends, At: { } foe } && foe != chosen;

    /// <summary>A blow has begun. In the automatic fight another one is chosen each time, and after one at nobody comes none.</summary>
    public void Begun(GSprite? enemy, bool isAimed)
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
        Then = AutoAttack.None;
    }

    /// <summary>Once a frame: as soon as the leader can strike again he does.</summary>
    public void Step()
    {
        if (IsWishInVain) Wish = null;
        if (scene.Leader is not { VLife: > 0 } leader || !GScene.CanStrike(leader))
            return;
        if (IsWishDue)
        {
            var wish = Now(Wish!);
            Wish = null;
            if (!wish.TakesBack(scene)) Strike(wish, hint: false);
        }
        else if (Pursued is { } pursued)
        {
            if (IsTimeToLook()) Chase(leader, pursued);
        }
        else
        {
            if (Then != AutoAttack.None) StrikeAgain();
            else if (IsHeld && !Global.IsAutoFighting() && !StoryBoard.ContainStoryBoard(leader.RoleID) && IsTimeToLook()) StrikeNext();
            scene.Defence.Step(leader);
        }
    }

    private void StrikeAgain()
    {
        // Who strikes whom another player strikes has chosen nobody himself.
        if (Then == AutoAttack.HandAttack)
            Then = ImitateHandAttck.Instance.IsSelectOtherFace() ? AutoAttack.AutoAttack : scene.IsInAutoAttackRange(scene.SelectedSprite)
                ? AutoAttack.AutoAttackMonster : AutoAttack.None;
        else if (TunnelManager.Instance.IsLinked(Tunnels.NextSkill)) TunnelManager.Instance.UseSingle(Tunnels.NextSkill);
        else if (GScene.PlainBlow is { } blow) Strike(Cast.Choose(scene, blow, CastTrigger.GoesOn), hint: true);
    }

    private void StrikeNext()
    {
        if (Next is { } cast) Strike(cast, hint: false);
    }

    /// <summary>What had to wait, now that its moment has come. Whom it was for may have fallen meanwhile.</summary>
    private Cast Now(Cast cast)
    {
        var skill = AsKnown(cast.Skill);
        return cast.IsAimed || cast.At is { VLife: > 0, mDestroyed: false } ? cast with { Skill = skill }
            : Cast.Choose(scene, skill, CastTrigger.GoesOn) with { IsOnTheWay = cast.IsOnTheWay };
    }

    /// <summary>He may have learnt it better on his way, and no server knows the lower rank of him any more.</summary>
    private static MagicInfoVO AsKnown(MagicInfoVO skill) =>
        Global.GetSkillDataByID(skill.ID) == null && SkillDataMgr.GetSkillDataList().Find(known => known.SkillType == skill.SkillType) is { } better
        && ConfigMagicInfos.GetMaigcInfoVOByCode(better.SkillID) is { } row ? row : skill;

    private bool IsTimeToLook()
    {
        if (GameTime.Time < _nextLook)
            return false;
        _nextLook = GameTime.Time + LookSpan;
        return true;
    }

    private void Chase(GSprite leader, Cast cast)
    {
        var isWalking = StoryBoard.ContainStoryBoard(leader.RoleID);
        var enemy = cast.At;
        var skill = cast.Skill;
        if (enemy is { VLife: <= 0 } or { mDestroyed: true })
            EndChase(leader);
        else if (enemy == null ? !isWalking : scene.CanSpellCasting(skill.AttackDistance, skill.ID))
        {
            // What is refused now is no wish any more.
            Pursued = null;
            leader.FindRoadType = AutoFindRoadType.None;
            Strike(Now(cast), hint: false);
        }
        else if (enemy != null && !leader.IsHeld && (!isWalking || IsWayWrong(leader, enemy, skill)))
            GoAfter(leader, enemy, skill, isWalking);
    }

    /// <summary>The way that he is on ends out of reach of his foe, who has moved on, or before a danger. As long as his foe stands he stays on it: begun
    /// anew at each look, it led him to and fro beside a stone.</summary>
    private bool IsWayWrong(GSprite leader, GSprite enemy, MagicInfoVO skill)
    {
        var isAsBefore = leader.Destination == _way && leader.EnemyTarget == enemy.Coordinate && !scene.Dangers.HoldHim;
        return !isAsBefore && Global.GetTwoPointDistance(leader.Destination, enemy.Coordinate) > skill.AttackDistance;
    }

    private void GoAfter(GSprite leader, GSprite enemy, MagicInfoVO skill, bool isWalking)
    {
        // Where he should stand is a stone, and from beside it he does not reach his foe: he goes up to him until he does, instead of round the stone for ever.
        var isInVain = !isWalking && leader.EnemyTarget == enemy.Coordinate && GScene.CellOf(leader.Coordinate) == GScene.CellOf(_way);
        leader.EnemyTarget = enemy.Coordinate;
        _deadEnds = scene.MoveToCasting(isInVain ? AtHisFeet : skill.AttackDistance, skill.ID) ? 0 : _deadEnds + 1;
        _way = leader.Destination;
        if (_deadEnds >= MostDeadEnds) GiveUp(enemy);
    }

    private void EndChase(GSprite leader)
    {
        Pursued = null;
        leader.AttackingSprite = null;
        if (leader.FindRoadType == AutoFindRoadType.MoveToCasting) scene.StopHere(leader);
    }
}
