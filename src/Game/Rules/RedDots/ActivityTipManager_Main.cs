namespace Dawnmere.Game;

/// <summary>The tree of red dots: a dot shines while anything below it has something for the player.</summary>
[Pending]
public static partial class ActivityTipManager_Main
{
    public static ActivityTipItem? RegActivityTipItem(int type, ActivityTipEventHandler handler) => null;

    public static ActivityTipItem? UnRegActivityTipItem(int type, ActivityTipEventHandler handler) => null;

    public static ActivityTipItem? GetActivityTipItem(int type) => null;
}
