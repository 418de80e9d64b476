namespace UI;

// Who draws the scene: nobody while something covers it, stands in for it, or holds it.
public sealed partial class UIManager
{
    private static readonly Color Covered = new(0.5f, 0.5f, 0.5f);

    private static readonly object ByScript = new();

    private readonly HashSet<object> _sceneHolders = [];

    // Everything but one panel is hidden for a moment.
    private bool _showsOneOnly;

    /// <summary>Blurred pictures of the screen that are in use.</summary>
    public int mGrabRefCount { get; private set; }

    public Material mBlurMaterial { get; } = new("Hidden/UI/GaussianBlur");

    /// <summary>Keeps the scene from being drawn until the same one lets go: a cut-scene, a window that shows a world of its own.</summary>
    public void HoldScene(object holder)
    {
        _sceneHolders.Add(holder);
        RefreshScene();
    }

    public void FreeScene(object holder)
    {
        _sceneHolders.Remove(holder);
        RefreshScene();
    }

    /// <summary>The same by the number of a panel.</summary>
    public void SetScenceCamera(bool state, UIDefine id = UIDefine.eNone)
    {
        // Scripts name a panel or not; the scene has one switch for all of them.
        if (state) FreeScene(ByScript);
        else HoldScene(ByScript);
    }

    public void RefreshCameras(bool showMainCamera) => SetScenceCamera(showMainCamera);

    /// <summary>Takes a blurred picture of the next frame and tells when it is there. Null when there is no interface to take it of.</summary>
    public RenderTexture? GetBlurUIBackground(Action? finished)
    {
        if (!Global.UICamera.Exists())
            return null;
        var picture = RenderTexture.GetTemporary(Screen.WindowWidth / 2, Screen.WindowHeight / 2);
        Rendering.Blit(null, picture, mBlurMaterial, 2);
        if (!Global.fxGrabBlurBackground.Exists())
            Global.fxGrabBlurBackground = Global.UICamera.Host.GetOrAddComponent<FxGrabBlurBackground>();
        mGrabRefCount++;
        Global.fxGrabBlurBackground.Grab(picture, finished);
        return picture;
    }

    public void ReleaseBlurSceneBackground(RenderTexture? picture)
    {
        if (picture == null)
            return;
        mGrabRefCount--;
        RenderTexture.ReleaseTemporary(picture);
        if (mGrabRefCount == 0) FreeScene(mBlurMaterial);
    }

    /// <summary>A picture that stands behind no panel is shown in place of the scene, until all are given back.</summary>
    public void OnBlurBackgroundGrabed()
    {
        if (mGrabRefCount > 0) HoldScene(mBlurMaterial);
    }

    /// <summary>Hides everything but one panel, or shows it again.</summary>
    public void HideOther(UIDefine id, bool othersShown)
    {
        _showsOneOnly = !othersShown;
        for (var i = AllPanels.Count - 1; i >= 0; i--)
        {
            var panel = AllPanels[i];
            if (panel.GetPanelId() is UIDefine.eGetGoodsHintPart or UIDefine.ShowLvUpEffectPart or UIDefine.eLoadingMap || panel.GetPanelId() == id)
                continue;
            Show(panel, othersShown);
            if (othersShown && (panel.IsFullScreen() || panel.IsHideOther()))
                break;
        }
        var models = UISceneManager.Instance;
        var hasModels = models?.GetModel() > 0;
        models?.UISceneCamera.OrNull()?.Host.SetActive(hasModels && othersShown);
        UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, !(hasModels && othersShown));
        RefreshScene();
        if (!(othersShown && hasModels))
            Global.Joystick.OrNull()?.Host.SetActive(othersShown);
    }

    /// <summary>The home screen and what is said to the player wait for its end.</summary>
    public bool ShowsSceneAlone => _showsOneOnly;

    /// <summary>Nothing but a film's way out lies over the scene, no names either; or all is there again.</summary>
    public void ShowSceneAlone(bool isAlone)
    {
        HideOther(UIDefine.SkipPart, othersShown: !isAlone);
        if (isAlone) UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, false);
    }

    /// <summary>Draws the scene or not; without it the interface clears the screen itself.</summary>
    internal void RefreshScene()
    {
        if (!Global.MainCamera.Exists())
            return;
        var isDrawn = _sceneHolders.Count == 0 && (_showsOneOnly || !AllPanels.Exists(StandsForScene));
        Global.MainCamera.Enabled = isDrawn;
        if (!Global.UICamera.Exists())
            return;
        var eye = Global.UICamera;
        // A film has a camera of its own below the interface.
        var isSeen = isDrawn || _sceneHolders.Any(static holder => holder is GDecoration);
        if (isSeen && eye.Clear == ClearMode.Color)
            eye.Clear = ClearMode.Depth;
        else if (!isSeen && eye.Clear == ClearMode.Depth && UISceneManager.Instance?.IsActivieScenenCamera() != true)
            (eye.Clear, eye.Background) = (ClearMode.Color, Covered);
    }

    /// <summary>A panel that fills the screen, or one with a picture of the scene behind it. The home screen lets the scene through.</summary>
    private bool StandsForScene(IPanel panel) => panel.IsBlurBak() ||
        Setting.TryGetUIData((int)panel.GetPanelId(), out var data) && data.Has(UIData.UI_MASK_FULLSCREEN) && !data.Has(UIData.UI_MASK_HIDE_BACKGROUND);
}
