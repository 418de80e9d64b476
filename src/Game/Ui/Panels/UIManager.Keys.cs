namespace UI;

// Keyboard focus: keys go to the focused text input, else to the topmost panel that handles them, else to the game world.
public sealed partial class UIManager
{
    /// <summary>Text inputs that have lost the focus to a panel, by panel.</summary>
    private readonly Dictionary<IPanel, UITextInput> _interruptedInputs = [];

    /// <summary>The panel that handled the last Enter. A second Enter shortly afterwards must not reach the panel behind it.</summary>
    private readonly InputGrace _lastEnter = new(InputGrace.DoubleClickTime);
    /// <summary>The last panel with an Enter button that has closed. For a moment Enter still counts as meant for it, unless the player has
    /// pressed another key or clicked.</summary>
    private readonly InputGrace _closedEnterPanel = new(InputGrace.SurpriseTime);

    /// <summary>The input or panel that was closed last. An Escape shortly afterwards was still meant for it.</summary>
    private readonly InputGrace _lastClosed = new(InputGrace.DoubleClickTime);

    private BasePanel? _keyPanel;
    private BasePanel? _enterPanel;
    private UITextInput? _lastInput;

    /// <summary>Outside the game world: the input that had the focus before the last click, until a key is pressed. A click on a button
    /// first takes the focus from the input, and only then the button opens its panel.</summary>
    private UITextInput? _inputBeforeClick;

    /// <summary>Keys that were typed while a map was loading, starting with Enter.</summary>
    private readonly List<KeyPress> _keysWhileLoading = [];

    /// <summary>Seconds in which a newly opened panel ignores keys, because they were meant for something else.</summary>
    private double _keyDelay = InputGrace.SurpriseTime;

    /// <summary>Handles keys in the game world that no input and no panel has handled. Null outside the game world.</summary>
    public Action<Key>? WorldKeyHandler { get; set; }

    /// <summary>Whether a panel is asking the player something or is about to: a panel with a blurred background, or a modal script
    /// window.</summary>
    public bool HasOpenQuestion => HasQuestion(onlyPending: false) || WindowManage.TopModalPanel != null;

    /// <param name="onlyPending">Whether to count only panels that still wait for a download or screenshot. The key that has opened such a
    /// panel must not press a button a second time.</param>
    private bool HasQuestion(bool onlyPending)
    {
        foreach (var (id, request) in _requests)
            if ((!onlyPending || request.PendingCount > 0) && Setting.TryGetUIData(id, out var data) && data.Has(UIData.UI_MASK_BlurBak))
                return true;
        return false;
    }

    /// <summary>Whether a panel handles Enter, so that nothing else receives it.</summary>
    public bool HasEnterPanel => _enterPanel != null;

    /// <summary>Whether a panel or input was closed a moment ago. A further Escape was still meant for it, so it must not do what Escape
    /// does without a panel.</summary>
    public bool HasJustClosed => _lastClosed.IsActive;

    /// <summary>Seconds in which a panel that opens now ignores keys. 0 if the player opens it with a click. Before he enters the game
    /// world the time is shorter.</summary>
    internal double NewPanelKeyDelay
    {
        get
        {
            if (UIPointer.isDispatching)
                return 0;
            return WorldKeyHandler == null ? Math.Min(_keyDelay, InputGrace.DoubleClickTime) : _keyDelay;
        }
    }

    /// <summary>Runs an action that the player has requested, perhaps a while ago. Panels that it opens accept keys at once.</summary>
    public void RunForPlayer(Action action) => RunWithKeyDelay(0, action);

    private void RunWithKeyDelay(double delay, Action action)
    {
        var before = _keyDelay;
        _keyDelay = delay;
        try
        {
            action();
        }
        finally
        {
            _keyDelay = before;
        }
    }

    /// <summary>Called once per frame. Handles the typed keys one by one, because each of them may move the focus.</summary>
    internal void ReadKeys()
    {
        // In the game world the keys after a click are for walking, so the input does not get its focus back.
        if (Input.IsButtonDown(0) || Input.IsButtonDown(1))
        {
            _closedEnterPanel.Duration = 0;
            _inputBeforeClick = WorldKeyHandler == null ? _lastInput : null;
            LogHandler(null, UIPointer.owner);
        }
        UpdateKeyFocus();
        if (_keysWhileLoading.Count > 0 && !UIIsOpen(UIDefine.eLoadingMap)) ReplayKeysAfterLoading();
        while (Input.ReadKeyPress(out var keyPress)) HandleKey(keyPress);
    }

    private void HandleKey(KeyPress keyPress)
    {
        _inputBeforeClick = null;
        if (keyPress.Key != Key.Enter) _closedEnterPanel.Duration = 0;
        RunWithKeyDelay(keyPress.Key == Key.Enter ? InputGrace.DoubleClickTime : 0, () => LogHandler(keyPress, RouteKey(keyPress)));
        UpdateKeyFocus();
    }

