/*
 * Plays a hero through real key, button and wheel input and checks what automatic movement does
 * with it. The tests share the helpers of the base class: log in, prepare the hero with GM
 * commands, then step frames until a state is reached. Commands take effect only after some
 * frames, so each is followed by an Until before the result is used.
 */
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Auto-travel and interactions that begin while the player steers, and riding.</summary>
public sealed class AutoTravelTests(GamePackage package) : EncounterTestBase(package)
{
    /// <summary>Keys or the button that are still held after the interaction key do not steer the hero away. A newly pressed key
    /// does.</summary>
    [Fact]
    public void Interaction_during_manual_movement_is_not_interrupted_by_held_keys()
    {
        const int Bella = 202, Herb = 501, HerbQuest = 1006;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        // The list is replaced, so this quest is the only one the client knows. It is the one that
        // needs the herb.
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = HerbQuest }];
        // In the third case the held button steers the hero with the pointer at this place.
        Input.FeedPointer(new(900, 500));
        foreach (var (targetID, isByMouse) in new[] { (Bella, false), (Herb, false), (Herb, true) })
        {
            SendGmCommand("moveto 1 2650 3350");
            if (targetID == Herb) SendGmCommand($"summon {Herb} 9");
            Until(() => scene.Targets.InteractionTarget?.ExtensionID == targetID);
            if (isByMouse) Input.FeedButton(0, true);
            else Hold(true, Key.W, Key.D);
            Until(() => scene.Leader!.Action == GActions.Run);
            Press(Key.F);
            // D is let go some frames after F while W stays down: releasing one of two held keys
            // must not count as new steering either. In the mouse case neither key was pressed.
            Step(5);
            Hold(false, Key.D);
            Until(IsInteracting);
            for (var frame = 0; frame < 60; frame++)
            {
                Step();
                Assert.True(IsInteracting());
            }
            // A was not held when the interaction began, so it has to end it.
            Hold(true, Key.A);
            Until(() => !IsInteracting());
            // Releases everything that any of the three cases may hold. Waiting until he stands
            // then gives the next case a hero at rest.
            Hold(false, Key.W, Key.A);
            Input.FeedButton(0, false);
            Until(() => scene.Leader!.Action == GActions.Stand);

            bool IsInteracting() => targetID == Herb ? Gathering.IsBusy : NpcDialog.IsOpen;
        }
        Hold(true, Key.W);
        Until(() => scene.Leader!.Action == GActions.Run);
        scene.AutoFindRoad(1, new Point(3250, 5750), ArrivalAction.None);
        Step(20);
        // W has been held since before the route began and has not cancelled it after 20 frames.
        // The new key D then must, which empties Legs.
        Assert.NotNull(Global.Data.AutoTravel.Legs);
        Hold(true, Key.D);
        Until(static () => Global.Data.AutoTravel.Legs == null);
        Hold(false, Key.W, Key.D);

        static void Hold(bool isHeld, params Key[] keys) => Array.ForEach(keys, key => Input.FeedKey(key, isHeld));
    }

    [Fact]
    public void Hero_mounts_automatically_on_a_long_route()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        SendGmCommand("moveto 1 3250 2450");
        SendGmCommand($"setlev {role.RoleName} 5");
        SendGmCommand($"additem {role.RoleName} 6001 1");
        Until(() => role.Level == 5 && GoodsInfo.FindInBag(6001) != null);
        Press(Key.H);
        // HorseDbID is above zero while he rides and zero or less on foot, so each press of H can
        // be awaited.
        Until(() => role.HorseDbID > 0);
        Press(Key.H);
        Until(() => role.HorseDbID <= 0);
        // With the mount in the storage the hero walks, without a message.
        var boar = GoodsInfo.FindInBag(6001)!;
        // Only the client's own record is changed, which is enough because WantsToRide is read
        // directly afterwards.
        boar.Site = GoodsInfo.InStorage;
        Assert.False(Riding.WantsToRide);
        boar.Site = GoodsInfo.InBag;
        // No key is pressed from here on, so only the route itself can put him on the mount.
        Global.Data.GameScene!.AutoFindRoad(1, new Point(3250, 5750), ArrivalAction.None);
        Until(() => role.HorseDbID > 0);
    }

    [Fact]
    public void Camera_keeps_height_and_distance_of_a_rider_on_the_next_map()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        SendGmCommand($"setlev {role.RoleName} 5");
        SendGmCommand($"additem {role.RoleName} 6001 1");
        Until(() => role.Level == 5 && GoodsInfo.FindInBag(6001) != null);
        Press(Key.H);
        // The camera rises above its first offset when the hero is mounted. That height is noted
        // and must be exactly the same on the next map.
        Until(static () => LeaderCamera is { } camera && camera.yOffset > camera.firstYOffset);
        var height = LeaderCamera!.yOffset;
        Input.FeedPointer(new(Screen.WindowWidth / 2, Screen.WindowHeight / 2));
        Step();
        Input.FeedWheel(-9);
        Until(static () => CameraDistance > 29);
        SendGmCommand("moveto 2 3850 3550");
        // The new map has its own scene and camera. The extra 20 frames would reveal a camera that
        // is reset shortly after it was enabled.
        Until(static () => Global.Data.GameScene is { MapCode: 2, Leader.OnHorse: true } && LeaderCamera is { Enabled: true });
        Step(20);
        Assert.Equal(height, LeaderCamera!.yOffset);
        Assert.InRange(CameraDistance, 29, 31);
    }
}
