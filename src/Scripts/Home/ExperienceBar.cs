namespace Dawnmere.Scripts.Home;

/// <summary>How far the next level is, along the lower edge, and whether foes bring double today.</summary>
public sealed class ExperienceBar : Behaviour
{
    public GImgProgressBar Bar = null!;
    public SceneObject DoubleHint = null!;

    /// <summary>What foes teach, among all that a festival multiplies.</summary>
    private const int MonsterExperience = 1;

    /// <summary>The table names what a festival can multiply, the server says when.</summary>
    public static bool IsDoubleToday => ConfigJieriFanbei.isInFanbei() && ConfigJieriFanbei.FanbeiIsEffective(MonsterExperience)
        && ActivityModuleManager.GetInstance().GetConfig(MonsterExperience) is { Effective: 1 };

    protected override void OnStarted()
    {
        DoubleHint.SetActive(IsDoubleToday);
        ActivityModuleManager.GetInstance().refreshUi = () => DoubleHint.SetActive(IsDoubleToday);
    }

    protected override void OnUpdate()
    {
        // From edge to edge, however wide the window is.
        Bar.foregroundWidget!.width = (int)MathF.Ceiling(UIManager.Instance.mUISize.X);
        if (Global.Data.roleData is { } role && ConfigLevelUp.GetExperienceByLevel(role.Level) is > 0 and var needed)
            Bar.Percent = needed == long.MaxValue ? 1 : (double)role.Experience / needed;
    }
}
