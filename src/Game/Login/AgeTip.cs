using System.Collections;

namespace Dawnmere.Game;

/// <summary>Shows a text from the web, such as the age rating or an agreement. Arguments: its title and its address.</summary>
public class AgeTip : DefaultPanel
{
    /// <summary>Longer texts are ignored, because a label needs about a thousand times the memory of its text.</summary>
    private const int MaxBytes = 64 << 10;

    public UIGrid? grid;
    public UIScrollView? contentScroll;
    public GButton? btnClose;
    public SceneObject? Obj;
    public UILabel? lblContent, lblTitle;

    public override void Enter(object?[] args)
    {
        base.Enter(args);
        if (args is not [string title, string url, ..])
            return;
        if (lblTitle.Exists())
            lblTitle.text = title;
        StartTask(StartInit(url));
    }

    public IEnumerator StartInit(string url)
    {
        yield return LoadAgeTipXml(url);
    }

    /// <summary>Loads the text and hides the label meanwhile. If loading fails, the text of the template appears.</summary>
    public IEnumerator LoadAgeTipXml(string url)
    {
        if (lblContent.Exists()) lblContent.alpha = 0;
        using var request = WebRequest.GetDocument(url);
        yield return request;
        if (lblContent.Exists()) lblContent.alpha = 1;
        if (request.Error == null && request.Bytes.Length is > 0 and <= MaxBytes && lblContent.Exists())
        {
            lblContent.text = string.Join('\n', request.Text.ReplaceLineEndings("\n").Split('\n').Select(Global.GetLang));
            contentScroll.OrNull()?.ResetPosition();
        }
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        if (btnClose.Exists())
            btnClose.OnClick = _ => Close();
        if (contentScroll.OrNull()?.panel is { } page)
            Host.GetOrAddComponent<UIPanelContain>().AddUIPanel(page);
    }
}
