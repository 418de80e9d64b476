namespace Dawnmere.Scripts.Home;

/// <summary>Unit frame of the player: name, level, health and mana. A click opens the character window.</summary>
public sealed class PlayerFrame : Behaviour, IPointerTarget
{
    public UILabel RoleName = null!, ClassName = null!, Level = null!, LifeText = null!, MagicText = null!;
    public GImgProgressBar Life = null!, Magic = null!;
    public UISprite Portrait = null!;

    private double _nextUpdate;

    bool IPointerTarget.TakesClick => true;

    void IPointerTarget.OnClick() => WindowDock.Toggle(UIDefine.eCharactor);

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextUpdate) || Global.Data.roleData is not { } role)
            return;
        if (RoleName.text != role.RoleName) Portrait.spriteName = Hair.PortraitOf(role.RoleName, role.RoleSex);
        RoleName.text = role.RoleName;
        ClassName.text = Global.GetOccupationStr(role.Occupation);
        Level.text = role.Level.ToString();
        Show(Life, LifeText, role.LifeV, role.MaxLifeV);
        Show(Magic, MagicText, role.MagicV, role.MaxMagicV);
    }

    private static void Show(GImgProgressBar bar, UILabel text, int current, int max)
    {
        bar.Percent = max > 0 ? (double)current / max : 0;
        text.text = $"{current} / {max}";
    }
}
