namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>How an item is linked in a chat text.</summary>
public static class StringMark
{
    public const string CHAT_MARK = "<$goods$>";
    public const char CHAT_SUB_MARK1 = '|';
    public const char CHAT_SUB_MARK2 = ',';
}
