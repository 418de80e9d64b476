namespace Dawnmere.Widgets;

/// <summary>A text field with one or several lines, with caret, selection, clipboard and input methods.</summary>
public partial class UITextInput : Behaviour, IPointerTarget
{
    private static readonly List<UITextInput> Active = [];

    /// <summary>Shows the text, and its size limits the visible part. The default is the label on the object or below it.</summary>
    public UILabel? label;

    /// <summary>Shown in <see cref="placeholderColor"/> while the text is empty and the input does not have the focus.</summary>
    [field: Serialized]
    public string placeholder
    {
        get;
        set => (field, _isStale) = (value, true);
    } = "";

    public Color placeholderColor = new(0.6f, 0.6f, 0.6f);
    public Color caretColor = new(1, 1, 1, 0.9f), selectionColor = new(0.35f, 0.6f, 0.95f, 0.5f);

    /// <summary>Shows a dot for each character, and disables copying.</summary>
    public bool isPassword;

    /// <summary>Allows line breaks. Enter adds one, Control + Enter submits.</summary>
    public bool isMultiLine;

    /// <summary>Maximum number of characters, or 0 for no limit.</summary>
    public int characterLimit;

    /// <summary>Characters that are removed from the text.</summary>
    public string refused = "";

    /// <summary>Accepts only digits. Full-width digits from input methods are converted.</summary>
    public bool isNumber;

    public List<TemplateCall> onChange = [], onSubmit = [];

    private int _caret, _anchor;
    private bool _replacesOnClick;
    [Serialized] private Color? _textColor;

    /// <summary>The text input with the keyboard focus, or null.</summary>
    public static UITextInput? selection { get; private set; }

    /// <summary>The text.</summary>
    [field: Serialized]
    public string value
    {
        get;
        set
        {
            value = CleanAndLimit(value ?? "");
            if (field == value)
                return;
            field = value;
            _caret = _anchor = Math.Min(_caret, value.Length);
            if (_caret == 0)
                _caret = _anchor = value.Length;
            _isStale = true;
            if (!this.IsInTemplate())
                onChange.Run();
        }
    } = "";

    public bool isSelected
    {
        get => selection == this;
        set
        {
            if (value && IsActiveAndEnabled)
                UIPointer.selectedObject = Host;
            else if (isSelected)
                UIPointer.selectedObject = null;
        }
    }

    /// <summary>Position of the caret, as an index in the text.</summary>
    public int caret { get => _caret; set => Move(value, false); }

    public (int From, int To) selectedRange => (Math.Min(_caret, _anchor), Math.Max(_caret, _anchor));

    public string selectedText => value[selectedRange.From..selectedRange.To];

    public bool TakesDrag => true;

    public void SelectAll()
    {
        (_anchor, _caret) = (0, value.Length);
        _isStale = true;
    }

    /// <summary>Selects the whole text so that typing replaces it, also after a first click on it. A second click sets the caret.</summary>
    public void SelectToReplace()
    {
        SelectAll();
        _replacesOnClick = true;
    }

    /// <summary>Gives the focus back to the input with the same caret and selection, even if <see cref="OnBeforeInput"/> selects the
    /// text.</summary>
    public void ResumeEditing()
    {
        var anchor = _anchor;
        var caret = _caret;
        isSelected = true;
        OnBeforeInput();
        _anchor = anchor;
        _caret = caret;
    }

    /// <summary>Replaces the selection by a text.</summary>
    public void Insert(string typed)
    {
        var (from, to) = selectedRange;
        var isDeleted = typed.Length == 0;
        typed = Clean(typed);
        if (characterLimit > 0)
            typed = Shorten(typed, characterLimit - (value.Length - (to - from)));
        if (typed.Length == 0 && (from == to || !isDeleted))
            return;
        var text = string.Concat(value.AsSpan(0, from), typed, value.AsSpan(to));
        _caret = _anchor = from + typed.Length;
        _replacesOnClick = false;
        value = text;
        Move(from + typed.Length, false);
    }

    /// <summary>Passes the unread key presses to the focused text input. The focus may change between them.</summary>
    public static void ReadKeys(bool beforeClick = false)
    {
        while (Input.ReadKeyPress(out var stroke, beforeClick))
            HandleKeyPress(stroke);
    }

    /// <summary>Submits the text. The keys for this are Enter, or Control + Enter in a text with several lines.</summary>
    public virtual void Submit() => onSubmit.Run();

    void IPointerTarget.OnSelect(bool selected)
    {
        if (selected)
        {
            selection = this;
            _lastTyped = GameTime.RealTime;
        }
        else if (selection == this)
        {
            selection = null;
            TextInput.Stop();
        }
        _isStale = true;
    }

    protected override void OnCreated()
    {
        label ??= GetComponentInChildren<UILabel>(includeInactive: true);
        _textColor ??= label?.color;
    }

    protected override void OnEnabled() => Active.Add(this);

    protected override void OnStarted() => Show();

    protected override void OnDisabled()
    {
        if (isSelected)
        {
            UIPointer.selectedObject = null;
            // Inactive objects get no events.
            ((IPointerTarget)this).OnSelect(false);
        }
        Active.Remove(this);
    }

    protected override void OnUpdate()
    {
        ReadKeys();
        if (isSelected && Input.Composition != _composition)
            (_composition, _isStale) = (Input.Composition, true);
        Show();
    }

    private string CleanAndLimit(string text) => characterLimit > 0 ? Shorten(Clean(text), characterLimit) : Clean(text);

    private string Clean(string text)
    {
        text = text.Replace("\r\n", "\n").Replace('\t', ' ');
        foreach (var character in refused) text = text.Replace($"{character}", "");
        if (isNumber) text = string.Concat(text.Where(char.IsDigit).Select(static digit => (char)('0' + char.GetNumericValue(digit))));
        return isMultiLine ? text : text.Replace('\n', ' ').Replace('\r', ' ');
    }

    /// <summary>Shortens a text without splitting a surrogate pair.</summary>
    internal static string Shorten(string text, int maximum) =>
        text.Length <= maximum ? text
            : text[..(maximum > 0 && char.IsHighSurrogate(text[maximum - 1]) ? maximum - 1 : Math.Max(0, maximum))];
}
