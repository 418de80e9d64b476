namespace Dawnmere.Game;

/// <summary>Monitors the frame rate. If it stays low, the quality is reduced, and the player is told.</summary>
public class SystemSettingManager
{
    private const float SmoothingFactor = 1 / 80f;

    /// <summary>In seconds.</summary>
    private const float DisplayInterval = 0.4f;

    private static readonly SystemSettingManager SingleInstance = new();

    /// <summary>Displays the frame rate, if scripts have set it.</summary>
    public Action<float>? refreshFpsShow;

    /// <summary>Lowest acceptable frame rate. <see cref="ZhenShuTime"/> is for how many seconds it may be lower.</summary>
    public int ZhenShu;
    public int ZhenShuTime;

    /// <summary>Duration of the last 80 frames in seconds, smoothed.</summary>
    public float secFor80Frame = 2;
    public float nextUpdateTime;

    /// <summary>For how many seconds the frame rate has been too low.</summary>
    public float chixuTime;

    /// <summary>Whether the player wants notices about a low frame rate. If not, the quality is not reduced either.</summary>
    public bool openFpsTip = true;
    public bool FpsTipIsOpen;

    public static SystemSettingManager GetInstance() => SingleInstance;

    public void Init()
    {
        ZhenShu = Global.SafeConvertToInt32(ConfigSystemParam.GetSystemParamByName("ZhenShu")?.Split(',')[0]);
        ZhenShuTime = Global.SafeConvertToInt32(ConfigSystemParam.GetSystemParamByName("ZhenShuTime"));
    }

    /// <summary>Shows the effects again that were hidden to save time. Called when the player selects a quality.</summary>
    public static void RestoreEffects()
    {
        if (Global.Data.SysSetting is not { HideGameEffect: true } settings)
            return;
        settings.HideGameEffect = false;
        Global.CloseRoleWeaponDunEffect(true);
    }

    /// <summary>Called once per frame. Ignores a minimised window, because it runs slowly.</summary>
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
