namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    /// <summary>Gives a label a fixed width and lets its height grow with the text.</summary>
    public static void SetLableStyle(UILabel lab, int _with)
    {
        lab.overflowMethod = UIOverflow.ResizeHeight;
        lab.width = _with;
    }
}
