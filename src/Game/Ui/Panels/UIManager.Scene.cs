namespace UI;

// What lies behind panels: the scene, or a blurred picture of it.
public sealed partial class UIManager
{
    private static readonly object ScriptHolder = new();

    /// <summary>Who covers the scene, and what makes way for it.</summary>
    public SceneSuppression Suppression { get; private set; } = new();

    /// <summary>Blurred pictures of the screen that are in use.</summary>
    public int mGrabRefCount { get; private set; }

    public Material mBlurMaterial { get; } = new("Hidden/UI/GaussianBlur");

    /// <summary>Switches the scene off or on. Scripts name a panel or not; they all share one switch.</summary>
    public void SetScenceCamera(bool state, UIDefine id = UIDefine.eNone) => Suppression.Set(ScriptHolder, SuppressedParts.Scene, !state);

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
        if (mGrabRefCount == 0) Suppression.Release(mBlurMaterial);
    }

    /// <summary>A picture that stands behind no panel is shown in place of the scene, until all are given back.</summary>
    public void OnBlurBackgroundGrabed()
    {
        if (mGrabRefCount > 0) Suppression.Suppress(mBlurMaterial, SuppressedParts.Scene);
    }

    /// <summary>Hides everything but one panel, or shows it again.</summary>
    public void HideOther(UIDefine id, bool othersShown)
    {
        if (othersShown) Suppression.Release(ScriptHolder, SuppressedParts.Panels | SuppressedParts.Joystick);
        else Suppression.Suppress(ScriptHolder, SuppressedParts.Panels | SuppressedParts.Joystick, id);
    }

    /// <summary>The home screen waits for its end.</summary>
    public bool HidesPanels => Suppression.Has(SuppressedParts.Panels);

    /// <summary>Nobody can read what is said to the player over the scene, for a film or the picture of the next land is there: it waits.</summary>
    public bool HidesMessages => HidesPanels || UIIsOpen(UIDefine.eLoadingMap);
}
