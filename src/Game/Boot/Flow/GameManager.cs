namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>The game while a role is in the world.</summary>
public sealed class GameManager : UserControl
{
    public PlayZone GamePlayZone { get; private set; } = null!;

    /// <summary>Lets the role in. What fails reaches the caller, who knows the way back.</summary>
    public void UserControl_Loaded()
    {
        GamePlayZone = new SceneObject(nameof(PlayZone), Host) { Layer = Host!.Layer }.AddComponent<PlayZone>();
        GamePlayZone.UserControl_Loaded();
    }

    public void onRenderScene() => GamePlayZone.onRenderScene();

    /// <summary>Always false: keys are read elsewhere.</summary>
    public bool onUIRenderFrame() => GamePlayZone.onUIRenderFrame();
}
