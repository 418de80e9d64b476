namespace Dawnmere.Game;

/// <summary>Names goods that belong to the scenery.</summary>
public sealed class GoodsPackInfoDisplay : NameDisplay
{
    public string GoodsNameText = "";

    [field: Bound]
    public Color GoodsNameColor
    {
        get;
        set
        {
            field = value;
            if (IsActiveAndEnabled) ShowDisplayInfo();
        }
    } = Color.White;

    private protected override void Write(HUDNpcInfo plate) => plate.SetName(Global.GetLang(GoodsNameText), GoodsNameColor);
}
