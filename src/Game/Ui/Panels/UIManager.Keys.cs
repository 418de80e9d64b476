namespace UI;

// The keyboard works on the panel that lies on top.
public sealed partial class UIManager
{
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

    /// <summary>Enter and Escape press the buttons that the panel has for them. Once a frame, before the text boxes read their keys.</summary>
    internal void ReadKeys()
    {
        // While an input method has something in the making, the keys are its own.
        if (Input.Composition.Length > 0 || Top is not BasePanel panel || !panel.Exists())
            return;
        if (Input.IsDown(Key.Escape))
            panel.OnEscape();
        else if (Input.IsDown(Key.Enter) && UITextInput.selection is not { isMultiLine: true })
            panel.OnConfirm();
    }
}
