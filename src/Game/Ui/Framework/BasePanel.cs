using System.Numerics;

namespace UI;

/// <summary>The base of every panel. The stacks of open panels give it its number, place and depth, enter it and exit it.</summary>
public class BasePanel : BaseComponent, IPanel
{
    /// <summary>What dims the scene reaches beyond the edges of the widest and the tallest window.</summary>
    internal const int BackgroundSize = 4000;

    private const int BlurDepth = -5, BlurMargin = 5;

    /// <summary>Seconds in which a second click belongs to the first.</summary>
    private const double DoubleClick = 0.4;

    private readonly List<IPanel> _children = [];
    private IPanel? _parent;
    private UIPanel? _windowPanel;
    private int _depth;
    private double _enteredAt;
    private bool _isFullScreen, _isHideOther, _isBlurBak;

    protected UIDefine panelId = UIDefine.eNone;
    protected SceneObject uObj = null!;

    /// <summary>What dims the scene behind the panel's window.</summary>
    [NotBound] public UIColor? mBackgroundSprite;

    /// <summary>The blurred picture of the screen behind the panel.</summary>
    [NotBound] public UITexture? BlurBak;

    /// <summary>A click beside the panel closes it.</summary>
    public bool bakClose = true;

    /// <summary>The buttons that the keys press while the panel lies on top.</summary>
    public GButton? EnterButton, EscapeButton;

    public ILogic? Logic { get; private set; }

    public virtual void SetPanelId(UIDefine id) => panelId = id;

    public virtual UIDefine GetPanelId() => panelId;

    public virtual void SetFullScreen(bool isFullScreen) => _isFullScreen = isFullScreen;

    public virtual bool IsFullScreen() => _isFullScreen;

    public virtual void SetHideOther(bool isHideOther) => _isHideOther = isHideOther;

    public virtual bool IsHideOther() => _isHideOther;

    public virtual bool IsBlurBak() => _isBlurBak;

    public virtual void SetObj(SceneObject obj) => uObj = obj;

    public virtual SceneObject GetObj() => uObj;

    public virtual void SetLogic(ILogic logic) => Logic = logic;

    public virtual void SetWindowPanel(UIPanel panel) => _windowPanel = panel;

    public virtual UIPanel? GetWindowPanel() => _windowPanel;

    public virtual void SetParent(IPanel? parent) => _parent = parent;

    public virtual IPanel? GetParent() => _parent;

    public virtual void SetModuleName(string name) => mModuleName = name;

    public virtual void AddAnimation(AutomaticResetTweenToBeginning tween) => AddCloseTween(tween);

    float IPanel.GetAnimationTime() => HasCloseTweens ? GetAnimationTime() : 0;

    public virtual int GetDepth() => _depth;

    /// <summary>Draws the panel at a depth, with the panels inside it above.</summary>
    public virtual void SetDepth(int depth)
    {
        if (uObj.GetComponent<UIPanel>() is not { } own)
        {
            OBDebug.LogWarning($"{uObj.Name} carries no UIPanel");
            return;
        }
        own.depth = _depth = depth;
        own.perspectivity = 3;
        uObj.GetComponent<UIPanelContain>()?.RefreshAllChild(depth);
    }

    public virtual void Enter(object?[] args)
    {
        _enteredAt = GameTime.RealTime;
        if (_isFullScreen && uObj.GetComponent<AutomaticResetTweenToBeginning>() == null)
            uObj.AddComponent<AutomaticResetTweenToBeginning>();
        OnEnter(args);
    }

    public virtual void OnEnter(object?[] args)
    {
    }

    public virtual void OnExit()
    {
    }

    public virtual void OnResume()
    {
    }

    public virtual void Exit()
    {
        ReleaseBlur();
        OnComponentExit();
        OnExit();
    }

    /// <summary>Closes this panel; others of its number stay.</summary>
    public void Close() => UIManager.Instance.CloseUIByObj(uObj);

    /// <summary>The player has pressed Enter.</summary>
    public virtual void OnConfirm() => EnterButton.OrNull()?.Press();

    /// <summary>The player has pressed Escape. Without a button for it, it does what a click beside the panel does.</summary>
    public virtual void OnEscape()
    {
        if (EscapeButton.Exists())
            EscapeButton.Press();
        else if (bakClose && !_isFullScreen && mBackgroundSprite.Exists())
            Close();
    }

