namespace Dawnmere.Game;

/// <summary>Shows a text from the language table in the label on the same object.</summary>
public class UILang : Behaviour
{
    [Serialized] private int m_ID;
    [Serialized] private string[]? m_Formats;

    /// <summary>By default the label on the same object.</summary>
    public UILabel? Label;

    /// <summary>Number of the text; 0 for none. Setting it removes the values.</summary>
    public int ID
    {
        get => m_ID;
        set
        {
            if (m_ID == value)
                return;
            m_ID = value;
            m_Formats = null;
            SetText();
        }
    }

    /// <summary>Values for {0}, {1} and so on.</summary>
    public string[]? Formats
    {
        get => m_Formats;
        set
        {
            m_Formats = value;
            SetText();
        }
    }

    public virtual void SetText()
    {
        Find();
        if (m_ID <= 0 || !Label.Exists())
            return;
        var text = LangVO.GetContent(m_ID);
        Label.text = m_Formats is { Length: > 0 } ? StringUtil.substitute(text, m_Formats) : text;
    }

    public void Set(int id) => Set(id, "");

    public void Set(string text) => Set(text, "");

    public void Set(int id, string color)
    {
        m_ID = id;
        Set(LangVO.GetContent(id), color);
    }

    public void Set(string text, string color) => Set(text, color, "", "");

    /// <summary>Sets text and colours. Colours have six hexadecimal digits; an empty one changes nothing.</summary>
    public void Set(string text, string color, string gradientTop, string gradientBottom)
    {
        Find();
        if (!Label.Exists())
            return;
        Label.text = text;
        if (!string.IsNullOrEmpty(color))
            Label.color = UITools.ParseColor(color);
        if (!string.IsNullOrEmpty(gradientTop))
            Label.gradientTop = UITools.ParseColor(gradientTop);
        if (!string.IsNullOrEmpty(gradientBottom))
            Label.gradientBottom = UITools.ParseColor(gradientBottom);
    }

    protected override void OnCreated() => Find();

    protected override void OnStarted() => SetText();

    private void Find() => Label = Label.OrNull() ?? GetComponent<UILabel>();
}
