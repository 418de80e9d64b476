namespace Dawnmere.Game;

/// <summary>Turns a part of an effect towards the camera.</summary>
[Pending]
public partial class FxLookAtCamera : ManualUpdateBehaviour
{
    /// <summary>The first camera of its own tree, instead of that of the world.</summary>
    public bool local;
}

/// <summary>The same about the upright axis only.</summary>
[Pending]
public partial class FxLookAtCameraYRotateOnly : ManualUpdateBehaviour
{
    public bool local;
}
