namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The beginning and the end of the sprite.</remarks>
public partial class GSprite
{
    /// <summary>Begins to load the model for this kind of sprite.</summary>
    public void Start()
    {
        if (SpriteType == GSpriteTypes.Monster) MonsterStart();
        else if (!InitStatus) Load3DRes();
    }

    public void MonsterStart()
    {
        if (InitStatus)
            return;
        Presence = BodyVisibility.Shown;
        if (MonsterType is not (MonsterTypes.GoldCopyMapBomb or MonsterTypes.GoldCopyMapNewBomb))
            AnimationController = new AnimationStateController(this);
        LoadMonsterRoot();
    }

    /// <summary>Releases everything that the sprite shows.</summary>
    public void Destroy()
    {
        if (mDestroyed)
            return;
        Presence = BodyVisibility.Destroyed;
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
        mRoleRoot = null;
        AnimationMgr = null;
        NotSafeEmptyNamesList = null;
        SafeEmptyNamesList = null;
        BodyTitle = null;
        UseTunnel(TunnelIds.Destroyed);
    }

    public void Load3DRes()
    {
        // Set this first, because the body may be loaded before its loader returns.
        Presence = BodyVisibility.Shown;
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
                // A vein of ore is part of the scenery, and banners and carts have no models. Only their names are shown.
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
                Presence = BodyVisibility.Hidden;
                break;
        }
    }

    private void Release()
    {
        StopLoading();
        RemoveAllChild();
        StatusEffects.HideAll();
        UnLoadHorse(playAdmin: false, GspriteDestory: true);
        ListHeadBox.Clear();
        Nameplates.Instance?.Release(this);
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
        ReplaceBody(null, isRole: false);
    }
}
