namespace Dawnmere.Game;

/// <summary>A section of a text with its own style and link.</summary>
public class GTextData
{
    public string? key;
    public int startIndex;
    public uint color;
    public int endIndex;
    public bool underline;
    public int type;
    public int goodsId;
    public int RoleID = -1;
    public int Quality;
    public bool bold;
}
