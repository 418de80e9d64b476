namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Anything that lives on the map: players, monsters, villagers.</summary>
[Pending]
public partial class GSprite : IObject
{
    public int RoleID { get; set; }

    /// <summary>Its place on the map, in centimetres.</summary>
    public int cx { get; set; }

    public int cy { get; set; }

    /// <summary>The root of its model, null while it has none.</summary>
    public Transform? CurrTrans => null;
}
