namespace UI;

// Who has the keys: the text box that the player types into, else the panel that lies on top and has a use for them.
public sealed partial class UIManager
{
    /// <summary>Whom each panel has taken the keys from.</summary>
    private readonly Dictionary<IPanel, UITextInput> _interruptedInputs = [];

    /// <summary>The panel that has heard Enter last, and the one that took it and has gone: that still has it for longest when it closed by itself,
    /// not at all when the player has done something else since it came.</summary>
    private readonly InputGrace _lastEnter = new(InputGrace.DoubleClickTime);
    private readonly InputGrace _closedEnterPanel = new(InputGrace.SurpriseTime);

    /// <summary>The line or the panel that has gone last: by Escape, or by itself just as the player was about to press it.</summary>
    private readonly InputGrace _lastClosed = new(InputGrace.DoubleClickTime);

    private BasePanel? _keyPanel;
    private BasePanel? _enterPanel;
    private UITextInput? _lastInput;

    /// <summary>Who had the keys until the last click, as long as no key was pressed since: a click on a button takes them from the box, and only then the
    /// button opens its window.</summary>
    private UITextInput? _inputBeforeClick;

    /// <summary>What was typed behind the picture of a land, from Enter on.</summary>
    private readonly List<KeyPress> _keysWhileLoading = [];

    /// <summary>For how long a panel that opens takes no key: what is pressed then was meant for something else.</summary>
    private double _keyDelay = InputGrace.SurpriseTime;

    /// <summary>What a key does in the world, when no text box and no panel has a use for it.</summary>
    public Action<Key>? WorldKeyHandler { get; set; }

    /// <summary>Whether a panel asks something, or is about to: it has a blurred picture behind it, or is a script's window that takes all clicks, and
    /// nothing there hears a key.</summary>
    public bool HasOpenQuestion => HasQuestion(onItsWay: false) || WindowManage.TopModalPanel != null;

    /// <param name="onItsWay">Only one whose picture behind it is still being taken: whoever has opened it does not hear the same key once more.</param>
    private bool HasQuestion(bool onItsWay)
    {
        foreach (var (id, wish) in _requests)
            if ((!onItsWay || wish.PendingCount > 0) && Setting.TryGetUIData(id, out var data) && data.Has(UIData.UI_MASK_BlurBak))
                return true;
        return false;
    }

    /// <summary>A panel has a use for Enter: nobody else hears it.</summary>
    public bool HasEnterPanel => _enterPanel != null;

    /// <summary>A window has just gone: whoever presses Escape again, or too late, does not mean what it does when there is none.</summary>
    public bool HasJustClosed => _lastClosed.IsActive;

    /// <summary>For how long a panel that is opened now takes no key. What the player himself opens takes them at once; before the world he waits for nothing else.</summary>
    internal double NewPanelKeyDelay => UIPointer.isDispatching ? 0 : WorldKeyHandler == null ? Math.Min(_keyDelay, InputGrace.DoubleClickTime) : _keyDelay;

    /// <summary>Does what the player has asked for, though it may come later than his key or click.</summary>
    public void RunForPlayer(Action deed) => RunWithKeyDelay(0, deed);

    private void RunWithKeyDelay(double pause, Action deed)
    {
        var before = _keyDelay;
        _keyDelay = pause;
        try
        {
            deed();
        }
        finally
        {
            _keyDelay = before;
        }
    }

    /// <summary>Hands out what was typed, stroke by stroke: each may change who has the keys. Once a frame.</summary>
    internal void ReadKeys()
    {
        // In the world the next key is a step, whatever comes up until then.
        if (Input.IsButtonDown(0) || Input.IsButtonDown(1))
        {
            _closedEnterPanel.Duration = 0;
            _inputBeforeClick = WorldKeyHandler == null ? _lastInput : null;
            LogHandler(null, UIPointer.owner);
        }
        UpdateKeyFocus();
        if (_keysWhileLoading.Count > 0 && !UIIsOpen(UIDefine.eLoadingMap)) ReplayKeysAfterLoading();
        while (Input.ReadKeyPress(out var stroke)) HandleKey(stroke);
    }

    private void HandleKey(KeyPress stroke)
    {
        _inputBeforeClick = null;
        if (stroke.Key != Key.Enter) _closedEnterPanel.Duration = 0;
        RunWithKeyDelay(stroke.Key == Key.Enter ? InputGrace.DoubleClickTime : 0, () => LogHandler(stroke, RouteKey(stroke)));
        UpdateKeyFocus();
    }

