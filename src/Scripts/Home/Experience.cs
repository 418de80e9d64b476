namespace Dawnmere.Scripts.Home;

/// <summary>How far the next level is, along the lower edge, and whether foes bring double today.</summary>
public sealed class Experience : Behaviour
{
    public GImgProgressBar Bar = null!;
    public SceneObject Double = null!;

    private double _nextLook;

    public static bool IsDoubleToday => ConfigSystemParam.GetSystemParamIntArrayByName("DoubleExperienceDays", ',')?.Contains((int)(Global.GetCorrectDateTime().DayOfWeek + 6) % 7 + 1) == true;

    protected override void OnUpdate()
    {
        if (Global.Data.roleData is { } role && ConfigLevelUp.GetExperienceByLevel(role.Level) is > 0 and var needed) Bar.Percent = (double)role.Experience / needed;
        if (GameTime.RealTime < _nextLook)
            return;
        _nextLook = GameTime.RealTime + 60;
        Double.SetActive(IsDoubleToday);
    }
}
