namespace Dawnmere.Game;

/// <summary>Tabs with pages, one of which is visible. The control numbers the objects of the tabs and identifies them by these
/// names.</summary>
public partial class GTabControl : UserControl
{
    public enum Arrangement { Horizontal, Vertical }

    private const string Button = "TabBtn_", Page = "TabPage_";

    /// <summary>Raised when the player or <see cref="SetActivePage"/> selects a tab.</summary>
    [NotSerialized] public DPSelectedItemEventHandler? OnTabBtnClick;

    /// <summary>If set, handles the clicks on tabs instead of this control.</summary>
    [NotSerialized] public MouseLeftButtonUpEventHandler? BeforeTabBtnClick;

    /// <summary>Called with the button of each tab that is selected.</summary>
    [NotSerialized] public ObjectEventHandler2? SelectionChanged;

    /// <summary>Parents for new tabs and pages; by default this object.</summary>
    public SceneObject? _Btns, _Pages;
    public List<GButton> TabBtns = [];
    public List<UIPanel> TabPages = [];
    public string btnNormalImg = "", btnHoverImg = "";

    /// <summary>The tab that is selected first.</summary>
    public int startedPageIdx;

    // Layout data for tabs that the owner of this control creates.
    public Arrangement arrangement;
    public uint BtnTextPressedColor = SHColor.UE1, BtnTextPressedEffectColor, BtnTextNormalColor = SHColor.UF;
    public string BtnPrefabName = "TabButton";

    private int _SelectIndex;

    public GButton? SelectedItem { get; set; }

    public int SelectIndex { get => _SelectIndex; set => SetTabBtn(value); }

    public int GetTabCount => TabBtns.Count;

    public void Init()
    {
        for (var i = 0; i < TabBtns.Count; i++)
        {
            Wire(TabBtns[i], i);
            btnNormalImg = TabBtns[i].OldNormalSprite ?? TabBtns[i].normalSprite;
            btnHoverImg = TabBtns[i].pressedSprite;
        }
        for (var i = 0; i < TabPages.Count; i++)
            TabPages[i].Host.Name = Page + i;
        SetTabBtn(startedPageIdx);
        SetTabPage(startedPageIdx);
    }

    /// <summary>Highlights the button of a tab.</summary>
    public void SetTabBtn(int index)
    {
        _SelectIndex = index;
        GButton? chosen = null;
        foreach (var button in TabBtns)
        {
            var isChosen = NumberOf(button) == index;
            if (button.Label.Exists())
            {
                button.TextColor = KyUITool.HexToColorEx(isChosen ? SHColor.UE1 : SHColor.UF);
                button.Pressed = isChosen;
            }
            if (isChosen)
                chosen = button;
            button.Refresh();
        }
        if (chosen == null)
            return;
        SelectedItem = chosen;
        // Handlers can add tabs or select another one.
        SelectionChanged?.Invoke(this, chosen);
    }

    /// <summary>Shows a page and hides the others.</summary>
    public void SetTabPage(int index)
    {
        foreach (var page in TabPages)
            EngineUtils.SetActive(page.Host, NumberOf(page) == index);
    }

    /// <summary>Handles a click on a tab. Cross-server dungeons have no first page.</summary>
    public void SetTab(SceneObject btn)
    {
        var index = NumberOf(btn.Transform);
        if (index == 0 && Global.IsKuaFuHuoDongMapSceneUIClass())
        {
            Super.HintMainText(Global.GetLang("跨服副本中该功能屏蔽"));
            return;
        }
        Show(index, 0);
    }

    public void SetActivePage(int idx, int param)
    {
        if (idx >= 0 && idx < TabBtns.Count && idx < TabPages.Count)
            Show(idx, param);
    }

    public void SetTabButtonBackground(string btnNormal, string btnHover)
    {
        btnNormalImg = btnNormal;
        btnHoverImg = btnHover;
        foreach (var button in TabBtns)
            (button.normalSprite, button.hoverSprite, button.pressedSprite) = (btnNormal, btnHover, btnHover);
    }

    public void SetTabButtonName(string btnLabelName, int tag) => TabBtns[tag].Text = btnLabelName;

    public override void InitializeComponent() => Init();

    private void Show(int index, int level)
    {
        SetTabBtn(index);
        SetTabPage(index);
        OnTabBtnClick?.Invoke(this, new DPSelectedItemEventArgs { Index = index, Level = level });
    }

    private void Wire(GButton button, int index)
    {
        button.Host.Name = Button + index;
        button.MouseLeftButtonUp = (sender, e) =>
        {
            e.Index = index;
            if (BeforeTabBtnClick != null)
                BeforeTabBtnClick(sender, e);
            else
                SetTab(button.Host);
        };
    }

    private static int NumberOf(Component part) =>
        part.Name.Split('_') is [_, var number, ..] && int.TryParse(number, out var index) ? index : -1;
}
