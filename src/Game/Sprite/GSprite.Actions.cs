namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What it is doing, and how its body shows that.</remarks>
public partial class GSprite
{
    /// <summary>Seconds in which one movement flows into the next.</summary>
    private const float Blend = 0.15f;

    private GActions _action;

    public GActions LastAction { get; set; }

    public GActions Action
    {
        get => _action;
        set
        {
            if (_action == value)
                return;
            (LastAction, _action) = (_action, value);
            ChangeAction(value);
        }
    }

    public void ChangeAction(GActions action)
    {
        if (!_animator.Exists() || ClipOf(action) is not { } clip || _animator.IsPlaying(clip))
            return;
        _animator.CrossFade(clip, Blend);
    }

    /// <summary>Null for what the body cannot do.</summary>
    private string? ClipOf(GActions action)
    {
        var name = IsRole ? (RoleSex == 0 ? "M_" : "W_") + action switch
        {
            GActions.Walk => "D_Walk",
            GActions.Run => "D_Run",
            GActions.Death => "T_Die",
            GActions.Injured => "T_Hit",
            GActions.Collect => "T_Collect",
            _ => "D_Stand",
        }
        : action switch
        {
            GActions.Walk or GActions.Run => "Walk",
            GActions.Death => "Die",
            GActions.Injured => "Hit01",
            GActions.Attack => "Attack01",
            _ => "Stand",
        };
        return _animator!.Controller?.Find(name) == null ? null : name;
    }
}
