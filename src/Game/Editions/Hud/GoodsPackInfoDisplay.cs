namespace Dawnmere.Game;

/// <summary>Shows a name above an item that is part of the scenery.</summary>
public sealed class GoodsPackInfoDisplay : NameDisplay
{
    private const string LabelName = "Label_GoodsName";

    /// <summary>Template of the name display. Its child with this name contains the label.</summary>
    public SceneObject? Prefab;

    public string GoodsNameText = "";

    public UILabel? GoodsName => Label;

    [field: Serialized]
    public Color GoodsNameColor
    {
        get;
        set
        {
            field = value;
            if (GoodsName != null) GoodsName.color = value;
        }
    } = Color.White;

    private protected override (SceneObject?, string) Source => (Prefab.OrNull(), LabelName);

    private protected override void Write(UILabel label) => (label.text, label.color) = (Global.GetLang(GoodsNameText), GoodsNameColor);
}
