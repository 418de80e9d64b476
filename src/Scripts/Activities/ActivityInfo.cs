using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Activities;

/// <summary>Tells what goes on, how long, and what it brings.</summary>
public sealed class ActivityInfo : Behaviour
{
    public UILabel Title = null!, Description = null!, Time = null!, NoRewardsLabel = null!;
    public CDTimeMask Countdown = null!;
    public Repeater Awards = null!, Goods = null!;

    private Func<double>? _getSeconds;
    private double _nextUpdate;

    /// <summary>Stands where the time does, which is counted no longer.</summary>
    public void ShowText(string text)
    {
        _getSeconds = null;
        Countdown.Host.SetActive(false);
        Time.text = text;
    }

    /// <summary>The time since then.</summary>
    public void CountUp(double start) => StartClock(() => Math.Floor(GameTime.RealTime - start));

    /// <summary>The time that is left.</summary>
    public void CountDown(double seconds, Action then)
    {
        var end = GameTime.RealTime + seconds;
        StartClock(() => Math.Max(0, end - GameTime.RealTime));
        Countdown.Duration = seconds;
        Countdown.OnTimeCountDownEnd = _ => then();
        Countdown.Host.SetActive(true);
        Countdown.StartTime();
    }

    /// <summary>Awards of nothing are left out.</summary>
    public void ShowRewards(params ReadOnlySpan<(AwardsTypes Kind, long Amount)> awards)
    {
        var paid = new List<(AwardsTypes Kind, long Amount)>();
        foreach (var award in awards)
            if (award.Amount > 0) paid.Add(award);
        var texts = Awards.Show<CText>(paid.Count);
        for (var i = 0; i < texts.Count; i++) (texts[i].Name, texts[i].Text) = (UIHelper.GetAwardsName(paid[i].Kind, 1), $"{paid[i].Amount:N0}");
        Centre(Awards, paid.Count);
    }

    public void ShowGoods(List<GoodsData> goods)
    {
        var shown = Math.Min(goods.Count, Goods.Columns);
        var slots = Goods.Show<GoodsSlot>(shown);
        for (var i = 0; i < shown; i++) slots[i].Show(goods[i]);
        Awards.Show<CText>(0);
        Centre(Goods, shown);
    }

    private void Centre(Repeater row, int count)
    {
        row.Transform.LocalPosition = row.Transform.LocalPosition with { X = -(count - 1) * row.Width / 2f };
        NoRewardsLabel.Host.SetActive(count == 0);
    }

    private void StartClock(Func<double> seconds)
    {
        _getSeconds = seconds;
        UpdateTime(seconds);
    }

    private void UpdateTime(Func<double> seconds) => Time.text = UIHelper.FormatSecs3((long)Math.Ceiling(seconds()));

    /// <summary>Its first picture is drawn before it is updated, and it may have waited.</summary>
    protected override void OnEnabled()
    {
        if (_getSeconds != null) UpdateTime(_getSeconds);
    }

    protected override void OnUpdate()
    {
        if (_getSeconds != null && UpdateThrottle.IsDue(ref _nextUpdate)) UpdateTime(_getSeconds);
    }
}
