using System.Diagnostics;
using System.Numerics;

namespace Dawnmere.Scripts.Chat;

/// <summary>Shows the lines of some channels, and whatever is said in private, below one another. The oldest makes room for the newest, and those out of
/// sight are switched off, so that a flood of them costs no more than a few.</summary>
public sealed class ChatView : Behaviour
{
    private const int EntriesPerFrame = 2; // lines laid out in one frame
    private const double FrameBudget = 4; // ms of a frame, after which the rest waits for the next one

    /// <summary>What all views together have worked in a frame. One hostile line can take as long as fifty others.</summary>
    private static (int Frame, double Time) _frameWork;

    /// <summary>The lines are made like it.</summary>
    public RichTextHost Template = null!;
    public UIScrollView Scroll = null!;
    public int MaxEntries = 60, FontSize = 14, Spacing = 3;

    /// <summary>So high is one line of a player at most, that others have room; 0 for any height.</summary>
    public int MaxRowsPerEntry;

    private readonly Queue<(RichTextHost Text, ChatEntry Line)> _entries = [];
    private readonly Stack<RichTextHost> _pool = [];

    /// <summary>As large as all lines together: so the view knows how far it can be moved.</summary>
    private readonly UIWidget _contentBounds = new() { pivot = UIPivot.TopLeft };

    private ChatTypeIndexes[] _channels = [];
    private int _readCount, _contentHeight;
    private bool _mustScrollDown;

    /// <summary>It shows other lines than before, and has not come to the newest yet.</summary>
    private bool _isFilling;

    /// <summary>It stays where the player reads, also at the end.</summary>
    [NotSerialized] public bool IsLocked;

    /// <summary>New lines push the old ones up. Whoever has scrolled back reads on in peace, until he comes down again.</summary>
    private bool FollowsNewest { get; set; } = true;

    /// <summary>How high one row of text is.</summary>
    internal int RowHeight { get; private set; }

    internal bool IsEmpty => _entries.Count == 0;

    /// <summary>Whether the newest line is in sight.</summary>
    internal bool IsAtEnd => Template.Transform.LocalPosition.Y - _contentHeight >= VisibleRange.Bottom - RowHeight / 2;

    /// <summary>The edges of the view, among the lines.</summary>
    private (float Top, float Bottom) VisibleRange
    {
        get
        {
            var region = Scroll.panel!.finalClipRegion;
            var place = Transform.LocalPosition.Y;
            return (region.Y + region.W / 2 - place, region.Y - region.W / 2 - place);
        }
    }

    private static bool HasTimeLeft
    {
        get
        {
            if (_frameWork.Frame != GameTime.Frame) _frameWork = (GameTime.Frame, 0);
            return _frameWork.Time < FrameBudget;
        }
    }

    private bool ScrollsDown => FollowsNewest || _isFilling;

    /// <summary>Whoever reads the oldest line in peace keeps it: the newest wait in the log until he has done.</summary>
    private bool CanAppend => ScrollsDown || _entries.Count < MaxEntries || !_entries.Peek().Text.Host.ActiveSelf;

    /// <param name="channels">All without any.</param>
    internal void ShowChannels(ChatTypeIndexes[] channels)
    {
        while (_entries.TryDequeue(out var line)) Recycle(line.Text);
        _channels = channels;
        _readCount = 0;
        _contentHeight = 0;
        _mustScrollDown = true;
        _isFilling = true;
        UpdateBounds();
    }

    /// <summary>Down to the newest line.</summary>
    internal void ScrollDown() => _mustScrollDown = true;

    /// <summary>Whoever says something there sees his words come. To be called before the line is sent, which empties it.</summary>
    internal void ScrollDownOnSend(TextBox line) => line.TextBoxChanged += (_, _) =>
    {
        if (!IsLocked && line.Text.Length > 0) ScrollDown();
    };

    protected override void OnCreated()
    {
        Global.LanguageChanged += Rebuild;
        ChatLog.Changed += OnEntryChanged;
        Render(Template, "x");
        RowHeight = Template.Height;
        Template.Host.SetActive(false);
        new SceneObject("All", Host).AddComponent(_contentBounds);
        UpdateBounds();
    }

