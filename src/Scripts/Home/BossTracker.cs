using Dawnmere.Scripts.Notifications;

namespace Dawnmere.Scripts.Home;

/// <summary>The boss or elite whom the hero fights. When it turns home, that stands in the middle of the screen for as long as it is true:
/// a sign over its head would leave the picture with it.</summary>
internal static class BossTracker
{
    private static readonly PerRole<bool> HasRested = new();
    private static readonly PerRole<int> Fought = new();

    private static GSprite? Foe => ObjectsManager.FindSprite(Fought.Value) is { VLife: > 0 } foe ? foe : null;

    private static bool Rests => Global.Data.GameScene?.Leader is { VLife: > 0 } && Foe?.StatusEffects.Has(MonsterBuffs.Resting) == true;

    /// <returns>Null when it has fallen or is whole.</returns>
    public static GSprite? Look()
    {
        if (Global.Data.GameScene?.Targets.Attacked is { IsEliteOrBoss: true } fought) Fought.Value = fought.RoleID;
        var foe = Foe;
        var rests = Rests;
        var hasRested = HasRested.Value;
        if (rests && !hasRested) BannerQueue.SayWhile(BannerQueue.Rank.Foe, Global.GetLang("它回家休息了：\n追上去！"), static () => Rests);
        else if (hasRested && !rests && foe != null && foe.VLife >= foe.VLifeMax)
            BannerQueue.Say(BannerQueue.Rank.Foe, string.Format(Global.GetLang("{0}恢复如初了"), foe.DisplayName));
        HasRested.Value = rests;
        return foe?.VLife < foe?.VLifeMax ? foe : null;
    }
}
