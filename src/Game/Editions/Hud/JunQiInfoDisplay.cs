namespace Dawnmere.Game;

/// <summary>Shows the owner's name above a banner that is part of the scenery.</summary>
public sealed class JunQiInfoDisplay : NameDisplay
{
    private const string Words = "Label_MonsterName", Ground = "Sprite_Bg";
    private const int Below = -50, Rim = 32;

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
            if (JunQiName != null) JunQiName.color = value;
        }
    }

    private protected override (SceneObject?, string) Source => (Resources.Load<SceneObject>("Prefabs/FollowInfo/MonsterInfo"), Words);

    private protected override void Write(UILabel label)
    {
        (label.text, label.fontSize, label.color) = (JunQiNameText, 14, Colors.GetWithColor(NameColor));
        label.Transform.LocalPosition = label.Transform.LocalPosition with { Y = Below };
        Bg = label.Transform.Find(Ground)?.Host.GetComponent<UISprite>();
        if (!showGg || Bg == null)
            return;
        Bg.width = label.width + Rim;
        Bg.Host.SetActive(true);
    }
}
