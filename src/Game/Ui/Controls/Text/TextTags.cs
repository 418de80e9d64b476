namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>The item or player that a part of a text links to.</summary>
public class GMUTag
{
    public string? MyId;
    public string? Quality;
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
