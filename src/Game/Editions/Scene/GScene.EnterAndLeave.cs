namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Nothing of the old connection counts any more.</summary>
    public static void ServerStopGame() => GameInstance.Game.CurrentSession.PlayGame = false;
}
