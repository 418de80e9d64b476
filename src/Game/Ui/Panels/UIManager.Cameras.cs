namespace UI;

public sealed partial class UIManager
{
    private static readonly Color Covered = new(0.5f, 0.5f, 0.5f);

    /// <summary>Blurred pictures of the screen that are in use.</summary>
    public int mGrabRefCount { get; private set; }

    public Material mBlurMaterial { get; } = new("Hidden/UI/GaussianBlur");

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

    /// <summary>Gives a picture back. The scene is drawn again, unless something else covers it.</summary>
    public void ReleaseBlurSceneBackground(RenderTexture? picture)
    {
        if (picture == null)
            return;
        mGrabRefCount--;
        RenderTexture.ReleaseTemporary(picture);
        if (!IsSceneCovered && Global.MainCamera is { Enabled: false })
            RefreshCameras(true);
    }

    /// <summary>The picture stands in for the scene, which need not be drawn behind it.</summary>
    public void OnBlurBackgroundGrabed()
    {
        if (mGrabRefCount > 0 && Global.MainCamera.Exists())
            Global.MainCamera.Enabled = false;
    }

    /// <summary>Switches the drawing of the scene.</summary>
    public void SetScenceCamera(bool state, UIDefine id = UIDefine.eNone)
    {
        if (Global.MainCamera.Exists())
            Global.MainCamera.Enabled = state;
    }

    /// <summary>Switches the drawing of the scene; without it the interface clears the screen itself.</summary>
    public void RefreshCameras(bool showMainCamera)
    {
        SetScenceCamera(showMainCamera);
        if (!Global.UICamera.Exists() || !Global.MainCamera.Exists())
            return;
        var eye = Global.UICamera;
        if (showMainCamera && eye.Clear == ClearMode.Color)
            eye.Clear = ClearMode.Depth;
        else if (!showMainCamera && eye.Clear == ClearMode.Depth && UISceneManager.Instance?.IsActivieScenenCamera() != true)
            (eye.Clear, eye.Background) = (ClearMode.Color, Covered);
    }

    /// <summary>Hides everything but one panel, or shows it again.</summary>
    public void HideOther(UIDefine id, bool othersShown)
    {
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
        SetScenceCamera(!othersShown || !IsSceneCovered);
        if (!(othersShown && hasModels))
            Global.Joystick.OrNull()?.Host.SetActive(othersShown);
    }
}
