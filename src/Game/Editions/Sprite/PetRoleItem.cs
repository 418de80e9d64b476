namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Data of a pet that appears on the map.</summary>
public sealed class PetRoleItem
{
    public int AutoRoleID { get; set; }
    public string PetName { get; set; } = "";
    public int BodyCode { get; set; }
    public int Level { get; set; }
    public double X { get; set; }
    public double Y { get; set; }
    public double Direction { get; set; }
}
