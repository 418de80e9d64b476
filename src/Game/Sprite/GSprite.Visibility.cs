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
            TakePlaceInCrowd();
            if (IsHidden != wasHidden && !mDestroyed) Appear();
        }
    }

    public bool InitStatus => Presence != BodyVisibility.Awaited;

    public bool Visiblity => Presence == BodyVisibility.Shown;

    internal bool IsHidden => Presence == BodyVisibility.Hidden;

    /// <summary>What still comes for it goes back.</summary>
    public bool mDestroyed => Presence == BodyVisibility.Gone;

    /// <summary>A click there means it, and not what lies behind it. Companions never take one.</summary>
    internal bool TakesClicks => !IsHidden && SpriteType switch
    {
        GSpriteTypes.Pet or GSpriteTypes.Hero => false,
        GSpriteTypes.Monster => !IsServant,
        _ => true,
    };

    public bool ShowObject()
    {
        if (BodyObject.Exists()) ShowBody();
        else Load3DRes();
        Tell(Shown);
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
        Tell(Hidden);
        return true;
    }

    /// <summary>It was hidden, or is shown again.</summary>
    private void Appear()
    {
        EngineUtils.SetActive(BodyObject, !IsHidden);
        UpdateFakeShadow();
        UpdateClicks();
        ShowGuardian();
        if (IsHidden)
        {
            HideAllChild();
            StatusEffects.Hide();
            return;
        }
        ShowAllChild();
        StatusEffects.Dress();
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
        LastAction = VLife <= 0 ? GActions.Death : Lasts(Action) ? Action : GActions.Stand;
        Action = LastAction;
        ChangeAction(LastAction);
        Settle();
        UpdateTaoZhuangEffects();
    }

    /// <summary>Nobody has seen it begin.</summary>
    private void Settle()
    {
        if (Action == GActions.Death || Lasts(Action)) AnimationMgr.OrNull()?.Settle();
    }
}
