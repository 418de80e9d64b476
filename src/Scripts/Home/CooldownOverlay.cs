namespace Dawnmere.Scripts.Home;

/// <summary>Shows a cooldown on an icon, as a shrinking shade and the seconds left. Used by the action bar and by item slots.</summary>
internal static class CooldownOverlay
{
    // Created once, because the overlays are updated in every frame.
    private static readonly string[] SecondTexts = [.. Enumerable.Range(0, 100).Select(static seconds => $"{seconds}")];

    /// <param name="total">Full cooldown in seconds.</param>
    public static void Show(UISprite shade, UILabel seconds, double secondsLeft, double total)
    {
        shade.fillAmount = total > 0 ? (float)Math.Clamp(secondsLeft / total, 0, 1) : 0;
        var secondsShown = (int)Math.Ceiling(secondsLeft);
        if (secondsLeft <= 1) seconds.text = "";
        else seconds.text = secondsShown < SecondTexts.Length ? SecondTexts[secondsShown] : $"{secondsShown}";
    }

    public static void ShowForGoods(UISprite shade, UILabel seconds, int goodsID)
    {
        var cooldown = Global.GetGoodsCooldown(goodsID);
        Show(shade, seconds, cooldown == null
            ? 0 : (cooldown.StartTicks + cooldown.CDTicks - Global.GetFangZhiJiaSuTime()) / 1000.0, (cooldown?.CDTicks ?? 0) / 1000.0);
    }
}
