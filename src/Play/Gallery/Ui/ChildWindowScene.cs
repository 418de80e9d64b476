/*
 * Builds two tab strips and three overlapping child windows, and reports what happens in one
 * shared message line. BuildContent creates _message first, since the handlers of the tabs and
 * windows write to it. AddTabsWithPages fills _tabs, and the last AddChildWindow yields
 * _modalWindow; TryOut drives both, so it needs a finished BuildContent.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Child windows, one of them modal, and the two kinds of tab controls.</summary>
public sealed class ChildWindowScene : WidgetScene
{
    private static readonly string[] Pages = ["Bag 背包", "Skills 技能", "Guild 战盟"];

    private GTabControl _tabs = null!;
    private GChildWindow _modalWindow = null!;
    private UILabel _message = null!;

    public override string Name => "child windows";

    public override void TryOut()
    {
        _tabs.SetActivePage(2, 0);
        _modalWindow.NotifyClose(1);
    }

    protected override void BuildContent()
    {
        AddTitle("Windows and tabs  窗口与页签");
        _message = AddText("", Root, 44, 620, 16, Muted);
        AddTabsWithPages(AddSprite("window", Root, 40, 76, 480, 300, -1).Host);
        AddTabsWithoutPages(AddSprite("window", Root, 40, 396, 480, 200, -1).Host);
        // The window list is static and not owned by this scene, so it is emptied before the
        // scene's own windows are added.
        WindowManage.ClearAll();
        AddChildWindow("The first window", -20, 210, ChildWindowModalType.None);
        AddChildWindow("The second lies before it", 110, 130, ChildWindowModalType.None);
        _modalWindow = AddChildWindow("This one takes all clicks", 240, 50, ChildWindowModalType.Translucent);
    }

    private void AddTabsWithPages(SceneObject window)
    {
        AddText("Tabs with pages", window, 20, 12, 18, Amber);
        var control = new SceneObject("Tabs", window);
        // The object stays inactive until its buttons, pages and handler are in place, so that the
        // control does not start with empty lists.
        control.SetActive(false);
        _tabs = control.AddComponent(new GTabControl { startedPageIdx = 1 });
        for (var i = 0; i < Pages.Length; i++)
        {
            // Buttons and pages are matched by position, so both lists must be filled in the same
            // order.
            _tabs.TabBtns.Add(AddTab(control, 96 + i * 142, 84, Pages[i]));
            var page = new SceneObject("Page", control);
            _tabs.TabPages.Add(page.AddComponent(new UIPanel { depth = 2 }));
            AddText("The page of " + Pages[i], page, 36, 140);
        }
        _tabs.OnTabBtnClick = (_, e) => _message.text = $"Page {e.Index} was opened.";
        control.SetActive(true);
    }

    private void AddTabsWithoutPages(SceneObject window)
    {
        AddText("Tabs without", window, 20, 12, 18, Amber);
        var strip = new SceneObject("Strip", window);
        for (var i = 0; i < Pages.Length; i++)
            AddTab(strip, 96 + i * 142, 90, Pages[i]).TagIndex = i;
        var tabs = strip.AddComponent(new UITab { m_bIsSetTextColor = true, m_NorMalTextColor = Muted, m_HotTextColor = Amber });
        tabs.TabClick += (_, index) => _message.text = $"Tab {index} was chosen.";
        tabs.TabIndex = 0;
    }

    private GChildWindow AddChildWindow(string text, float x, float y, ChildWindowModalType kind)
    {
        // The window has two children: a ground that lies behind and a body with the text and
        // button. GChildWindow receives both, whatever the kind, and ModalType tells it how to
        // treat the ground.
        var windowObject = new SceneObject("Window", Root);
        windowObject.Transform.LocalPosition = new Vector3(x, y, 0);
        windowObject.AddComponent<UIPanel>();
        var background = new SceneObject("Ground", windowObject);
        var shade = AddWidget(new UISprite { atlas = Atlas, type = UISpriteType.Sliced }, background, 0, 0, 100, 100, 0);
        shade.pivot = UIPivot.Center;
        // The collider reaches 2000 units from the centre to each side, far beyond the 100 x 100
        // sprite, so clicks beside the body can hit it wherever the window stands.
        background.AddComponent(new BoxCollider { Size = new Vector3(4000, 4000, 0), IsTrigger = true });
        var body = AddSprite("modal", windowObject, 0, 0, 360, 160, 1).Host;
        UITools.FitCollider(body);
        AddText(text, body, 24, 24, 18);
        var window = windowObject.AddComponent(new GChildWindow
        {
            Body = body.AddComponent<SpriteSL>(),
            ModalBak = background,
            ModalBakSprite = shade,
            ModalType = kind
        });
        window.ChildWindowClose = (_, _) => true;
        window.ChildWindowModalBakClick = (_, _) =>
        {
            _message.text = "You clicked beside the window.";
            return true;
        };
        var close = AddControl<GButton>("Button", body, 180, 110);
        close.Text = "Close 关闭";
        // The button does not remove the window itself. It goes through NotifyClose, as TryOut
        // does, so both ways of closing share one path.
        close.OnClick = _ => window.NotifyClose(0);
        // The flag is true only for the translucent window.
        WindowManage.AddWindows(window, kind != ChildWindowModalType.None);
        return window;
    }

    private static GButton AddTab(SceneObject parent, float x, float y, string caption)
    {
        var tab = AddControl<GButton>("Tab", parent, x, y);
        tab.Text = caption;
        return tab;
    }
}
