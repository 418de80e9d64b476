namespace Dawnmere.Game;

/// <summary>One entry of the pick-up filter.</summary>
public sealed class WuPinShiQuData
{
    public int sqType; // category of goods
    public bool isSelect;
    public string name = "";
}
