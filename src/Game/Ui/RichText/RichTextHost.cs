using System.Collections;
using System.Text;

namespace Dawnmere.Game;

/// <summary>How a scroll view follows a text that has changed.</summary>
public enum AutoScrollType { MANUAL, AUTO_TOP, AUTO_BOTTOM }

/// <summary>Shows a text with tags: colours, links, pictures. Its labels and sprites lie below its object and go back to the
/// <see cref="RichTextPool"/> when the text changes.</summary>
public class RichTextHost : Behaviour
{
    private static readonly MarkupLayout MeasuringLayout = new();

    /// <summary>How the host that is drawing now wants its parts.</summary>
    public static int currentDepth = 20;
    public static UIOverflow currentLabelOverflow;
    public static UICrispness currentLabelCrispness = UICrispness.OnDesktop;
    public static UIFont? currentDefaultFont;

    /// <summary>Called after each change that was shown with a frame.</summary>
    [NotSerialized] public Action<Transform>? TransformCallBack;

    /// <summary>Where lines end; below 1 at the width of the window.</summary>
    public int maxLineWidth;

    /// <summary>What is longer ends in dots; 0 for any length.</summary>
    public int maxLines;

    public AutoScrollType autoScroll;

    /// <summary>Of its parts among the widgets of the panel.</summary>
    public int depth;
    public UIOverflow labelOverflow;
    public UICrispness labelCrispness = UICrispness.OnDesktop;

    /// <summary>What the face "default" stands for.</summary>
    public UIFont? defaultFont;

    /// <summary>The text is a voice message: it stands on one line.</summary>
    public bool IsVoiceInfo;

    /// <summary>Moves the text when it is shown with the next frame.</summary>
    public int OffSetX, mOffSetY;

    private MarkupLayout? _layout;

    /// <summary>The text. What players write has to go through <see cref="MarkupReader.Escape"/> first.</summary>
    [field: Serialized]
    public string? html
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            changed = true;
        }
    } = "";

    /// <summary>It has to be laid out anew.</summary>
    public bool changed { get; set; }

    /// <summary>In units; 0 before it was first shown.</summary>
    public int Height => _layout?.Height ?? 0;

    public int LineCount => _layout?.LineCount ?? 0;

    /// <summary>What the text says, without its tags.</summary>
    public static string GetPureText(string html)
    {
        var text = new StringBuilder();
        var reader = new MarkupReader(html);
        while (reader.Read())
            text.Append(reader.Text);
        return text.ToString();
    }

    /// <summary>How many lines a text would take.</summary>
    public static int GetLineCount(string html, int width)
    {
        MeasuringLayout.Compile(html, GetWrapWidth(width), false, GetRenderer());
        return MeasuringLayout.LineCount;
    }

    /// <summary>Shows a changed text now, without waiting for the frame.</summary>
    public void RefreshImmediately()
    {
        if (html != null && changed)
            Show(0, 0);
    }

    /// <summary>Gives back all labels and sprites.</summary>
    public void PullInPool()
    {
        for (var i = Transform.ChildCount - 1; i >= 0; i--)
            if (Transform.GetChild(i).Host.GetComponent<UIWidget>() is { } widget and (UILabel or UISprite))
                RichTextPool.Instance.EnterPoolWidget(widget);
    }

    protected override void OnBeforeDestroy() => PullInPool();

    protected override void OnStarted() => changed |= !string.IsNullOrEmpty(html);

    protected override void OnUpdate()
    {
        if (html == null || !changed)
            return;
        Show(OffSetX, mOffSetY);
        if (autoScroll != AutoScrollType.MANUAL)
            StartTask(ScrollToText());
        TransformCallBack?.Invoke(Transform);
    }

    private static int GetWrapWidth(int width) => width < 1 ? Screen.WindowWidth : width;

    private static RichTextRenderer GetRenderer() => RichTextRenderer.Current ??= new RichTextDevice();

    private void Show(int x, int y)
    {
        (currentDepth, currentDefaultFont) = (depth, defaultFont.OrNull());
        currentLabelOverflow = labelOverflow;
        currentLabelCrispness = labelCrispness;
        PullInPool();
        _layout ??= new MarkupLayout();
        _layout.MaxLines = maxLines;
        _layout.Compile(html!, GetWrapWidth(maxLineWidth), IsVoiceInfo, GetRenderer());
        _layout.Offset(x, y);
        _layout.Draw(this);
        changed = false;
    }

    /// <summary>The new text has its size only after the frame, and what arranges it may take another.</summary>
    private IEnumerator ScrollToText()
    {
        yield return WaitForEndOfFrame.Instance;
        if (GetComponentInParent<UIScrollView>() is not { } view)
            yield break;
        view.contentPivot = autoScroll == AutoScrollType.AUTO_BOTTOM ? UIPivot.BottomLeft : UIPivot.TopLeft;
        view.ResetPosition();
        yield return WaitForEndOfFrame.Instance;
        view.ResetPosition();
    }
}
