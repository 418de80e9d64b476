namespace Dawnmere.Game;

public static partial class TestGUIData
{
    public static GChildWindow? WindowBak;
}
