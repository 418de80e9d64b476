using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Where a skill shall land: its button is pulled there, or its key held while the pointer shows the place.</summary>
internal sealed class SkillAiming
{
    /// <summary>Seconds that a key or button is held before it aims.</summary>
    private const double AimDelay = 0.2;

    /// <summary>Of the way that a button can be pulled.</summary>
    private const float MaxSlip = 0.5f;

    private const int DirectionSkill = 1, PositionSkill = 3;

    private Key _key;
    private int _skill;
    private double _pressedAt;
    private bool _isAiming;

    /// <summary>Some only work around the hero.</summary>
    public static bool CanAim(int skill) => ConfigMagicInfos.GetMaigcInfoVOByCode(skill) is { TouchType: DirectionSkill or PositionSkill };

    public static void Bind(SkillJoystick button)
    {
        var since = 0.0;
        var from = Vector2.Zero;
        button.joystickPressHandler = isPressed =>
        {
            if (isPressed) (since, from) = (GameTime.RealTime, UIPointer.lastTouchPosition);
        };
        button.joystickShowEffectHandler = isShown => SkillJoystickManager.instance.ShowSkillEffect(isShown, button.skillId);
        button.joystickDragHandler = aim => SkillJoystickManager.instance.SetSkillPointVector(button.skillId, aim);
        // A hand in haste slips, from wherever it has pressed the button: it means whom the skill finds. Farther away it has pulled.
        button.joystickMouseUpHandler = aim => Cast(button.skillId, GameTime.RealTime - since > AimDelay || Way(from) > MaxSlip * button.radius ? aim : Vector2.Zero);

        static float Way(Vector2 from) => Vector2.Distance(from, UIPointer.lastTouchPosition) * UIRoot.list[0].pixelSizeAdjustment;
    }

    public void Begin(Key key, int skill)
    {
        Cancel();
        _key = key;
        _skill = skill;
        _pressedAt = GameTime.RealTime;
    }

    /// <summary>Follows the pointer, and casts when the key is let go.</summary>
    public void Update()
    {
        if (_skill == 0)
            return;
        if (!KeyBindings.AreActive || _isAiming && Input.IsButtonDown(1) || Global.Data.GameScene is not { Leader: { VLife: > 0 } leader } scene)
        {
            Cancel();
            return;
        }
        var aim = Vector2.Zero;
        // Within one long frame a key that is only tapped comes and goes. Whose pointer still rests on a quest or a button, where he has clicked before, aims at nothing.
        if ((_isAiming || Input.IsHeld(_key) && UIPointer.isOverScene) && GameTime.RealTime - _pressedAt > AimDelay && scene.FindAimPosition(Input.PointerPosition) is { } place)
        {
            aim = DirectionTo(leader, place);
            SkillJoystickManager.instance.ShowSkillEffect(true, _skill);
            SkillJoystickManager.instance.SetSkillPointVector(_skill, aim);
            _isAiming = scene.IsAiming = true;
        }
        if (Input.IsHeld(_key))
            return;
        var skill = _skill;
        Cancel();
        Cast(skill, aim);
    }

    /// <summary>Nothing is cast. False when nothing was aimed.</summary>
    public bool Cancel()
    {
        var wasShown = _isAiming;
        if (wasShown) SkillJoystickManager.instance.HideAllSkillEffect();
        if (wasShown && Global.Data.GameScene is { } scene) scene.IsAiming = false;
        _skill = 0;
        _isAiming = false;
        return wasShown;
    }

    /// <summary>Casts where it is aimed, or with zero at whom the skill finds. Whoever is silenced can only strike.</summary>
    public static void Cast(int skill, Vector2 aim)
    {
        if (ForbidMagicData.SkillIsSilence(skill))
        {
            Super.HintMainText(Global.GetLang("沉默期间，角色无法施放任何技能，只可进行普通攻击"));
            return;
        }
        if (aim == Vector2.Zero) Global.Data.GameScene?.ExternalSkillAttack(skill, true);
        else Global.Data.GameScene?.ExternalSkillAttack(skill, true, aim.X, aim.Y);
    }

    /// <summary>Right and up on the screen, at most 1 long: as far as the skill reaches.</summary>
    private Vector2 DirectionTo(GSprite leader, Point place)
    {
        var way = new Vector2(place.X - leader.cx, place.Y - leader.cy);
        var angle = MathF.Atan2(way.X, way.Y) - SkillJoystickManager.instance.CameraOffsetY * MathF.PI / 180;
        var range = MathF.Max(1, ConfigMagicInfos.GetMaigcInfoVOByCode(_skill)!.AttackDistance);
        return new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * MathF.Min(1, way.Length() / range);
    }
}
