using System.Numerics;

namespace Dawnmere.Scripts.Home;

/// <summary>What works on the hero for a while, below his plate. The pointer asks what it is.</summary>
public sealed class BuffBar : Behaviour
{
    private const int Most = 7, Step = 32, Minute = 60, Hour = 3600;
    private const double Patience = 0.3;

    public BuffIcon First = null!;

    private readonly List<BuffIcon> _icons = [];
    private double _nextLook, _hoveredSince;
    private int _hovered, _told;

    /// <summary>In the shortest words: 24s, 4m, 1h 05m.</summary>
    public static string InShort(long seconds) => seconds < Minute ? $"{seconds}s" : seconds < Hour ? $"{seconds / Minute}m" : $"{seconds / Hour}h {seconds % Hour / Minute:00}m";

    protected override void OnStarted()
    {
        for (var i = 0; i < Most; i++)
        {
            var icon = i == 0 ? First : UITools.AddChild(Host, First.Host).GetComponent<BuffIcon>()!;
            icon.Transform.LocalPosition = First.Transform.LocalPosition + new Vector3(i * Step, 0, 0);
            icon.Host.SetActive(false);
            _icons.Add(icon);
        }
    }

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextLook))
            return;
        var count = 0;
        var now = Global.GetCorrectLocalTime();
        foreach (var state in Global.Data.roleData?.BufferDataList ?? [])
            if (count < Most && ConfigBuffer.Instance.GetBufferVODataById(state.BufferID) is { IsShow: 1 } row && !Global.IsBufferDataOver(state, now))
                _icons[count++].Show(state.BufferID, row.Icon, row.Duration < 0 ? null : Math.Max(0, state.BufferSecs - (now - state.StartTime) / 1000));
        for (; count < Most; count++) _icons[count].Host.SetActive(false);
        var icon = UIPointer.hoveredObject?.GetComponentInParent<BuffIcon>();
        Tell(icon?.State ?? 0);
        // What stands below the icon runs on as it does.
        if (_told > 0 && icon?.Seconds is { } left && UIManager.Instance.TryGetUI(out GBuffTips? tip)) tip.ShowTime(left);
    }

    /// <summary>The hero has fallen, or a film begins: nothing is left to explain.</summary>
    protected override void OnDisabled() => Tell(0);

    private void Tell(int hovered)
    {
        if (hovered != _hovered) (_hovered, _hoveredSince) = (hovered, GameTime.RealTime);
        var wanted = GameTime.RealTime - _hoveredSince >= Patience ? hovered : _told == hovered ? _told : 0;
        if (wanted == _told)
            return;
        _told = wanted;
        UIManager.Close(UIDefine.eBuffMiniAttribPart);
        if (wanted > 0) UIManager.Instance.OpenUI(UIDefine.eBuffMiniAttribPart, wanted);
    }
}
