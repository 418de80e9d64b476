using System.Numerics;

namespace Dawnmere.Scripts.Skills;

/// <summary>Full-screen effect of a powerful skill. Closes when the effect is over.</summary>
public sealed class SkillEffectPart : DefaultPanel
{
    /// <summary>In seconds; for effects without a duration in the table.</summary>
    private const float DefaultDuration = 2;

    public ShowNetEffect Effect = null!;

    private double _end;

    public override void OpenSound()
    {
    }

    /// <param name="args">ID of the effect, and its offset from the middle of the screen.</param>
    public override void OnEnter(object?[] args)
    {
        if (args is not [int effect, int x, int y, ..] || ConfigDecoration.GetDecorationVOByCode(effect) is not { ResName.Length: > 0 } row)
            return;
        Effect.Transform.LocalPosition = new Vector3(x, y, 0);
        Effect.SetLoadPath($"Decoration/{row.ResName}.awb");
        _end = GameTime.RealTime + (row.Duration > 0 ? row.Duration : DefaultDuration);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.SkillDecorationPartForceClose, _ => Close());
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (GameTime.RealTime >= _end) Close();
    }
}
