using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>The first hunts are the player's: his quest leads him there, and he is told how to strike. Only when he does nothing for some seconds does his
/// hero begin by himself.</summary>
internal static class FirstFights
{
    /// <summary>Up to this level: later the hero fights at once for whom he was sent.</summary>
    internal const int MaxLevel = 4;

    private const double IdleTime = 8, HintDelay = 1;

    /// <summary>In centimetres: from where he strikes, and how far somebody goes from those whom he hunts who has other plans.</summary>
    private const int StopRange = 600, HuntRange = 1500;

    /// <summary>Whom he hunts, and since when he has done nothing.</summary>
    private static readonly PerRole<(int Kind, double Idle)> CurrentHunt = new();

    /// <summary>The player is to strike.</summary>
    internal static bool IsWaitingForAttack => CurrentHunt.Value is { Kind: > 0, Idle: var since } && GameTime.Time > since + HintDelay;

    /// <summary>On his way to a kind of foe the hero stops as soon as the player sees one well. False when he is to fight by himself.</summary>
    internal static bool TryLetPlayerFight(GScene scene, int kind)
    {
        ref var hunt = ref CurrentHunt.Value;
        // Who sends him once more has still done nothing.
        if (Global.Data.roleData!.Level > MaxLevel || hunt.Kind == kind && HasWaitedLongEnough(hunt.Idle))
            return false;
        var foe = scene.Targets.FindOfKind(kind, HuntRange);
        // Who has stepped aside by a click, or is bitten, and sends him once more is in the middle of it.
        if (foe != null && scene.Targets.IsFighting(foe))
            return false;
        if (foe == null || !Global.InCircle(foe.Coordinate, scene.Leader!.Coordinate, StopRange))
            return true;
        if (hunt.Kind != kind) hunt = (kind, GameTime.Time);
        scene.CancelAutoFindRoad(true);
        scene.StopMoving(scene.Leader!);
        scene.Targets.SetTarget(foe);
        scene.Targets.QuestTarget = foe;
        // Each time he is sent his defence ends: he would stand there and be bitten.
        if (scene.Targets.LastAttacker is { VLife: > 0 } biter && scene.Targets.IsFighting(biter)) scene.AutoRetaliation.Start(biter);
        return true;
    }

    internal static void Update(GScene scene)
    {
        ref var hunt = ref CurrentHunt.Value;
        if (hunt.Kind == 0)
            return;
        if (Global.IsAutoFighting() || !Global.IsQuestTarget(hunt.Kind) || scene.Leader is not { VLife: > 0 } leader || scene.Targets.FindOfKind(hunt.Kind, HuntRange) is not { } foe)
            hunt = default;
        else if (leader.Action != GActions.Stand || scene.Targets.IsInCombat || WindowDock.AnyOpen) hunt.Idle = GameTime.Time;
        else if (!HasWaitedLongEnough(hunt.Idle)) return;
        // Nobody beats a great one who only looks on: the player hears that it is his.
        else if (foe.IsEliteOrBoss) scene.WarnOfBossAttacks(foe);
        else scene.StartAutoFight(hunt.Kind, false);
    }

    private static bool HasWaitedLongEnough(double idle) => GameTime.Time > idle + IdleTime;
}
