using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>A label of that width which grows in height with its text.</summary>
    public static void SetLableStyle(UILabel lab, int _with)
    {
        lab.overflowMethod = UIOverflow.ResizeHeight;
        lab.width = _with;
    }
}
