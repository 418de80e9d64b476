using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>He is sent somewhere on the run, or rides there.</summary>
public sealed class OnTheWayTests(GamePackage package) : EncounterTestBase(package)
{
    /// <summary>Where he runs he holds the keys a moment longer, and lets go of them one by one, or the button. A key that he presses then leads him on.</summary>
    [Fact]
    public void Whoever_is_sent_somewhere_on_the_run_goes_and_stays_there()
    {
        const int Bella = 202, Herb = 501, Herbs = 1006;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = Herbs }];
        Input.FeedPointer(new(900, 500));
        foreach (var (kind, isByMouse) in new[] { (Bella, false), (Herb, false), (Herb, true) })
        {
            Order("moveto 1 2650 3350");
            if (kind == Herb) Order($"summon {Herb} 9");
            Until(() => scene.Targets.InteractionTarget?.ExtensionID == kind);
            if (isByMouse) Input.FeedButton(0, true);
            else Hold(true, Key.W, Key.D);
            Until(() => scene.Leader!.Action == GActions.Run);
            Press(Key.F);
            Step(5);
            Hold(false, Key.D);
            Until(IsThere);
            for (var frame = 0; frame < 60; frame++)
            {
                Step();
                Assert.True(IsThere());
            }
            Hold(true, Key.A);
            Until(() => !IsThere());
            Hold(false, Key.W, Key.A);
            Input.FeedButton(0, false);
            Until(() => scene.Leader!.Action == GActions.Stand);

            bool IsThere() => kind == Herb ? Gathering.IsBusy : NpcDialog.IsOpen;
        }
        Hold(true, Key.W);
        Until(() => scene.Leader!.Action == GActions.Run);
        scene.AutoFindRoad(1, new Point(3250, 5750), ArrivalAction.None);
        Step(20);
        Assert.NotNull(Global.Data.AutoTravel.Legs);
        Hold(true, Key.D);
        Until(static () => Global.Data.AutoTravel.Legs == null);
        Hold(false, Key.W, Key.D);

        static void Hold(bool isHeld, params Key[] keys) => Array.ForEach(keys, key => Input.FeedKey(key, isHeld));
    }

    [Fact]
    public void Whoever_has_ridden_before_mounts_by_himself_on_a_long_way()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        Order("moveto 1 3250 2450");
        Order($"setlev {role.RoleName} 5");
        Order($"additem {role.RoleName} 6001 1");
        Until(() => role.Level == 5 && GoodsInfo.FindInBag(6001) != null);
        Press(Key.H);
        Until(() => role.HorseDbID > 0);
        Press(Key.H);
        Until(() => role.HorseDbID <= 0);
        // While it stands in the store he walks, and nobody tells him so.
        var boar = GoodsInfo.FindInBag(6001)!;
        boar.Site = GoodsInfo.InStorage;
        Assert.False(Riding.WantsToRide);
        boar.Site = GoodsInfo.InBag;
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 5750), ArrivalAction.None);
        Until(() => role.HorseDbID > 0);
    }

    [Fact]
    public void A_rider_is_looked_at_as_high_and_from_as_far_in_the_next_land()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        Order($"setlev {role.RoleName} 5");
        Order($"additem {role.RoleName} 6001 1");
        Until(() => role.Level == 5 && GoodsInfo.FindInBag(6001) != null);
        Press(Key.H);
        Until(static () => Eye is { } eye && eye.yOffset > eye.firstYOffset);
        var height = Eye!.yOffset;
        Input.FeedPointer(new(Screen.WindowWidth / 2, Screen.WindowHeight / 2));
        Step();
        Input.FeedWheel(-9);
        Until(static () => Distance > 29);
        Order("moveto 2 3850 3550");
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader.OnHorse: true } && Eye is { Enabled: true });
        Step(20);
        Assert.Equal(height, Eye!.yOffset);
        Assert.InRange(Distance, 29, 31);
    }
}
