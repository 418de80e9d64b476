namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>The game while a role is in the world. A part that fails in one frame does not keep the others from theirs.</summary>
public sealed class GameManager
{
    public PlayZone GamePlayZone { get; } = new();

    public void onRenderScene()
    {
        try
        {
            GamePlayZone.onRenderScene();
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
        }
    }

    /// <summary>Always false: keys are read elsewhere.</summary>
    public bool onUIRenderFrame()
    {
        try
        {
            return GamePlayZone.onUIRenderFrame();
        }
        catch (Exception error)
        {
            OBDebug.LogException(error);
            return false;
        }
    }
}
