namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>A skill in the form that scripts list it.</summary>
public sealed class MagicItem
{
    public int Code { get; set; }

    public int Mode { get; set; }

    public int Level { get; set; }

    public string Name { get; set; } = "";
}
