namespace Dawnmere.Game;

/// <summary>Keeps the toolkit panels inside a window above it, in the order they were added.</summary>
[Pending]
public partial class UIPanelContain : Behaviour
{
    public void RefreshAllChild(int depth)
    {
    }
}
