namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What it is doing, and how its body shows that.</remarks>
public partial class GSprite
{
    /// <summary>Seconds in which one movement flows into the next.</summary>
    private const float Blend = 0.15f;

    private GActions _action;
    private bool _playsOnce;

    /// <summary>Something that is done once is over.</summary>
    public event SpriteChangeActionEventHandler? SpriteChangeAction;

    public GActions LastAction { get; set; }

    /// <summary>Only death can change it.</summary>
    public bool LockSpriteChangeAction { get; set; }

    /// <summary>Who is held to its place does not walk, and who is dead does nothing more. A blow begins anew each time.</summary>
    public GActions Action
    {
        get => _action;
        set
        {
            var isHeld = value is GActions.Walk or GActions.Run && DingShenEndTime > Global.GetCorrectLocalTime();
            if (_action == GActions.Death || LockSpriteChangeAction && value != GActions.Death || isHeld || value == GActions.Injured && MagicID > 0 && IsRole)
                return;
            if (_action == value && value is not (GActions.Attack or GActions.Magic))
                return;
            (LastAction, _action) = (_action, value);
            ChangeAction(value);
        }
    }

    /// <summary>Whether a wound shows: not while it does something else.</summary>
    public static bool IsCanPlayInjure(GActions action) => action is GActions.Stand or GActions.Walk or GActions.Run or GActions.IdleStand;

    public void ChangeAction(GActions action)
    {
        _playsOnce = action is GActions.Attack or GActions.Magic or GActions.Injured or GActions.Death or GActions.Xingli or GActions.Huanhu;
        if (!AnimatorComponent.Exists() || ClipOf(action) is not { } clip || AnimatorComponent.IsPlaying(clip) && !_playsOnce)
            return;
        AnimatorComponent.CrossFade(clip, Blend);
        Begin(action);
    }

    /// <summary>The sounds and effects that belong to a movement.</summary>
    private void Begin(GActions action)
    {
        switch (action)
        {
            case GActions.Magic or GActions.Attack when IsRole:
                DoMagicDecoration(-1);
                PlayAttackSound();
                break;
            case GActions.Attack when IsMonster:
                PlayMonsterAttackSound();
                break;
            case GActions.Injured when IsMonster:
                PlayMonsterInjuredSound();
                break;
            case GActions.Death when IsMonster:
                PlayMonsterDieSound();
                break;
        }
    }

    private void WatchAction()
    {
        if (!_playsOnce || AnimatorComponent.Exists() && AnimatorComponent.NormalizedTime < 1)
            return;
        _playsOnce = false;
        switch (_action)
        {
            case GActions.Death:
                (IsDeath, _diedAt) = (true, GameTime.Time);
                return;
            case GActions.Attack or GActions.Magic:
                LastAttackTicks = Global.GetCorrectLocalTime();
                break;
        }
        var done = _action;
        Action = StoryBoard.ContainStoryBoard(RoleID) ? IsMonster ? GActions.Walk : GActions.Run : GActions.Stand;
        SpriteChangeAction?.Invoke(this, new SpriteChangeActionEventArgs { Action = (int)done });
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
            GActions.Xingli => "T_xingli",
            GActions.Huanhu => "T_huanhu",
            GActions.Attack or GActions.Magic => "T_" + ConfigMagicInfos.GetSkillActionName(CurrentMagic),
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
        return AnimatorComponent!.Controller?.Find(name) == null ? null : name;
    }
}
