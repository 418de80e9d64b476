using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Activities;

/// <summary>Shows an activity: title, description, a clock and its rewards.</summary>
public sealed class ActivityInfo : Behaviour
{
    public UILabel Title = null!, Description = null!, Time = null!, NoRewardsLabel = null!;
    public CDTimeMask Countdown = null!;
    public Repeater Awards = null!, Goods = null!;

    private Func<double>? _getSeconds;
    private double _nextUpdate;

    /// <summary>Shows a text in place of the clock and stops it.</summary>
    public void ShowText(string text)
    {
        _getSeconds = null;
        Countdown.Host.SetActive(false);
        Time.text = text;
    }

    /// <summary>Shows the time since `start`, a value of <see cref="GameTime.RealTime"/>.</summary>
    public void CountUp(double start) => StartClock(() => Math.Floor(GameTime.RealTime - start));

    /// <summary>Shows the time left, then calls `onEnd`.</summary>
    public void CountDown(double seconds, Action onEnd)
    {
        var end = GameTime.RealTime + seconds;
        StartClock(() => Math.Max(0, end - GameTime.RealTime));
        Countdown.Duration = seconds;
        Countdown.OnTimeCountDownEnd = _ => onEnd();
        Countdown.Host.SetActive(true);
        Countdown.StartTime();
    }

    /// <summary>Shows one label for each reward above 0.</summary>
    public void ShowRewards(params ReadOnlySpan<(AwardsTypes Kind, long Amount)> awards)
    {
        var nonZeroAwards = new List<(AwardsTypes Kind, long Amount)>();
        foreach (var award in awards)
            if (award.Amount > 0) nonZeroAwards.Add(award);
        var texts = Awards.Show<CText>(nonZeroAwards.Count);
        for (var i = 0; i < texts.Count; i++)
        {
            texts[i].Name = UIHelper.GetAwardsName(nonZeroAwards[i].Kind, 1);
            texts[i].Text = $"{nonZeroAwards[i].Amount:N0}";
        }
        Centre(Awards, nonZeroAwards.Count);
    }

    public void ShowGoods(List<GoodsData> goods)
    {
        var shown = Math.Min(goods.Count, Goods.Columns);
        var slots = Goods.Show<GoodsSlot>(shown);
        for (var i = 0; i < shown; i++) slots[i].Show(goods[i]);
        Awards.Show<CText>(0);
        Centre(Goods, shown);
    }

    private void Centre(Repeater repeater, int count)
    {
        repeater.Transform.LocalPosition = repeater.Transform.LocalPosition with { X = -(count - 1) * repeater.Width / 2f };
        NoRewardsLabel.Host.SetActive(count == 0);
    }

    private void StartClock(Func<double> seconds)
    {
        _getSeconds = seconds;
        UpdateTime(seconds);
    }

    private void UpdateTime(Func<double> seconds) => Time.text = UIHelper.FormatSecs3((long)Math.Ceiling(seconds()));

    // Update the clock before the first frame is drawn. OnUpdate runs later, and the text is old if the panel was hidden.
    protected override void OnEnabled()
    {
        if (_getSeconds != null) UpdateTime(_getSeconds);
    }

    protected override void OnUpdate()
    {
        if (_getSeconds != null && UpdateThrottle.IsDue(ref _nextUpdate)) UpdateTime(_getSeconds);
    }
}
