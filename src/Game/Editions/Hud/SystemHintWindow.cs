namespace Dawnmere.Game;

/// <summary>Where scripts leave hints. Only what a role gains is kept, in the box of messages; other hints have lines of their own.</summary>
public static class SystemHintWindow
{
    public static void AddRoleInfoHintText(Color color, string text) => GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Normal, ShowGameInfoTypes.OnlyBox, text);

    // Older scripts call these, too. What they say is shown by those who know it better.

    public static void AddTaskGuidHintText(int taskID)
    {
    }

    public static void AddTaskTargetHintText(string text)
    {
    }

    public static void AddMapHintText(Color color, string text, int fontSize)
    {
    }

    public static void AddPropsHintText(Color color, string text)
    {
    }

    public static void AddErrorHintText(Color color, string text)
    {
    }
}
