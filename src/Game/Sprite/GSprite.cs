namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Anything that lives on the map: players, monsters, villagers.</summary>
[Pending]
public partial class GSprite
{
    public int RoleID { get; set; }

    /// <summary>Its place on the map, in centimetres.</summary>
    public int PosX { get; set; }

    public int PosY { get; set; }
}
