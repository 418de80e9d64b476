namespace Dawnmere.Game;

/// <summary>Watches the frame rate. Where it stays low, it makes the picture simpler and tells the player.</summary>
public class SystemSettingManager
{
    private const float SmoothingFactor = 1 / 80f, DisplayInterval = 0.4f;

    private static readonly SystemSettingManager SingleInstance = new();

    /// <summary>Shows the frame rate; the scripts set it.</summary>
    public Action<float>? refreshFpsShow;

    /// <summary>The lowest good frame rate, and for how many seconds it may be missed.</summary>
    public int ZhenShu;
    public int ZhenShuTime;

    /// <summary>How long the last 80 frames took, smoothed.</summary>
    public float secFor80Frame = 2;
    public float nextUpdateTime;

    /// <summary>For how long the rate has been low.</summary>
    public float chixuTime;

    /// <summary>The player has not declined further notices.</summary>
    public bool openFpsTip = true;
    public bool FpsTipIsOpen;

    public static SystemSettingManager GetInstance() => SingleInstance;

    public void Init()
    {
        ZhenShu = Global.SafeConvertToInt32(ConfigSystemParam.GetSystemParamByName("ZhenShu")?.Split(',')[0]);
        ZhenShuTime = Global.SafeConvertToInt32(ConfigSystemParam.GetSystemParamByName("ZhenShuTime"));
    }

    /// <summary>The player has chosen a quality himself: what was hidden to save time comes back.</summary>
    public static void RestoreEffects()
    {
        if (Global.Data.SysSetting is not { HideGameEffect: true } settings)
            return;
        settings.HideGameEffect = false;
        Global.CloseRoleWeaponDunEffect(true);
    }

    /// <summary>Once a frame. A window that is put away takes its time.</summary>
    public void Update()
    {
        if (Window.Current is { IsMinimised: true })
            return;
        secFor80Frame = secFor80Frame * (1 - SmoothingFactor) + GameTime.Delta;
        var rate = 1 / SmoothingFactor / secFor80Frame;
        if (GameTime.Time > nextUpdateTime)
        {
            nextUpdateTime += DisplayInterval;
            refreshFpsShow?.Invoke(rate);
        }
        chixuTime = rate < ZhenShu ? chixuTime + GameTime.Delta : 0;
        if (chixuTime > ZhenShuTime)
            LowerQuality();
    }

    private void LowerQuality()
    {
        var canTell = openFpsTip && !FpsTipIsOpen;
        if (QdQualityManager.CurrentQuality < KyRenderQuality.Low)
        {
            chixuTime = 0;
            if (!canTell)
                return;
            QdQualityManager.CommandLineQuality = null;
            QdQualityManager.QualitySetting = KyQualitySetting.Low;
            ShowNotice(static () => PlayZone.ShowSystemSettingWindow_Proxy(0));
        }
        else if (canTell && Global.Data.SysSetting is { HideGameEffect: false } settings)
        {
            settings.HideGameEffect = true;
            Global.CloseRoleWeaponDunEffect(false);
            QdQualityManager.ParticleEnabled = false;
            ShowNotice(null);
        }
    }

    private void ShowNotice(Action? openSettings)
    {
        FpsTipIsOpen = true;
        Super.ShowMessageBoxExMiddle(Global.GetLang("设置自动变更"), LangVO.GetContent(619192), "", 0, true, (_, choice) =>
        {
            if (choice.ID == 0)
                openSettings?.Invoke();
            FpsTipIsOpen = false;
        }, () => openFpsTip = false, Global.GetLang("前往设置"), Global.GetLang("知道了"));
    }
}
