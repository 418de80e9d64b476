namespace ZaVidaRideva.GameEngine.Interface;

/// <summary>Anything that stands on the map.</summary>
[Pending]
public partial interface IObject
{
    /// <summary>Where it stands, in centimetres.</summary>
    int cx { get; set; }

    int cy { get; set; }

    /// <summary>Gives back what it shows. A second call does nothing.</summary>
    void Destroy();
}
