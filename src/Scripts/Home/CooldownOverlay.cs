namespace Dawnmere.Scripts.Home;

/// <summary>How something that rests looks, on the action bar and in the bag: a shade that shrinks, and the seconds that are left.</summary>
internal static class CooldownOverlay
{
    // Written once: the marks are drawn in every frame.
    private static readonly string[] SecondTexts = [.. Enumerable.Range(0, 100).Select(static number => $"{number}")];

    /// <param name="left">How much longer, of how many seconds.</param>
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
