namespace ZaVidaRideva.GameEngine.Decoration;

/// <summary>An effect that stands on the map or hangs on somebody.</summary>
[Pending]
public partial class GDecoration : IObject
{
    public int cx { get; set; }

    public int cy { get; set; }

    /// <summary>Whom it hangs on.</summary>
    public object? Tag { get; set; }

    public Transform? Parent { get; set; }

    public void Destroy()
    {
    }
}
