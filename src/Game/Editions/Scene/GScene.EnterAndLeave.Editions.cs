namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Marks the session as ended, so that late messages are ignored.</summary>
    public static void ServerStopGame() => GameInstance.Game.CurrentSession.PlayGame = false;
}
