namespace Dawnmere.Game;

/// <summary>A list under the name that older screens use.</summary>
public class StackPanel : ListBox
{
    public string Orientation = "";
}
