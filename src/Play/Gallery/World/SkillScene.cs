using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Skills with cast, projectile and hit effect, again and again. <c>--gallery "skills 201"</c> shows one of them larger.</summary>
public sealed class SkillScene : TerrainScene
{
    private const double RepeatInterval = 2.6;

    private sealed record Duel(MagicInfoVO Skill, ClipPlayer Caster, string Clip, SceneObject Target, Vector3 Direction);

    private readonly List<Duel> _duels = [];
    private readonly List<SceneObject> _playing = [];
    private readonly List<(double Due, Duel Duel)> _pendingHits = [];
    private double _nextCast;

    public override string Name => "skills";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        foreach (var (due, duel) in _pendingHits.ToArray())
            if (GameTime.Time >= due)
            {
                _pendingHits.Remove((due, duel));
                ShowEffect(duel.Skill.TargetDecoration, duel.Target.Transform.Position, duel.Direction);
                duel.Target.GetComponent<ClipPlayer>()!.Play("Hit01");
            }
        if (GameTime.Time < _nextCast)
            return;
        _nextCast = GameTime.Time + RepeatInterval;
        foreach (var old in _playing)
            EngineObject.Destroy(old);
        _playing.Clear();
        foreach (var duel in _duels)
            Cast(duel);
    }

    protected override void BuildContent()
    {
        var wanted = Arguments.Select(int.Parse).ToHashSet();
        // All levels of a skill have the same effects.
        var skills = ConfigMagicInfos.GetMaigcInfoVODict().Values
            .Where(skill => wanted.Count == 0 ? OccType.OccTypes.Contains(skill.ToOcuupation) : wanted.Contains(skill.ID))
            .DistinctBy(static skill => skill.SkillType).ToArray();
        var columns = Math.Min(skills.Length, 3);
        var rows = (skills.Length + columns - 1) / columns;
        FrameArea(columns * 7.5f, rows * 3.4f + 2);
        for (var i = 0; i < skills.Length; i++)
        {
            var skill = skills[i];
            var (body, prefix, weapon) = skill.ToOcuupation switch
            {
                0 => ("characters/man_plate", "M_T_", "sword@youshou"),
                1 => ("characters/woman_robe", "W_T_", "staff@youshou"),
                _ => ("characters/woman_leather", "W_T_", "bow@zuoshou"),
            };
            // Warriors stand in melee range.
            var distance = skill.ToOcuupation == 0 ? 2.1f : 5;
            var x = (i % columns - (columns - 1) / 2f) * 7.5f;
            var z = ((rows - 1) / 2f - i / columns) * 4.6f;
            var caster = PlaceModel(body, prefix + "ActStand", x - distance / 2, z, 90);
            AttachWeapon(caster, weapon);
            var target = PlaceModel("creatures/boar", "Stand", x + distance / 2, z, 270);
            _duels.Add(new Duel(skill, caster.GetComponent<ClipPlayer>()!, prefix + skill.SkillAction, target, Vector3.UnitX));
        }
    }

    private void Cast(Duel duel)
    {
        var place = duel.Caster.Host.Transform.Position;
        if (duel.Caster.Play(duel.Clip))
            duel.Caster.Current!.Wrap = ClipWrapMode.Once;
        ShowEffect(duel.Skill.MagicCodeVec.First, place, duel.Direction);
        if (ShowEffect(duel.Skill.FlyDecorationVec.First, place, duel.Direction) is { } flying
            && flying.GetComponentInChildren<FlyDecorationFollow>(includeInactive: true) is { } follow)
        {
            follow.obj = flying;
            follow.targetPos = duel.Target.Transform.Position + Vector3.UnitY * 0.7f;
            follow.OnManualEnable();
        }
        _pendingHits.Add((GameTime.Time + duel.Skill.DamageDelay / 1000.0, duel));
    }

    private SceneObject? ShowEffect(int code, Vector3 place, Vector3 direction)
    {
        if (ConfigDecoration.GetDecorationVOByCode(code) is not { ResName.Length: > 0 } row
            || LoadTemplate("Decoration/" + row.ResName) is not { } template)
            return null;
        var effect = SceneObject.Instantiate(template);
        effect.Transform.Position = place;
        effect.Transform.LookAt(place + direction);
        ManagedObject.Prepare(effect);
        _playing.Add(effect);
        return effect;
    }
}
