namespace Dawnmere.Game;

/// <summary>Receives hints from scripts. Only those about the character are shown, in the message box.</summary>
public static class SystemHintWindow
{
    public static void AddRoleInfoHintText(Color color, string text) =>
        GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Normal, ShowGameInfoTypes.OnlyBox, text);

    // These methods do nothing. Older scripts call them.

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

    public static void InitNoticeContainer()
    {
    }

    public static void InitMapNoticeContainer()
    {
    }

    public static void InitTaskNoticeContainer()
    {
    }

    public static void InitPropsNoticeContainer()
    {
    }

    public static void InitErrorsNoticeContainer()
    {
    }

    public static void InitRoleInfoNoticeContainer()
    {
    }
}
