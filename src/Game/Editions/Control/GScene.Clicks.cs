using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>So many milliseconds a click counts as new; more than so many are a lot.</summary>
    private const int FreshClick = 350, ManyClicks = 3;

    /// <summary>The player clicks on and on, and on nobody.</summary>
    public bool MuchClick() => MuchClickNum > ManyClicks && Global.GetFangZhiJiaSuTime() - LeftButtonClickTicks < FreshClick && SelectedSprite == null && SelectedGoodsPack == null;
}
