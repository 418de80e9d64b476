namespace Dawnmere.Game;

public partial class PlayZone
{
    public static void InitPlayGameGuide_Proxy() => PlayZoneFacade.InitPlayGameGuide?.Invoke();

    /// <summary>Tells the server that the map is loaded.</summary>
    public void StartPlayGame() => GameInstance.Game.StartPlayGame();

    public void InitFirstEnterGame() => StartPlayGame();
}