    /// <summary>Loads a panel into this one, until this one exits. It is not entered.</summary>
    public IPanel? AddChild(Transform parent, string assetPath)
    {
        var loaded = GameLoader.Instance.LoadAssetSync(assetPath);
        if ((loaded as SceneObject)?.GetComponent<IPanel>() is not { } child)
        {
            GameLoader.Instance.UnLoad(loaded);
            return null;
        }
        child.SetObj((SceneObject)loaded);
        child.SetParent(this);
        _children.Add(child);
        KeepUntilExit(child.GetObj());
        child.GetObj().Transform.SetParent(parent, keepWorld: false);
        return child;
    }

    public override T? Load<T>() where T : class => Adopt(base.Load<T>());

    public override T? Load<T>(string folder, string name) where T : class => Adopt(base.Load<T>(folder, name));

    public override T? Load<T>(string folder) where T : class => Adopt(base.Load<T>(folder));

    public T? LoadPanel<T>() where T : BasePanel => Load<T>();

    public T? LoadPanel<T>(string folder) where T : BasePanel => Load<T>(folder);

    public override void UnLoadComponent(BaseComponent component)
    {
        if (component is IPanel child && _children.Remove(child))
            child.Exit();
        base.UnLoadComponent(component);
    }

    public override void OnComponentExit()
    {
        IPanel[] children = [.. _children];
        _children.Clear();
        foreach (var child in children)
            if (child is not BasePanel panel || panel.Exists())
                Guard.Run(child.Exit);
        base.OnComponentExit();
    }

    public virtual void SetBlurBak(Texture? texture, SceneObject parent)
    {
        _isBlurBak = texture != null;
        if (texture == null)
            return;
        ReleaseBlur();
        InitBlurBak(texture, parent);
    }

    public void InitBlurBak(Texture texture, SceneObject parent)
    {
        if (!BlurBak.Exists())
            BlurBak = UITools.AddChild<UITexture>(parent, "BlurBak");
        BlurBak.Enabled = true;
        BlurBak.depth = BlurDepth;
        BlurBak.mainTexture = texture;
        FitBlurBak();
    }

    /// <summary>Gives the blurred picture back and lets the scene be drawn again.</summary>
    public void ReleaseBlur()
    {
        if (!BlurBak.Exists() || BlurBak.mainTexture is not RenderTexture texture)
            return;
        BlurBak.mainTexture = null;
        BlurBak.Transform.LocalPosition = Vector3.Zero;
        UIManager.Instance.ReleaseBlurSceneBackground(texture);
    }

    /// <summary>Takes over what dims the scene. A click on it closes the panel, unless it fills the screen: then a frame
    /// covers what the panel leaves free.</summary>
    public virtual void SetBackgroundSprite(UIColor? sprite, int fullScreen)
    {
        if (sprite != null)
        {
            mBackgroundSprite = sprite;
            sprite.Resize(BackgroundSize, BackgroundSize);
            if (fullScreen == 0 && bakClose)
                UIEventListener.Get(sprite.Host).onClick = _ => ClickBeside();
        }
        _isFullScreen = fullScreen > 0;
        if (_isFullScreen && _windowPanel != null && Resources.Load<SceneObject>("RootMask/RootMask") is { } mask)
            UITools.AddChild(_windowPanel.Host, mask);
    }

    /// <summary>A double click that opened the panel must not close it as well.</summary>
    private void ClickBeside()
    {
        if (GameTime.RealTime - _enteredAt > DoubleClick)
            Close();
    }

    /// <summary>The window has another size.</summary>
    internal void FitBlurBak()
    {
        var size = UIManager.Instance.mUISize;
        BlurBak.OrNull()?.Resize((int)size.X + BlurMargin, (int)size.Y + BlurMargin);
    }

    /// <summary>A component that is a panel becomes a child that is exited with this one.</summary>
    private T? Adopt<T>(T? component) where T : BaseComponent
    {
        if (component is not BasePanel panel)
            return component;
        panel.SetObj(panel.Host);
        panel.OnEnter([]);
        panel.SetParent(this);
        _children.Add(panel);
        return component;
    }
}
