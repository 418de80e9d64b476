namespace UI;

/// <summary>Base class of all panels. <see cref="PanelStack"/> sets the panel's number, position and depth, and calls Enter and
/// Exit.</summary>
public partial class BasePanel : BaseComponent, IPanel
{
    private IPanel? _parent;
    private UIPanel? _windowPanel;
    private int _depth;
    private bool _isFullScreen;
    private bool _isHideOther;

    protected UIDefine panelId = UIDefine.eNone;
    protected SceneObject uObj = null!;

    /// <summary>The buttons that Enter and Escape press while this is the topmost panel.</summary>
    public GButton? EnterButton, EscapeButton;

    public ILogic? Logic { get; private set; }

    public virtual void SetPanelId(UIDefine id) => panelId = id;

    public virtual UIDefine GetPanelId() => panelId;

    public virtual void SetFullScreen(bool isFullScreen) => _isFullScreen = isFullScreen;

    public virtual bool IsFullScreen() => _isFullScreen;

    public virtual void SetHideOther(bool isHideOther) => _isHideOther = isHideOther;

    public virtual bool IsHideOther() => _isHideOther;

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

    /// <summary>Sets the depth of the panel and renumbers its inner panels from there.</summary>
    public virtual void SetDepth(int depth)
    {
        if (uObj.GetComponent<UIPanel>() is not { } own)
        {
            OBDebug.LogWarning($"Cannot set the depth of {uObj.Name}: it has no UIPanel");
            return;
        }
        own.depth = _depth = depth;
        own.perspectivity = 3;
        uObj.GetComponent<UIPanelContain>()?.RefreshAllChild(depth);
    }

    public virtual void Enter(object?[] args)
    {
        _enteredAt = GameTime.RealTime;
        IgnoreKeysFor(UIManager.Instance.NewPanelKeyDelay);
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

    /// <summary>Closes this panel. Other panels with the same number stay open.</summary>
    public void Close() => UIManager.Instance.CloseUIByObj(uObj);

    /// <summary>Whether the panel has been open long enough to accept clicks. Earlier clicks were meant for something else.</summary>
    public bool AcceptsClicks => GameTime.RealTime - _enteredAt > MinTimeBeforeClick;

    /// <summary>Whether the panel accepts keys again after <see cref="IgnoreKeysFor"/>.</summary>
    internal bool AcceptsKeys => GameTime.RealTime >= _acceptsKeysFrom;

    protected internal void IgnoreKeysFor(double seconds) => _acceptsKeysFrom = GameTime.RealTime + seconds;

    public virtual bool HandlesEnter => EnterButton.Exists();

    public virtual bool HandlesEscape => EscapeButton.Exists() || ClosesOnBackdropClick;

    /// <summary>Whether the panel takes the keyboard focus from a text input elsewhere while the player is in the game world. The input
    /// gets it back when the panel closes.</summary>
    public virtual bool InterruptsTyping => IsBlurBak();

    /// <summary>Called when the player presses Enter.</summary>
    public virtual void OnConfirm() => EnterButton.OrNull()?.Press();

    /// <summary>Called when the player presses Escape. Without an Escape button it does the same as a click on the backdrop.</summary>
    public virtual void OnEscape()
    {
        if (EscapeButton.Exists())
            EscapeButton.Press();
        else if (ClosesOnBackdropClick)
            Close();
    }

    /// <summary>Called when the player types text while no input has the focus.</summary>
    public virtual void OnTextTyped(string text)
    {
    }

    /// <summary>Focuses the main input of the panel. Escape in this input then closes the panel instead of only leaving the
    /// input.</summary>
    protected void FocusInput(TextBox input)
    {
        input.Focus();
        // Avoid a second subscription if the panel is entered again.
        input.Escaped -= OnInputEscaped;
        input.Escaped += OnInputEscaped;
    }

    private void OnInputEscaped(object? input, EventArgs args)
    {
        if (!Super.IsWaiting) OnEscape();
    }
}
