using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows short messages to the player, one after another. The newest appears above the centre of the screen, and older ones move
/// up and fade. All move aside together if they would cover something important. If a window covers this place, only the newest message is
/// shown, above the window.</summary>
public sealed class Toasts : Behaviour
{
    private sealed record Line(string Text, SceneObject LineObject, UIWidget Background)
    {
        public double ShownAt { get; set; }

        /// <summary>Seconds in which the player could read the line.</summary>
        public double ReadTime { get; set; }

        /// <summary>Position of the line, counted upwards from the newest. Fractional while it moves up.</summary>
        public float Row { get; set; }
    }

    /// <summary>Seconds from one message to the next.</summary>
    private const double LineInterval = 0.5;
    /// <summary>Seconds from one message to the next when there is room for only one.</summary>
    private const double SingleLineInterval = 1.5;
    /// <summary>In seconds.</summary>
    private const double DisplayTime = 3;
    /// <summary>In seconds, for fading in and for fading out.</summary>
    private const double FadeTime = 0.25;
    /// <summary>Seconds after which a message counts as read.</summary>
    private const double MinReadTime = 1;

    /// <summary>Maximum number of visible messages.</summary>
    public const int MaxLines = 4;

    private const int NormalHeight = 120;
    private const int LineHeight = 50;
    private const int CheckedWidth = 400;
    private const int OffsetAboveWindows = 151;

    /// <summary>In units: the minimum width of the background, and how far its faded edges extend beyond the text.</summary>
    private const int MinWidth = 360;
    private const int FadedEdge = 90;

    /// <summary>Number of messages that may be visible now. Callers reduce it to show other texts. At 0 all messages wait.</summary>
    public static int AvailableLines { get; set; } = MaxLines;

    private static Toasts? _current;

    /// <summary>Whether a message or banner is shown above a window, where there is room for only one.</summary>
    public static bool IsAboveWindow => _current is { _isCovered: true } lines && (lines._lines.Count > 0 || lines._banner.Exists());

    /// <summary>The newest first.</summary>
    private readonly List<Line> _lines = [];

    private LabelPlacement _placement = null!;
    private bool _isCovered;
    private SceneObject? _banner;

