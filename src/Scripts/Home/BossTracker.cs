using Dawnmere.Scripts.Notifications;

namespace Dawnmere.Scripts.Home;

/// <summary>Tracks the boss or elite that the hero fights. Banners announce when it resets and when it is healed, because it may be out of
/// sight by then.</summary>
internal static class BossTracker
{
    private static readonly PerRole<bool> WasResetting = new();
    private static readonly PerRole<int> BossID = new();

    private static GSprite? Boss => ObjectsManager.FindSprite(BossID.Value) is { VLife: > 0 } boss ? boss : null;

    private static bool IsResetting =>
        Global.Data.GameScene?.Leader is { VLife: > 0 } && Boss?.StatusEffects.Has(MonsterBuffs.Resting) == true;

    /// <summary>Returns the boss or elite if it is alive and wounded, else null. Call it regularly, because it also shows the
    /// banners.</summary>
    public static GSprite? Update()
    {
        if (Global.Data.GameScene?.Targets.Attacked is { IsEliteOrBoss: true } target) BossID.Value = target.RoleID;
        var boss = Boss;
        var isResetting = IsResetting;
        var wasResetting = WasResetting.Value;
        if (isResetting && !wasResetting)
            BannerQueue.ShowTextWhile(BannerQueue.Rank.BossReset, Global.GetLang("它回家休息了：\n追上去！"), static () => IsResetting);
        else if (wasResetting && !isResetting && boss != null && boss.VLife >= boss.VLifeMax)
            BannerQueue.ShowText(BannerQueue.Rank.BossReset, string.Format(Global.GetLang("{0}恢复如初了"), boss.DisplayName));
        WasResetting.Value = isResetting;
        return boss?.VLife < boss?.VLifeMax ? boss : null;
    }
}
