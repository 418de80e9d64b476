namespace Dawnmere.Game;

// Goods and times as tables write them. What cannot be read is passed over.
public static partial class UIHelper
{
    private static int? ReadTime(string text, bool withSeconds)
    {
        var parts = text.Split(':');
        if (parts.Length != 2 && !(withSeconds && parts.Length == 3))
            return null;
        var seconds = 0;
        for (var i = 0; i < parts.Length; i++)
        {
            if (!int.TryParse(parts[i], out var number))
                return null;
            seconds += number * (int)(i == 0 ? Hour : i == 1 ? Minute : 1);
        }
        return seconds;
    }
}
