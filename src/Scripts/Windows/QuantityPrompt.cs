using System.Globalization;

namespace Dawnmere.Scripts.Windows;

/// <summary>Asks the player for a number.</summary>
internal static class QuantityPrompt
{
    /// <summary>Calls `onEntered` with the number, or at once if only 1 is possible.</summary>
    /// <param name="initialText">The number that is entered at first.</param>
    /// <param name="price">Price per item.</param>
    public static void Ask(string question, int max, Action<int> onEntered, string initialText = "1", int min = 1, long price = 0)
    {
        if (max == 1)
        {
            onEntered(1);
            return;
        }
        // Allow one digit more than the maximum has. If the player types 100 and the maximum is 99, he gets 99 and not 10.
        UIManager.Instance.OpenUIByAction<CommonEditBox>((int)UIDefine.eCommonEditBox, static _ => { }, $"{question} ({min} – {max})",
            (DPSelectedItemEventHandler)((_, e) =>
            {
                if (Parse(e.Title, max) is > 0 and var count) onEntered(count);
            }), null, $"{max}".Length + 1, initialText, max, min, price);
    }

    /// <summary>Returns 0 for an invalid number, and at most the maximum.</summary>
    public static int Parse(string? text, int max) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var count) ? Math.Min(count, max) : 0;
}
