using System.Diagnostics;
using System.Numerics;

namespace Dawnmere.Scripts.Chat;

/// <summary>Shows the lines of some channels below one another. The oldest makes room for the newest, so that a flood of them costs no more than a few.</summary>
public sealed class ChatView : Behaviour
{
    private const int InFrame = 2; // lines laid out in one frame
    private const double Budget = 4; // ms of a frame, after which the rest waits for the next one

    /// <summary>What all views together have worked in a frame. One hostile line can take as long as fifty others.</summary>
    private static (int Frame, double Time) _work;

    /// <summary>The lines are made like it.</summary>
    public RichTextHost First = null!;
    public UIScrollView Scroll = null!;
    public int MostLines = 60, FontSize = 14, Spacing = 3;

    private readonly Queue<RichTextHost> _lines = [];
    private ChatTypeIndexes[] _channels = [];
    private int _read, _bottom;
    private bool _isStale;

    /// <summary>New lines push the old ones up; else the player reads in peace.</summary>
    [NotBound] public bool Follows = true;

    /// <summary>How high one row of text is.</summary>
    internal int RowHeight { get; private set; }

    private static bool HasTime
    {
        get
        {
            if (_work.Frame != GameTime.Frame) _work = (GameTime.Frame, 0);
            return _work.Time < Budget;
        }
    }

    /// <param name="channels">All without any.</param>
    internal void Show(ChatTypeIndexes[] channels)
    {
        foreach (var line in _lines) line.Host.SetActive(false);
        (_channels, _read, _bottom, _isStale) = (channels, 0, 0, true);
    }

    /// <summary>Down to the newest line.</summary>
    internal void GoDown() => _isStale = true;

    protected override void OnCreated()
    {
        Write(First, "x");
        RowHeight = First.Height;
        First.Host.SetActive(false);
    }

    protected override void OnUpdate()
    {
        for (var shown = 0; shown < InFrame && HasTime && ChatLog.Next(ref _read) is { } line;)
        {
            if (_channels.Length > 0 && !_channels.Contains(line.Channel))
                continue;
            var start = Stopwatch.GetTimestamp();
            Append(line);
            _work.Time += Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            shown++;
            _isStale |= Follows;
        }
        if (!_isStale)
            return;
        _isStale = false;
        Scroll.contentPivot = UIPivot.BottomLeft;
        Scroll.ResetPosition();
    }

    private void Append(ChatLine line)
    {
        var isFree = _lines.TryPeek(out var oldest) && !oldest.Host.ActiveSelf || _lines.Count >= MostLines;
        var text = isFree ? _lines.Dequeue() : UITools.AddChild(Host, First.Host).GetComponent<RichTextHost>()!;
        _lines.Enqueue(text);
        text.Host.SetActive(true);
        Write(text, line.Markup);
        text.GetComponent<ChatBoxHTMLLink>()!.ShowGoods = line.Goods;
        text.Transform.LocalPosition = First.Transform.LocalPosition - new Vector3(0, _bottom, 0);
        _bottom += text.Height;
    }

    private void Write(RichTextHost text, string markup)
    {
        text.html = $"<font size={FontSize} color=#F6ECD4 spacing-y={Spacing}>{markup}</font>";
        text.RefreshImmediately();
    }
}
