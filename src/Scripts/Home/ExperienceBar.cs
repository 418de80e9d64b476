namespace Dawnmere.Scripts.Home;

/// <summary>The experience bar along the lower edge of the screen, with a hint on days with double experience.</summary>
public sealed class ExperienceBar : Behaviour
{
    public GImgProgressBar Bar = null!;
    public SceneObject DoubleHint = null!;

    /// <summary>ID of experience from monsters, among the rewards that an event can multiply.</summary>
    private const int MonsterExperience = 1;

    /// <summary>Whether monsters give double experience today. The table must allow it and the server must have enabled it.</summary>
    public static bool IsDoubleToday => ConfigJieriFanbei.isInFanbei() && ConfigJieriFanbei.FanbeiIsEffective(MonsterExperience)
        && ActivityModuleManager.GetInstance().GetConfig(MonsterExperience) is { Effective: 1 };

    protected override void OnStarted()
    {
        DoubleHint.SetActive(IsDoubleToday);
        ActivityModuleManager.GetInstance().refreshUi = () => DoubleHint.SetActive(IsDoubleToday);
    }

    protected override void OnUpdate()
    {
        Bar.foregroundWidget!.width = (int)MathF.Ceiling(UIManager.Instance.mUISize.X);
        if (Global.Data.roleData is { } role && ConfigLevelUp.GetExperienceByLevel(role.Level) is > 0 and var needed)
            Bar.Percent = needed == long.MaxValue ? 1 : (double)role.Experience / needed;
    }
}
