namespace Dawnmere.Game;

/// <summary>The screen of the game's world, as far as scripts hook into it.</summary>
[Pending]
public partial class PlayZone : BasePlayZone
{
    public static void ShowUI_Proxy(SaverinUI id, bool isIcon, int value1, ShowUIOpenType openType)
    {
    }
}
