using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>The first hunts are the player's: his quest leads him there, and he is told how to strike. Only when he does nothing for some seconds does his
/// hero begin by himself.</summary>
internal static class FirstFights
{
    /// <summary>Up to this level: later the hero fights at once for whom he was sent.</summary>
    internal const int Newcomers = 4;

    private const double Patience = 8, Breath = 1;

    /// <summary>In centimetres: from where he strikes, and how far somebody goes from those whom he hunts who has other plans.</summary>
    private const int InSight = 600, Near = 1500;

    /// <summary>Whom he hunts, and since when he has done nothing.</summary>
    private static readonly PerRole<(int Kind, double Idle)> Hunt = new();

    /// <summary>The player is to strike.</summary>
    internal static bool Waits => Hunt.Value is { Kind: > 0, Idle: var since } && GameTime.Time > since + Breath;

    /// <summary>On his way to a kind of foe the hero stops as soon as the player sees one well. False when he is to fight by himself.</summary>
    internal static bool Begin(GScene scene, int kind)
    {
        ref var hunt = ref Hunt.Value;
        // Who sends him once more has still done nothing.
        if (Global.Data.roleData!.Level > Newcomers || hunt.Kind == kind && IsOver(hunt.Idle))
            return false;
        var foe = scene.Targets.FindOfKind(kind, Near);
        // Who has stepped aside by a click, or is bitten, and sends him once more is in the middle of it.
        if (foe != null && scene.Targets.IsFighting(foe))
            return false;
        if (foe == null || !Global.InCircle(foe.Coordinate, scene.Leader!.Coordinate, InSight))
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

    internal static void Watch(GScene scene)
    {
        ref var hunt = ref Hunt.Value;
        if (hunt.Kind == 0)
            return;
        if (Global.IsAutoFighting() || !Global.IsQuestTarget(hunt.Kind) || scene.Leader is not { VLife: > 0 } leader || scene.Targets.FindOfKind(hunt.Kind, Near) is not { } foe)
            hunt = default;
        else if (leader.Action != GActions.Stand || scene.Targets.IsInCombat || WindowDock.AnyOpen) hunt.Idle = GameTime.Time;
        else if (!IsOver(hunt.Idle)) return;
        // Nobody beats a great one who only looks on: the player hears that it is his.
        else if (foe.IsEliteOrBoss) scene.WarnOfBossAttacks(foe);
        else scene.StartAutoFight(hunt.Kind, false);
    }

    private static bool IsOver(double idle) => GameTime.Time > idle + Patience;
}
