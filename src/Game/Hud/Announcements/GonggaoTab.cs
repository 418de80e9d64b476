namespace Dawnmere.Game;

/// <summary>A tab of the announcement board.</summary>
public sealed class GonggaoTab : BaseComponent
{
    public GButton tabBtn = null!;

    [NotSerialized] public int TabID;

    public void SetData()
    {
    }
}
