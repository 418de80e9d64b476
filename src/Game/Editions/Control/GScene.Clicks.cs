using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Interval in ms within which clicks count as a series, and the number from which a series is long.</summary>
    private const int FreshClick = 350, ManyClicks = 3;

    /// <summary>Whether the player clicks repeatedly without hitting a character.</summary>
    public bool MuchClick() => MuchClickNum > ManyClicks && Global.GetFangZhiJiaSuTime() - LeftButtonClickTicks < FreshClick
        && SelectedSprite == null && SelectedGoodsPack == null;
}
