namespace Dawnmere.Game;

/// <summary>Shows a picture by its address, wherever it has to be fetched from.</summary>
[Pending]
public partial class ShowNetImage : Behaviour
{
    public string URL { get; set; } = "";
}
