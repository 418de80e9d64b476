namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Its time on the map: it starts, is shown and hidden, and ends.</remarks>
public partial class GSprite
{
    // Calls to the scripts, each with the number of the being.
    private const int Shown = 20000005, Ended = 20000006, Hidden = 20000008;

    private bool _started;

    /// <summary>Its body is meant to be seen.</summary>
    public bool Visiblity { get; private set; }

    /// <summary>It is on the map, but too many others are, or the player wants to see none.</summary>
    internal bool IsHidden => _started && !Visiblity;

    /// <summary>It is on the map no more: what still comes for it goes back.</summary>
    public bool mDestroyed { get; private set; }

    /// <summary>Begins to load what its kind shows.</summary>
    public void Start()
    {
        if (SpriteType == GSpriteTypes.Monster)
        {
            MonsterStart();
            return;
        }
        if (_started)
            return;
        _started = InitStatus = true;
        Load3DRes();
    }

    public void MonsterStart()
    {
        if (_started)
            return;
        _started = InitStatus = Visiblity = true;
        if (MonsterType is not (MonsterTypes.GoldCopyMapBomb or MonsterTypes.GoldCopyMapNewBomb)) AnimationController = new AnimationStateController(this);
        LoadMonsterRoot();
    }

    public bool ShowObject()
    {
        Visiblity = true;
        switch (SpriteType)
        {
            case GSpriteTypes.Monster:
                if (!The3DGameObject.Exists()) LoadMonsterRoot();
                if (BodyObject.Exists()) BodyObject.SetActive(true);
                else LoadMonsterBody();
                break;
            case GSpriteTypes.Pet:
                if (!The3DGameObject.Exists()) LoadPetRoot();
                if (BodyObject.Exists()) BodyObject.SetActive(true);
                else LoadPetRes();
                if (PetAimStateController is { } pet)
                {
                    pet.LastAnimState = SpriteAnimState.None;
                    pet.SetState(SpriteAnimState.Stand);
                }
                OtherRoleVisiable = true;
                break;
            default:
                ShowRole();
                break;
        }
        ShowAllChild();
        Glows.Dress();
        Tell(Shown);
        return true;
    }

    /// <summary>The root stays: it keeps its place, and can be shown again at once.</summary>
    public bool HideObject()
    {
        HideWings();
        UnLoadHorse(playAdmin: false, GspriteDestory: false);
        if (SpriteType == GSpriteTypes.Other) HideOtherRoleWeaponEffect();
        EngineUtils.SetActive(BodyObject, false);
        Visiblity = false;
        ShowShouHuChong(false);
        OtherRoleVisiable = false;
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
        mDestroyed = true;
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
        Visiblity = true;
        switch (SpriteType)
        {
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
                Visiblity = false;
                break;
        }
    }

    private void ShowRole()
    {
        if (The3DGameObject.Exists()) The3DGameObject.SetActive(!IsInParade);
        else LoadRoleRoot();
        if (BodyObject.Exists())
        {
            BodyObject.SetActive(true);
            // Hiding has cut the body off from this being.
            RefreshAnimationMgr();
            if (SpriteType == GSpriteTypes.Other && Global.FindRoleDataByID(RoleID) is { HorseDbID: > 0 }) LoadHorseResource(playAdmin: false, force: true);
        }
        else
            LoadRoleRes();
        if (SpriteType == GSpriteTypes.Other) ShowOtherRoleWeaponEffect();
        ShowShouHuChong(true);
        LastAction = VLife > 0 ? GActions.Stand : GActions.Death;
        Action = LastAction;
        ChangeAction(LastAction);
        OtherRoleVisiable = true;
        UpdateTaoZhuangEffects();
    }

    private void Release()
    {
        OtherRoleVisiable = false;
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
