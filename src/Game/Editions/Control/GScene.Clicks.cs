using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>The player clicks on and on, and on nobody.</summary>
    public bool MuchClick() => MuchClickNum > ManyClicks && Global.GetCorrectLocalTime() - LeftButtonClickTicks < FreshClick && SelectedSprite == null && SelectedGoodsPack == null;
}
