namespace Dawnmere.Game;

/// <summary>Writes over a banner of the scenery whose it is.</summary>
public sealed class JunQiInfoDisplay : NameDisplay
{
    public string JunQiNameText = "", NameColor = "ffe56a";

    private Color? _color;

    public Color JunQiNameColor
    {
        get => _color ?? Colors.GetWithColor(NameColor);
        set
        {
            _color = value;
            if (IsActiveAndEnabled) ShowDisplayInfo();
        }
    }

    private protected override void Write(HUDNpcInfo plate) => plate.SetName(JunQiNameText, JunQiNameColor);
}
