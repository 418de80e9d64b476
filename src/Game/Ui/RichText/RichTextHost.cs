using System.Collections;
using System.Text;

namespace Dawnmere.Game;

/// <summary>How the surrounding scroll view moves when the text changes.</summary>
public enum AutoScrollType { MANUAL, AUTO_TOP, AUTO_BOTTOM }

/// <summary>Shows marked-up text with colours, links and images. Its labels and sprites are child objects and return to the
/// <see cref="RichTextPool"/> when the text changes.</summary>
public class RichTextHost : Behaviour
{
    private static readonly MarkupLayout MeasuringLayout = new();

    /// <summary>Settings of the text that is currently being drawn.</summary>
    public static int currentDepth = 20;
    public static UIOverflow currentLabelOverflow;
    public static UICrispness currentLabelCrispness = UICrispness.OnDesktop;
    public static UIFont? currentDefaultFont;

    /// <summary>Called after a text change was shown by the frame update.</summary>
    [NotSerialized] public Action<Transform>? TransformCallBack;

    /// <summary>Width at which lines wrap. Below 1, the width of the window.</summary>
    public int maxLineWidth;

    /// <summary>Longer texts are cut off with an ellipsis. 0 for no limit.</summary>
    public int maxLines;

    public AutoScrollType autoScroll;

    /// <summary>Depth of the labels and sprites in their panel.</summary>
    public int depth;
    public UIOverflow labelOverflow;
    public UICrispness labelCrispness = UICrispness.OnDesktop;

    /// <summary>The font to use for the face "default".</summary>
    public UIFont? defaultFont;

    /// <summary>Whether the text is a voice message, which is shown on one line.</summary>
    public bool IsVoiceInfo;

    /// <summary>Offset of the text, when the frame update shows it.</summary>
    public int OffSetX, mOffSetY;

    private MarkupLayout? _layout;

    /// <summary>The text. Text from players must be escaped with <see cref="MarkupReader.Escape"/> first.</summary>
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

    /// <summary>Whether the text needs a new layout.</summary>
    public bool changed { get; set; }

    /// <summary>In units. 0 before the text is first shown.</summary>
    public int Height => _layout?.Height ?? 0;

    public int LineCount => _layout?.LineCount ?? 0;

    /// <summary>Returns the text without its tags.</summary>
    public static string GetPureText(string html)
    {
        var text = new StringBuilder();
        var reader = new MarkupReader(html);
        while (reader.Read())
            text.Append(reader.Text);
        return text.ToString();
    }

    /// <summary>Returns the number of lines that a text would need.</summary>
    public static int GetLineCount(string html, int width)
    {
        MeasuringLayout.Compile(html, GetWrapWidth(width), false, GetRenderer());
        return MeasuringLayout.LineCount;
    }

    /// <summary>Shows a changed text at once instead of in the next frame.</summary>
    public void RefreshImmediately()
    {
        if (html != null && changed)
            Show(0, 0);
    }

    /// <summary>Returns all labels and sprites to the pool.</summary>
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

    /// <summary>Scrolls twice, because the size of the text is known only after the frame and a layout may then change it again.</summary>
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
