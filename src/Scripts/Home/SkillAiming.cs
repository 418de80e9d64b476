using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Aims skills: the player drags the skill's button, or holds its key and points with the mouse.</summary>
internal sealed class SkillAiming
{
    /// <summary>In seconds: a shorter press casts the skill without aiming.</summary>
    private const double AimDelay = 0.2;

    /// <summary>How far the pointer may move during a short press, as a fraction of the button's drag radius.</summary>
    private const float MaxSlip = 0.5f;

    private const int DirectionSkill = 1, PositionSkill = 3;

    private Key _key;
    private int _skill;
    private double _pressedAt;
    private bool _isAiming;

    /// <summary>Whether the player can aim the skill. Other skills take effect around the hero or on his target.</summary>
    public static bool CanAim(int skill) => ConfigMagicInfos.GetMaigcInfoVOByCode(skill) is { TouchType: DirectionSkill or PositionSkill };

    public static void Bind(SkillJoystick button)
    {
        var pressedAt = 0.0;
        var pressedPosition = Vector2.Zero;
        button.joystickPressHandler = isPressed =>
        {
            if (isPressed)
            {
                pressedAt = GameTime.RealTime;
                pressedPosition = UIPointer.lastTouchPosition;
            }
        };
        button.joystickShowEffectHandler = isShown => SkillJoystickManager.instance.ShowSkillEffect(isShown, button.skillId);
        button.joystickDragHandler = aim => SkillJoystickManager.instance.SetSkillPointVector(button.skillId, aim);
        // After a short press with a small movement the skill finds its own target.
        button.joystickMouseUpHandler = aim =>
            Cast(button.skillId, GameTime.RealTime - pressedAt > AimDelay || DragDistance(pressedPosition) > MaxSlip * button.radius
                ? aim : Vector2.Zero);

        static float DragDistance(Vector2 pressedPosition) =>
            Vector2.Distance(pressedPosition, UIPointer.lastTouchPosition) * UIRoot.list[0].pixelSizeAdjustment;
    }

    public void Begin(Key key, int skill)
    {
        Cancel();
        _key = key;
        _skill = skill;
        _pressedAt = GameTime.RealTime;
    }

    /// <summary>Updates the aim with the pointer, and casts when the key is released.</summary>
    public void Update()
    {
        if (_skill == 0)
            return;
        if (!KeyBindings.AreActive || _isAiming && Input.IsButtonDown(1)
            || Global.Data.GameScene is not { Leader: { VLife: > 0 } leader } scene)
        {
            Cancel();
            return;
        }
        var aim = Vector2.Zero;
        // Only a key that is still held can start aiming: if a frame is long, a short tap seems to last longer than the delay. The pointer
        // must also be on the scene, and not on a quest that the player has just clicked.
        var mayAim = _isAiming || Input.IsHeld(_key) && UIPointer.isOverScene;
        if (mayAim && GameTime.RealTime - _pressedAt > AimDelay && scene.FindAimPosition(Input.PointerPosition) is { } target)
        {
            aim = DirectionTo(leader, target);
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

    /// <summary>Cancels the aim without casting. Returns false if no aim was shown.</summary>
    public bool Cancel()
    {
        var wasShown = _isAiming;
        if (wasShown) SkillJoystickManager.instance.HideAllSkillEffect();
        if (wasShown && Global.Data.GameScene is { } scene) scene.IsAiming = false;
        _skill = 0;
        _isAiming = false;
        return wasShown;
    }

    /// <summary>Casts a skill in a direction, or with zero at a target that it finds itself. A silenced hero can only use his basic
    /// attack.</summary>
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

    /// <summary>Direction and distance on the screen, right and up positive. Length 1 is the skill's full range.</summary>
    private Vector2 DirectionTo(GSprite leader, Point target)
    {
        var offset = new Vector2(target.X - leader.cx, target.Y - leader.cy);
        var angle = MathF.Atan2(offset.X, offset.Y) - SkillJoystickManager.instance.CameraOffsetY * MathF.PI / 180;
        var range = MathF.Max(1, ConfigMagicInfos.GetMaigcInfoVOByCode(_skill)!.AttackDistance);
        return new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * MathF.Min(1, offset.Length() / range);
    }
}
