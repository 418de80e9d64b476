using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows a tab according to the state of its game function: open, hidden, or grey with a hint on click.</summary>
public class TabButtonOpen : Behaviour
{
    /// <summary>Number of the game function, or -1.</summary>
    public int TabId = -1;
    public UISprite? TabBak;
    public UILabel? TabLabel;
    public SceneObject? SprLock;

    /// <summary>A second label with the same text.</summary>
    public UILabel? newLabel;

    [NotSerialized] public string HintStr = "";
    [NotSerialized] public int times;

    private static readonly Color Dim = new(199 / 255f, 199 / 255f, 199 / 255f);

    private BoxCollider? _tabBakBox, _thisBtnBox;
    private UIEventListener? _uiEvent;
    private Action<SceneObject>? _clickBefore;

    /// <summary>Updates the tab. Background and label are the button's own unless given.</summary>
    public void SetTabState(int tabId, UISprite? tabBak = null, UILabel? tabLabel = null)
    {
        TabId = tabId;
        if (tabId == -1)
            return;
        var button = GetComponent<GButton>();
        TabBak = tabBak.OrNull() ?? TabBak.OrNull() ?? button?.target;
        TabLabel = tabLabel.OrNull() ?? TabLabel.OrNull() ?? button?.Label;
        if (!_thisBtnBox.Exists())
            _thisBtnBox = GetComponent<BoxCollider>() ?? AddBox(Host);
        var isOpen = GongnengYugaoMgr.IsGongNengOpened(TabId, out var type, out HintStr);
        switch (type)
        {
            case GongNengYuGaoIconType.Hidden:
                EngineUtils.SetActive(Host, isOpen);
                break;
            case GongNengYuGaoIconType.GrayAndLock when isOpen:
                Unlock();
                break;
            case GongNengYuGaoIconType.GrayAndLock when !_tabBakBox.Exists():
                Lock();
                break;
        }
    }

    /// <summary>For tabs with a label that is set late: copies its text to the second label. A repeated call ends after 15 times.</summary>
    public void DelayInit()
    {
        if (++times > 14)
            CancelCall(DelayInit);
        if (newLabel.Exists() && TabLabel.Exists())
            newLabel.text = TabLabel.text;
        UIEventListener.Get(Host).onClick = ShowHint;
    }

    public void ClearChild(Transform trf) => EngineUtils.DestoryAllChild(trf.Host);

    private void Lock()
    {
        _thisBtnBox!.Enabled = false;
        if (TabLabel.Exists())
            TabLabel.color = Dim;
        if (!TabBak.Exists())
            return;
        TabBak.GrayScale = true;
        _tabBakBox = AddBox(TabBak.Host);
        // The background can be at another position, but the tab itself must be clickable.
        if (TabBak.Host != Host) _tabBakBox.Center = new Vector3(-TabBak.Transform.LocalPosition.X, 0, 0);
        // The background can be the button itself, whose click handler must be restored.
        _uiEvent = UIEventListener.Get(TabBak.Host);
        _clickBefore = _uiEvent.onClick;
        _uiEvent.onClick = ShowHint;
    }

    private void Unlock()
    {
        _thisBtnBox!.Enabled = true;
        if (TabBak.Exists())
            TabBak.GrayScale = false;
        if (TabLabel.Exists())
            TabLabel.color = Color.White;
        if (_tabBakBox.Exists())
            DestroyNow(_tabBakBox);
        if (_uiEvent.Exists())
            _uiEvent.onClick = _clickBefore;
        _tabBakBox = null;
        _uiEvent = null;
        _clickBefore = null;
    }

    private BoxCollider AddBox(SceneObject sceneObject) => sceneObject.AddComponent(new BoxCollider
    {
        IsTrigger = true,
        Size = TabBak.Exists() ? new Vector3(TabBak.localSize, 0) : Vector3.Zero,
    });

    private void ShowHint(SceneObject sceneObject) => Super.HintMainText(HintStr);
}
