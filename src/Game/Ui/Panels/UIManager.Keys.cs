namespace UI;

// Who has the keys: the text box that the player types into, else the panel that lies on top and has a use for them.
public sealed partial class UIManager
{
    /// <summary>Whom each panel has taken the keys from.</summary>
    private readonly Dictionary<IPanel, UITextInput> _typedBefore = [];

    private IPanel? _keyPanel;
    private UITextInput? _typed;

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

    /// <summary>Enter and Escape press the buttons that the panel has for them. Once a frame.</summary>
    internal void ReadKeys()
    {
        MoveKeys();
        UITextInput.ReadSelected();
        _typed = UITextInput.selection;
        // While an input method has something in the making, the keys are its own.
        if (Super.IsWaiting || Input.Composition.Length > 0 || _keyPanel is not BasePanel panel || !panel.Exists() || !panel.IsSeen)
            return;
        if (_typed != null && !IsIn(_typed, panel))
            return;
        if (panel.TakesEscape && Input.Take(Key.Escape))
            panel.OnEscape();
        else if (panel.TakesEnter && _typed is not { isMultiLine: true } && Input.Take(Key.Enter))
            panel.OnConfirm();
    }

    /// <summary>A panel that comes up takes the keys from text boxes elsewhere, and gives them back when it closes.</summary>
    private void MoveKeys()
    {
        var panel = FindKeyPanel();
        if (panel == _keyPanel)
            return;
        if (_keyPanel != null && !AllPanels.Contains(_keyPanel) && _typedBefore.Remove(_keyPanel, out var before) && before.Exists() && UITextInput.selection == null)
            before.isSelected = true;
        else if (panel != null && _typed.Exists() && !IsIn(_typed, panel) && _typedBefore.TryAdd(panel, _typed))
            _typed.isSelected = false;
        _keyPanel = panel;
    }

    /// <summary>Panels that nobody sees, and those without a button for a key, let the keys pass to the next one.</summary>
    private BasePanel? FindKeyPanel()
    {
        for (var i = _stacks.Length - 1; i >= 0; i--)
            for (var at = _stacks[i]?.Depths.Count - 1 ?? -1; at >= 0; at--)
                if (_stacks[i].Depths[at].ui is BasePanel panel && panel.Exists() && panel.Host.ActiveInHierarchy && (panel.TakesEnter || panel.TakesEscape))
                    return panel;
        return null;
    }

    private static bool IsIn(UITextInput box, IPanel panel) => panel.GetObj().Exists() && box.Transform.IsBelow(panel.GetObj().Transform);
}
