namespace Dawnmere.Widgets;

/// <summary>A line or box that the player types into, with caret, selection, clipboard and input method as on any desktop.</summary>
public partial class UITextInput : Behaviour, IPointerTarget
{
    private static readonly List<UITextInput> Active = [];

    /// <summary>Shows the text; its size is the room there is. The one on the object or below it unless set.</summary>
    public UILabel? label;

    /// <summary>Shown in <see cref="placeholderColor"/> while nothing is typed.</summary>
    [field: Serialized]
    public string placeholder
    {
        get;
        set => (field, _isStale) = (value, true);
    } = "";

    public Color placeholderColor = new(0.6f, 0.6f, 0.6f);
    public Color caretColor = new(1, 1, 1, 0.9f), selectionColor = new(0.35f, 0.6f, 0.95f, 0.5f);

    /// <summary>Shows a dot for each character and copies nothing out.</summary>
    public bool isPassword;

    /// <summary>Takes line breaks: Enter makes one, Control and Enter submits.</summary>
    public bool isMultiLine;

    /// <summary>The most characters it takes; 0 for any number.</summary>
    public int characterLimit;

    /// <summary>Characters that it passes over.</summary>
    public string refused = "";

    /// <summary>Takes digits and nothing else, also those that an input method makes as wide as its signs.</summary>
    public bool isNumber;

    public List<TemplateCall> onChange = [], onSubmit = [];

    private int _caret, _anchor;
    private bool _replacesOnClick;
    [Serialized] private Color? _textColor;

    /// <summary>The input that has the keys, or null.</summary>
    public static UITextInput? selection { get; private set; }

    /// <summary>What was typed.</summary>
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

    /// <summary>Where the next character goes, counted in the text.</summary>
    public int caret { get => _caret; set => Move(value, false); }

    public (int From, int To) selectedRange => (Math.Min(_caret, _anchor), Math.Max(_caret, _anchor));

    public string selectedText => value[selectedRange.From..selectedRange.To];

    public bool TakesDrag => true;

    public void SelectAll()
    {
        (_anchor, _caret) = (0, value.Length);
        _isStale = true;
    }

    /// <summary>What is typed next takes the place of everything, also when the player clicks there first, as many do before they write.
    /// His second click goes to a letter.</summary>
    public void SelectToReplace()
    {
        SelectAll();
        _replacesOnClick = true;
    }

    /// <summary>Has the keys again: the player writes on where he was, whatever is chosen for those who come to write.</summary>
    public void ResumeEditing()
    {
        var anchor = _anchor;
        var caret = _caret;
        isSelected = true;
        OnBeforeInput();
        _anchor = anchor;
        _caret = caret;
    }

    /// <summary>Puts a text in place of the selection.</summary>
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

    /// <summary>Gives the strokes that nobody has read to whichever input has the keys at each.</summary>
    public static void ReadKeys(bool beforeClick = false)
    {
        while (Input.ReadKeyPress(out var stroke, beforeClick))
            HandleKeyPress(stroke);
    }

    /// <summary>What Enter does.</summary>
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
            // Hidden objects are not told.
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

    /// <summary>Never cuts a character of two halves.</summary>
    private static string Shorten(string text, int most) =>
        text.Length <= most ? text : text[..(most > 0 && char.IsHighSurrogate(text[most - 1]) ? most - 1 : Math.Max(0, most))];
}
