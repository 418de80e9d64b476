namespace Dawnmere.Scripts;

internal static class PlayerLabel
{
    /// <summary>Returns level and class as one text, for example "Lv. 5 Mage".</summary>
    public static string LevelAndClass(int level, int occupation) =>
        $"{string.Format(Global.GetLang("{0}级"), level)} {Global.GetOccupationStr(occupation)}";
}
