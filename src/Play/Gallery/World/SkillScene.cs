using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Skills as one sees them in a fight: the cast, what flies, and where it lands, again and again.
/// <c>--gallery "skills 201"</c> shows one of them from near.</summary>
public sealed class SkillScene : TerrainScene
{
    private const double Turn = 2.6;

    private sealed record Fight(MagicInfoVO Skill, ClipPlayer Caster, string Clip, SceneObject Target, Vector3 Way);

    private readonly List<Fight> _fights = [];
    private readonly List<SceneObject> _playing = [];
    private readonly List<(double Due, Fight Fight)> _landing = [];
    private double _next;

    public override string Name => "skills";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        foreach (var (due, fight) in _landing.ToArray())
            if (GameTime.Time >= due)
            {
                _landing.Remove((due, fight));
                Show(fight.Skill.TargetDecoration, fight.Target.Transform.Position, fight.Way);
                fight.Target.GetComponent<ClipPlayer>()!.Play("Hit01");
            }
        if (GameTime.Time < _next)
            return;
        _next = GameTime.Time + Turn;
        foreach (var old in _playing)
            EngineObject.Destroy(old);
        _playing.Clear();
        foreach (var fight in _fights)
            Cast(fight);
    }

    protected override void BuildContent()
    {
        var wanted = Arguments.Select(int.Parse).ToHashSet();
        // All levels of a skill look alike.
        var skills = ConfigMagicInfos.GetMaigcInfoVODict().Values.Where(skill => wanted.Count == 0 ? OccType.OccTypes.Contains(skill.ToOcuupation) : wanted.Contains(skill.ID))
            .DistinctBy(static skill => skill.SkillType).ToArray();
        var columns = Math.Min(skills.Length, 3);
        var rows = (skills.Length + columns - 1) / columns;
        FrameRow(columns * 7.5f, rows * 3.4f + 2);
        for (var i = 0; i < skills.Length; i++)
        {
            var skill = skills[i];
            var (body, prefix, weapon) = skill.ToOcuupation switch
            {
                0 => ("characters/man_plate", "M_T_", "sword@youshou"),
                1 => ("characters/woman_robe", "W_T_", "staff@youshou"),
                _ => ("characters/woman_leather", "W_T_", "bow@zuoshou"),
            };
            // Those who fight with blades stand close.
            var far = skill.ToOcuupation == 0 ? 2.1f : 5;
            var x = (i % columns - (columns - 1) / 2f) * 7.5f;
            var z = ((rows - 1) / 2f - i / columns) * 4.6f;
            var caster = PlaceModel(body, prefix + "ActStand", x - far / 2, z, 90);
            AttachWeapon(caster, weapon);
            var target = PlaceModel("creatures/boar", "Stand", x + far / 2, z, 270);
            _fights.Add(new Fight(skill, caster.GetComponent<ClipPlayer>()!, prefix + skill.SkillAction, target, Vector3.UnitX));
        }
    }

    private void Cast(Fight fight)
    {
        var place = fight.Caster.Host.Transform.Position;
        if (fight.Caster.Play(fight.Clip))
            fight.Caster.Current!.Wrap = ClipWrapMode.Once;
        Show(fight.Skill.MagicCodeVec.First, place, fight.Way);
        if (Show(fight.Skill.FlyDecorationVec.First, place, fight.Way) is { } flying && flying.GetComponentInChildren<FlyDecorationFollow>(includeInactive: true) is { } flight)
        {
            (flight.obj, flight.targetPos) = (flying, fight.Target.Transform.Position + Vector3.UnitY * 0.7f);
            flight.OnManualEnable();
        }
        _landing.Add((GameTime.Time + fight.Skill.DamageDelay / 1000.0, fight));
    }

    private SceneObject? Show(int code, Vector3 place, Vector3 way)
    {
        if (ConfigDecoration.GetDecorationVOByCode(code) is not { ResName.Length: > 0 } row || LoadTemplate("Decoration/" + row.ResName) is not { } template)
            return null;
        var effect = SceneObject.Instantiate(template);
        effect.Transform.Position = place;
        effect.Transform.LookAt(place + way);
        ManagedObject.Prepare(effect);
        _playing.Add(effect);
        return effect;
    }
}
