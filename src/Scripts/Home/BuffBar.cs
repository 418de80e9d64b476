using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>Icons of the hero's buffs and debuffs, below his unit frame, with tooltips.</summary>
public sealed class BuffBar : Behaviour
{
    private const int MaxIcons = 7, IconSpacing = 32, SecondsPerMinute = 60, SecondsPerHour = 3600;
    private const double TooltipDelay = 0.3;

    public BuffIcon FirstIcon = null!;

    private readonly List<BuffIcon> _icons = [];
    private double _nextUpdate, _hoveredSince;
    private int _hoveredBuff, _tooltipBuff;

    /// <summary>Short form of a duration: 24s, 4m, 1h 05m.</summary>
    public static string FormatTime(long seconds) => seconds switch
    {
        < SecondsPerMinute => $"{seconds}s",
        < SecondsPerHour => $"{seconds / SecondsPerMinute}m",
        _ => $"{seconds / SecondsPerHour}h {seconds % SecondsPerHour / SecondsPerMinute:00}m",
    };

    protected override void OnStarted()
    {
        for (var i = 0; i < MaxIcons; i++)
        {
            var icon = i == 0 ? FirstIcon : UITools.AddChild(Host, FirstIcon.Host).GetComponent<BuffIcon>()!;
            icon.Transform.LocalPosition = FirstIcon.Transform.LocalPosition + new Vector3(i * IconSpacing, 0, 0);
            icon.Host.SetActive(false);
            _icons.Add(icon);
        }
    }

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        var count = 0;
        var now = Global.GetCorrectLocalTime();
        foreach (var buff in Global.Data.roleData?.BufferDataList ?? [])
        {
            var row = ConfigBuffer.Instance.GetBufferVODataById(buff.BufferID);
            if (count == MaxIcons || row is not { IsShow: 1 } || Global.IsBufferDataOver(buff, now))
                continue;
            long? seconds = row.Duration < 0 ? null : Math.Max(0, buff.BufferSecs - (now - buff.StartTime) / 1000);
            _icons[count++].Show(buff.BufferID, row.Icon, seconds);
        }
        for (; count < MaxIcons; count++) _icons[count].Host.SetActive(false);
        var icon = UIPointer.hoveredObject?.GetComponentInParent<BuffIcon>();
        UpdateTooltip(icon?.BuffID ?? 0);
        // The tooltip shows the same time as the icon.
        if (_tooltipBuff > 0 && icon?.SecondsLeft is { } secondsLeft && UIManager.Instance.TryGetUI(out GBuffTips? tip))
            tip.ShowTime(secondsLeft);
    }

    /// <summary>Closes the tooltip when the bar is disabled, for example because the hero has died.</summary>
    protected override void OnDisabled() => UpdateTooltip(0);

    private void UpdateTooltip(int hovered)
    {
        if (hovered != _hoveredBuff)
        {
            _hoveredBuff = hovered;
            _hoveredSince = GameTime.RealTime;
        }
        var isDue = hovered == _tooltipBuff || GameTime.RealTime - _hoveredSince >= TooltipDelay;
        var shown = isDue ? hovered : 0;
        if (shown == _tooltipBuff)
            return;
        _tooltipBuff = shown;
        UIManager.Close(UIDefine.eBuffMiniAttribPart);
        if (shown > 0) UIManager.Instance.OpenUI(UIDefine.eBuffMiniAttribPart, shown);
    }
}
