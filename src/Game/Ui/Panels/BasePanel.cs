namespace UI;

/// <summary>The base of every panel. The stacks of open panels give it its number, place and depth, enter it and exit it.</summary>
public partial class BasePanel : BaseComponent, IPanel
{
    private IPanel? _parent;
    private UIPanel? _windowPanel;
    private int _depth;
    private bool _isFullScreen;
    private bool _isHideOther;

    protected UIDefine panelId = UIDefine.eNone;
    protected SceneObject uObj = null!;

    /// <summary>The buttons that the keys press while the panel lies on top.</summary>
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

    /// <summary>Closes this panel; others of its number stay.</summary>
    public void Close() => UIManager.Instance.CloseUIByObj(uObj);

    /// <summary>Whether the player has had time to see it: a click that was meant for something else does nothing here.</summary>
    public bool AcceptsClicks => GameTime.RealTime - _enteredAt > MinTimeBeforeClick;

    /// <summary>The same for a key.</summary>
    internal bool AcceptsKeys => GameTime.RealTime >= _acceptsKeysFrom;

    protected internal void IgnoreKeysFor(double seconds) => _acceptsKeysFrom = GameTime.RealTime + seconds;

    public virtual bool HandlesEnter => EnterButton.Exists();

    public virtual bool HandlesEscape => EscapeButton.Exists() || ClosesOnBackdropClick;

    /// <summary>Whoever writes a line elsewhere is interrupted, and writes on when the panel has gone.</summary>
    public virtual bool InterruptsTyping => IsBlurBak();

    /// <summary>The player has pressed Enter.</summary>
    public virtual void OnConfirm() => EnterButton.OrNull()?.Press();

    /// <summary>The player has pressed Escape. Without a button for it, it does what a click beside the panel does.</summary>
    public virtual void OnEscape()
    {
        if (EscapeButton.Exists())
            EscapeButton.Press();
        else if (ClosesOnBackdropClick)
            Close();
    }

    /// <summary>The player writes, and no line has the keys.</summary>
    public virtual void OnTextTyped()
    {
    }

    /// <summary>The panel asks for one line: that has the keys at once, and Escape there takes back the question, not only the keys.</summary>
    protected void FocusInput(TextBox line)
    {
        line.Focus();
        // The panel may be asked for again.
        line.Escaped -= OnInputEscaped;
        line.Escaped += OnInputEscaped;
    }

    private void OnInputEscaped(object? line, EventArgs args)
    {
        if (!Super.IsWaiting) OnEscape();
    }
}