    /// <summary>Replays the keys that were typed while the map was loading, until no text input has the focus any more. The rest are
    /// dropped, because they must not move the character. None of them answers a question that was open behind the loading
    /// screen.</summary>
    private void ReplayKeysAfterLoading()
    {
        KeyPress[] typed = WorldKeyHandler == null ? [] : [.. _keysWhileLoading];
        _keysWhileLoading.Clear();
        _enterPanel?.IgnoreKeysFor(InputGrace.SurpriseTime);
        foreach (var keyPress in typed)
        {
            HandleKey(keyPress);
            if (UITextInput.selection == null)
                return;
        }
    }

    /// <summary>Passes a key to the first that handles it: the text input, a button of the topmost panel, the panel itself, else the game
    /// world.</summary>
    /// <returns>What has handled the key, for the log. Null for the game world.</returns>
    private object? RouteKey(KeyPress keyPress)
    {
        // Looked up first, because the input may close its panel with this key.
        var input = UITextInput.selection;
        var panel = FindKeyPanel(keyPress.Key);
        if (TryDropWhileWaiting(keyPress)) return "nothing while the game waits";
        if (panel is LoadingMap && TryKeepWhileLoading(keyPress)) return panel;
        // During a cutscene Escape leaves the covered text input and also skips the cutscene.
        if (keyPress.Key == Key.Escape && panel is SkipPart && input.Exists())
        {
            input.isSelected = false;
            input = null;
        }
        if (input == null) OnTextTyped(keyPress, panel);
        if (UITextInput.HandleKeyPress(keyPress) || keyPress.IsRepeated)
        {
            if (keyPress.Key == Key.Escape) _lastClosed.Start(input);
            return input ?? UITextInput.selection;
        }
        if (TryPressButton(keyPress.Key, panel, input) is { } handler) return handler;
        if (input != null) return input;
        if (panel is { InterruptsTyping: true }) return panel;
        if (keyPress.Key == Key.Enter && _closedEnterPanel.IsActive) return _closedEnterPanel;
        WorldKeyHandler?.Invoke(keyPress.Key);
        return null;
    }

    /// <summary>Drops keys while the login waits for the server, so that the name and password do not change. Returns whether the key was
    /// dropped.</summary>
    private bool TryDropWhileWaiting(KeyPress keyPress)
    {
        var isIgnored = Super.IsWaiting && WorldKeyHandler == null;
        if (isIgnored) Input.ConsumePress(keyPress.Key);
        return isIgnored;
    }

    /// <summary>While a map loads, Enter begins a chat message. It is kept with the keys that follow until the map is loaded. Returns false
    /// if the key was not part of a message.</summary>
    private bool TryKeepWhileLoading(KeyPress keyPress)
    {
        if (_keysWhileLoading.Count == 0
            && (keyPress is not { Key: Key.Enter, IsRepeated: false } || _closedEnterPanel.IsActive || _lastEnter.IsActive))
            return false;
        // A held key, or W, A, S or D pressed twice after Enter, means walking and not typing.
        var isStep = keyPress.Key is Key.W or Key.A or Key.S or Key.D && _keysWhileLoading is [_, var last] && last.Key == keyPress.Key;
        if (keyPress.Text.Length > 0 && (keyPress.IsRepeated || isStep)) _keysWhileLoading.Clear();
        else _keysWhileLoading.Add(keyPress);
        return true;
    }

    /// <summary>Handles text that is typed without a focused input. If a panel has taken the focus from an input, it ignores keys until the
    /// player stops typing.</summary>
    private void OnTextTyped(KeyPress keyPress, BasePanel? panel)
    {
        if (keyPress.Text.Length > 0 && panel != null && _interruptedInputs.TryGetValue(panel, out var previousInput))
        {
            panel.IgnoreKeysFor(InputGrace.SurpriseTime);
            // The loading screen closes by itself, so the text goes into the input behind it.
            if (previousInput.Exists() && UIIsOpen(UIDefine.eLoadingMap)) previousInput.Insert(keyPress.Text);
        }
        if (!string.IsNullOrWhiteSpace(keyPress.Text)) panel.OrNull()?.OnTextTyped(keyPress.Text);
    }

