namespace Dawnmere.Game;

/// <summary>Warns the player when a monster begins a special attack: with a sound, and with a text that tells how to react until the attack
/// is over. For common monsters there is no text if a telegraph on the ground shows all that matters, and no advice to interrupt once the
/// player has seen an interrupt succeed.</summary>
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
        var isSpeech = AbilityKeyword.Speech.IsUsedBy(skill.MagicScripts);
        // A dead player need not read what the monster says when it gives up the fight.
        if (isSpeech && scene.Leader is not { VLife: > 0 })
            return;
        monster.PlayWarningSound(ConfigDecoration.GetDecorationVOByCode(skill.MagicCodeVec.First));
        var attack = new AnnouncedAttack(skill, GameTime.Time, ThreatensLeader(scene, monster));
        monster.AnnouncedAttack = attack;
        if (attack.ThreatensLeader) scene.WarnOfBossAttacks(monster);
        var isExplainedByTelegraph = AbilityKeyword.HasTelegraph(skill.MagicScripts) && !AbilityKeyword.Shield.IsUsedBy(skill.MagicScripts);
        if (!isSpeech && !monster.IsEliteOrBoss && isExplainedByTelegraph)
            return;
        // For a summoning that cannot be interrupted, the advice is to kill the helpers first. It stays for AdviceTime, because they appear
        // only when the attack is over.
        var isSummoning = attack.Icon == null && AbilityKeyword.Summon.IsUsedBy(skill.MagicScripts);
        UIEventCenter.Instance.Execute(EventType.ShowUIPopView, new UIPopViewData
        {
            Sprite = monster,
            PopText = isSummoning ? WithAdvice(skill, "先打帮手！") : Global.GetLang(skill.Name),
            Times = isSummoning ? AdviceTime : skill.DamageDelay / 1000f,
            Icon = attack.Icon,
            CurrentText = AdviceFor(scene, monster, attack),
        });
    }

    /// <summary>Returns a function that supplies the current advice, or null if there is none. The advice ends when the function returns
    /// null.</summary>
    private static Func<string?>? AdviceFor(GScene scene, GSprite monster, AnnouncedAttack attack)
    {
        if (scene.Telegraphs.HasPendingFrom(monster.RoleID))
            return DodgeAdvice(scene, monster, attack.Skill);
        return attack.Icon != null ? InterruptAdvice(monster, attack.Skill, attack.Icon) : null;
    }

    private static Func<string?> DodgeAdvice(GScene scene, GSprite monster, MagicInfoVO skill)
    {
        var dodgeText = WithAdvice(skill, HowToDodge(skill.MagicScripts));
        var potionText = WithAdvice(skill, Global.Data.roleData is { TeamID: > 0 } ? "快喝药！队友的治疗能救你！" : "快喝药！");
        return () =>
        {
            if (!scene.Telegraphs.HasPendingFrom(monster.RoleID))
                return null;
            return Global.IsDongJieSprite(scene.Leader) ? potionText : dodgeText;
        };
    }

    private static Func<string?> InterruptAdvice(GSprite monster, MagicInfoVO skill, string icon)
    {
        var interruptText = WithAdvice(skill, "用技能打断它！");
        return () =>
        {
            if (monster.IsInterruptible)
                return monster.IsEliteOrBoss || !InterruptedIcons.Value.Contains(icon) ? interruptText : "";
            if (monster.IsStunned) InterruptedIcons.Value.Add(icon);
            return null;
        };
    }

    private static string WithAdvice(MagicInfoVO skill, string advice) => $"{Global.GetLang(skill.Name)}\n{Global.GetLang(advice)}";

    /// <summary>Whether a telegraph of this monster covers the leader. A continuation counts as well if its first part threatened
    /// him.</summary>
    private static bool ThreatensLeader(GScene scene, GSprite monster)
    {
        if (scene.Leader is { } leader && scene.Telegraphs.Covers(leader.Coordinate, monster.RoleID))
            return true;
        return monster.AnnouncedAttack is { ThreatensLeader: true } previous && GameTime.Time < previous.End + FollowUpWindow;
    }

    /// <summary>Returns the advice for this shape of telegraph. A ring leaves the monster's feet free. Repeated circles follow the player,
    /// but one step is enough to leave a lane. A shield only covers the monster's front.</summary>
    private static string HowToDodge(string script)
    {
        if (AbilityKeyword.Shield.IsUsedBy(script))
            return "绕到侧面打它！";
        if (AbilityKeyword.Ring.IsUsedBy(script))
            return "站到它脚边！";
        return AbilityKeyword.Repeat.IsUsedBy(script) && !AbilityKeyword.Lane.IsUsedBy(script) ? "别停下！" : "走开！";
    }
}
