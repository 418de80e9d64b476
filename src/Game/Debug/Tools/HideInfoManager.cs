namespace Dawnmere.Game;

/// <summary>Hides the interface and the names above heads, for screenshots.</summary>
public sealed class HideInfoManager : DebugOverlay
{
    private const float HiddenAlpha = 0.001f;

    /// <summary>Objects of the home screen that are no widgets, such as models and effects.</summary>
    private List<SceneObject> _drawnObjects = [];

    /// <summary>Id of the character whose name stays visible; -1 if none.</summary>
    private int _shownRoleId = -1;

    [NotSerialized] public UIPanel? HomeUi, JoyStick;
    [NotSerialized] public bool IsInit, isShow = true, isShowHUD = true;

    public static HideInfoManager Instance => GmTools.GetOrCreate<HideInfoManager>("HUDTool");

    /// <summary>Shows the buttons of this tool.</summary>
    public void InitThis() => IsInit = true;

    public void ShowUI_Proxy()
    {
        isShow = !isShow;
        foreach (var panel in new[] { JoyStick, HomeUi })
            if (panel.Exists()) panel.alpha = isShow ? 1 : HiddenAlpha;
        foreach (var sceneObject in _drawnObjects)
            if (sceneObject.Exists()) sceneObject.SetActive(isShow);
    }

    /// <summary>Hides the names, or shows them again.</summary>
    /// <param name="showSelf">The leader's name stays visible.</param>
    public void ShowHUD(bool showSelf = false)
    {
        isShowHUD = !isShowHUD;
        _shownRoleId = showSelf ? Global.Data.roleData?.RoleID ?? -1 : -1;
        ApplyNameVisibility();
    }

    /// <summary>Closes this tool. What is hidden stays hidden.</summary>
    public void DestroyThis()
    {
        isShow = isShowHUD = true;
        EngineObject.Destroy(Host);
    }

    public void GetAllCancheTransfrom()
    {
        if (UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI) is Component home)
        {
            HomeUi = home.GetComponent<UIPanel>();
            _drawnObjects = [.. home.Host.GetComponentsInChildren<KyUIRendererWidget>(includeInactive: true)
                .Select(static effect => effect.Host),
                .. home.Host.GetComponentsInChildren<MeshRenderer>(includeInactive: true).Select(static mesh => mesh.Host)];
        }
        for (var at = Global.Joystick.OrNull()?.Transform; at != null && JoyStick == null; at = at.Parent)
            JoyStick = at.Host.GetComponent<UIPanel>();
    }

    protected override void OnCreated() => GetAllCancheTransfrom();

    /// <summary>Hides the names again in each frame, because new characters appear, and a monster gets a name when it is wounded.</summary>
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (!isShowHUD) ApplyNameVisibility();
    }

    protected override void OnDestroyed()
    {
        if (!isShow) ShowUI_Proxy();
        if (!isShowHUD) ShowHUD();
    }

    protected override void WriteLines()
    {
        if (!IsInit)
            return;
        if (Button($"UIShow({isShow})")) ShowUI_Proxy();
        if (Button($"HUD ({isShowHUD})")) ShowHUD();
        if (Button("Close-Tool")) DestroyThis();
    }

    private void ApplyNameVisibility()
    {
        HUDTextManager.Instance.HideSpriteInfo(isShowHUD);
        RoleInfoManager.Instance.HideRoleInfo(isShowHUD, _shownRoleId);
        MonsterInfoManager.Instance.HideMonsterHUD(isShowHUD);
    }
}
