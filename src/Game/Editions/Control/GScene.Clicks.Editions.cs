namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Maximum time in ms since the last click of a series, and the number of clicks above which a series is long.</summary>
    private const int ClickSeriesInterval = 350, ClickSeriesThreshold = 3;

    /// <summary>Whether the player clicks repeatedly without hitting a character or an item.</summary>
    public bool MuchClick() => MuchClickNum > ClickSeriesThreshold
        && Global.GetFangZhiJiaSuTime() - LeftButtonClickTicks < ClickSeriesInterval
        && SelectedSprite == null && SelectedGoodsPack == null;
}
