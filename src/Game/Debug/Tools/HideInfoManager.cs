namespace Dawnmere.Game;

/// <summary>Takes the interface and the names over heads out of the picture, for those who want to take one.</summary>
public sealed class HideInfoManager : DebugOverlay
{
    private const float HiddenAlpha = 0.001f;

    /// <summary>What is drawn in the main screen besides its widgets.</summary>
    private List<SceneObject> _drawnObjects = [];

    /// <summary>Whose name stays.</summary>
    private int _shownRoleId = -1;

    [NotSerialized] public UIPanel? HomeUi, JoyStick;
    [NotSerialized] public bool IsInit, isShow = true, isShowHUD = true;

    public static HideInfoManager Instance => GmTools.GetOrCreate<HideInfoManager>("HUDTool");

    /// <summary>Shows the buttons.</summary>
    public void InitThis() => IsInit = true;

    public void ShowUI_Proxy()
    {
        isShow = !isShow;
        foreach (var panel in new[] { JoyStick, HomeUi })
            if (panel.Exists()) panel.alpha = isShow ? 1 : HiddenAlpha;
        foreach (var sceneObject in _drawnObjects)
            if (sceneObject.Exists()) sceneObject.SetActive(isShow);
    }

    /// <param name="showSelf">The leader's name stays as it is.</param>
    public void ShowHUD(bool showSelf = false)
    {
        isShowHUD = !isShowHUD;
        _shownRoleId = showSelf ? Global.Data.roleData?.RoleID ?? -1 : -1;
        ApplyNameVisibility();
    }

    /// <summary>What is hidden stays so.</summary>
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
            _drawnObjects = [.. home.Host.GetComponentsInChildren<KyUIRendererWidget>(includeInactive: true).Select(static effect => effect.Host),
                .. home.Host.GetComponentsInChildren<MeshRenderer>(includeInactive: true).Select(static mesh => mesh.Host)];
        }
        for (var at = Global.Joystick.OrNull()?.Transform; at != null && JoyStick == null; at = at.Parent)
            JoyStick = at.Host.GetComponent<UIPanel>();
    }

    protected override void OnCreated() => GetAllCancheTransfrom();

    /// <summary>Others come into the picture, or are wounded and have a name from then on.</summary>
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
