namespace Dawnmere.Game;

/// <summary>A text input with events for focus, changes and Enter. Some properties have no effect and only store their value.</summary>
public class TextBox : UITextInput
{
    /// <summary>The text box that has the keyboard focus, or null.</summary>
    public static SceneObject? LastSelectedGo;

    /// <summary>A frame over the box: faint while the pointer is over it, fully visible while the box has the focus.</summary>
    public UIWidget? focusFrame;

    public SceneObject? SendObg;

    private bool _hadFocus;

    public event EventHandler? GotFocus, LostFocus;

    /// <summary>Raised when the text changes.</summary>
    public event EventHandler? TextChanged;

    /// <summary>Raised when the player confirms the text with Enter.</summary>
    public event EventHandler? TextBoxChanged;

    /// <summary>Raised when the player leaves the box with Escape.</summary>
    public event EventHandler? Escaped;

    /// <summary>Raised when the player presses Backspace while the box is empty.</summary>
    public event EventHandler? BackspacedWhileEmpty;

    public string Text { get => value; set => this.value = value; }

    public int FontSize { get; set; }
    public double Height { get; set; }
    public double Width { get; set; }
    public int X { get; set; }
    public int Y { get; set; }
    public uint textColor { get; set; }
    public bool mouseEnabled { get; set; }
    public bool selectable { get; set; }
    public bool TextWrapping { get; set; }
    public bool AcceptsReturn { get; set; }
    public bool background { get; set; }
    public bool border { get; set; }
    public int HorizontalScrollBarVisibility { get; set; }
    public int VerticalScrollBarVisibility { get; set; }
    public string? restrict { get; set; }
    public int caretIndex { get; set; }
    public int selectionBeginIndex { get; set; }
    public int selectionEndIndex { get; set; }
    public FontFamilySL? FontFamily { get; set; }
    public int textHeight { get; set; }
    public bool TextFontWrapping { get; set; }
    public uint borderColor { get; set; }
    public uint backgroundColor { get; set; }
    public bool Visibility { get; set; }

    /// <summary>Gives the box the keyboard focus and selects its text, so that typing replaces it.</summary>
    public void Focus()
    {
        isSelected = true;
        SelectToReplace();
    }

    public void NotFocus() => isSelected = false;

    public void OnInputChanged() => TextChanged?.Invoke(this, EventArgs.Empty);

    public void OnSubmit() => TextBoxChanged?.Invoke(this, EventArgs.Empty);

    public override void Submit()
    {
        base.Submit();
        OnSubmit();
    }

    public int getCharIndexAtPoint(double x, double y) => 0;

    public string getAppendGoodsText(int index) => "";

    public void setSelection(int begin, int end)
    {
    }

    public void setTextFormat(TextFormat? format)
    {
    }

    public void SetGoodsText(string text)
    {
    }

    public void addText(string text)
    {
    }

    protected override void OnEscape()
    {
        base.OnEscape();
        Escaped?.Invoke(this, EventArgs.Empty);
    }

    protected override void OnBackspaceInEmptyText() => BackspacedWhileEmpty?.Invoke(this, EventArgs.Empty);

    protected override void OnCreated()
    {
        base.OnCreated();
        onChange.Add((Action)OnInputChanged);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        UpdateFocusFrame();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        OnBeforeInput();
        UpdateFocusFrame();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        OnBeforeInput();
    }

    protected override void OnBeforeInput()
    {
        if (isSelected == _hadFocus)
            return;
        _hadFocus = isSelected;
        if (_hadFocus)
            LastSelectedGo = Host;
        else if (LastSelectedGo == Host)
            LastSelectedGo = null;
        (_hadFocus ? GotFocus : LostFocus)?.Invoke(this, EventArgs.Empty);
    }

    private void UpdateFocusFrame()
    {
        if (focusFrame.Exists()) focusFrame.alpha = isSelected ? 1 : UIPointer.hoveredObject == Host ? 0.45f : 0;
    }
}
