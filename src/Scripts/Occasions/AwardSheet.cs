using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Occasions;

/// <summary>Tells what goes on, how long, and what it brings.</summary>
public sealed class AwardSheet : Behaviour
{
    public UILabel Title = null!, Words = null!, Time = null!, Nothing = null!;
    public CDTimeMask Rest = null!;
    public Copies Awards = null!;

    private Func<double>? _seconds;
    private double _nextLook;

    public void ShowTime(double seconds) => Time.text = UIHelper.FormatSecs3((long)Math.Ceiling(seconds));

    /// <summary>The time since now.</summary>
    public void CountUp()
    {
        var start = GameTime.RealTime;
        _seconds = () => Math.Floor(GameTime.RealTime - start);
    }

    /// <summary>The time that is left.</summary>
    public void CountDown(double seconds, Action then)
    {
        var end = GameTime.Time + seconds;
        _seconds = () => Math.Max(0, end - GameTime.Time);
        Rest.Duration = seconds;
        Rest.OnTimeCountDownEnd = _ => then();
        Rest.Host.SetActive(true);
        Rest.StartTime();
    }

    /// <summary>Awards of nothing are left out.</summary>
    public void Pay(params ReadOnlySpan<(AwardsTypes Kind, long Amount)> awards)
    {
        var paid = new List<(AwardsTypes Kind, long Amount)>();
        foreach (var award in awards)
            if (award.Amount > 0) paid.Add(award);
        var texts = Awards.Show<CText>(paid.Count);
        for (var i = 0; i < texts.Count; i++) (texts[i].Name, texts[i].Text) = (UIHelper.GetAwardsName(paid[i].Kind, 1), UIHelper.GetStringDecimal(paid[i].Amount));
        Awards.Transform.LocalPosition = Awards.Transform.LocalPosition with { X = -(paid.Count - 1) * Awards.Width / 2f };
        Nothing.Host.SetActive(paid.Count == 0);
    }

    protected override void OnUpdate()
    {
        if (_seconds != null && Pace.IsDue(ref _nextLook)) ShowTime(_seconds());
    }
}
