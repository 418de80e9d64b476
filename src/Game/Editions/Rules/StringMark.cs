namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Marks for item links in chat texts.</summary>
public static class StringMark
{
    public const string CHAT_MARK = "<$goods$>";
    public const char CHAT_SUB_MARK1 = '|';
    public const char CHAT_SUB_MARK2 = ',';
}