    /// <summary>The land is there: what was begun before it was seen goes into the line of chat, and no further.</summary>
    private void ReplayKeysAfterLoading()
    {
        KeyPress[] typed = WorldKeyHandler == null ? [] : [.. _keysWhileLoading];
        _keysWhileLoading.Clear();
        foreach (var stroke in typed)
        {
            HandleKey(stroke);
            if (UITextInput.selection == null)
                return;
        }
    }

    /// <summary>Gives a stroke to the first that has a use for it: a text box, a button of the panel on top, the panel itself, else the world.</summary>
    /// <returns>Who has taken it, for the log; null for the world.</returns>
    private object? RouteKey(KeyPress stroke)
    {
        // Looked up first: the text box may close its window with this very stroke.
        var typed = UITextInput.selection;
        var panel = FindKeyPanel(stroke.Key);
        if (TryDropWhileWaiting(stroke)) return "nobody while the game waits";
        if (panel is LoadingMap && TryKeepWhileLoading(stroke)) return panel;
        // A film covers the text box and names Escape on its button: one press ends both.
        if (stroke.Key == Key.Escape && panel is SkipPart && typed.Exists())
        {
            typed.isSelected = false;
            typed = null;
        }
        if (typed == null) OnTextTyped(stroke, panel);
        if (UITextInput.HandleKeyPress(stroke) || stroke.IsRepeated)
        {
            if (stroke.Key == Key.Escape) _lastClosed.Start(typed);
            return typed ?? UITextInput.selection;
        }
        if (TryPressButton(stroke.Key, panel, typed) is { } taker) return taker;
        if (typed != null) return typed;
        if (panel is { InterruptsTyping: true }) return panel;
        if (stroke.Key == Key.Enter && _closedEnterPanel.IsActive) return _closedEnterPanel;
        WorldKeyHandler?.Invoke(stroke.Key);
        return null;
    }

    /// <summary>While the login waits for the server, name and password can no longer change.</summary>
    private bool TryDropWhileWaiting(KeyPress stroke)
    {
        var isIgnored = Super.IsWaiting && WorldKeyHandler == null;
        if (isIgnored) Input.ConsumePress(stroke.Key);
        return isIgnored;
    }

    /// <summary>While a land loads, Enter begins a line of chat. What the player types after it is kept until the land is there.</summary>
    private bool TryKeepWhileLoading(KeyPress stroke)
    {
        if (_keysWhileLoading.Count == 0 && (stroke is not { Key: Key.Enter, IsRepeated: false } || _closedEnterPanel.IsActive || _lastEnter.IsActive))
            return false;
        // A key that is held, or W, A, S or D twice in a row, means walking and no line of chat.
        var isStep = stroke.Key is Key.W or Key.A or Key.S or Key.D && _keysWhileLoading is [_, var last] && last.Key == stroke.Key;
        if (stroke.Text.Length > 0 && (stroke.IsRepeated || isStep)) _keysWhileLoading.Clear();
        else _keysWhileLoading.Add(stroke);
        return true;
    }

    /// <summary>The player types although a panel has taken the keys from his text box: the panel waits until he has finished.</summary>
    private void OnTextTyped(KeyPress stroke, BasePanel? panel)
    {
        if (stroke.Text.Length > 0 && panel != null && _interruptedInputs.TryGetValue(panel, out var before))
        {
            panel.IgnoreKeysFor(InputGrace.SurpriseTime);
            // The picture of a land closes by itself, so the letter goes into the box behind it.
            if (before.Exists() && UIIsOpen(UIDefine.eLoadingMap)) before.Insert(stroke.Text);
        }
        if (!string.IsNullOrWhiteSpace(stroke.Text)) panel.OrNull()?.OnTextTyped();
    }

    /// <summary>Enter and Escape press the buttons that the panel has for them; one that takes no key yet only keeps them from others.</summary>
    private object? TryPressButton(Key key, BasePanel? panel, UITextInput? typed)
    {
        if (key is not (Key.Enter or Key.Escape) || Super.IsWaiting || !panel.Exists() || !Handles(panel, key))
            return null;
        if (typed != null && (typed.isMultiLine || !typed.Exists() || !IsInside(typed, panel)))
            return null;
        Input.ConsumePress(key);
        if (!panel.AcceptsKeys || HasQuestion(onItsWay: true))
            return "nobody yet";
        if (key == Key.Enter)
        {
            // Who presses it twice, or again and again, does not mean the window behind.
            var isAnother = _lastEnter.IsActive && _lastEnter.Target != panel;
            _lastEnter.Start(isAnother ? _lastEnter.Target : panel);
            if (isAnother) return _lastEnter;
            _closedEnterPanel.Duration = InputGrace.PageTurnTime;
            panel.OnConfirm();
        }
        else
        {
            panel.OnEscape();
            if (HasJustClosed || !(AllPanels.Contains(panel) && panel.HandlesEscape)) _lastClosed.Start(panel);
        }
        return panel;
    }

