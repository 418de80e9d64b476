using System.Numerics;

namespace Dawnmere.Game;

/// <summary>
/// When a blow of the leader is seen and heard to land: at its moment, however long the server's answer takes. It hits whom it is for, or
/// everybody in its area; the server's word on them afterwards shows nothing new.
/// </summary>
public sealed class Landing(GScene scene)
{
    /// <summary>Seconds in which several who are hit by the same skill of somebody are hit by one blow.</summary>
    private const double SameBlow = 0.2;

    private readonly HashSet<(GSprite At, int Skill)> _landed = [];
    private (GSprite By, int Skill, double Until) _heard;
    private GSprite? _at;
    private int _moments;

    /// <summary>Game times at which the last blow hits. Scripts know the list.</summary>
    internal static readonly List<double> Moments = [];

    public MagicInfoVO? Skill { get; private set; }

    /// <summary>Where it is aimed.</summary>
    public Vector2 Place { get; private set; }

    /// <param name="at">Null for everybody in its area.</param>
    public void Begin(MagicInfoVO? skill, GSprite? at, Vector2 place)
    {
        (Skill, _at, Place) = (skill, at, place);
        Moments.Clear();
        foreach (var moment in skill?.DamageTime ?? (at != null ? [0] : [])) Moments.Add(GameTime.Time + (moment + Math.Max(0, skill!.DamageDelay)) / 1000.0);
        _moments = Moments.Count;
    }

    public void Clear()
    {
        Begin(null, null, default);
        _landed.Clear();
    }

    /// <summary>Lets the blows land whose time has come. Only the server knows what a blessing of many does.</summary>
    public void Step()
    {
        for (var i = Moments.Count - 1; i >= 0; i--)
            if (GameTime.Time >= Moments[i] && (_at != null || Skill is not { TargetType: 1 or Cast.ForFriends })) Land(i);
    }

    /// <summary>The server tells that somebody was hit: that may have been seen already. If not, the moment has come.</summary>
    /// <param name="victim">Null for the ground: who was seen to be hit there had fallen just before, or gone.</param>
    public bool HasLanded(GSprite? victim, int skill)
    {
        // On a slow line the next blow has begun meanwhile: this is not its moment.
        if (victim != null && _landed.Remove((victim, skill)))
            return true;
        if (Moments.Count > 0 && Skill?.ID == skill && (_at ?? victim) == victim) Land(0);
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

    private void Land(int moment)
    {
        if (Moments.Count == _moments) _landed.Clear();
        Moments.RemoveAt(moment);
        if (scene.Leader is not { } leader || Skill is not { } skill)
            return;
        if (_at is not { } victim)
        {
            scene.HitEnemyBySkill(skill.TargetPos == GScene.AroundCaster ? new Vector2(leader.cx, leader.cy) : Place);
            return;
        }
        Sound(leader, skill);
        // Only the server knows what a blessing does.
        if (skill.TargetType == Cast.ForFriends || victim.mDestroyed)
            return;
        _landed.Add((victim, skill.ID));
        scene.ShowHit(leader, victim, skill);
    }
}
