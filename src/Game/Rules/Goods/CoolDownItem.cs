namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>For how long something cannot be used again, in milliseconds of the server's clock.</summary>
public class CoolDownItem
{
    public int ID { get; set; }
    public long StartTicks { get; set; }
    public long CDTicks { get; set; }
}
