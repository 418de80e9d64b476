namespace Dawnmere.Scripts.Home;

/// <summary>Who the player is, and how he fares. A click tells more.</summary>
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
        (RoleName.text, ClassName.text, Level.text) = (role.RoleName, Global.GetOccupationStr(role.Occupation), role.Level.ToString());
        Show(Life, LifeText, role.LifeV, role.MaxLifeV);
        Show(Magic, MagicText, role.MagicV, role.MaxMagicV);
    }

    private static void Show(GImgProgressBar bar, UILabel text, int now, int most)
    {
        bar.Percent = most > 0 ? (double)now / most : 0;
        text.text = $"{now} / {most}";
    }
}
