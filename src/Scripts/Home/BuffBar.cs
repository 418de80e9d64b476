using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>What works on the hero for a while, below his plate. The pointer asks what it is.</summary>
public sealed class BuffBar : Behaviour
{
    private const int MaxIcons = 7, IconSpacing = 32, SecondsPerMinute = 60, SecondsPerHour = 3600;
    private const double TooltipDelay = 0.3;

    public BuffIcon FirstIcon = null!;

    private readonly List<BuffIcon> _icons = [];
    private double _nextUpdate, _hoveredSince;
    private int _hoveredBuff, _tooltipBuff;

    /// <summary>In the shortest words: 24s, 4m, 1h 05m.</summary>
    public static string FormatTime(long seconds) => seconds < SecondsPerMinute ? $"{seconds}s" : seconds < SecondsPerHour ? $"{seconds / SecondsPerMinute}m" : $"{seconds / SecondsPerHour}h {seconds % SecondsPerHour / SecondsPerMinute:00}m";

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
        foreach (var state in Global.Data.roleData?.BufferDataList ?? [])
            if (count < MaxIcons && ConfigBuffer.Instance.GetBufferVODataById(state.BufferID) is { IsShow: 1 } row && !Global.IsBufferDataOver(state, now))
                _icons[count++].Show(state.BufferID, row.Icon, row.Duration < 0 ? null : Math.Max(0, state.BufferSecs - (now - state.StartTime) / 1000));
        for (; count < MaxIcons; count++) _icons[count].Host.SetActive(false);
        var icon = UIPointer.hoveredObject?.GetComponentInParent<BuffIcon>();
        UpdateTooltip(icon?.BuffID ?? 0);
        // What stands below the icon runs on as it does.
        if (_tooltipBuff > 0 && icon?.SecondsLeft is { } left && UIManager.Instance.TryGetUI(out GBuffTips? tip)) tip.ShowTime(left);
    }

    /// <summary>The hero has fallen, or a film begins: nothing is left to explain.</summary>
    protected override void OnDisabled() => UpdateTooltip(0);

    private void UpdateTooltip(int hovered)
    {
        if (hovered != _hoveredBuff) (_hoveredBuff, _hoveredSince) = (hovered, GameTime.RealTime);
        var wanted = GameTime.RealTime - _hoveredSince >= TooltipDelay ? hovered : _tooltipBuff == hovered ? _tooltipBuff : 0;
        if (wanted == _tooltipBuff)
            return;
        _tooltipBuff = wanted;
        UIManager.Close(UIDefine.eBuffMiniAttribPart);
        if (wanted > 0) UIManager.Instance.OpenUI(UIDefine.eBuffMiniAttribPart, wanted);
    }
}
