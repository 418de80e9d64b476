using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lines that float up when something was gained.</summary>
[Pending]
public partial class GainInfoManager : Behaviour
{
    /// <summary>Null until the labels are there.</summary>
    public static GainInfoManager? Instance;

    public void ShowText(string text, Color colorTop, Color colorBottom, Vector3 initPosition)
    {
    }
}