    /// <summary>Lets the panel handle Enter and Escape with its buttons. A panel that has just opened blocks the key without reacting.
    /// Returns what has handled the key, or null.</summary>
    private object? TryPressButton(Key key, BasePanel? panel, UITextInput? input)
    {
        if (key is not (Key.Enter or Key.Escape) || Super.IsWaiting || !panel.Exists() || !Handles(panel, key))
            return null;
        if (input != null && (input.isMultiLine || !input.Exists() || !IsInside(input, panel)))
            return null;
        Input.ConsumePress(key);
        if (!panel.AcceptsKeys || HasQuestion(onlyPending: true))
            return "nothing yet";
        if (key == Key.Enter)
        {
            // An Enter that is pressed twice or held must not also confirm the panel behind.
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

    /// <summary>Logs what has handled a key or click, but never which letters the player types.</summary>
    private static void LogHandler(KeyPress? press, object? handler)
    {
        var isLetter = press is { } keyPress && (keyPress.Text.Length > 0 || keyPress.Key is < Key.F1 or > Key.ToggleFullscreen);
        var isTyping = isLetter && handler is UITextInput;
        if (!OBDebug.IsOpen || press is { IsRepeated: true } || isTyping)
            return;
        var cause = press is { } pressed ? $"{pressed.Key}" : "click";
        OBDebug.Log($"{(isLetter ? "a letter" : cause)}: {GetLogName(handler)}");
    }

    private static object GetLogName(object? handler) => handler switch
    {
        null => "the world",
        InputGrace grace => $"still {GetLogName(grace.Target)}",
        SceneObject sceneObject => sceneObject.GetComponentInParent<BasePanel>() is { } panel ? GetLogName(panel) : sceneObject.Name,
        Component part => part.GetType().Name,
        _ => handler,
    };

    /// <summary>Moves the keyboard focus when panels open or close. A new panel takes it from text inputs elsewhere and returns it when it
    /// closes. In the game world only panels that ask something do so; beside all others the player continues to type.</summary>
    private void UpdateKeyFocus()
    {
        var panel = FindKeyPanel(Key.Enter, Key.Escape);
        var enter = FindKeyPanel(Key.Enter) is { HandlesEnter: true } asked ? asked : null;
        if (_enterPanel != null && WorldKeyHandler != null && !(AllPanels.Contains(_enterPanel) && _enterPanel.HandlesEnter))
            _closedEnterPanel.Start(_enterPanel);
        if (_keyPanel != null && WorldKeyHandler != null && !AllPanels.Contains(_keyPanel)) _lastClosed.Start(_keyPanel);
        var isNewPanel = !RestoreInputFocus() && panel != _keyPanel;
        var input = isNewPanel && WorldKeyHandler == null ? _lastInput : null;
        if (panel is { InterruptsTyping: true }) input = UITextInput.selection;
        if (isNewPanel) input ??= FindInputBeforeClick(_keyPanel);
        if (panel != null && input.Exists() && !IsInside(input, panel))
        {
            _interruptedInputs.TryAdd(panel, input);
            input.isSelected = false;
        }
        if (enter != null && enter != _enterPanel) _closedEnterPanel.Duration = InputGrace.SurpriseTime;
        _keyPanel = panel;
        _lastInput = UITextInput.selection;
        _enterPanel = enter;
    }

    /// <summary>Returns the focus to an input when the panel that took it has closed. Returns whether an input got it.</summary>
    private bool RestoreInputFocus()
    {
        var isBack = false;
        foreach (var (panel, previousInput) in _interruptedInputs)
        {
            if (AllPanels.Contains(panel)) continue;
            _interruptedInputs.Remove(panel);
            if (!previousInput.Exists() || UITextInput.selection != null) continue;
            previousInput.ResumeEditing();
            isBack = true;
        }
        return isBack;
    }

    /// <summary>Returns the topmost visible panel that handles one of these keys, or null. Panels with a blurred background and full-screen
    /// panels are returned even if they handle none, because they block all panels behind them. Modal windows do so as well.</summary>
    private BasePanel? FindKeyPanel(params ReadOnlySpan<Key> keys)
    {
        BasePanel? top = null;
        var modalPanel = WindowManage.TopModalPanel;
        foreach (var open in AllPanels)
            if (open is BasePanel panel && IsAbove(panel, top)
                && (modalPanel == null || UIPanel.Compare(panel.GetObj().GetComponentInParent<UIPanel>(), modalPanel) > 0))
                foreach (var key in keys)
                    if (Handles(panel, key) || panel.IsBlurBak() || panel.IsFullScreen()) top = panel;
        return top;
    }

    /// <summary>Whether the panel is visible and in front of the other one.</summary>
    private static bool IsAbove(IPanel panel, IPanel? other) => panel.GetObj().OrNull() is { ActiveInHierarchy: true } seen
        && (other == null || UIPanel.Compare(seen.GetComponentInParent<UIPanel>(), other.GetObj().GetComponentInParent<UIPanel>()) > 0);

    private static bool Handles(BasePanel panel, Key key) => key == Key.Enter ? panel.HandlesEnter : panel.HandlesEscape;

    private UITextInput? FindInputBeforeClick(IPanel? panel) =>
        panel != null && _inputBeforeClick.Exists() && IsInside(_inputBeforeClick, panel) ? _inputBeforeClick : null;

    private static bool IsInside(UITextInput input, IPanel panel) =>
        panel.GetObj().Exists() && input.Transform.IsBelow(panel.GetObj().Transform);
}
