namespace Dawnmere.Game;

/// <summary>
/// What is seen and heard when a monster begins a trick. Each has a sound. Those of great monsters are called by name, and so are all that the ground
/// does not show. The sign stays as long as the ground glows, or until somebody has put it out, and says what helps. What a skill puts out has a
/// picture: once that has been seen to help, words are for great monsters.
/// </summary>
internal static class CastWarning
{
    /// <summary>Seconds in which a trick of several parts goes on.</summary>
    private const double FollowUpWindow = 1;

    /// <summary>Seconds for a sign that tells what to do after it.</summary>
    private const float AdviceTime = 3;

    /// <summary>The pictures of those tricks that were put out before the player's eyes.</summary>
    private static readonly PerRole<HashSet<string>> InterruptedIcons = new();

    public static void Show(GScene scene, GSprite monster, MagicInfoVO skill)
    {
        var isSpeech = AbilityKeyword.Say.IsIn(skill.MagicScripts);
        // Whom it has just beaten need not hear that it goes home.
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
        // Nothing stops it, and those who come are seen later than the sign.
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

    /// <summary>The fight may be a stranger's. What began under the leader's feet and goes on elsewhere is for him, too.</summary>
    private static bool ThreatensLeader(GScene scene, GSprite monster) =>
        scene.Leader is { } leader && scene.Telegraphs.Covers(leader.Coordinate, monster.RoleID)
        || monster.Sign is { ThreatensLeader: true } previous && GameTime.Time < previous.End + FollowUpWindow;

    /// <summary>Stones around it leave its feet free. What follows whoever has stepped aside finds him there again, but a row of circles is soon left.</summary>
    private static string DodgeAdvice(string skill) => AbilityKeyword.Ring.IsIn(skill) ? "站到它脚边！"
        : AbilityKeyword.Again.IsIn(skill) && !AbilityKeyword.Lane.IsIn(skill) ? "别停下！" : "走开！";
}
