namespace ZaVidaRideva.GameEngine.Decoration;

/// <summary>An effect that stands on the map or hangs on somebody.</summary>
public partial class GDecoration : PlacedObject
{
    [Pending]
    public override void Start()
    {
    }

    [Pending]
    public override void Destroy()
    {
    }
}
