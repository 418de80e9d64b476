using System.Diagnostics;
using System.Numerics;

namespace Dawnmere.Scripts.Chat;

/// <summary>Scrolling list of the messages of some channels. Private messages are always included. Texts out of sight are disabled, and the
/// oldest are reused, so that a flood of messages does not slow down the game.</summary>
public sealed class ChatView : Behaviour
{
    /// <summary>How many messages a view lays out in one frame at most.</summary>
    private const int EntriesPerFrame = 2;

    /// <summary>Maximum time in ms per frame for the layout of messages, for all views together. The remaining messages wait for the next
    /// frame.</summary>
    private const double FrameBudget = 4;

    /// <summary>Time in ms that all views have spent on layout in this frame. They share the budget, because one hostile message can cost
    /// as much as fifty others.</summary>
    private static (int Frame, double Time) _frameWork;

    /// <summary>Copied for each message.</summary>
    public RichTextHost Template = null!;
    public UIScrollView Scroll = null!;
    public int MaxEntries = 60, FontSize = 14, Spacing = 3;

    /// <summary>Maximum rows of a message; 0 for no limit. Not for the channel of system messages.</summary>
    public int MaxRowsPerEntry;

    private readonly Queue<(RichTextHost Text, ChatEntry Entry)> _entries = [];
    private readonly Stack<RichTextHost> _pool = [];

    /// <summary>Spans all messages, so that the scroll view knows their size.</summary>
    private readonly UIWidget _contentBounds = new() { pivot = UIPivot.TopLeft };

    private ChatTypeIndexes[] _channels = [];
    private int _readCount, _contentHeight;
    private bool _mustScrollDown;

    /// <summary>Whether the view still loads old messages after a change of channels.</summary>
    private bool _isLoadingOldMessages;

    /// <summary>Whether new messages never scroll the view.</summary>
    [NotSerialized] public bool IsLocked;

    /// <summary>Whether new messages scroll the view down. False while the view is locked or the player has scrolled back.</summary>
    private bool FollowsNewest { get; set; } = true;

    /// <summary>Height of one row of text.</summary>
    internal int RowHeight { get; private set; }

    internal bool IsEmpty => _entries.Count == 0;

    /// <summary>Whether the newest message is in sight.</summary>
    internal bool IsAtEnd => Template.Transform.LocalPosition.Y - _contentHeight >= VisibleRange.Bottom - RowHeight / 2;

    /// <summary>Upper and lower edge of the view, in coordinates of the messages.</summary>
    private (float Top, float Bottom) VisibleRange
    {
        get
        {
            var region = Scroll.panel!.finalClipRegion;
            var offset = Transform.LocalPosition.Y;
            return (region.Y + region.W / 2 - offset, region.Y - region.W / 2 - offset);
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

    private bool ScrollsDown => FollowsNewest || _isLoadingOldMessages;

    /// <summary>Whether a new message can be added. Not if it would replace an old one that the player is reading.</summary>
    private bool CanAppend => ScrollsDown || _entries.Count < MaxEntries || !_entries.Peek().Text.Host.ActiveSelf;

    /// <param name="channels">All channels if empty.</param>
    internal void ShowChannels(ChatTypeIndexes[] channels)
    {
        while (_entries.TryDequeue(out var entry)) Recycle(entry.Text);
        _channels = channels;
        _readCount = 0;
        _contentHeight = 0;
        _mustScrollDown = true;
        _isLoadingOldMessages = true;
        UpdateBounds();
    }

    /// <summary>Scrolls to the newest message with the next update.</summary>
    internal void ScrollDown() => _mustScrollDown = true;

    /// <summary>Scrolls down when the player sends a message from this box. Register it before the handler that sends the message, because
    /// that one empties the box.</summary>
    internal void ScrollDownOnSend(TextBox input) => input.TextBoxChanged += (_, _) =>
    {
        if (!IsLocked && input.Text.Length > 0) ScrollDown();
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
        var addedCount = 0;
        while (addedCount < EntriesPerFrame && HasTimeLeft && CanAppend && ChatLog.ReadNext(ref _readCount) is { } entry)
        {
            if (_channels.Length > 0 && entry.Channel != ChatTypeIndexes.Private && !_channels.Contains(entry.Channel))
                continue;
            var start = Stopwatch.GetTimestamp();
            Append(entry);
            _frameWork.Time += Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            addedCount++;
            _mustScrollDown |= ScrollsDown;
        }
        _isLoadingOldMessages &= _readCount < ChatLog.Count;
        if (_mustScrollDown)
        {
            _mustScrollDown = false;
            Scroll.contentPivot = UIPivot.BottomLeft;
            Scroll.ResetPosition();
        }
        // Without scrolling down, let the scroll bar show that there is more below.
        else if (addedCount > 0)
            Scroll.UpdateScrollbars();
        HideOffScreen();
    }

    private void Rebuild() => ShowChannels(_channels);

    /// <summary>Disables the texts outside the view.</summary>
    private void HideOffScreen()
    {
        var (top, bottom) = VisibleRange;
        foreach (var (text, _) in _entries)
        {
            var y = text.Transform.LocalPosition.Y;
            text.Host.SetActive(y >= bottom && y - text.Height <= top);
        }
    }

    private void UpdateBounds()
    {
        var top = _entries.TryPeek(out var oldest) ? oldest.Text.Transform.LocalPosition : Template.Transform.LocalPosition;
        _contentBounds.Transform.LocalPosition = top;
        _contentBounds.Resize(Template.maxLineWidth, Math.Max(1, _contentHeight - (int)(Template.Transform.LocalPosition.Y - top.Y)));
    }

    private void Recycle(RichTextHost text)
    {
        text.Host.SetActive(false);
        _pool.Push(text);
    }

    private void Append(ChatEntry entry)
    {
        if (_entries.Count >= MaxEntries) Recycle(_entries.Dequeue().Text);
        var text = _pool.TryPop(out var spare) ? spare : UITools.AddChild(Host, Template.Host).GetComponent<RichTextHost>()!;
        _entries.Enqueue((text, entry));
        text.Host.SetActive(true);
        Render(text, entry);
        text.GetComponent<ChatBoxHTMLLink>()!.ShowGoods = entry.Goods;
        text.Transform.LocalPosition = Template.Transform.LocalPosition - new Vector3(0, _contentHeight, 0);
        _contentHeight += text.Height;
        UpdateBounds();
    }

    /// <summary>Formats a changed message again and moves those below it.</summary>
    private void OnEntryChanged(ChatEntry changed)
    {
        var moved = 0;
        foreach (var (text, entry) in _entries)
        {
            text.Transform.LocalPosition -= new Vector3(0, moved, 0);
            if (entry != changed)
                continue;
            var height = text.Height;
            text.Host.SetActive(true);
            Render(text, entry);
            moved = text.Height - height;
        }
        _contentHeight += moved;
        if (moved != 0) UpdateBounds();
        _mustScrollDown |= moved != 0 && FollowsNewest;
    }

    private void Render(RichTextHost text, ChatEntry entry)
    {
        text.maxLines = entry.Channel == ChatTypeIndexes.System ? 0 : MaxRowsPerEntry;
        // Emojis are as high as a row, so that the view always fits whole rows.
        Render(text, entry.Markup.Replace("<img ", $"<img width={RowHeight} height={RowHeight} "));
    }

    private void Render(RichTextHost text, string markup)
    {
        text.html = $"<font size={FontSize} color=#{TextColour.Plain} spacing-y={Spacing}>{markup}</font>";
        text.RefreshImmediately();
    }
}
