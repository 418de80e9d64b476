using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows floating lines for gained money and experience, one after another.</summary>
public sealed class GainInfoManager : Behaviour
{
    /// <summary>A line that waits to be shown.</summary>
    public sealed record GainInfoData(double startTime, double endTime, string text, Color colorTop, Color colorBottom,
        Vector3 startPosition);

    /// <summary>A visible line.</summary>
    public sealed class GainInfoDisplay
    {
        public UILabel label = null!;
        public double startTime, endTime;
        public float yOffset;
        public Vector3 startPosition;
    }

    private const int MaxWaiting = 10;
    private const int MaxShown = 6;

    /// <summary>In units: the area for money lines, starting at its lower left corner.</summary>
    private static readonly Vector2 MoneyArea = new(160, 56);

    /// <summary>In units: how far a new line pushes older ones up.</summary>
    private const float LineHeight = 24;
    /// <summary>In seconds. Older lines start to move this long before the new line appears.</summary>
    private const float PushTime = 0.2f;

    /// <summary>Start positions of money and experience lines, relative to the centre of the interface.</summary>
    public Vector3 InitPosition1 = new(210, -150, 0), InitPosition2 = new(200, -344, 0);

    /// <summary>Seconds that a line is visible, and seconds between two lines.</summary>
    public float AniDuration = 1.5f, CreatDuration = 0.4f;

    public Curve offsetCurve = new(new CurveKey(0, 0), new CurveKey(3, 40));
    public Curve alphaCurve = new(new CurveKey(1, 1), new CurveKey(3, 0));

    private readonly List<GainInfoData> _waiting = [];
    private readonly List<GainInfoDisplay> _shown = [];
    private readonly Stack<GainInfoDisplay> _free = [];

    /// <summary>Clock of the lines, in seconds. It stops while a cutscene, question or loading screen covers them, so that the player can
    /// read them afterwards.</summary>
    private double _time;

    private LabelPlacement _placement = null!;
    private static GainInfoManager? _instance;

    /// <summary>Created on first use. Null while there is no interface.</summary>
    public static GainInfoManager? Instance
    {
        get
        {
            if (!_instance.Exists())
                HUDRootPanelMgr.Instance?.LoadDamageInfoManager();
            return _instance.OrNull();
        }
    }

    /// <summary>Whether a money line is visible or waiting. Other texts then avoid its area.</summary>
    private bool HasMoneyLine
    {
        get
        {
            foreach (var line in _shown)
                if (line.startPosition == InitPosition1) return true;
            foreach (var next in _waiting)
                if (next.startPosition == InitPosition1) return true;
            return false;
        }
    }

    /// <summary>Queues a line. If the queue is full, the line is dropped.</summary>
    public void ShowText(string text, Color colorTop, Color colorBottom, Vector3 initPosition)
    {
        if (_waiting.Count >= MaxWaiting)
            return;
        var start = (_waiting.Count > 0 ? _waiting[^1].startTime : _time) + CreatDuration;
        _waiting.Add(new GainInfoData(start, start + AniDuration, text, colorTop, colorBottom, initPosition));
    }

    protected override void OnCreated() =>
        (_instance, _placement) = (this, Host.AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Headline }));

    protected override void OnUpdate()
    {
        if (UIManager.Instance.HasOpenQuestion || UIManager.Instance.HidesMessages)
            return;
        _time += GameTime.Delta;
        if (HasMoneyLine) _placement.Reserve(new Vector2(InitPosition1.X, InitPosition1.Y) + MoneyArea / 2, MoneyArea);
        while (_waiting is [var next, ..] && next.startTime < _time)
        {
            _waiting.RemoveAt(0);
            var line = Take();
            (line.startTime, line.endTime, line.startPosition) = (next.startTime, next.endTime, next.startPosition);
            (line.label.text, line.label.gradientTop, line.label.gradientBottom) = (next.text, next.colorTop, next.colorBottom);
            _shown.Add(line);
        }
        for (var i = _shown.Count - 1; i >= 0; i--)
        {
            var line = _shown[i];
            var visibleTime = (float)(_time - line.startTime);
            var isOver = line.endTime < _time;
            line.yOffset = offsetCurve.Evaluate(visibleTime) + ComputePush(i);
            line.label.Host.SetActive(!isOver);
            line.label.alpha = alphaCurve.Evaluate(visibleTime);
            line.label.Transform.LocalPosition = line.startPosition + new Vector3(0, line.yOffset, 0);
            if (!isOver)
                continue;
            _free.Push(line);
            _shown.RemoveAt(i);
        }
    }

    private float ComputePush(int index)
    {
        var push = 0f;
        var start = _shown[index].startPosition;
        for (var i = index + 1; i < _shown.Count; i++)
            if (_shown[i].startPosition == start) push += LineHeight;
        foreach (var next in _waiting)
            if (next.startPosition == start) push += LineHeight * Math.Clamp((float)(_time - next.startTime) / PushTime + 1, 0, 1);
        return push;
    }

    private GainInfoDisplay Take()
    {
        if (_free.TryPop(out var pooled))
            return pooled;
        if (_shown.Count == MaxShown)
        {
            var oldest = _shown[0];
            _shown.RemoveAt(0);
            return oldest;
        }
        var label = UITools.AddChild<UILabel>(Host, "Gain");
        label.pivot = UIPivot.Left;
        label.fontSize = 20;
        label.overflowMethod = UIOverflow.ResizeFreely;
        label.applyGradient = true;
        (label.fontStyle, label.effectStyle, label.effectColor, label.effectDistance) = (UIFontStyle.Bold, UITextEffect.Outline,
            UITools.ParseColor("0B0805"), new Vector2(2));
        return new GainInfoDisplay { label = label };
    }
}
