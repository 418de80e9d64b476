using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Windows within a screen, one of which takes all clicks, and the two kinds of tabs.</summary>
public sealed class ChildWindowScene : WidgetScene
{
    private static readonly string[] Pages = ["Bag 背包", "Skills 技能", "Guild 战盟"];

    private GTabControl _tabs = null!;
    private GChildWindow _question = null!;
    private UILabel _said = null!;

    public override string Name => "child windows";

    public override void TryOut()
    {
        _tabs.SetActivePage(2, 0);
        _question.NotifyClose(1);
    }

    protected override void BuildContent()
    {
        Title("Windows and tabs  窗口与页签");
        _said = Text("", Root, 44, 620, 16, Muted);
        TabsWithPages(Sprite("window", Root, 40, 76, 480, 300, -1).Host);
        Strip(Sprite("window", Root, 40, 396, 480, 200, -1).Host);
        WindowManage.ClearAll();
        Open("The first window", -20, 210, ChildWindowModalType.None);
        Open("The second lies before it", 110, 130, ChildWindowModalType.None);
        _question = Open("This one takes all clicks", 240, 50, ChildWindowModalType.Translucent);
    }

    private void TabsWithPages(SceneObject window)
    {
        Text("Tabs with pages", window, 20, 12, 18, Amber);
        var control = new SceneObject("Tabs", window);
        control.SetActive(false);
        _tabs = control.AddComponent(new GTabControl { startedPageIdx = 1 });
        for (var i = 0; i < Pages.Length; i++)
        {
            _tabs.TabBtns.Add(Tab(control, 96 + i * 142, 84, Pages[i]));
            var page = new SceneObject("Page", control);
            _tabs.TabPages.Add(page.AddComponent(new UIPanel { depth = 2 }));
            Text("The page of " + Pages[i], page, 36, 140);
        }
        _tabs.OnTabBtnClick = (_, e) => _said.text = $"Page {e.Index} was opened.";
        control.SetActive(true);
    }

    private void Strip(SceneObject window)
    {
        Text("Tabs without", window, 20, 12, 18, Amber);
        var strip = new SceneObject("Strip", window);
        for (var i = 0; i < Pages.Length; i++)
            Tab(strip, 96 + i * 142, 90, Pages[i]).TagIndex = i;
        var tabs = strip.AddComponent(new UITab { m_bIsSetTextColor = true, m_NorMalTextColor = Muted, m_HotTextColor = Amber });
        tabs.TabClick += (_, index) => _said.text = $"Tab {index} was chosen.";
        tabs.TabIndex = 0;
    }

    private GChildWindow Open(string text, float x, float y, ChildWindowModalType kind)
    {
        var thing = new SceneObject("Window", Root);
        thing.Transform.LocalPosition = new Vector3(x, y, 0);
        thing.AddComponent<UIPanel>();
        var ground = new SceneObject("Ground", thing);
        var shade = PlaceWidget(new UISprite { atlas = Atlas, type = UISpriteType.Sliced }, ground, 0, 0, 100, 100, 0);
        shade.pivot = UIPivot.Center;
        ground.AddComponent(new BoxCollider { Size = new Vector3(4000, 4000, 0), IsTrigger = true });
        var body = Sprite("modal", thing, 0, 0, 360, 160, 1).Host;
        UITools.FitCollider(body);
        Text(text, body, 24, 24, 18);
        var window = thing.AddComponent(new GChildWindow { Body = body.AddComponent<SpriteSL>(), ModalBak = ground, ModalBakSprite = shade, ModalType = kind });
        window.ChildWindowClose = (_, _) => true;
        window.ChildWindowModalBakClick = (_, _) => { _said.text = "You clicked beside the window."; return true; };
        var close = Control<GButton>("Button", body, 180, 110);
        (close.Text, close.OnClick) = ("Close 关闭", _ => window.NotifyClose(0));
        WindowManage.AddWindows(window, kind != ChildWindowModalType.None);
        return window;
    }

    private static GButton Tab(SceneObject parent, float x, float y, string caption)
    {
        var tab = Control<GButton>("Tab", parent, x, y);
        tab.Text = caption;
        return tab;
    }
}
