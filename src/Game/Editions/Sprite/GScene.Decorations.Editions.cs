namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const int OnLeader = 2, ToBody = 1;

    /// <summary>Asks the server to show an effect on the player to all players nearby.</summary>
    public void ExternalPlayDeco(int decoID, int shakeMap, int posType)
    {
        if (Leader is { VLife: > 0 } leader && posType is 0 or 1)
            GameInstance.Game.SpritePlayDeco(decoID, OnLeader, ToBody, leader.CenterX, leader.CenterY, shakeMap, -1, -1, 0, 0);
    }
}
