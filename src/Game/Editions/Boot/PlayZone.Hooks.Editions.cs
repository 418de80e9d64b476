namespace Dawnmere.Game;

public partial class PlayZone
{
    public static void InitPlayGameGuide_Proxy() => PlayZoneFacade.InitPlayGameGuide?.Invoke();
}
