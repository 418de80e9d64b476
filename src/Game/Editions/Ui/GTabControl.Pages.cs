using System.Numerics;

namespace Dawnmere.Game;

// Changing the number of tabs, and the contents of their pages.
public partial class GTabControl
{
    /// <summary>Adds tabs that are copies of the first one.</summary>
    public void SetTabSize(int tabSize)
    {
        if (tabSize <= 0)
            return;
        var wasPressed = TabBtns[0].Pressed;
        TabBtns[0].Pressed = false;
        for (var end = TabBtns.Count + tabSize; TabBtns.Count < end;)
        {
            var index = TabBtns.Count;
            var button = SceneObject.Instantiate(TabBtns[0].Host).GetComponent<GButton>()!;
            EngineUtils.AddChild(_Btns.OrNull() ?? Host, button.Host, takeOldTransform: false);
            Wire(button, index);
            if (button.Label.Exists()) button.TextColor = KyUITool.HexToColorEx(SHColor.UF);
            TabBtns.Add(button);
            var page = new SceneObject(Page + index);
            EngineUtils.AddChild(_Pages.OrNull() ?? Host, page, takeOldTransform: false);
            TabPages.Add(page.AddComponent<UIPanel>());
            page.SetActive(index == 0);
        }
        TabBtns[0].Pressed = wasPressed;
    }

    /// <summary>Adds tabs until there are at least this many.</summary>
    public void AddTabPage(int count) => SetTabSize(count - TabBtns.Count);

    /// <summary>Removes all but the first two tabs, and empties their pages.</summary>
    public void ClearPages()
    {
        while (TabBtns.Count > 2)
        {
            UITools.Destroy(TabBtns[^1].Host);
            TabBtns.RemoveAt(TabBtns.Count - 1);
        }
        while (TabPages.Count > 2)
        {
            UITools.Destroy(TabPages[^1].Host);
            TabPages.RemoveAt(TabPages.Count - 1);
        }
        foreach (var page in TabPages)
            Empty(page);
    }

    /// <summary>Puts an object on a page. Null empties the page.</summary>
    public void AddPageContent(SceneObject? pageContent, int idx, int panelDepth)
    {
        if (idx < 0 || idx >= TabPages.Count)
            return;
        if (pageContent.Exists())
        {
            pageContent.Transform.SetParent(TabPages[idx].Transform, keepWorld: false);
            ResetTabPage(pageContent);
        }
        else
            Empty(TabPages[idx]);
        TabPages[idx].depth = panelDepth;
    }

    public void ResetTabPage(SceneObject pageContent)
    {
        pageContent.Transform.LocalPosition = Vector3.Zero;
        pageContent.Transform.LocalScale = Vector3.One;
    }

    private static void Empty(UIPanel page)
    {
        for (var i = page.Transform.ChildCount - 1; i >= 0; i--)
            UITools.Destroy(page.Transform.GetChild(i).Host);
    }
}
