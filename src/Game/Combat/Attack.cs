namespace Dawnmere.Game;

/// <summary>What the player has begun goes on by itself: the way to an enemy, the wish that came too early, blow after blow until he falls.</summary>
public sealed class Attack(GScene scene)
{
    /// <summary>Seconds from one look at a running enemy to the next.</summary>
    private const double LookSpan = 0.1;

    /// <summary>How many looks in vain end a chase, and seconds until the automatic fight thinks of that enemy again.</summary>
    private const int MostDeadEnds = 10, ForgetSpan = 30;

    private static readonly Point Nowhere = new(-1, -1);

    private readonly Dictionary<int, double> _outOfReach = [];
    private double _nextLook;
    private int _deadEnds;

    /// <summary>What the player has asked for a little too early.</summary>
    public Cast? Wish { get; set; }

    /// <summary>What the leader walks for.</summary>
    public Cast? Pursued { get; private set; }

    /// <summary>How he goes on after a blow.</summary>
    public AutoAttack Then { get; set; }

    /// <summary>Where it began: the leader does not follow for ever.</summary>
    public Point Start { get; set; } = Nowhere;

    /// <summary>The player's wish could be done now, so nothing else comes first.</summary>
    public bool IsWishDue => Wish != null && !CooldownManager.SkillCoolDown(Wish.Skill.ID);

    /// <summary>The leader goes after somebody, or with null after nobody.</summary>
    public void Pursue(Cast? cast) => (Pursued, _deadEnds) = (cast, 0);

    /// <summary>Whatever the player does next, the attack ends.</summary>
    public void End()
    {
        (Pursued, Wish, Then) = (null, null, AutoAttack.None);
        scene.Defence.End();
    }

    /// <summary>No way leads to him: he stands behind a wall, or others are in between.</summary>
    public void GiveUp(GSprite enemy)
    {
        _outOfReach[enemy.RoleID] = GameTime.Time + ForgetSpan;
        (Pursued, Wish, Then) = (null, null, AutoAttack.None);
        scene.AttackingTargetID = 0;
        if (Global.IsAutoFighting() && scene.SelectedSprite == enemy) scene.SelectedSprite = null;
    }

    /// <summary>The leader has tried in vain to get there, a moment ago.</summary>
    public bool IsOutOfReach(GSprite enemy) => _outOfReach.GetValueOrDefault(enemy.RoleID) > GameTime.Time;

    /// <summary>Whoever comes near is tried anew.</summary>
    public void TryAnew(GSprite enemy) => _outOfReach.Remove(enemy.RoleID);

    /// <summary>Somebody is chosen, or nobody: what was to be done to another foe is not done any more.</summary>
    public void Turn(GSprite? chosen)
    {
        if (Then == AutoAttack.AutoAttackMonster) (Then, Start) = (AutoAttack.None, Nowhere);
        if (chosen == null)
            return;
        TryAnew(chosen);
        if (IsForAnother(Wish)) Wish = null;
        if (IsForAnother(Pursued)) EndChase(scene.Leader!);

        bool IsForAnother(Cast? cast) => cast is { IsAimed: false, Skill.TargetType: not Cast.ForFriends, At: { } foe } && foe != chosen;
    }

    /// <summary>Once a frame.</summary>
    public void Step()
    {
        if (scene.Leader is not { VLife: > 0 } leader || !GScene.CanStrike(leader))
            return;
        if (IsWishDue)
        {
            var wish = Wish!;
            Wish = null;
            scene.UseAtLast(wish);
        }
        else if (Pursued is not { } pursued)
        {
            scene.AutoReleaseAttack();
            scene.Defence.Step(leader);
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
        else if (enemy == null ? !isWalking : scene.CanSpellCasting(skill.AttackDistance, skill.ID))
        {
            // What is refused now is no wish any more.
            (Pursued, leader.FindRoadType) = (null, AutoFindRoadType.None);
            scene.UseAtLast(cast);
        }
        else if (enemy != null && (!isWalking || Global.GetTwoPointDistance(leader.Destination, enemy.Coordinate) > skill.AttackDistance))
        {
            leader.EnemyTarget = enemy.Coordinate;
            _deadEnds = scene.MoveToCasting(skill.AttackDistance, skill.ID) ? 0 : _deadEnds + 1;
            if (_deadEnds >= MostDeadEnds) GiveUp(enemy);
        }
    }

    private void EndChase(GSprite leader)
    {
        (Pursued, leader.AttackingSprite) = (null, null);
        if (leader.FindRoadType == AutoFindRoadType.MoveToCasting) scene.StopHere(leader);
    }
}
