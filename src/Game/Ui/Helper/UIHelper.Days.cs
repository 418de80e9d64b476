/*
 * Adds a private constant that the whole partial class can use.
 */
using System.Globalization;
using System.Text;

namespace Dawnmere.Game;

// Weekdays and dates.
public static partial class UIHelper
{
    private const int Weekly = 7;
}
