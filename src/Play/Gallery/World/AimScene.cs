using System.Globalization;
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>The range and the target area of a skill while the player aims, alternately in the colours for cast and cancel. "skill aim 201"
/// shows this skill.</summary>
public sealed class AimScene : TerrainScene
{
    private const double ColorInterval = 4;

    private int _skill;

    public override string Name => "skill aim";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        var aim = SkillJoystickManager.instance;
        aim.LoadSkillEffect();
        aim.ShowSkillEffect(true, _skill);
        var turn = (float)GameTime.Time / 2;
        aim.SetSkillPointVector(_skill, new Vector2(MathF.Cos(turn), MathF.Sin(turn)) * 0.7f);
        aim.ShowDifferentEffectColor(GameTime.Time % ColorInterval < ColorInterval / 2, _skill);
    }

    protected override void BuildContent()
    {
        _skill = Arguments is [var word, ..] ? int.Parse(word, CultureInfo.InvariantCulture) : 206;
        GameInstance.Game.CurrentSession.roleData = new RoleData { RoleID = 1, Level = 12 };
        Super.GData.MainQuickKeyItems[0] = new() { [0] = new QuickKeyItem(_skill, 0) };
        PointCamera(45, 45, 28);
        var hero = PlaceModel("characters/man", "M_D_Stand", 0, 0, 45);
        SkillJoystickManager.instance.SetParentPositonFollowingLeader(hero.Transform.Position);
    }
}
