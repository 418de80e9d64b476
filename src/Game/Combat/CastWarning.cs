namespace Dawnmere.Game;

/// <summary>
/// Warns the player when a monster begins a special attack. Each has a sound. Bosses and elites also show its name, other monsters only if
/// no telegraph shows it on the ground. The text tells how to react and disappears after the attack or its interruption. For common
/// monsters it no longer says how to interrupt once the player has seen it work.
/// </summary>
internal static class CastWarning
{
    /// <summary>Seconds after an attack in which the next one counts as its continuation.</summary>
    private const double FollowUpWindow = 1;

    /// <summary>In seconds, for advice that is needed after the attack.</summary>
    private const float AdviceTime = 3;

    /// <summary>Icons of the attacks that the player has seen interrupted.</summary>
    private static readonly PerRole<HashSet<string>> InterruptedIcons = new();

    public static void Show(GScene scene, GSprite monster, MagicInfoVO skill)
    {
        var isSpeech = AbilityKeyword.Say.IsIn(skill.MagicScripts);
        // A dead player need not read that the monster goes home.
        if (isSpeech && scene.Leader is not { VLife: > 0 })
            return;
        monster.PlaySign(ConfigDecoration.GetDecorationVOByCode(skill.MagicCodeVec.First));
        monster.Sign = new Telegraph(skill, GameTime.Time, ThreatensLeader(scene, monster));
        if (monster.Sign.ThreatensLeader) scene.WarnOfBossAttacks(monster);
        if (!isSpeech && !monster.IsGreat && AbilityKeyword.Strikes(skill.MagicScripts))
            return;
        var name = Global.GetLang(skill.Name);
        var advice = WithAdvice(DodgeAdvice(skill.MagicScripts));
        var potionAdvice = WithAdvice(Global.Data.roleData is { TeamID: > 0 } ? "快喝药！队友的治疗能救你！" : "快喝药！");
        var interruptAdvice = WithAdvice("用技能打断它！");
        var icon = monster.Sign.Icon;
        // This summoning cannot be interrupted, and the helpers appear later than the warning.
        var isSummoning = icon == null && AbilityKeyword.Call.IsIn(skill.MagicScripts);
        UIEventCenter.Instance.Execute(EventType.ShowUIPopView, new UIPopViewData
        {
            Sprite = monster,
            PopText = isSummoning ? WithAdvice("先打帮手！") : name,
            Times = isSummoning ? AdviceTime : skill.DamageDelay / 1000f,
            Picture = icon,
            Words = scene.Telegraphs.HasPendingFrom(monster.RoleID) ? DodgeText : icon != null ? InterruptText : null,
        });

        string WithAdvice(string advice) => $"{name}\n{Global.GetLang(advice)}";

        string? DodgeText() => !scene.Telegraphs.HasPendingFrom(monster.RoleID) ? null : Global.IsDongJieSprite(scene.Leader) ? potionAdvice
            : advice;

        string? InterruptText()
        {
            if (monster.CanBePutOut)
                return monster.IsGreat || !InterruptedIcons.Value.Contains(icon!) ? interruptAdvice : "";
            if (monster.IsOutOfBreath) InterruptedIcons.Value.Add(icon!);
            return null;
        }
    }

    /// <summary>
    /// Whether the attack will hit the leader, and not only other players. A continuation counts as well if its first part threatened him.
    /// </summary>
    private static bool ThreatensLeader(GScene scene, GSprite monster) =>
        scene.Leader is { } leader && scene.Telegraphs.Covers(leader.Coordinate, monster.RoleID)
        || monster.Sign is { ThreatensLeader: true } previous && GameTime.Time < previous.End + FollowUpWindow;

    /// <summary>A ring of circles leaves the monster's feet free. Repeated circles follow the player, but one step leaves a lane.</summary>
    private static string DodgeAdvice(string skill) => AbilityKeyword.Ring.IsIn(skill) ? "站到它脚边！"
        : AbilityKeyword.Again.IsIn(skill) && !AbilityKeyword.Lane.IsIn(skill) ? "别停下！" : "走开！";
}
