namespace Dawnmere.Game;

/// <summary>Writes over a banner of the scenery whose it is.</summary>
public sealed class JunQiInfoDisplay : Behaviour
{
    public Transform? Target;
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

    public void ShowDisplayInfo()
    {
        if (Target.Exists()) HeadPlates.Instance?.Get(this, Target, UIFollowTarget.HeightOf(Target, GspriteDisplay.Monster))?.SetName(JunQiNameText, JunQiNameColor);
    }

    public void HideDisplayInfo() => HeadPlates.Instance?.Release(this);

    protected override void OnEnabled() => ShowDisplayInfo();

    protected override void OnDisabled() => HideDisplayInfo();
}
