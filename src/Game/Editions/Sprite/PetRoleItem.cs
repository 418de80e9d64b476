namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>What is told of a pet when it appears.</summary>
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
