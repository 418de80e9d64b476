/*
 * Supplies NameDisplay with the MonsterInfo prefab and writes the banner's name, colour and
 * optional background into the label found there.
 */
namespace Dawnmere.Game;

/// <summary>Shows a name above a banner that is part of the scenery.</summary>
public sealed class JunQiInfoDisplay : NameDisplay
{
    private const string LabelName = "Label_MonsterName", BackgroundName = "Sprite_Bg";
    private const int LabelOffset = -50, BackgroundMargin = 32;

    public string JunQiNameText = "", NameColor = "ffe56a";

    /// <summary>Whether the text has a background.</summary>
    public bool showGg;

    public UILabel? JunQiName => Label;

    public UISprite? Bg { get; private set; }

    public Color JunQiNameColor
    {
        get => JunQiName?.color ?? Colors.GetWithColor(NameColor);
        set
        {
            // Does not change NameColor, so the next Write restores that colour.
            if (JunQiName != null) JunQiName.color = value;
        }
    }

    private protected override (SceneObject?, string) Source => (Resources.Load<SceneObject>("Prefabs/FollowInfo/MonsterInfo"), LabelName);

    private protected override void Write(UILabel label)
    {
        (label.text, label.fontSize, label.color) = (JunQiNameText, 14, Colors.GetWithColor(NameColor));
        // Replaces Y instead of adding to it, so repeated writes do not shift the label.
        label.Transform.LocalPosition = label.Transform.LocalPosition with { Y = LabelOffset };
        Bg = label.Transform.Find(BackgroundName)?.Host.GetComponent<UISprite>();
        if (!showGg || Bg == null)
            return;
        // The width is read after the text and font size are set; a label width of 100 gives a
        // background of 132.
        Bg.width = label.width + BackgroundMargin;
        Bg.Host.SetActive(true);
    }
}
