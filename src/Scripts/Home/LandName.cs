namespace Dawnmere.Scripts.Home;

/// <summary>Says for a moment where one has arrived, there and in the story.</summary>
public sealed class LandName : Behaviour
{
    private const double Stay = 2.6, LongStay = 5;

    public UIWidget All = null!;
    public UILabel Words = null!;

    private static string? _news;

    private int _map;
    private double _since = -Stay, _stay = Stay;

    /// <summary>What else has to be said waits for it.</summary>
    public static bool IsShown { get; private set; }

    /// <summary>Comes when no window is open.</summary>
    public static void Say(string news) => _news = news;

    protected override void OnStarted() => IsShown = true;

    protected override void OnUpdate()
    {
        if (Global.Data.GameScene is { Leader: not null } scene && scene.MapCode != _map && Global.Data.PlayGame && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap))
        {
            (_map, _since, _stay) = (scene.MapCode, GameTime.RealTime, Stay);
            Words.text = Global.GetLang(ConfigSettings.GetMapNameByCode(_map));
        }
        if (_news != null && GameTime.RealTime > _since + _stay && !WorkWindows.AnyOpen && !UIManager.Instance.UIIsOpen(UIDefine.ShowLvUpEffectPart))
            (Words.text, _since, _stay, _news) = (_news, GameTime.RealTime, LongStay, null);
        var time = GameTime.RealTime - _since;
        IsShown = _map == 0 || time < _stay;
        All.Host.SetActive(time < _stay && !WorkWindows.AnyOpen);
        All.alpha = (float)Math.Clamp(Math.Min(time * 3, (_stay - time) * 2), 0, 1);
    }

    protected override void OnDestroyed() => IsShown = false;
}
