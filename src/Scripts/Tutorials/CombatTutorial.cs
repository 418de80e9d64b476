using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>New players fight their first quest monsters themselves, and all players fight bosses and elites themselves: auto-travel stops
/// near the monster. New players also read how to attack. Against common monsters they get auto-fight by following the quest
/// again.</summary>
internal static class CombatTutorial
{
    /// <summary>Above this level auto-fight starts at once against common monsters.</summary>
    internal const int MaxLevel = 4;

    /// <summary>In seconds without action: when new players read how to attack, and all players how to fight a boss or elite.</summary>
    private const double HintDelay = 1, BossHintDelay = 8;

    /// <summary>In centimetres: how far from a monster the hero stops.</summary>
    private const int StopRange = 600;

    /// <summary>In centimetres: the hunt ends if no monster of its kind is within this distance.</summary>
    private const int HuntRange = 1500;

    /// <summary>The monster ID of the current hunt, and since when the player has been idle.</summary>
    private static readonly PerRole<(int Kind, double IdleSince)> CurrentHunt = new();

    private static readonly PerRole<List<RoadItem>?> AutoFightLegs = new();

    /// <summary>The route on which auto-fight starts near the monsters, also for new players; null if there is none.</summary>
    internal static List<RoadItem>? AutoFightRoute { set => AutoFightLegs.Value = value; }

    /// <summary>Whether the player should attack now.</summary>
    internal static bool IsWaitingForAttack =>
        CurrentHunt.Value is { Kind: > 0, IdleSince: var idleSince } && GameTime.Time > idleSince + HintDelay;

    /// <summary>Whether the hero waits beside monsters of this kind for the player's attack, or fights them already. If the player then
    /// follows the quest again, he wants auto-fight.</summary>
    internal static bool IsHunting(GScene scene, int kind) => CurrentHunt.Value.Kind == kind && IsWaitingForAttack
        || scene.Targets.FindOfKind(kind, HuntRange) is { } enemy && scene.Targets.IsFighting(enemy);

    /// <summary>Called while the hero travels to monsters. Stops him when one is close, so that the player can attack it. Returns false if
    /// auto-fight should take over.</summary>
    /// <param name="goal">The route's end, with the kind of monster.</param>
    internal static bool TryLetPlayerFight(GScene scene, ArrivalAction goal)
    {
        if (!goal.LeadsToBoss && (Global.Data.roleData!.Level > MaxLevel || Global.Data.AutoTravel.Legs == AutoFightLegs.Value))
            return false;
        var kind = goal.TargetID;
        var enemy = scene.Targets.FindOfKind(kind, HuntRange);
        if (enemy == null || !Global.InCircle(enemy.Coordinate, scene.Leader!.Coordinate, StopRange))
            return true;
        ref var hunt = ref CurrentHunt.Value;
        if (hunt.Kind != kind) hunt = (kind, GameTime.Time);
        scene.CancelAutoFindRoad(true);
        scene.StopMoving(scene.Leader!);
        scene.Targets.SetTarget(enemy);
        scene.Targets.QuestTarget = enemy;
        // Stopping has also ended the hero's self-defence, so start it again.
        if (scene.Targets.LastAttacker is { VLife: > 0 } attacker && scene.Targets.IsFighting(attacker))
            scene.AutoRetaliation.Start(attacker);
        return true;
    }

    internal static void Update(GScene scene)
    {
        ref var hunt = ref CurrentHunt.Value;
        if (hunt.Kind == 0)
            return;
        if (Global.IsAutoFighting() || !Global.IsQuestTarget(hunt.Kind) || scene.Leader is not { VLife: > 0 } leader
            || scene.Targets.FindOfKind(hunt.Kind, HuntRange) is not { } enemy)
            hunt = default;
        else if (leader.Action != GActions.Stand || scene.Targets.IsInCombat || WindowDock.AnyOpen) hunt.IdleSince = GameTime.Time;
        else if (GameTime.Time > hunt.IdleSince + BossHintDelay) scene.WarnOfBossAttacks(enemy);
    }
}
