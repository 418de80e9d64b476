namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    public static void AddSprite(GSprite sprite) => Add(sprite);

    /// <summary>Marks the session as ended, so that late messages are ignored.</summary>
    public static void ServerStopGame() => GameInstance.Game.CurrentSession.PlayGame = false;
}
