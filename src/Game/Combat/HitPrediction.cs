using System.Numerics;

namespace Dawnmere.Game;

/// <summary>
/// Shows the leader's hits at the moment they land, without waiting for the server. When the server confirms a hit that was already shown,
/// nothing is shown again.
/// </summary>
public sealed class HitPrediction(GScene scene)
{
    /// <summary>Seconds in which all targets hit by the same skill share one sound.</summary>
    private const double SameHitWindow = 0.2;

    /// <summary>Hits that were shown but not confirmed yet; the target is null for the ground.</summary>
    private readonly HashSet<(GSprite? Target, int Skill)> _predictedHits = [];
    private (GSprite Attacker, int Skill, double Until) _lastSound;
    private int _hitCount;

    /// <summary>The latest attack.</summary>
    private Attack _attack;

    /// <summary>The attack before the latest one, if it had not landed when the latest began. A meteor falls for longer than the leader
    /// waits between two attacks.</summary>
    private Attack _previousAttack;

    /// <summary>Game time at which <see cref="_previousAttack"/> lands.</summary>
    private double _previousHitTime;

    /// <summary>
    /// Game times of the hits that the latest attack still has to make. Scripts read them as <see cref="GScene.HitTime"/>.
    /// </summary>
    internal static readonly List<double> HitTimes = [];

    public MagicInfoVO? Skill => _attack.Skill;

    /// <summary>Where the latest attack is aimed, in cm.</summary>
    public Vector2 Position => _attack.Position;

    /// <param name="target">Null for all targets in the area.</param>
    public void Start(MagicInfoVO? skill, GSprite? target, Vector2 position)
    {
        if (HitTimes is [.., var hitTime] && hitTime > GameTime.Time && IsPredictable)
        {
            _previousAttack = _attack;
            _previousHitTime = hitTime;
        }
        _attack = new Attack(skill, target, position);
        HitTimes.Clear();
        foreach (var delay in skill?.DamageTime ?? (target != null ? [0] : []))
            HitTimes.Add(GameTime.Time + (delay + Math.Max(0, skill!.DamageDelay)) / 1000.0);
        _hitCount = HitTimes.Count;
    }

    public void Clear()
    {
        Start(null, null, default);
        _previousAttack = default;
        _predictedHits.Clear();
    }

    /// <summary>Shows all hits that are due.</summary>
    public void Update()
    {
        if (_previousAttack.Skill != null && GameTime.Time >= _previousHitTime) LandPrevious();
        for (var i = HitTimes.Count - 1; i >= 0; i--)
            if (GameTime.Time >= HitTimes[i] && IsPredictable) Land(i);
    }

    /// <summary>False for a buff for several targets, because only the server knows its targets.</summary>
    private bool IsPredictable => _attack.Target != null || Skill is not { TargetType: Cast.ForSelf or Cast.ForFriends };

    /// <summary>Called when the server reports a hit. If this hit is predicted but not shown yet, it is shown at once. Returns whether the
    /// hit has been shown.</summary>
    /// <param name="victim">Null for the ground.</param>
    public bool Confirm(GSprite? victim, int skill)
    {
        // The hit was already shown. With high latency this report arrives during the next attack, which must not land because of it.
        if (victim != null && _predictedHits.Remove((victim, skill)))
            return true;
        if (HitTimes.Count > 0 && Skill?.ID == skill && (_attack.Target ?? victim) == victim) Land(0);
        else if (_previousAttack.Skill?.ID == skill && (_previousAttack.Target ?? victim) == victim) LandPrevious();
        return _predictedHits.RemoveWhere(hit => hit.Skill == skill && (victim == null || hit.Target == victim)) > 0;
    }

    /// <summary>Plays one sound for all targets of a hit.</summary>
    public void PlayHitSound(GSprite attacker, MagicInfoVO skill)
    {
        if ((_lastSound.Attacker, _lastSound.Skill) == (attacker, skill.ID) && GameTime.Time < _lastSound.Until)
            return;
        _lastSound = (attacker, skill.ID, GameTime.Time + SameHitWindow);
        if (skill.TargetDecoration > 0) attacker.PlayAttackHitedSound(ConfigDecoration.GetDecorationVOByCode(skill.TargetDecoration));
    }

    /// <summary>Shows a hit on one sprite in the area.</summary>
    public void PredictHit(GSprite victim)
    {
        if (scene.Leader is not { } leader || Skill is not { } skill)
            return;
        _predictedHits.Add((victim, skill.ID));
        PlayHitSound(leader, skill);
        victim.ShowHitBy(skill);
    }

    private void LandPrevious()
    {
        var last = _attack;
        _attack = _previousAttack;
        _previousAttack = default;
        Land(isFirst: true);
        _attack = last;
    }

    private void Land(int index)
    {
        var isFirst = HitTimes.Count == _hitCount;
        HitTimes.RemoveAt(index);
        Land(isFirst);
    }

    /// <param name="isFirst">Whether this is the first hit of the attack. Then unconfirmed hits from the last use of the skill are
    /// discarded.</param>
    private void Land(bool isFirst)
    {
        if (scene.Leader is not { } leader || Skill is not { } skill)
            return;
        // A dead leader hits no enemy: a meteor that he cast before still lands, but only on the ground.
        var canHit = leader.Action != GActions.Death;
        if (isFirst) _predictedHits.RemoveWhere(hit => hit.Skill == skill.ID);
        if (_attack.Target is not { } victim)
        {
            if (canHit)
                scene.HitEnemyBySkill(skill.TargetPos == GScene.TargetPosAroundCaster ? new Vector2(leader.cx, leader.cy) : Position);
            if (FallsFromSky(skill) && !_predictedHits.Any(hit => hit.Skill == skill.ID)) HitGround(leader, skill);
            return;
        }
        if (!canHit)
            return;
        PlayHitSound(leader, skill);
        // Only the server knows the effect of a buff.
        if (skill.TargetType == Cast.ForFriends || victim.mDestroyed)
            return;
        _predictedHits.Add((victim, skill.ID));
        scene.ShowHit(leader, victim, skill);
    }

    private static bool FallsFromSky(MagicInfoVO skill) =>
        skill is { ScanType: ScanType.ROUNDSCAN, TargetPos: not GScene.TargetPosAroundCaster } && GScene.HasHitEffect(skill);

    /// <summary>Shows the impact if the attack hits no sprite. Waiting for the server would show it after the projectile has
    /// disappeared.</summary>
    private void HitGround(GSprite leader, MagicInfoVO skill)
    {
        _predictedHits.Add((null, skill.ID));
        PlayHitSound(leader, skill);
        scene.ShowGroundHit((int)Position.X, (int)Position.Y, skill.ID, isOwn: true);
    }

    /// <param name="Target">Null for all targets in the area.</param>
    /// <param name="Position">Where the attack is aimed, in cm.</param>
    private readonly record struct Attack(MagicInfoVO? Skill, GSprite? Target, Vector2 Position);
}
