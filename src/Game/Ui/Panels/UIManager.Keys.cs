namespace UI;

// Who has the keys: the text box that the player types into, else the panel that lies on top and has a use for them.
public sealed partial class UIManager
{
    /// <summary>For so long Enter may still be meant for a panel that is gone.</summary>
    private const double SecondThought = 1.5;

    /// <summary>Whom each panel has taken the keys from.</summary>
    private readonly Dictionary<IPanel, UITextInput> _typedBefore = [];

    private IPanel? _keyPanel, _enterPanel;
    private UITextInput? _typed;
    private bool _wasClicked;
    private double _goneAt = -SecondThought;

    /// <summary>The panel that no other window covers.</summary>
    private IPanel? Top
    {
        get
        {
            for (var i = _stacks.Length - 1; i >= 0; i--)
                if (_stacks[i]?.Depths is [.., var top])
                    return top.ui;
            return null;
        }
    }

    /// <summary>What a key does in the world, when no text box and no panel has a use for it.</summary>
    public Action<Key>? PlayKey { get; set; }

    /// <summary>Whether a panel asks something, or is about to: it has a blurred picture behind it, and nothing there hears a key.</summary>
    public bool AsksSomething
    {
        get
        {
            foreach (var id in _asked.Keys)
                if (Setting.TryGetUIData(id, out var data) && data.Has(UIData.UI_MASK_BlurBak))
                    return true;
            return false;
        }
    }

    /// <summary>Hands out what was typed, stroke by stroke: each may change who has the keys. Once a frame.</summary>
    internal void ReadKeys()
    {
        var isClicked = Input.IsButtonUp(0);
        MoveKeys(isWanted: isClicked || _wasClicked);
        _wasClicked = isClicked;
        while (Input.Read(out var stroke))
        {
            // The box may close its window with this very stroke.
            var (typed, panel) = (UITextInput.selection, FindKeyPanel(stroke.Key));
            if (!UITextInput.Offer(stroke) && !stroke.IsRepeated && !Press(stroke.Key, panel, typed) && typed == null
                && (stroke.Key != Key.Enter || GameTime.RealTime > _goneAt + SecondThought))
                PlayKey?.Invoke(stroke.Key);
            MoveKeys(isWanted: stroke.Key != Key.Enter);
        }
    }

    /// <summary>Enter and Escape press the buttons that the panel has for them; one that nobody has seen yet only keeps them from others.</summary>
    private bool Press(Key key, BasePanel? panel, UITextInput? typed)
    {
        if (key is not (Key.Enter or Key.Escape) || Super.IsWaiting || !panel.Exists() || !Takes(panel, key)
            || typed != null && (typed.isMultiLine || !typed.Exists() || !IsIn(typed, panel)))
            return false;
        Input.Take(key);
        if (!panel.IsSeen)
            return true;
        if (key == Key.Enter) panel.OnConfirm();
        else panel.OnEscape();
        return true;
    }

    /// <summary>A panel that comes up takes the keys from text boxes elsewhere, and gives them back when it closes; a window beside which
    /// one plays gives none to an empty line. Behind a panel that asks something no box gets them.</summary>
    /// <param name="isWanted">Whoever has closed a panel himself, otherwise than by Enter, does not press Enter for it any more.</param>
    private void MoveKeys(bool isWanted)
    {
        var panel = FindKeyPanel(Key.Enter, Key.Escape);
        if (_enterPanel != null && !isWanted && PlayKey != null && !AllPanels.Contains(_enterPanel)) _goneAt = GameTime.RealTime;
        if (panel != _keyPanel && _keyPanel != null && !AllPanels.Contains(_keyPanel) && _typedBefore.Remove(_keyPanel, out var before)
            && before.Exists() && UITextInput.selection == null)
            before.isSelected = true;
        else if (panel != null && (panel.IsBlurBak() ? UITextInput.selection : panel != _keyPanel ? _typed : null) is { } typed && typed.Exists() && !IsIn(typed, panel))
        {
            if (typed.value.Length > 0 || panel.IsBlurBak()) _typedBefore.TryAdd(panel, typed);
            typed.isSelected = false;
        }
        (_keyPanel, _typed, _enterPanel) = (panel, UITextInput.selection, FindKeyPanel(Key.Enter) is { TakesEnter: true } asked ? asked : null);
    }

    /// <summary>Panels that nobody sees, and those without a button for a key, let it pass to the next one: beside the bag Enter still belongs to
    /// the craftsman. Nothing passes a panel that asks something.</summary>
    private BasePanel? FindKeyPanel(params ReadOnlySpan<Key> keys)
    {
        for (var i = _stacks.Length - 1; i >= 0; i--)
            for (var at = _stacks[i]?.Depths.Count - 1 ?? -1; at >= 0; at--)
                if (_stacks[i].Depths[at].ui is BasePanel panel && panel.Exists() && panel.Host.ActiveInHierarchy)
                    foreach (var key in keys)
                        if (Takes(panel, key) || panel.IsBlurBak())
                            return panel;
        return null;
    }

    private static bool Takes(BasePanel panel, Key key) => key == Key.Enter ? panel.TakesEnter : panel.TakesEscape;

    private static bool IsIn(UITextInput box, IPanel panel) => panel.GetObj().Exists() && box.Transform.IsBelow(panel.GetObj().Transform);
}
