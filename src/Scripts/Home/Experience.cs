namespace Dawnmere.Scripts.Home;

/// <summary>How far the next level is, along the lower edge.</summary>
public sealed class Experience : Behaviour
{
    public GImgProgressBar Bar = null!;

    protected override void OnUpdate()
    {
        if (Global.Data.roleData is { } role && ConfigLevelUp.GetExperienceByLevel(role.Level) is > 0 and var needed) Bar.Percent = (double)role.Experience / needed;
    }
}
