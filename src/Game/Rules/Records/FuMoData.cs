namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>The enchantments of one kind.</summary>
public class FuMoData
{
    public int fuMoFull;
    public List<double>? valueList;
}
