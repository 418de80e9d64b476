namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>A cooldown. Its times are in ms.</summary>
public class CoolDownItem
{
    public int ID { get; set; }
    public long StartTicks { get; set; }
    public long CDTicks { get; set; }
}
