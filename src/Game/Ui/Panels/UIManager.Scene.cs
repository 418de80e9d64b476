namespace UI;

// The background of panels: the scene, or a blurred screenshot.
public sealed partial class UIManager
{
    private static readonly object ScriptHolder = new();

    /// <summary>Tracks what hides parts of the scene.</summary>
    public SceneSuppression Suppression { get; private set; } = new();

    /// <summary>Number of blurred screenshots in use.</summary>
    public int mGrabRefCount { get; private set; }

    public Material mBlurMaterial { get; } = new("Hidden/UI/GaussianBlur");

    /// <summary>Switches the scene camera off or on. Scripts share one switch, whatever panel they name.</summary>
    public void SetScenceCamera(bool state, UIDefine id = UIDefine.eNone) => Suppression.Set(ScriptHolder, SuppressedParts.Scene, !state);

    public void RefreshCameras(bool showMainCamera) => SetScenceCamera(showMainCamera);

    /// <summary>Captures a blurred screenshot of the next frame and calls back when it is ready. Returns null if there is no UI
    /// camera.</summary>
    public RenderTexture? GetBlurUIBackground(Action? finished)
    {
        if (!Global.UICamera.Exists())
            return null;
        var texture = RenderTexture.GetTemporary(Screen.WindowWidth / 2, Screen.WindowHeight / 2);
        Rendering.Blit(null, texture, mBlurMaterial, 2);
        if (!Global.fxGrabBlurBackground.Exists())
            Global.fxGrabBlurBackground = Global.UICamera.Host.GetOrAddComponent<FxGrabBlurBackground>();
        mGrabRefCount++;
        Global.fxGrabBlurBackground.Grab(texture, finished);
        return texture;
    }

    public void ReleaseBlurSceneBackground(RenderTexture? texture)
    {
        if (texture == null)
            return;
        mGrabRefCount--;
        RenderTexture.ReleaseTemporary(texture);
        if (mGrabRefCount == 0) Suppression.Release(mBlurMaterial);
    }

    /// <summary>Hides the scene behind blurred screenshots until all of them are released. Called by a panel that shows a new
    /// screenshot.</summary>
    public void OnBlurBackgroundGrabed()
    {
        if (mGrabRefCount > 0) Suppression.Suppress(mBlurMaterial, SuppressedParts.Scene);
    }

    /// <summary>Hides the joystick and the panels except one, or shows them again.</summary>
    public void HideOther(UIDefine id, bool areOthersVisible)
    {
        if (areOthersVisible) Suppression.Release(ScriptHolder, SuppressedParts.Panels | SuppressedParts.Joystick);
        else Suppression.Suppress(ScriptHolder, SuppressedParts.Panels | SuppressedParts.Joystick, id);
    }

    /// <summary>Whether the panels are hidden, for example during a cutscene.</summary>
    public bool HidesPanels => Suppression.Has(SuppressedParts.Panels);

    /// <summary>Whether a cutscene or loading screen hides messages over the scene. Messages wait until it ends.</summary>
    public bool HidesMessages => HidesPanels || UIIsOpen(UIDefine.eLoadingMap);
}
