using System.Globalization;

namespace Dawnmere.Scripts.Windows;

/// <summary>Asks the player for a number.</summary>
internal static class QuantityPrompt
{
    /// <summary>Calls `then` with the number, or at once if only 1 is possible.</summary>
    /// <param name="first">The number that is entered at first.</param>
    /// <param name="price">Price per item.</param>
    public static void Ask(string question, int most, Action<int> then, string first = "1", int least = 1, long price = 0)
    {
        if (most == 1)
        {
            then(1);
            return;
        }
        // Allow one digit more than the maximum has. Whoever types 100 if 99 is the maximum then gets 99, not 10.
        UIManager.Instance.OpenUIByAction<CommonEditBox>((int)UIDefine.eCommonEditBox, static _ => { }, $"{question} ({least} – {most})",
            (DPSelectedItemEventHandler)((_, e) =>
            {
                if (Parse(e.Title, most) is > 0 and var count) then(count);
            }), null, $"{most}".Length + 1, first, most, least, price);
    }

    /// <summary>Returns 0 for an invalid number, and at most the maximum.</summary>
    public static int Parse(string? text, int most) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var count) ? Math.Min(count, most) : 0;
}
