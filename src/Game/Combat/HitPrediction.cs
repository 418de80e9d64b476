using System.Numerics;

namespace Dawnmere.Game;

/// <summary>
/// When a blow of the leader is seen and heard to land: at its moment, however long the server's answer takes. It hits whom it is for, or
/// everybody in its area; the server's word on them afterwards shows nothing new.
/// </summary>
public sealed class HitPrediction(GScene scene)
{
    /// <summary>Seconds in which several who are hit by the same skill of somebody are hit by one blow.</summary>
    private const double SameHitWindow = 0.2;

    /// <summary>Whom which skill was seen to hit; null for the bare ground.</summary>
    private readonly HashSet<(GSprite? Target, int Skill)> _predictedHits = [];
    private (GSprite Attacker, int Skill, double Until) _lastSound;
    private int _hitCount;

    /// <summary>The last one, and whom it is for; null for everybody in its area.</summary>
    private (MagicInfoVO? Skill, GSprite? Target, Vector2 Position) _attack;

    /// <summary>The one before, if it was still on its way when the last began: a meteor falls for longer than he waits with his next blow.</summary>
    private ((MagicInfoVO? Skill, GSprite? Target, Vector2 Position) Attack, double HitTime) _previousAttack;

    /// <summary>Game times at which the last blow hits. Scripts know the list.</summary>
    internal static readonly List<double> HitTimes = [];

    public MagicInfoVO? Skill => _attack.Skill;

    /// <summary>Where it is aimed.</summary>
    public Vector2 Position => _attack.Position;

    /// <param name="target">Null for everybody in its area.</param>
    public void Start(MagicInfoVO? skill, GSprite? target, Vector2 position)
    {
        if (HitTimes is [.., var hitTime] && hitTime > GameTime.Time && IsPredictable) _previousAttack = (_attack, hitTime);
        _attack = (skill, target, position);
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

    /// <summary>Lets the blows land whose time has come.</summary>
    public void Step()
    {
        if (_previousAttack.Attack.Skill != null && GameTime.Time >= _previousAttack.HitTime) LandPrevious();
        for (var i = HitTimes.Count - 1; i >= 0; i--)
            if (GameTime.Time >= HitTimes[i] && IsPredictable) Land(i);
    }

    /// <summary>Only the server knows what a blessing of many does.</summary>
    private bool IsPredictable => _attack.Target != null || Skill is not { TargetType: 1 or Cast.ForFriends };

    /// <summary>The server tells that somebody was hit: that may have been seen already. If not, the moment has come.</summary>
    /// <param name="victim">Null for the ground: who was seen to be hit there had fallen just before, or gone.</param>
    public bool Confirm(GSprite? victim, int skill)
    {
        // On a slow line the next blow has begun meanwhile: this is not its moment.
        if (victim != null && _predictedHits.Remove((victim, skill)))
            return true;
        if (HitTimes.Count > 0 && Skill?.ID == skill && (_attack.Target ?? victim) == victim) Land(0);
        else if (_previousAttack.Attack.Skill?.ID == skill && (_previousAttack.Attack.Target ?? victim) == victim) LandPrevious();
        return _predictedHits.RemoveWhere(hit => hit.Skill == skill && (victim == null || hit.Target == victim)) > 0;
    }

    /// <summary>Of those whom one blow hits, one is heard.</summary>
    public void PlayHitSound(GSprite attacker, MagicInfoVO skill)
    {
        if ((_lastSound.Attacker, _lastSound.Skill) == (attacker, skill.ID) && GameTime.Time < _lastSound.Until)
            return;
        _lastSound = (attacker, skill.ID, GameTime.Time + SameHitWindow);
        if (skill.TargetDecoration > 0) attacker.PlayAttackHitedSound(ConfigDecoration.GetDecorationVOByCode(skill.TargetDecoration));
    }

    /// <summary>Somebody in the area is hit.</summary>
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
        _attack = _previousAttack.Attack;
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

    /// <param name="isFirst">Whom the server has spared the last time may be hit now.</param>
    private void Land(bool isFirst)
    {
        if (scene.Leader is not { } leader || Skill is not { } skill)
            return;
        // Who has fallen strikes nobody any more: what he has called from the sky still comes down, and only on the ground.
        var canHit = leader.Action != GActions.Death;
        if (isFirst) _predictedHits.RemoveWhere(hit => hit.Skill == skill.ID);
        if (_attack.Target is not { } victim)
        {
            if (canHit) scene.HitEnemyBySkill(skill.TargetPos == GScene.AroundCaster ? new Vector2(leader.cx, leader.cy) : Position);
            if (FallsFromSky(skill) && !_predictedHits.Any(hit => hit.Skill == skill.ID)) HitGround(leader, skill);
            return;
        }
        if (!canHit)
            return;
        PlayHitSound(leader, skill);
        // Only the server knows what a blessing does.
        if (skill.TargetType == Cast.ForFriends || victim.mDestroyed)
            return;
        _predictedHits.Add((victim, skill.ID));
        scene.ShowHit(leader, victim, skill);
    }

    private static bool FallsFromSky(MagicInfoVO skill) =>
        skill is { ScanType: ScanType.ROUNDSCAN, TargetPos: not GScene.AroundCaster, MagicType: 1 or 2 };

    /// <summary>Nobody stands there. Until the server had said so the rock was gone, and nothing had burst.</summary>
    private void HitGround(GSprite leader, MagicInfoVO skill)
    {
        _predictedHits.Add((null, skill.ID));
        PlayHitSound(leader, skill);
        scene.AddPoolingHitDecoration((int)Position.X, (int)Position.Y, skill.ID);
    }
}
