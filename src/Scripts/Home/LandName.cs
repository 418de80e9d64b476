namespace Dawnmere.Scripts.Home;

/// <summary>Says for a moment where one has arrived.</summary>
public sealed class LandName : Behaviour
{
    private const double Stay = 2.6;

    public UIWidget All = null!;
    public UILabel Words = null!;

    private int _map;
    private double _since = -Stay;

    /// <summary>What else has to be said waits for it.</summary>
    public static bool IsShown { get; private set; }

    protected override void OnStarted() => IsShown = true;

    protected override void OnUpdate()
    {
        if (Global.Data.GameScene is { Leader: not null } scene && scene.MapCode != _map && Global.Data.PlayGame && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap))
        {
            (_map, _since) = (scene.MapCode, GameTime.RealTime);
            Words.text = Global.GetLang(ConfigSettings.GetMapNameByCode(_map));
        }
        var time = GameTime.RealTime - _since;
        IsShown = _map == 0 || time < Stay;
        All.Host.SetActive(time < Stay);
        All.alpha = (float)Math.Clamp(Math.Min(time * 3, (Stay - time) * 2), 0, 1);
    }

    protected override void OnDestroyed() => IsShown = false;
}
