using System.Collections;
using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Holds a label for a template.</summary>
public sealed class PrintPos : Behaviour
{
    public UILabel? label;
}
