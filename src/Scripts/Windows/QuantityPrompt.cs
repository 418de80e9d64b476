using System.Globalization;

namespace Dawnmere.Scripts.Windows;

/// <summary>Asks the player how many.</summary>
internal static class QuantityPrompt
{
    /// <param name="first">What stands there before he types.</param>
    /// <param name="price">What he pays for each.</param>
    public static void Ask(string question, int most, Action<int> then, string first = "1", int least = 1, long price = 0)
    {
        if (most == 1)
        {
            then(1);
            return;
        }
        // With a digit more than that has: who writes 100 where 99 can be had gets those, and not 10.
        UIManager.Instance.OpenUIByAction<CommonEditBox>((int)UIDefine.eCommonEditBox, static _ => { }, $"{question} ({least} – {most})",
            (DPSelectedItemEventHandler)((_, e) =>
            {
                if (Parse(e.Title, most) is > 0 and var count) then(count);
            }), null, $"{most}".Length + 1, first, most, least, price);
    }

    /// <summary>0 for what is no number; never more than there are.</summary>
    public static int Parse(string? text, int most) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var count) ? Math.Min(count, most) : 0;
}
