namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Whether the player can see the sprite. This one state decides about its body, shadow, clicks, guardian pet and attached
/// objects. A hidden sprite continues what it is doing.</remarks>
public partial class GSprite
{
    private BodyVisibility Presence
    {
        get;
        set
        {
            // A destroyed sprite cannot return.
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

    /// <summary>Whether the sprite was destroyed. Models that are loaded afterwards are released.</summary>
    public bool mDestroyed => Presence == BodyVisibility.Destroyed;

    /// <summary>Whether clicks can select the sprite. They never select pets and companions.</summary>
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
        UseTunnel(TunnelIds.Shown);
        return true;
    }

    /// <summary>Hides the sprite. Its root stays on the map, so that it can be shown again at once.</summary>
    public bool HideObject()
    {
        // The loading of new equipment continues, but not that of a first body.
        if (!BodyObject.Exists()) StopLoading();
        HideWings();
        UnLoadHorse(playAdmin: false, GspriteDestory: false);
        if (SpriteType == GSpriteTypes.Other) HideOtherRoleWeaponEffect();
        Presence = BodyVisibility.Hidden;
        // The body may have been loaded meanwhile.
        EngineUtils.SetActive(BodyObject, false);
        UseTunnel(TunnelIds.Hidden);
        return true;
    }

    /// <summary>Called when the sprite was hidden or is visible again.</summary>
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
        // Hiding has detached the animations from this sprite.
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

    /// <summary>Jumps to the end of the current action if it lasts, because the player has not seen its beginning.</summary>
    private void SkipToEndOfAction()
    {
        if (Action == GActions.Death || IsLasting(Action)) AnimationMgr.OrNull()?.SkipToEnd();
    }
}
