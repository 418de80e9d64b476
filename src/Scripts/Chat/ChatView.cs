using System.Diagnostics;
using System.Numerics;

namespace Dawnmere.Scripts.Chat;

/// <summary>Shows the lines of some channels, and whatever is said in private, below one another. The oldest makes room for the newest, and those out of
/// sight are switched off, so that a flood of them costs no more than a few.</summary>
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

    /// <summary>So high is one line of a player at most, that others have room; 0 for any height.</summary>
    public int MostRows;

    private readonly Queue<(RichTextHost Text, ChatLine Line)> _lines = [];
    private readonly Stack<RichTextHost> _spare = [];

    /// <summary>As large as all lines together: so the view knows how far it can be moved.</summary>
    private readonly UIWidget _all = new() { pivot = UIPivot.TopLeft };

    private ChatTypeIndexes[] _channels = [];
    private int _read, _bottom;
    private bool _isStale;

    /// <summary>It shows other lines than before, and has not come to the newest yet.</summary>
    private bool _isNew;

    /// <summary>It stays where the player reads, also at the end.</summary>
    [NotSerialized] public bool IsLocked;

    /// <summary>New lines push the old ones up. Whoever has scrolled back reads on in peace, until he comes down again.</summary>
    private bool Follows { get; set; } = true;

    /// <summary>How high one row of text is.</summary>
    internal int RowHeight { get; private set; }

    internal bool IsEmpty => _lines.Count == 0;

    /// <summary>Whether the newest line is in sight.</summary>
    internal bool IsAtEnd => First.Transform.LocalPosition.Y - _bottom >= Seen.Bottom - RowHeight / 2;

    /// <summary>The edges of the view, among the lines.</summary>
    private (float Top, float Bottom) Seen
    {
        get
        {
            var region = Scroll.panel!.finalClipRegion;
            var place = Transform.LocalPosition.Y;
            return (region.Y + region.W / 2 - place, region.Y - region.W / 2 - place);
        }
    }

    private static bool HasTime
    {
        get
        {
            if (_work.Frame != GameTime.Frame) _work = (GameTime.Frame, 0);
            return _work.Time < Budget;
        }
    }

    private bool GoesDown => Follows || _isNew;

    /// <summary>Whoever reads the oldest line in peace keeps it: the newest wait in the log until he has done.</summary>
    private bool HasRoom => GoesDown || _lines.Count < MostLines || !_lines.Peek().Text.Host.ActiveSelf;

    /// <param name="channels">All without any.</param>
    internal void Show(ChatTypeIndexes[] channels)
    {
        while (_lines.TryDequeue(out var line)) Spare(line.Text);
        _channels = channels;
        _read = 0;
        _bottom = 0;
        _isStale = true;
        _isNew = true;
        Measure();
    }

    /// <summary>Down to the newest line.</summary>
    internal void GoDown() => _isStale = true;

    /// <summary>Whoever says something there sees his words come. To be called before the line is sent, which empties it.</summary>
    internal void FollowWordsIn(TextBox line) => line.TextBoxChanged += (_, _) =>
    {
        if (!IsLocked && line.Text.Length > 0) GoDown();
    };

    protected override void OnCreated()
    {
        Global.LanguageChanged += ShowAgain;
        ChatLog.Changed += Change;
        Write(First, "x");
        RowHeight = First.Height;
        First.Host.SetActive(false);
        new SceneObject("All", Host).AddComponent(_all);
        Measure();
    }

    protected override void OnDestroyed()
    {
        Global.LanguageChanged -= ShowAgain;
        ChatLog.Changed -= Change;
    }

    protected override void OnUpdate()
    {
        Follows = !IsLocked && IsAtEnd;
        var shown = 0;
        while (shown < InFrame && HasTime && HasRoom && ChatLog.Next(ref _read) is { } line)
        {
            if (_channels.Length > 0 && line.Channel != ChatTypeIndexes.Private && !_channels.Contains(line.Channel))
                continue;
            var start = Stopwatch.GetTimestamp();
            Append(line);
            _work.Time += Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            shown++;
            _isStale |= GoesDown;
        }
        _isNew &= _read < ChatLog.Count;
        if (_isStale)
        {
            _isStale = false;
            Scroll.contentPivot = UIPivot.BottomLeft;
            Scroll.ResetPosition();
        }
        // Whoever reads on in peace sees on the bar that there is more below.
        else if (shown > 0)
            Scroll.UpdateScrollbars();
        ShowSeen();
    }

    private void ShowAgain() => Show(_channels);

    /// <summary>Switches off what lies beyond the edges of the view.</summary>
    private void ShowSeen()
    {
        var (top, bottom) = Seen;
        foreach (var (line, _) in _lines)
        {
            var y = line.Transform.LocalPosition.Y;
            line.Host.SetActive(y >= bottom && y - line.Height <= top);
        }
    }

    private void Measure()
    {
        var top = _lines.TryPeek(out var oldest) ? oldest.Text.Transform.LocalPosition : First.Transform.LocalPosition;
        _all.Transform.LocalPosition = top;
        _all.Resize(First.maxLineWidth, Math.Max(1, _bottom - (int)(First.Transform.LocalPosition.Y - top.Y)));
    }

    private void Spare(RichTextHost line)
    {
        line.Host.SetActive(false);
        _spare.Push(line);
    }

    private void Append(ChatLine line)
    {
        if (_lines.Count >= MostLines) Spare(_lines.Dequeue().Text);
        var text = _spare.TryPop(out var spare) ? spare : UITools.AddChild(Host, First.Host).GetComponent<RichTextHost>()!;
        _lines.Enqueue((text, line));
        text.Host.SetActive(true);
        Write(text, line);
        text.GetComponent<ChatBoxHTMLLink>()!.ShowGoods = line.Goods;
        text.Transform.LocalPosition = First.Transform.LocalPosition - new Vector3(0, _bottom, 0);
        _bottom += text.Height;
        Measure();
    }

    /// <summary>Writes a line anew in its place. Those below move up or down.</summary>
    private void Change(ChatLine changed)
    {
        var moved = 0;
        foreach (var (text, line) in _lines)
        {
            text.Transform.LocalPosition -= new Vector3(0, moved, 0);
            if (line != changed)
                continue;
            var height = text.Height;
            text.Host.SetActive(true);
            Write(text, line);
            moved = text.Height - height;
        }
        _bottom += moved;
        if (moved != 0) Measure();
        _isStale |= moved != 0 && Follows;
    }

    private void Write(RichTextHost text, ChatLine line)
    {
        text.maxLines = line.Channel == ChatTypeIndexes.System ? 0 : MostRows;
        // A face makes no row higher: the view has room for whole rows, and would cut the one at its top.
        Write(text, line.Markup.Replace("<img ", $"<img width={RowHeight} height={RowHeight} "));
    }

    private void Write(RichTextHost text, string markup)
    {
        text.html = $"<font size={FontSize} color=#{TextColour.Plain} spacing-y={Spacing}>{markup}</font>";
        text.RefreshImmediately();
    }
}
