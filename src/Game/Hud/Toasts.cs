using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows the lines that tell the player something, one after another: the newest in its place above the middle,
/// the older ones move up and fade. All step aside together from what must be seen. Where a window stands in the middle, the newest alone is shown above it.</summary>
public sealed class Toasts : Behaviour
{
    private sealed record Line(string Text, SceneObject LineObject, UIWidget Background)
    {
        public double ShownAt { get; set; }

        /// <summary>Seconds in which it could be read.</summary>
        public double ReadTime { get; set; }

        /// <summary>How many lines higher than the newest it stands, while it moves up.</summary>
        public float Row { get; set; }
    }

    /// <summary>Seconds from one line to the next, also where there is room for one only, that each is seen, that it takes to come or to go, and in which
    /// it is read at least.</summary>
    private const double LineInterval = 0.5;
    private const double SingleLineInterval = 1.5;
    private const double DisplayTime = 3;
    private const double FadeTime = 0.25;
    private const double MinReadTime = 1;

    /// <summary>As many as are seen at once.</summary>
    public const int MaxLines = 4;

    private const int NormalHeight = 120;
    private const int LineHeight = 50;
    private const int CheckedWidth = 400;
    private const int OffsetAboveWindows = 151;

    /// <summary>Of the ground under the words, and how far it goes beyond them while it fades.</summary>
    private const int MinWidth = 360;
    private const int FadedEdge = 90;

    /// <summary>What else there is to read leaves less for them; without any they wait.</summary>
    public static int AvailableLines { get; set; } = MaxLines;

    private static Toasts? _current;

    /// <summary>There is room for one line above a window, and one of these or a sign has it.</summary>
    public static bool IsAboveWindow => _current is { _isCovered: true } lines && (lines._lines.Count > 0 || lines._banner.Exists());

    /// <summary>The newest first.</summary>
    private readonly List<Line> _lines = [];

    private LabelPlacement _placement = null!;
    private bool _isCovered;
    private SceneObject? _banner;

    /// <summary>Adds the lines to an interface, before everything else in it.</summary>
    public static void Create(SceneObject root)
    {
        var host = new SceneObject("Hints", root) { Layer = root.Layer };
        host.Transform.LocalPosition = new Vector3(0, NormalHeight, 0);
        host.AddComponent(new UIPanel { depth = 9000 });
        host.AddComponent<Toasts>()._placement = host.AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Hint });
    }

    /// <summary>Whoever was to read them is gone: also what still waits.</summary>
    public static void RemoveAll()
    {
        Super.goodsHintDict.Clear();
        _current?.RemoveLines();
        _current?.RemoveBanner();
    }

    /// <summary>The hero leaves his land. What he has read there is not read again in the next one, where no foe is left to step away from.</summary>
    public static void OnMapLeft()
    {
        foreach (var line in _current?._lines ?? [])
            if (line.ReadTime >= MinReadTime) line.ShownAt = double.NegativeInfinity;
    }

    /// <summary>For a sign that stands above the windows as they do: there the newest alone is seen, line or sign.</summary>
    public static void MakeRoomFor(SceneObject sign)
    {
        if (_current is not { } lines)
            return;
        lines._isCovered = lines.IsCovered();
        if (lines._isCovered) lines.RemoveLines();
        lines.RemoveBanner();
        lines._banner = sign;
    }

    protected override void OnCreated() => _current = this;

    protected override void OnUpdate()
    {
        if (_lines.Count == 0 && Super.goodsHintDict.Count == 0)
            return;
        if (AvailableLines == 0 || UIManager.Instance.HidesMessages)
        {
            // Nobody has read them to the end.
            foreach (var line in _lines) (line.Background.alpha, line.ShownAt) = (0, line.ShownAt + GameTime.RealDelta);
            return;
        }
        var now = GameTime.RealTime;
        _isCovered = IsCovered();
        var (lowest, room, pace) = _isCovered ? (OffsetAboveWindows, Math.Min(1, AvailableLines), SingleLineInterval) : (0, AvailableLines, AvailableLines == 1 ? SingleLineInterval : LineInterval);
        if ((_lines.Count == 0 || now >= _lines[0].ShownAt + pace) && Super.TryTakeHint(out var hint))
        {
            // What is said again while it stands there stays longer instead of filling the screen.
            if (FindVisibleLine(hint.Msg, room) is { } said) said.ShownAt = now - FadeTime;
            else
            {
                if (_isCovered) RemoveBanner();
                Show(hint.Msg, now);
            }
            UIEventCenter.Instance.Execute(EventType.GoodsHint, hint.Msg, hint.msgID);
        }
        var aside = _isCovered || _lines.Count == 0 ? new(0, lowest) : UpdateOffset();
        for (var i = _lines.Count - 1; i >= 0; i--)
        {
            var line = _lines[i];
            var ground = _lines[i].Background;
            var since = _lines[i].ShownAt;
            if (now >= since + DisplayTime || i >= room)
            {
                GameLoader.Instance.UnLoad(line.LineObject);
                _lines.RemoveAt(i);
                continue;
            }
            line.ReadTime += GameTime.RealDelta;
            ground.alpha = (float)Math.Min(1, Math.Min(now - since, since + DisplayTime - now) / FadeTime);
            // How they step aside is for their place to say: it lets them slide over nobody.
            line.Row += (i - line.Row) * MathF.Min(1, GameTime.RealDelta * 14);
            line.LineObject.Transform.LocalPosition = new Vector3(aside.X, aside.Y + line.Row * LineHeight, 0);
        }
    }

    protected override void OnDestroyed()
    {
        RemoveLines();
        if (_current == this) _current = null;
    }

    private void RemoveBanner()
    {
        Destroy(_banner);
        _banner = null;
    }

    private void RemoveLines()
    {
        _lines.ForEach(static line => GameLoader.Instance.UnLoad(line.LineObject));
        _lines.Clear();
    }

    /// <summary>Whether something that takes clicks stands where the lines belong.</summary>
    private bool IsCovered()
    {
        for (var x = -CheckedWidth / 2; x <= CheckedWidth / 2 && Global.UICamera is { } camera; x += CheckedWidth / 2)
            if (UIPointer.ObjectAt(camera.WorldToScreen(Transform.TransformPoint(new Vector3(x, 0, 0))).AsVector2()) != null)
                return true;
        return false;
    }

    /// <summary>Their ground fades beside the words.</summary>
    private Vector2 UpdateOffset()
    {
        var width = 0;
        var half = _lines[0].Background.height / 2f;
        foreach (var line in _lines) width = Math.Max(width, line.Background.width - FadedEdge);
        return _placement.UpdateOffset(new(0, NormalHeight - half), new(width, 2 * half + (_lines.Count - 1) * LineHeight));
    }

    /// <summary>The line that is read there already. A frame in which nothing is said makes nothing for it.</summary>
    private Line? FindVisibleLine(string text, int room) => _lines.Take(room).FirstOrDefault(line => line.Text == text);

    private void Show(string text, double now)
    {
        if (GameLoader.Instance.LoadUIFullPathSync("Prefabs/UI/Common/HintLine") is not SceneObject line)
            return;
        line.Transform.SetParent(Transform, keepWorld: false);
        var words = line.GetComponentInChildren<UILabel>()!;
        var ground = line.GetComponent<UIWidget>()!;
        words.text = text;
        // Names behind it make room: no more of them than it needs.
        ground.Resize(Math.Max(MinWidth, (int)words.printedSize.X + 2 * FadedEdge), ground.height);
        _lines.Insert(0, new Line(text, line, ground) { ShownAt = now });
    }
}
