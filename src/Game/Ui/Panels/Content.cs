namespace Dawnmere.Game;

/// <summary>A tab: its panel, its red dots and the game function that unlocks it.</summary>
public class Content(int id, string name, int[] type, int isOpen, Type classType, string folder) : ContentData(folder, classType, [])
{
    public int id = id;
    public string name = name;
    public int[] type = type;
    public int isOpen = isOpen;

    public Content(int id, string name, int type, int isOpen, Type classType, string folder)
        : this(id, name, [type], isOpen, classType, folder)
    {
    }
}
