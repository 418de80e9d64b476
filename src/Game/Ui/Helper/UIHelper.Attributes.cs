using System.Text;

namespace Dawnmere.Game;

// Attributes of equipment, as lines with colour tags.
public static partial class UIHelper
{
    private const int FirstSingle = 11, AnyAttack = 2;

    private static string NameOf(int index) => ExtPropIndexes.ExtPropIndexChineseNames[index];
}
