namespace ZaVidaRideva.GameFramework.Logic;

// Questions that come before something is done.
public static partial class Super
{
    /// <summary>Asks before the role goes to a map that wants a free place in the bag. False when there is nothing to ask;
    /// else the number of the chosen button is handed on, 0 for yes.</summary>
    [Pending]
    public static bool ShowBagFullTip(int mapCode, Action<int> choice) => false;
}
