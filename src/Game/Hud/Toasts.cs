using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows the lines that tell the player something, one after another: the newest in its place above the middle,
/// the older ones move up and fade. All step aside together from what must be seen. Where a window stands in the middle, the newest alone is shown above it.</summary>
public sealed class Toasts : Behaviour
{
    private sealed record Line(string Text, SceneObject Thing, UIWidget Ground)
    {
        public double Since { get; set; }

        /// <summary>Seconds in which it could be read.</summary>
        public double Seen { get; set; }

        /// <summary>How many lines higher than the newest it stands, while it moves up.</summary>
        public float Row { get; set; }
    }

    /// <summary>Seconds from one line to the next, also where there is room for one only, that each is seen, that it takes to come or to go, and in which
    /// it is read at least.</summary>
    private const double Pace = 0.5, AlonePace = 1.5, Stay = 3, Fade = 0.25, Glance = 1;

    /// <summary>As many as are seen at once.</summary>
    public const int Most = 4;

    private const int Middle = 120, Height = 50, Width = 400, AboveWindows = 151;

    /// <summary>Of the ground under the words, and how far it goes beyond them while it fades.</summary>
    private const int Narrowest = 360, Rim = 90;

    /// <summary>What else there is to read leaves less for them; without any they wait.</summary>
    public static int Room { get; set; } = Most;

    private static Toasts? _current;

    /// <summary>There is room for one line above a window, and one of these or a sign has it.</summary>
    public static bool IsAboveWindow => _current is { _isCovered: true } lines && (lines._lines.Count > 0 || lines._sign.Exists());

    /// <summary>The newest first.</summary>
    private readonly List<Line> _lines = [];

    private LabelPlacement _place = null!;
    private bool _isCovered;
    private SceneObject? _sign;

    /// <summary>Adds the lines to an interface, before everything else in it.</summary>
    public static void Create(SceneObject root)
    {
        var host = new SceneObject("Hints", root) { Layer = root.Layer };
        host.Transform.LocalPosition = new Vector3(0, Middle, 0);
        host.AddComponent(new UIPanel { depth = 9000 });
        host.AddComponent<Toasts>()._place = host.AddComponent(new LabelPlacement { Rank = LabelPlacement.LabelPriority.Hint });
    }

    /// <summary>Whoever was to read them is gone: also what still waits.</summary>
    public static void Forget()
    {
        Super.goodsHintDict.Clear();
        _current?.Clear();
        _current?.RemoveSign();
    }

    /// <summary>The hero leaves his land. What he has read there is not read again in the next one, where no foe is left to step away from.</summary>
    public static void LeaveLand()
    {
        foreach (var line in _current?._lines ?? [])
            if (line.Seen >= Glance) line.Since = double.NegativeInfinity;
    }

    /// <summary>For a sign that stands above the windows as they do: there the newest alone is seen, line or sign.</summary>
    public static void GiveWayTo(SceneObject sign)
    {
        if (_current is not { } lines)
            return;
        lines._isCovered = lines.IsCovered();
        if (lines._isCovered) lines.Clear();
        lines.RemoveSign();
        lines._sign = sign;
    }

    protected override void OnCreated() => _current = this;

    protected override void OnUpdate()
    {
        if (_lines.Count == 0 && Super.goodsHintDict.Count == 0)
            return;
        if (Room == 0 || UIManager.Instance.HidesMessages)
        {
            // Nobody has read them to the end.
            foreach (var line in _lines) (line.Ground.alpha, line.Since) = (0, line.Since + GameTime.RealDelta);
            return;
        }
        var now = GameTime.RealTime;
        _isCovered = IsCovered();
        var (lowest, room, pace) = _isCovered ? (AboveWindows, Math.Min(1, Room), AlonePace) : (0, Room, Room == 1 ? AlonePace : Pace);
        if ((_lines.Count == 0 || now >= _lines[0].Since + pace) && Super.TakeHint(out var hint))
        {
            // What is said again while it stands there stays longer instead of filling the screen.
            if (Saying(hint.Msg, room) is { } said) said.Since = now - Fade;
            else
            {
                if (_isCovered) RemoveSign();
                Show(hint.Msg, now);
            }
            UIEventCenter.Instance.Execute(EventType.GoodsHint, hint.Msg, hint.msgID);
        }
        var aside = _isCovered || _lines.Count == 0 ? new(0, lowest) : Aside();
        for (var i = _lines.Count - 1; i >= 0; i--)
        {
            var line = _lines[i];
            var ground = _lines[i].Ground;
            var since = _lines[i].Since;
            if (now >= since + Stay || i >= room)
            {
                GameLoader.Instance.UnLoad(line.Thing);
                _lines.RemoveAt(i);
                continue;
            }
            line.Seen += GameTime.RealDelta;
            ground.alpha = (float)Math.Min(1, Math.Min(now - since, since + Stay - now) / Fade);
            // How they step aside is for their place to say: it lets them slide over nobody.
            line.Row += (i - line.Row) * MathF.Min(1, GameTime.RealDelta * 14);
            line.Thing.Transform.LocalPosition = new Vector3(aside.X, aside.Y + line.Row * Height, 0);
        }
    }

    protected override void OnDestroyed()
    {
        Clear();
        if (_current == this) _current = null;
    }

    private void RemoveSign()
    {
        Destroy(_sign);
        _sign = null;
    }

    private void Clear()
    {
        _lines.ForEach(static line => GameLoader.Instance.UnLoad(line.Thing));
        _lines.Clear();
    }

    /// <summary>Whether something that takes clicks stands where the lines belong.</summary>
    private bool IsCovered()
    {
        for (var x = -Width / 2; x <= Width / 2 && Global.UICamera is { } camera; x += Width / 2)
            if (UIPointer.ObjectAt(camera.WorldToScreen(Transform.TransformPoint(new Vector3(x, 0, 0))).AsVector2()) != null)
                return true;
        return false;
    }

    /// <summary>Their ground fades beside the words.</summary>
    private Vector2 Aside()
    {
        var width = 0;
        var half = _lines[0].Ground.height / 2f;
        foreach (var line in _lines) width = Math.Max(width, line.Ground.width - Rim);
        return _place.Aside(new(0, Middle - half), new(width, 2 * half + (_lines.Count - 1) * Height));
    }

    /// <summary>The line that is read there already. A frame in which nothing is said makes nothing for it.</summary>
    private Line? Saying(string text, int room) => _lines.Take(room).FirstOrDefault(line => line.Text == text);

    private void Show(string text, double now)
    {
        if (GameLoader.Instance.LoadUIFullPathSync("Prefabs/UI/Common/HintLine") is not SceneObject line)
            return;
        line.Transform.SetParent(Transform, keepWorld: false);
        var words = line.GetComponentInChildren<UILabel>()!;
        var ground = line.GetComponent<UIWidget>()!;
        words.text = text;
        // Names behind it make room: no more of them than it needs.
        ground.Resize(Math.Max(Narrowest, (int)words.printedSize.X + 2 * Rim), ground.height);
        _lines.Insert(0, new Line(text, line, ground) { Since = now });
    }
}
