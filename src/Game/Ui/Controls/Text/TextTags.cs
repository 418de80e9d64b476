namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>Identifies what a control stands for.</summary>
public class BaseTag
{
    public string? Tag;
    public int Type;
    public int ID;

    public BaseTag(int id) => ID = id;

    public BaseTag(string? tag, int id, int type) => (Tag, ID, Type) = (tag, id, type);
}

/// <summary>A sender that is only known by its text.</summary>
public class BaseSender
{
    public string? Text;
}

/// <summary>The item or player that a part of a text links to.</summary>
public class GMUTag
{
    public string? MyId;
    public string? Quality;
}

/// <summary>A part of a text with its own format and link.</summary>
public class TextBlockTag
{
    public uint color;
    public bool underLine;
    public int startIndex;
    public int endIndex;
    public GMUTag? tag;
    public int key;
}

/// <summary>Text format.</summary>
public class TextFormat
{
    public string? font;
    public uint color;
    public int size;
    public bool underline;
    public bool bold;
}

/// <summary>A font, by its name.</summary>
public class FontFamilySL(string fontName)
{
    public string FontName { get; set; } = fontName;
}

/// <summary>Has no effect. Text controls keep it for their callers.</summary>
public class StyleSheet;
