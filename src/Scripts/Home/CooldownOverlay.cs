namespace Dawnmere.Scripts.Home;

/// <summary>Shows a cooldown on an icon, as a shrinking shade and the seconds left. Used by the action bar and the bag.</summary>
internal static class CooldownOverlay
{
    // Created once, because the overlays are updated in every frame.
    private static readonly string[] SecondTexts = [.. Enumerable.Range(0, 100).Select(static number => $"{number}")];

    /// <param name="left">Seconds left.</param>
    /// <param name="whole">Full cooldown in seconds.</param>
    public static void Show(UISprite shade, UILabel seconds, double left, double whole)
    {
        shade.fillAmount = whole > 0 ? (float)Math.Clamp(left / whole, 0, 1) : 0;
        var number = (int)Math.Ceiling(left);
        seconds.text = left <= 1 ? "" : number < SecondTexts.Length ? SecondTexts[number] : $"{number}";
    }

    public static void ShowForGoods(UISprite shade, UILabel seconds, int goods)
    {
        var rest = Global.GetGoodsCooldown(goods);
        Show(shade, seconds, rest == null ? 0 : (rest.StartTicks + rest.CDTicks - Global.GetFangZhiJiaSuTime()) / 1000.0, (rest?.CDTicks ?? 0) / 1000.0);
    }
}
