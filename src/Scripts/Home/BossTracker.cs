using Dawnmere.Scripts.Notifications;

namespace Dawnmere.Scripts.Home;

/// <summary>The boss or elite whom the hero fights. When it turns home, that stands in the middle of the screen for as long as it is true:
/// a sign over its head would leave the picture with it.</summary>
internal static class BossTracker
{
    private static readonly PerRole<bool> WasResetting = new();
    private static readonly PerRole<int> BossID = new();

    private static GSprite? Boss => ObjectsManager.FindSprite(BossID.Value) is { VLife: > 0 } foe ? foe : null;

    private static bool IsResetting => Global.Data.GameScene?.Leader is { VLife: > 0 } && Boss?.StatusEffects.Has(MonsterStates.Resting) == true;

    /// <returns>Null when it has fallen or is whole.</returns>
    public static GSprite? Update()
    {
        if (Global.Data.GameScene?.Targets.Attacked is { IsEliteOrBoss: true } fought) BossID.Value = fought.RoleID;
        var foe = Boss;
        var rests = IsResetting;
        var hasRested = WasResetting.Value;
        if (rests && !hasRested) BannerQueue.ShowTextWhile(BannerQueue.Rank.BossReset, Global.GetLang("它回家休息了：\n追上去！"), static () => IsResetting);
        else if (hasRested && !rests && foe != null && foe.VLife >= foe.VLifeMax)
            BannerQueue.ShowText(BannerQueue.Rank.BossReset, string.Format(Global.GetLang("{0}恢复如初了"), foe.DisplayName));
        WasResetting.Value = rests;
        return foe?.VLife < foe?.VLifeMax ? foe : null;
    }
}
