namespace Dawnmere.Game;

/// <summary>Names goods that belong to the scenery.</summary>
public sealed class GoodsPackInfoDisplay : NameDisplay
{
    private const string Words = "Label_GoodsName";

    /// <summary>What is hung over them, with a part of that name.</summary>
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

    private protected override (SceneObject?, string) Source => (Prefab.OrNull(), Words);

    private protected override void Write(UILabel label) => (label.text, label.color) = (Global.GetLang(GoodsNameText), GoodsNameColor);
}
