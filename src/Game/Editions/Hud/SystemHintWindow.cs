namespace Dawnmere.Game;

/// <summary>Receives hints from scripts. Only gains of the character are stored, in the message box; other hints are shown
/// elsewhere.</summary>
public static class SystemHintWindow
{
    public static void AddRoleInfoHintText(Color color, string text) =>
        GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Normal, ShowGameInfoTypes.OnlyBox, text);

    // Older scripts call these methods. Their hints are already shown by other parts of the UI.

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
