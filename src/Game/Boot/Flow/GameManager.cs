namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>The game while a character is in the world.</summary>
public sealed class GameManager : UserControl
{
    public PlayZone GamePlayZone { get; private set; } = null!;

    /// <summary>Enters the world. Errors are passed to the caller, who can return to the login.</summary>
    public void UserControl_Loaded()
    {
        GamePlayZone = new SceneObject(nameof(PlayZone), Host) { Layer = Host!.Layer }.AddComponent<PlayZone>();
        GamePlayZone.UserControl_Loaded();
    }

    public void onRenderScene() => GamePlayZone.onRenderScene();

    /// <summary>Returns false, because keys are handled elsewhere.</summary>
    public bool onUIRenderFrame() => GamePlayZone.onUIRenderFrame();
}