    protected override void OnDestroyed()
    {
        Global.LanguageChanged -= Rebuild;
        ChatLog.Changed -= OnEntryChanged;
    }

    protected override void OnUpdate()
    {
        FollowsNewest = !IsLocked && IsAtEnd;
        var shown = 0;
        while (shown < EntriesPerFrame && HasTimeLeft && CanAppend && ChatLog.ReadNext(ref _readCount) is { } line)
        {
            if (_channels.Length > 0 && line.Channel != ChatTypeIndexes.Private && !_channels.Contains(line.Channel))
                continue;
            var start = Stopwatch.GetTimestamp();
            Append(line);
            _frameWork.Time += Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            shown++;
            _mustScrollDown |= ScrollsDown;
        }
        _isFilling &= _readCount < ChatLog.Count;
        if (_mustScrollDown)
        {
            _mustScrollDown = false;
            Scroll.contentPivot = UIPivot.BottomLeft;
            Scroll.ResetPosition();
        }
        // Whoever reads on in peace sees on the bar that there is more below.
        else if (shown > 0)
            Scroll.UpdateScrollbars();
        HideOffScreen();
    }

    private void Rebuild() => ShowChannels(_channels);

    /// <summary>Switches off what lies beyond the edges of the view.</summary>
    private void HideOffScreen()
    {
        var (top, bottom) = VisibleRange;
        foreach (var (line, _) in _entries)
        {
            var y = line.Transform.LocalPosition.Y;
            line.Host.SetActive(y >= bottom && y - line.Height <= top);
        }
    }

    private void UpdateBounds()
    {
        var top = _entries.TryPeek(out var oldest) ? oldest.Text.Transform.LocalPosition : Template.Transform.LocalPosition;
        _contentBounds.Transform.LocalPosition = top;
        _contentBounds.Resize(Template.maxLineWidth, Math.Max(1, _contentHeight - (int)(Template.Transform.LocalPosition.Y - top.Y)));
    }

    private void Recycle(RichTextHost line)
    {
        line.Host.SetActive(false);
        _pool.Push(line);
    }

    private void Append(ChatEntry line)
    {
        if (_entries.Count >= MaxEntries) Recycle(_entries.Dequeue().Text);
        var text = _pool.TryPop(out var spare) ? spare : UITools.AddChild(Host, Template.Host).GetComponent<RichTextHost>()!;
        _entries.Enqueue((text, line));
        text.Host.SetActive(true);
        Render(text, line);
        text.GetComponent<ChatBoxHTMLLink>()!.ShowGoods = line.Goods;
        text.Transform.LocalPosition = Template.Transform.LocalPosition - new Vector3(0, _contentHeight, 0);
        _contentHeight += text.Height;
        UpdateBounds();
    }

    /// <summary>Writes a line anew in its place. Those below move up or down.</summary>
    private void OnEntryChanged(ChatEntry changed)
    {
        var moved = 0;
        foreach (var (text, line) in _entries)
        {
            text.Transform.LocalPosition -= new Vector3(0, moved, 0);
            if (line != changed)
                continue;
            var height = text.Height;
            text.Host.SetActive(true);
            Render(text, line);
            moved = text.Height - height;
        }
        _contentHeight += moved;
        if (moved != 0) UpdateBounds();
        _mustScrollDown |= moved != 0 && FollowsNewest;
    }

    private void Render(RichTextHost text, ChatEntry line)
    {
        text.maxLines = line.Channel == ChatTypeIndexes.System ? 0 : MaxRowsPerEntry;
        // A face makes no row higher: the view has room for whole rows, and would cut the one at its top.
        Render(text, line.Markup.Replace("<img ", $"<img width={RowHeight} height={RowHeight} "));
    }

    private void Render(RichTextHost text, string markup)
    {
        text.html = $"<font size={FontSize} color=#{TextColour.Plain} spacing-y={Spacing}>{markup}</font>";
        text.RefreshImmediately();
    }
}
