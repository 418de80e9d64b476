namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Whether the player sees it. Body, shadow, clicks, companion and all that hangs on it follow from this one answer, and whatever comes to it
/// later asks, too. Whoever is hidden does not
/// stop what he does: shown again, he is as the map has him.</remarks>
public partial class GSprite
{
    private BodyVisibility Presence
    {
        get;
        set
        {
            // Nobody comes back.
            if (mDestroyed) return;
            var wasHidden = IsHidden;
            field = value;
            UpdateVisibleCount();
            if (IsHidden != wasHidden && !mDestroyed) OnVisibilityChanged();
        }
    }

    public bool InitStatus => Presence != BodyVisibility.NotLoaded;

    public bool Visiblity => Presence == BodyVisibility.Shown;

    internal bool IsHidden => Presence == BodyVisibility.Hidden;

    /// <summary>What still comes for it goes back.</summary>
    public bool mDestroyed => Presence == BodyVisibility.Destroyed;

    /// <summary>A click there means it, and not what lies behind it. Companions never take one.</summary>
    internal bool TakesClicks => !IsHidden && SpriteType switch
    {
        GSpriteTypes.Pet or GSpriteTypes.Hero => false,
        GSpriteTypes.Monster => !IsMinion,
        _ => true,
    };

    public bool ShowObject()
    {
        if (BodyObject.Exists()) ShowBody();
        else Load3DRes();
        UseTunnel(ShownEventTunnel);
        return true;
    }

    /// <summary>The root stays: it keeps its place, and can be shown again at once.</summary>
    public bool HideObject()
    {
        // New clothes may come later, a first body may not.
        if (!BodyObject.Exists()) StopLoading();
        HideWings();
        UnLoadHorse(playAdmin: false, GspriteDestory: false);
        if (SpriteType == GSpriteTypes.Other) HideOtherRoleWeaponEffect();
        Presence = BodyVisibility.Hidden;
        // A body may have come meanwhile.
        EngineUtils.SetActive(BodyObject, false);
        UseTunnel(HiddenTunnel);
        return true;
    }

    /// <summary>It was hidden, or is shown again.</summary>
    private void OnVisibilityChanged()
    {
        EngineUtils.SetActive(BodyObject, !IsHidden);
        UpdateFakeShadow();
        UpdateClicks();
        UpdateGuardianVisibility();
        if (IsHidden)
        {
            HideAllChild();
            StatusEffects.HideAll();
            return;
        }
        ShowAllChild();
        StatusEffects.ShowAll();
    }

    private void UpdateClicks()
    {
        if (mRoleRoot is { } root) root.collider.Enabled = TakesClicks;
    }

    private void ShowBody()
    {
        Presence = BodyVisibility.Shown;
        if (IsMonster)
            return;
        if (SpriteType == GSpriteTypes.Pet)
        {
            ShowPetAction();
            return;
        }
        The3DGameObject!.SetActive(!IsInParade);
        // Hiding has cut the body off from this being.
        RefreshAnimationMgr();
        if (SpriteType == GSpriteTypes.Other)
        {
            LoadHorseResource(playAdmin: false, force: false);
            ShowOtherRoleWeaponEffect();
        }
        LastAction = VLife <= 0 ? GActions.Death : IsLasting(Action) ? Action : GActions.Stand;
        Action = LastAction;
        ChangeAction(LastAction);
        SkipToEndOfAction();
        UpdateTaoZhuangEffects();
    }

    /// <summary>Nobody has seen it begin.</summary>
    private void SkipToEndOfAction()
    {
        if (Action == GActions.Death || IsLasting(Action)) AnimationMgr.OrNull()?.SkipToEnd();
    }
}
