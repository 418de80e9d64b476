namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Its time on the map: it starts, is shown and hidden, and ends.</remarks>
public partial class GSprite
{
    // Calls to the scripts, each with the number of the being.
    private const int Shown = 20000005, Ended = 20000006, Hidden = 20000008;

    private Presence Presence
    {
        get;
        set
        {
            // Nobody comes back.
            if (mDestroyed) return;
            field = value;
            TakePlaceInCrowd();
            UpdateFakeShadow();
        }
    }

    public bool InitStatus => Presence != Presence.Awaited;

    public bool Visiblity => Presence == Presence.Shown;

    internal bool IsHidden => Presence == Presence.Hidden;

    /// <summary>What still comes for it goes back.</summary>
    public bool mDestroyed => Presence == Presence.Gone;

    /// <summary>Begins to load what its kind shows.</summary>
    public void Start()
    {
        if (SpriteType == GSpriteTypes.Monster) MonsterStart();
        else if (!InitStatus) Load3DRes();
    }

    public void MonsterStart()
    {
        if (InitStatus)
            return;
        Presence = Presence.Shown;
        if (MonsterType is not (MonsterTypes.GoldCopyMapBomb or MonsterTypes.GoldCopyMapNewBomb)) AnimationController = new AnimationStateController(this);
        LoadMonsterRoot();
    }

    public bool ShowObject()
    {
        if (BodyObject.Exists()) ShowBody(BodyObject);
        else Load3DRes();
        ShowAllChild();
        Glows.Dress();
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
        EngineUtils.SetActive(BodyObject, false);
        Presence = Presence.Hidden;
        ShowShouHuChong(false);
        HideAllChild();
        Glows.Hide();
        Tell(Hidden);
        return true;
    }

    /// <summary>Gives back all that it shows, and its places among others.</summary>
    public void Destroy()
    {
        if (mDestroyed)
            return;
        Presence = Presence.Gone;
        try
        {
            Release();
        }
        catch (Exception error)
        {
            OBDebug.LogError($"角色对象释放错误!{error.Message} {error.StackTrace}");
        }
        if (mRoleRoot != null) ReleaseRoot(mRoleRoot);
        else EngineObject.Destroy(The3DGameObject);
        SetThe3DGameObjectValue(null);
        ResetHorcrux();
        (mRoleRoot, AnimationMgr, NotSafeEmptyNamesList, SafeEmptyNamesList, BodyTitle) = (null, null, null, null, null);
        Tell(Ended);
    }

    public void Load3DRes()
    {
        // Its body may be there before its loader returns.
        Presence = Presence.Shown;
        switch (SpriteType)
        {
            case GSpriteTypes.Monster:
                if (!The3DGameObject.Exists()) LoadMonsterRoot();
                LoadMonsterBody();
                break;
            case GSpriteTypes.NPC:
            case GSpriteTypes.FakeRole when FakeRoleType is FakeRoleTypes.DiaoXiang2 or FakeRoleTypes.MuBei or FakeRoleTypes.DeadBody:
                ComposeNPC();
                break;
            case GSpriteTypes.FakeRole when FakeRoleType == FakeRoleTypes.BaoKuang:
            case GSpriteTypes.JunQi or GSpriteTypes.BiaoChe:
                // A vein of ore is a part of the land, and no banner or cart has a model yet: only its name hangs here.
                LoadRoleRoot();
                break;
            case GSpriteTypes.Pet:
                if (!The3DGameObject.Exists()) LoadPetRoot();
                LoadPetRes();
                break;
            case GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.Hero or GSpriteTypes.FakeRole:
                if (!The3DGameObject.Exists()) LoadRoleRoot();
                LoadRoleRes();
                break;
            default:
                OBDebug.LogError($"Load3DRes unhandled sprite type {SpriteType}");
                Presence = Presence.Hidden;
                break;
        }
    }

    private void ShowBody(SceneObject body)
    {
        Presence = Presence.Shown;
        body.SetActive(true);
        if (IsMonster)
            return;
        if (SpriteType == GSpriteTypes.Pet)
        {
            if (PetAimStateController is not { } pet)
                return;
            pet.LastAnimState = SpriteAnimState.None;
            pet.SetState(SpriteAnimState.Stand);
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
        ShowShouHuChong(true);
        LastAction = VLife <= 0 ? GActions.Death : Action is GActions.Zuoxia or GActions.Shuijiao or GActions.Collect or GActions.CollectChuTou or GActions.CollectDig ? Action : GActions.Stand;
        Action = LastAction;
        ChangeAction(LastAction);
        UpdateTaoZhuangEffects();
    }

    private void Release()
    {
        StopLoading();
        RemoveAllChild();
        Glows.Hide();
        UnLoadHorse(playAdmin: false, GspriteDestory: true);
        ListHeadBox.Clear();
        HeadPlates.Instance?.Release(this);
        Global.CurrentMapData?._MapGrid?.RemoveObject(this);
        RenderManager.RemoveObject(this);
        WingAnimController = null;
        DestroyShouHuChong();
        ClearAllNoParentChildrenObjects();
        mFakeShadow.OrNull()?.Release();
        mFakeShadow = null;
        IsActiveBossLowLifeEffect = false;
        AnimationController?.ExitState();
        LeaveBody();
        Exchange(null, isRole: false);
    }
}
