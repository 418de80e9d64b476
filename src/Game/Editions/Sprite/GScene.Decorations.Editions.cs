namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const int OnLeader = 2, ToBody = 1;

    /// <summary>Does nothing, because sprites have no tint.</summary>
    public void AddDelayColor(GSprite? sprite, int magicCode, long startTicks, int slotSeconds) { }

    /// <summary>Returns the colour with this translated name: grey, green, red or blue. Null for other texts.</summary>
    public static SolidColorBrush? GetSolidColorBrush(string name)
    {
        if (name == Global.GetLang("灰色")) return new SolidColorBrush(0xFF808080);
        if (name == Global.GetLang("绿色")) return new SolidColorBrush(0xFF008000);
        if (name == Global.GetLang("红色")) return new SolidColorBrush(0xFFFF0000);
        return name == Global.GetLang("蓝色") ? new SolidColorBrush(0xFF0000FF) : null;
    }

    /// <summary>Asks the server to show an effect on the player to all players nearby.</summary>
    public void ExternalPlayDeco(int decoID, int shakeMap, int posType)
    {
        if (Leader is { VLife: > 0 } leader && posType is 0 or 1)
            GameInstance.Game.SpritePlayDeco(decoID, OnLeader, ToBody, leader.CenterX, leader.CenterY, shakeMap, -1, -1, 0, 0);
    }
}
