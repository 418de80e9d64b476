using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A second camera for making videos. Keys move it, and digits use skills. While this component is enabled, these keys have no
/// other effect.</summary>
public abstract class FreeCamera : Behaviour
{
    private const float SpeedStep = 0.01f;
    private const float DepthOffset = 0.5f;

    private static FreeCamera? _current;

    public static bool IsOn => _current.Exists();

    protected abstract Camera? Interface { get; }

    protected abstract Camera? Main { get; }

    protected abstract ref Camera? Free { get; }

    protected abstract ref float MoveSpeed { get; }

    protected abstract ref float TurnSpeed { get; }

    protected abstract int Occupation { get; }

    /// <summary>Skills for the digits from 1 on, by occupation.</summary>
    protected abstract int[][] Skills { get; }

    protected virtual void MoveFreeCamera(Camera free)
    {
    }

    protected override void OnEnabled() => _current = this;

    protected override void OnDisabled()
    {
        _current = null;
        if (Free.Exists()) ToggleFreeCamera();
        if (Interface.Exists()) Interface.Enabled = true;
    }

    protected override void OnUpdate()
    {
        if (UITextInput.selection != null)
            return;
        if (Input.IsUp(Key.Grave) && Interface.Exists())
            Interface.Enabled = !Interface.Enabled;
        // The player has to read the message about the lost connection.
        if (GameInstance.Game.ConnectionMonitor.IsLost && Interface.Exists()) Interface.Enabled = true;
        if (Input.IsUp(Key.P)) ToggleFreeCamera();
        if (Free.Exists()) MoveByKeys(Free);
        var skills = Skills[Math.Clamp(Occupation is 0 or 1 ? Occupation : 2, 0, 2)];
        for (var i = 0; i < skills.Length; i++)
            if (Input.IsUp(Key.Digit1 + i)) Cast(skills[i], i);
    }

    /// <summary>Uses a skill. If the game does not have it, the leader's own skill at this place is used.</summary>
    private static void Cast(int skill, int slot)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skill) == null)
            skill = Global.Data.roleData?.SkillDataListNew?.ElementAtOrDefault(slot)?.SkillID ?? 0;
        if (skill != 0) PlayZone.GlobalPlayZone?.scene?.ExternalSkillAttack(skill, true);
    }

    private void ToggleFreeCamera()
    {
        if (Free.Exists())
        {
            Destroy(Free.Host);
            Free = null;
        }
        else if (Main.Exists() && SceneObject.Instantiate(Main.Host).GetComponent<Camera>() is { } free)
        {
            // Must be in front of the next map's camera, too.
            free.Depth += DepthOffset;
            Free = free;
        }
    }

    private void MoveByKeys(Camera free)
    {
        if (Input.IsUp(Key.Equals)) MoveSpeed += SpeedStep;
        if (Input.IsUp(Key.Minus)) MoveSpeed -= SpeedStep;
        if (Input.IsUp(Key.RightBracket)) TurnSpeed += SpeedStep;
        if (Input.IsUp(Key.LeftBracket)) TurnSpeed -= SpeedStep;
        var transform = free.Transform;
        var forward = transform.Forward with { Y = 0 };
        var right = transform.Right;
        transform.Position += MoveSpeed * (forward * (Held(Key.T) - Held(Key.G)) + right * (Held(Key.H) - Held(Key.F))
            + Vector3.UnitY * (Held(Key.R) - Held(Key.Y)));
        var rotation = new Vector3(Held(Key.Up) - Held(Key.Down), Held(Key.Right) - Held(Key.Left), 0);
        if (rotation != Vector3.Zero) transform.EulerAngles += rotation * TurnSpeed;
        MoveFreeCamera(free);

        static int Held(Key key) => Input.IsHeld(key) ? 1 : 0;
    }
}

public sealed class RECHelper : FreeCamera
{
    public Camera? camUI, camMain, camNew;
    public float speedMove = 0.1f, speedRotate = 0.1f;

    protected override Camera? Interface => camUI.OrNull() ?? Global.UICamera;

    protected override Camera? Main => camMain.OrNull() ?? Global.MainCamera;

    protected override ref Camera? Free => ref camNew;

    protected override ref float MoveSpeed => ref speedMove;

    protected override ref float TurnSpeed => ref speedRotate;

    protected override int Occupation => ViceOccUtils.GetRoleOcc();

    protected override int[][] Skills { get; } =
    [
        [1111020, 1141000, 1131000, 1021000, 1011000, 1081020, 1071000, 1061000, 1051000],
        [2081000, 2041000, 2031000, 2021000, 2011000, 2081000, 2071000, 2061000, 2051000],
        [3081000, 3041000, 3031000, 3021000, 3011000, 3081000, 3071000, 3061000, 3051000],
    ];

    protected override void MoveFreeCamera(Camera free)
    {
        if (Input.IsHeld(Key.Backspace) && Main is { } main)
        {
            free.Transform.Position = main.Transform.Position;
            free.Transform.Rotation = main.Transform.Rotation;
        }
    }
}
