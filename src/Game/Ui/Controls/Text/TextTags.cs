namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>What a control stands for.</summary>
public class BaseTag
{
    public string? Tag;
    public int Type;
    public int ID;

    public BaseTag(int id) => ID = id;

    public BaseTag(string? tag, int id, int type) => (Tag, ID, Type) = (tag, id, type);
}

/// <summary>A sender that is known by its text only.</summary>
public class BaseSender
{
    public string? Text;
}

/// <summary>The item or player that a stretch of text points at.</summary>
public class GMUTag
{
    public string? MyId;
    public string? Quality;
}

/// <summary>A stretch of text with a look and a meaning of its own.</summary>
public class TextBlockTag
{
    public uint color;
    public bool underLine;
    public int startIndex;
    public int endIndex;
    public GMUTag? tag;
    public int key;
}

/// <summary>How a text is to be written.</summary>
public class TextFormat
{
    public string? font;
    public uint color;
    public int size;
    public bool underline;
    public bool bold;
}

/// <summary>A font by its name.</summary>
public class FontFamilySL(string fontName)
{
    public string FontName { get; set; } = fontName;
}

/// <summary>Text controls keep one for their callers; it changes nothing.</summary>
public class StyleSheet;