    /// <summary>Adds the messages to an interface, in front of everything else.</summary>
    public static void Create(SceneObject root)
    {
        var host = new SceneObject("Hints", root) { Layer = root.Layer };
        host.Transform.LocalPosition = new Vector3(0, NormalHeight, 0);
        host.AddComponent(new UIPanel { depth = 9000 });
        host.AddComponent<Toasts>()._placement = host.AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Hint });
    }

    /// <summary>Removes all messages, including those that are still waiting.</summary>
    public static void RemoveAll()
    {
        Super.goodsHintDict.Clear();
        _current?.RemoveLines();
        _current?.RemoveBanner();
    }

    /// <summary>Called when the player leaves the map. Ends messages that he has had time to read, because they refer to the old
    /// map.</summary>
    public static void OnMapLeft()
    {
        foreach (var line in _current?._lines ?? [])
            if (line.ReadTime >= MinReadTime) line.ShownAt = double.NegativeInfinity;
    }

    /// <summary>Makes room for a banner at the same place. Above a window only the latest message or banner is visible.</summary>
    public static void MakeRoomFor(SceneObject banner)
    {
        if (_current is not { } lines)
            return;
        lines._isCovered = lines.IsCovered();
        if (lines._isCovered) lines.RemoveLines();
        lines.RemoveBanner();
        lines._banner = banner;
    }

    protected override void OnCreated() => _current = this;

    protected override void OnUpdate()
    {
        if (_lines.Count == 0 && Super.goodsHintDict.Count == 0)
            return;
        if (AvailableLines == 0 || UIManager.Instance.HidesMessages)
        {
            // The player cannot read the messages now, so extend their time.
            foreach (var line in _lines) (line.Background.alpha, line.ShownAt) = (0, line.ShownAt + GameTime.RealDelta);
            return;
        }
        var now = GameTime.RealTime;
        _isCovered = IsCovered();
        var (lowest, room, interval) = _isCovered
            ? (OffsetAboveWindows, Math.Min(1, AvailableLines), SingleLineInterval)
            : (0, AvailableLines, AvailableLines == 1 ? SingleLineInterval : LineInterval);
        if (_lines.Count == 0 || now >= _lines[0].ShownAt + interval) ShowNextMessage(room, now);
        var offset = _isCovered || _lines.Count == 0 ? new(0, lowest) : UpdateOffset();
        UpdateLines(offset, room, now);
    }

    private void ShowNextMessage(int room, double now)
    {
        if (!Super.TryTakeHint(out var hint))
            return;
        // Extend a message that is repeated while it is still visible, instead of showing it twice.
        if (FindVisibleLine(hint.Msg, room) is { } repeated) repeated.ShownAt = now - FadeTime;
        else
        {
            if (_isCovered) RemoveBanner();
            Show(hint.Msg, now);
        }
        UIEventCenter.Instance.Execute(EventType.GoodsHint, hint.Msg, hint.msgID);
    }

    /// <summary>Moves and fades the lines, and removes those whose time is over or which have no room.</summary>
    private void UpdateLines(Vector2 offset, int room, double now)
    {
        for (var i = _lines.Count - 1; i >= 0; i--)
        {
            var line = _lines[i];
            var endTime = line.ShownAt + DisplayTime;
            if (now >= endTime || i >= room)
            {
                GameLoader.Instance.UnLoad(line.LineObject);
                _lines.RemoveAt(i);
                continue;
            }
            line.ReadTime += GameTime.RealDelta;
            line.Background.alpha = (float)Math.Min(1, Math.Min(now - line.ShownAt, endTime - now) / FadeTime);
            // The placement already smooths the offset, so only the row is animated here.
            line.Row += (i - line.Row) * MathF.Min(1, GameTime.RealDelta * 14);
            line.LineObject.Transform.LocalPosition = new Vector3(offset.X, offset.Y + line.Row * LineHeight, 0);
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

    /// <summary>Whether a clickable element covers the normal place of the messages.</summary>
    private bool IsCovered()
    {
        for (var x = -CheckedWidth / 2; x <= CheckedWidth / 2 && Global.UICamera is { } camera; x += CheckedWidth / 2)
            if (UIPointer.ObjectAt(camera.WorldToScreen(Transform.TransformPoint(new Vector3(x, 0, 0))).AsVector2()) != null)
                return true;
        return false;
    }

    /// <summary>Returns how far the messages have to move aside. Their faded edges may overlap other things.</summary>
    private Vector2 UpdateOffset()
    {
        var width = 0;
        var half = _lines[0].Background.height / 2f;
        foreach (var line in _lines) width = Math.Max(width, line.Background.width - FadedEdge);
        return _placement.UpdateOffset(new(0, NormalHeight - half), new(width, 2 * half + (_lines.Count - 1) * LineHeight));
    }

    /// <summary>Returns the visible line with this text, or null.</summary>
    private Line? FindVisibleLine(string text, int room) => _lines.Take(room).FirstOrDefault(line => line.Text == text);

    private void Show(string text, double now)
    {
        if (GameLoader.Instance.LoadUIFullPathSync("Prefabs/UI/Common/HintLine") is not SceneObject line)
            return;
        line.Transform.SetParent(Transform, keepWorld: false);
        var label = line.GetComponentInChildren<UILabel>()!;
        var background = line.GetComponent<UIWidget>()!;
        label.text = text;
        // Nameplates avoid the background, so keep it as narrow as possible.
        background.Resize(Math.Max(MinWidth, (int)label.printedSize.X + 2 * FadedEdge), background.height);
        _lines.Insert(0, new Line(text, line, background) { ShownAt = now });
    }
}
