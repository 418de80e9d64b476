using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lines that float up, one after another, when something was gained.</summary>
public sealed class GainInfoManager : Behaviour
{
    private sealed record Line(double Start, string Text, Color Top, Color Bottom, Vector3 Place);

    private const int MostWaiting = 10, MostShown = 6;

    /// <summary>How far a new line moves the older ones up, and the seconds that this takes.</summary>
    private const float LineHeight = 24, PushTime = 0.2f;

    /// <summary>Where lines of money and of experience begin, from the middle of the interface.</summary>
    public Vector3 InitPosition1 = new(210, -150, 0), InitPosition2 = new(200, -344, 0);

    /// <summary>Seconds that a line is seen, and from one to the next.</summary>
    public float AniDuration = 1.5f, CreatDuration = 0.4f;

    public Curve offsetCurve = new(new CurveKey(0, 0), new CurveKey(3, 40));
    public Curve alphaCurve = new(new CurveKey(1, 1), new CurveKey(3, 0));

    private readonly List<Line> _waiting = [];
    private readonly List<(Line Line, UILabel Label)> _shown = [];
    private readonly Stack<UILabel> _free = [];

    private static GainInfoManager? _instance;

    /// <summary>Comes with the first number; null while there is no interface.</summary>
    public static GainInfoManager? Instance
    {
        get
        {
            if (!_instance.Exists())
                HUDRootPanelMgr.Instance?.LoadDamageInfoManager();
            return _instance.OrNull();
        }
    }

    /// <summary>With ten lines waiting another one is dropped.</summary>
    public void ShowText(string text, Color colorTop, Color colorBottom, Vector3 initPosition)
    {
        if (_waiting.Count >= MostWaiting)
            return;
        var after = _waiting.Count > 0 ? _waiting[^1].Start : GameTime.Time;
        _waiting.Add(new Line(after + CreatDuration, text, colorTop, colorBottom, initPosition));
    }

    protected override void OnCreated() => _instance = this;

    protected override void OnUpdate()
    {
        while (_waiting is [var next, ..] && next.Start < GameTime.Time)
        {
            _waiting.RemoveAt(0);
            var label = Take();
            (label.text, label.gradientTop, label.gradientBottom) = (next.Text, next.Top, next.Bottom);
            _shown.Add((next, label));
        }
        for (var i = _shown.Count - 1; i >= 0; i--)
        {
            var (line, label) = _shown[i];
            var seen = (float)(GameTime.Time - line.Start);
            label.Host.SetActive(seen <= AniDuration);
            label.alpha = alphaCurve.Evaluate(seen);
            label.Transform.LocalPosition = line.Place + new Vector3(0, offsetCurve.Evaluate(seen) + PushOf(i), 0);
            if (seen <= AniDuration)
                continue;
            _free.Push(label);
            _shown.RemoveAt(i);
        }
    }

    private float PushOf(int index)
    {
        var push = 0f;
        for (var i = index + 1; i < _shown.Count; i++)
            if (_shown[i].Line.Place == _shown[index].Line.Place) push += LineHeight * Math.Clamp((float)(GameTime.Time - _shown[i].Line.Start) / PushTime, 0, 1);
        return push;
    }

    private UILabel Take()
    {
        if (_free.TryPop(out var free))
            return free;
        if (_shown.Count == MostShown)
        {
            var oldest = _shown[0].Label;
            _shown.RemoveAt(0);
            return oldest;
        }
        var label = UITools.AddChild<UILabel>(Host, "Gain");
        (label.pivot, label.fontSize, label.overflowMethod, label.applyGradient) = (UIPivot.Left, 20, UIOverflow.ResizeFreely, true);
        (label.effectStyle, label.effectColor) = (UITextEffect.Shadow, new Color(0, 0, 0, 0.53f));
        return label;
    }
}
