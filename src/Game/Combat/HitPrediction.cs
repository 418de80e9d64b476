using System.Numerics;

namespace Dawnmere.Game;

/// <summary>
/// When a blow of the leader is seen and heard to land: at its moment, however long the server's answer takes. It hits whom it is for, or
/// everybody in its area; the server's word on them afterwards shows nothing new.
/// </summary>
public sealed class HitPrediction(GScene scene)
{
    /// <summary>Seconds in which several who are hit by the same skill of somebody are hit by one blow.</summary>
    private const double SameBlow = 0.2;

    /// <summary>Whom which skill was seen to hit; null for the bare ground.</summary>
    private readonly HashSet<(GSprite? At, int Skill)> _landed = [];
    private (GSprite By, int Skill, double Until) _heard;
    private int _moments;

    /// <summary>The last one, and whom it is for; null for everybody in its area.</summary>
    private (MagicInfoVO? Skill, GSprite? At, Vector2 Place) _blow;

    /// <summary>The one before, if it was still on its way when the last began: a meteor falls for longer than he waits with his next blow.</summary>
    private ((MagicInfoVO? Skill, GSprite? At, Vector2 Place) Blow, double Moment) _falling;

    /// <summary>Game times at which the last blow hits. Scripts know the list.</summary>
    internal static readonly List<double> Moments = [];

    public MagicInfoVO? Skill => _blow.Skill;

    /// <summary>Where it is aimed.</summary>
    public Vector2 Place => _blow.Place;

    /// <param name="at">Null for everybody in its area.</param>
    public void Begin(MagicInfoVO? skill, GSprite? at, Vector2 place)
    {
        if (Moments is [.., var moment] && moment > GameTime.Time && IsForeseen) _falling = (_blow, moment);
        _blow = (skill, at, place);
        Moments.Clear();
        foreach (var delay in skill?.DamageTime ?? (at != null ? [0] : [])) Moments.Add(GameTime.Time + (delay + Math.Max(0, skill!.DamageDelay)) / 1000.0);
        _moments = Moments.Count;
    }

    public void Clear()
    {
        Begin(null, null, default);
        _falling = default;
        _landed.Clear();
    }

    /// <summary>Lets the blows land whose time has come.</summary>
    public void Step()
    {
        if (_falling.Blow.Skill != null && GameTime.Time >= _falling.Moment) LandFalling();
        for (var i = Moments.Count - 1; i >= 0; i--)
            if (GameTime.Time >= Moments[i] && IsForeseen) Land(i);
    }

    /// <summary>Only the server knows what a blessing of many does.</summary>
    private bool IsForeseen => _blow.At != null || Skill is not { TargetType: 1 or Cast.ForFriends };

    /// <summary>The server tells that somebody was hit: that may have been seen already. If not, the moment has come.</summary>
    /// <param name="victim">Null for the ground: who was seen to be hit there had fallen just before, or gone.</param>
    public bool HasLanded(GSprite? victim, int skill)
    {
        // On a slow line the next blow has begun meanwhile: this is not its moment.
        if (victim != null && _landed.Remove((victim, skill)))
            return true;
        if (Moments.Count > 0 && Skill?.ID == skill && (_blow.At ?? victim) == victim) Land(0);
        else if (_falling.Blow.Skill?.ID == skill && (_falling.Blow.At ?? victim) == victim) LandFalling();
        return _landed.RemoveWhere(hit => hit.Skill == skill && (victim == null || hit.At == victim)) > 0;
    }

    /// <summary>Of those whom one blow hits, one is heard.</summary>
    public void Sound(GSprite by, MagicInfoVO skill)
    {
        if ((_heard.By, _heard.Skill) == (by, skill.ID) && GameTime.Time < _heard.Until)
            return;
        _heard = (by, skill.ID, GameTime.Time + SameBlow);
        if (skill.TargetDecoration > 0) by.PlayAttackHitedSound(ConfigDecoration.GetDecorationVOByCode(skill.TargetDecoration));
    }

    /// <summary>Somebody in the area is hit.</summary>
    public void Strike(GSprite victim)
    {
        if (scene.Leader is not { } leader || Skill is not { } skill)
            return;
        _landed.Add((victim, skill.ID));
        Sound(leader, skill);
        victim.ShowHitBy(skill);
    }

    private void LandFalling()
    {
        var last = _blow;
        _blow = _falling.Blow;
        _falling = default;
        Land(isFirst: true);
        _blow = last;
    }

    private void Land(int moment)
    {
        var isFirst = Moments.Count == _moments;
        Moments.RemoveAt(moment);
        Land(isFirst);
    }

    /// <param name="isFirst">Whom the server has spared the last time may be hit now.</param>
    private void Land(bool isFirst)
    {
        if (scene.Leader is not { } leader || Skill is not { } skill)
            return;
        // Who has fallen strikes nobody any more: what he has called from the sky still comes down, and only on the ground.
        var strikes = leader.Action != GActions.Death;
        if (isFirst) _landed.RemoveWhere(hit => hit.Skill == skill.ID);
        if (_blow.At is not { } victim)
        {
            if (strikes) scene.HitEnemyBySkill(skill.TargetPos == GScene.AroundCaster ? new Vector2(leader.cx, leader.cy) : Place);
            if (FallsFromSky(skill) && !_landed.Any(hit => hit.Skill == skill.ID)) StrikeGround(leader, skill);
            return;
        }
        if (!strikes)
            return;
        Sound(leader, skill);
        // Only the server knows what a blessing does.
        if (skill.TargetType == Cast.ForFriends || victim.mDestroyed)
            return;
        _landed.Add((victim, skill.ID));
        scene.ShowHit(leader, victim, skill);
    }

    private static bool FallsFromSky(MagicInfoVO skill) => skill is { ScanType: ScanType.ROUNDSCAN, TargetPos: not GScene.AroundCaster, MagicType: 1 or 2 };

    /// <summary>Nobody stands there. Until the server had said so the rock was gone, and nothing had burst.</summary>
    private void StrikeGround(GSprite leader, MagicInfoVO skill)
    {
        _landed.Add((null, skill.ID));
        Sound(leader, skill);
        scene.AddPoolingHitDecoration((int)Place.X, (int)Place.Y, skill.ID);
    }
}