    /// <summary>The log says who has taken a press, but nothing of what somebody writes, or believes to write.</summary>
    private static void LogHandler(KeyPress? typed, object? taker)
    {
        var isLetter = typed is { } stroke && (stroke.Text.Length > 0 || stroke.Key is < Key.F1 or > Key.ToggleFullscreen);
        if (OBDebug.IsOpen && typed is not { IsRepeated: true } && !(isLetter && taker is UITextInput))
            OBDebug.Log($"{(typed == null ? "click" : isLetter ? "a letter" : typed.Value.Key)}: {GetLogName(taker)}");
    }

    private static object GetLogName(object? taker) => taker switch
    {
        null => "the world",
        InputGrace echo => $"still {GetLogName(echo.Target)}",
        SceneObject thing => thing.GetComponentInParent<BasePanel>() is { } panel ? GetLogName(panel) : thing.Name,
        Component part => part.GetType().Name,
        _ => taker,
    };

    /// <summary>A panel that comes up takes the keys from text boxes elsewhere, and gives them back when it closes. In the world only one that asks
    /// something does: beside all others the player writes on, and no word of his is taken for a key. Who clicks away from the line of chat there is done with it.</summary>
    private void UpdateKeyFocus()
    {
        var panel = FindKeyPanel(Key.Enter, Key.Escape);
        var enter = FindKeyPanel(Key.Enter) is { HandlesEnter: true } asked ? asked : null;
        if (_enterPanel != null && WorldKeyHandler != null && !(AllPanels.Contains(_enterPanel) && _enterPanel.HandlesEnter))
            _closedEnterPanel.Start(_enterPanel);
        if (_keyPanel != null && WorldKeyHandler != null && !AllPanels.Contains(_keyPanel)) _lastClosed.Start(_keyPanel);
        var comesUp = !RestoreInputFocus() && panel != _keyPanel;
        var typed = panel is { InterruptsTyping: true } ? UITextInput.selection : comesUp && WorldKeyHandler == null ? _lastInput : null;
        if (comesUp) typed ??= FindInputBeforeClick(_keyPanel);
        if (panel != null && typed.Exists() && !IsInside(typed, panel))
        {
            _interruptedInputs.TryAdd(panel, typed);
            typed.isSelected = false;
        }
        if (enter != null && enter != _enterPanel) _closedEnterPanel.Duration = InputGrace.SurpriseTime;
        _keyPanel = panel;
        _lastInput = UITextInput.selection;
        _enterPanel = enter;
    }

    /// <summary>Whoever is gone gives the keys back, even if something else lay before it: a question there takes them again.</summary>
    private bool RestoreInputFocus()
    {
        var isBack = false;
        foreach (var (panel, before) in _interruptedInputs)
        {
            if (AllPanels.Contains(panel)) continue;
            _interruptedInputs.Remove(panel);
            if (!before.Exists() || UITextInput.selection != null) continue;
            before.ResumeEditing();
            isBack = true;
        }
        return isBack;
    }

    /// <summary>Panels that nobody sees, and those without a button for a key, let it pass to the next one: beside the bag Enter still belongs to
    /// the craftsman. Nothing passes a panel that asks something, or one that fills the screen: nobody sees what lies behind.</summary>
    private BasePanel? FindKeyPanel(params ReadOnlySpan<Key> keys)
    {
        BasePanel? top = null;
        var ground = WindowManage.TopModalPanel;
        foreach (var open in AllPanels)
            if (open is BasePanel panel && IsAbove(panel, top)
                && (ground == null || UIPanel.Compare(panel.GetObj().GetComponentInParent<UIPanel>(), ground) > 0))
                foreach (var key in keys)
                    if (Handles(panel, key) || panel.IsBlurBak() || panel.IsFullScreen()) top = panel;
        return top;
    }

    /// <summary>Whether the panel is seen, and before the other one.</summary>
    private static bool IsAbove(IPanel panel, IPanel? other) => panel.GetObj().OrNull() is { ActiveInHierarchy: true } seen
        && (other == null || UIPanel.Compare(seen.GetComponentInParent<UIPanel>(), other.GetObj().GetComponentInParent<UIPanel>()) > 0);

    private static bool Handles(BasePanel panel, Key key) => key == Key.Enter ? panel.HandlesEnter : panel.HandlesEscape;

    private UITextInput? FindInputBeforeClick(IPanel? panel) => panel != null && _inputBeforeClick.Exists() && IsInside(_inputBeforeClick, panel) ? _inputBeforeClick : null;

    private static bool IsInside(UITextInput box, IPanel panel) => panel.GetObj().Exists() && box.Transform.IsBelow(panel.GetObj().Transform);
}
