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

/// <summary>Has no effect. Text controls keep it for their callers.</summary>
public class StyleSheet;
