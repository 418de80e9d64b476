namespace ZaVidaRideva.GameEngine.Scene;

// What the player has begun goes on by itself: the way to an enemy, the wish that came too early, blow after blow until he falls.
public partial class GScene
{
    /// <summary>Seconds from one look at a running enemy to the next.</summary>
    private const double LookSpan = 0.1;

    /// <summary>How many looks in vain end a chase, and seconds until the automatic fight thinks of that enemy again.</summary>
    private const int MostDeadEnds = 10, ForgetSpan = 30;

    /// <summary>Centimetres that nobody minds to be led away.</summary>
    private const int Step = 150;

    private readonly Dictionary<int, double> _outOfReach = [];
    private double _nextLook;
    private int _deadEnds;
    private long? _chaseRange;

    /// <summary>Where the hand attack began: the leader does not follow for ever. -1 for nowhere.</summary>
    public Point mAutoAttackPoint { get; set; } = new(-1, -1);

    public long LastHandAttackTicks { get; set; }

    /// <summary>In cells.</summary>
    public long ZhuiJiFanWei_Monster => _chaseRange ??= ConfigSystemParam.GetSystemParamIntByName("ZhuiJiFanWei_Monster");

    /// <summary>Remembers where the leader stands when he begins to strike a monster.</summary>
    public void SetAutoAttackLeaderSelfPoint()
    {
        if (LeaderAutoAttack == AutoAttack.HandAttack && SelectedSprite is { SpriteType: GSpriteTypes.Monster or GSpriteTypes.BOSS } && Leader is { } leader) mAutoAttackPoint = leader.Coordinate;
    }

    public bool IsInAutoAttackRange(GSprite? enemy) => enemy != null && mAutoAttackPoint is { X: not -1, Y: not -1 }
        && (int)Global.GetTwoPointDistance(CellOf(mAutoAttackPoint), CellOf(enemy.Coordinate)) <= ZhuiJiFanWei_Monster;

    public void ClearAutoAttackState()
    {
        if (LeaderAutoAttack == AutoAttack.AutoAttackMonster) (LeaderAutoAttack, mAutoAttackPoint) = (AutoAttack.None, new Point(-1, -1));
    }

    /// <summary>Somebody else is chosen: what was to be done to another foe is not done any more, and whoever was out of reach is tried anew.</summary>
    internal void LetGoOfOthers(GSprite chosen)
    {
        _outOfReach.Remove(chosen.RoleID);
        if (IsForAnother(Wish)) Wish = null;
        if (IsForAnother(Pursued)) EndChase(Leader!);

        bool IsForAnother(Cast? cast) => cast is { IsAimed: false, Skill.TargetType: not Cast.ForFriends, At: { } foe } && foe != chosen;
    }

    /// <summary>A step of the hand attack: as soon as the leader can strike again he does.</summary>
    public void AutoReleaseAttack()
    {
        if (LeaderAutoAttack == AutoAttack.None)
            return;
        LastHandAttackTicks = Global.GetCorrectLocalTime();
        if (LeaderAutoAttack == AutoAttack.HandAttack)
            LeaderAutoAttack = ImitateHandAttck.Instance.IsSelectOtherFace() ? AutoAttack.AutoAttack
                : SelectedSprite is { SpriteType: GSpriteTypes.Monster or GSpriteTypes.BOSS } foe && IsInAutoAttackRange(foe) ? AutoAttack.AutoAttackMonster : AutoAttack.None;
        else
            TunnelManager.Instance.UseSingle(Tunnels.NextSkill);
    }

    /// <summary>Once a frame.</summary>
    private void GoOnAttacking()
    {
        if (Leader is not { VLife: > 0 } leader || !CanStrike(leader))
            return;
        if (IsWishDue)
        {
            var wish = Wish!;
            Wish = null;
            UseAtLast(wish);
        }
        else if (Pursued is not { } pursued)
        {
            AutoReleaseAttack();
            Defence.Step(leader);
        }
        else if (GameTime.Time >= _nextLook)
        {
            _nextLook = GameTime.Time + LookSpan;
            Chase(leader, pursued);
        }
    }

    private void Chase(GSprite leader, Cast cast)
    {
        var (isWalking, enemy, skill) = (StoryBoard.ContainStoryBoard(leader.RoleID), cast.At, cast.Skill);
        if (enemy is { VLife: <= 0 } or { mDestroyed: true })
            EndChase(leader);
        else if (enemy == null ? !isWalking : CanSpellCasting(skill.AttackDistance, skill.ID))
        {
            // What is refused now is no wish any more.
            (Pursued, leader.FindRoadType) = (null, AutoFindRoadType.None);
            UseAtLast(cast);
        }
        else if (enemy != null && (!isWalking || Global.GetTwoPointDistance(leader.Destination, enemy.Coordinate) > skill.AttackDistance))
        {
            leader.EnemyTarget = enemy.Coordinate;
            _deadEnds = MoveToCasting(skill.AttackDistance, skill.ID) ? 0 : _deadEnds + 1;
            if (_deadEnds >= MostDeadEnds) GiveUp(enemy);
        }
    }

    private void EndChase(GSprite leader)
    {
        (Pursued, leader.AttackingSprite) = (null, null);
        if (leader.FindRoadType == AutoFindRoadType.MoveToCasting) StopHere(leader);
    }

    /// <summary>No way leads to him: he stands behind a wall, or others are in between.</summary>
    private void GiveUp(GSprite enemy)
    {
        _outOfReach[enemy.RoleID] = GameTime.Time + ForgetSpan;
        (Pursued, Wish, LeaderAutoAttack) = (null, null, AutoAttack.None);
        AttackingTargetID = 0;
        if (Global.IsAutoFighting() && SelectedSprite == enemy) SelectedSprite = null;
    }

    /// <summary>The leader has tried in vain to get there, a moment ago.</summary>
    public bool IsOutOfReach(GSprite enemy) => _outOfReach.GetValueOrDefault(enemy.RoleID) > GameTime.Time;

    /// <summary>Whatever the player does next, the attack ends.</summary>
    private void EndAttack()
    {
        (Pursued, Wish, LeaderAutoAttack) = (null, null, AutoAttack.None);
        Defence.End();
    }

    /// <summary>The plain blow gets there from where the leader stands, or with a step: great beasts have longer arms than he.</summary>
    public bool IsInReach(GSprite enemy) => FarFromLeader(enemy) <= GetSkillAttackRange(BaseSkill) + Step;

    /// <summary>A plain blow at him, whomever the player has chosen.</summary>
    public void StrikeBack(GSprite enemy)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(BaseSkill) is { } blow) Use(new Cast(blow, enemy, enemy.Coordinate, IsAimed: false) { IsDefence = true }, hint: false);
    }
}
