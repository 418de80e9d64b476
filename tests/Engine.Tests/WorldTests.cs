/*
 * Runs the object world without a window: most tests build scene objects, advance time with
 * GameLoop.Step and compare what was recorded. Nested behaviours such as Speaker write their
 * events into the static list Events, and Reset empties world and list around each test. Many
 * cases turn on when something happens: at once within the call, or only in the next step. Other
 * tests cover rotations, camera conversion and pointer input.
 */
using System.Collections;
using System.Numerics;
using System.Runtime.CompilerServices;
using Xunit;

namespace Dawnmere.Engine.Tests;

/// <summary>Tests scene objects, component events, coroutines and input, frame by frame.</summary>
public sealed class WorldTests : IDisposable
{
    /// <summary>
    /// Static, because the behaviours and the static local functions have no reference to the test
    /// instance.
    /// </summary>
    private static readonly List<string> Events = [];

    public WorldTests() => Reset();

    public void Dispose() => Reset();

    private static void Reset()
    {
        // The world goes first: clearing it can raise OnDisabled and OnDestroyed, which write to
        // Events, so the list is emptied after that.
        World.Clear(survivorsToo: true);
        Events.Clear();
    }

    private sealed class Speaker : Behaviour
    {
        public string Word = "a";
        public SceneObject? Friend;
        public List<int> Numbers = [];

        protected internal override void OnCreated() => Events.Add(Word + " created");

        protected internal override void OnEnabled() => Events.Add(Word + " enabled");

        protected internal override void OnStarted() => Events.Add(Word + " started");

        protected internal override void OnUpdate() => Events.Add(Word + " updated");

        protected internal override void OnDisabled() => Events.Add(Word + " disabled");

        protected internal override void OnDestroyed() => Events.Add(Word + " destroyed");

        public IEnumerator Count()
        {
            Events.Add("one");
            yield return null;
            Events.Add("two");
            yield return new WaitForSeconds(0.5f);
            Events.Add("three");
        }
    }

    [Fact]
    public void Component_events_come_in_order_from_created_to_destroyed()
    {
        var sceneObject = new SceneObject("thing");
        sceneObject.AddComponent(new Speaker());
        // Created and enabled are raised by AddComponent itself; the step adds started and
        // updated.
        GameLoop.Step(0.1);
        // Destroy hides the object and raises OnDisabled at once, but OnDestroyed waits for the
        // next step, which no longer updates it.
        EngineObject.Destroy(sceneObject);
        Assert.False(sceneObject.Exists());
        Assert.Null(SceneObject.Find("thing"));
        GameLoop.Step(0.1);
        Assert.Equal(["a created", "a enabled", "a started", "a updated", "a disabled", "a destroyed"], Events);
    }

    [Theory]
    [InlineData("hand", false, "hand")]
    [InlineData("body/arm/hand", false, "hand")]
    [InlineData("arm/hand", false, "hand")]
    [InlineData("/body/arm", false, "arm")]
    [InlineData("/arm", false, null)]
    [InlineData("body/hand", false, null)]
    [InlineData("Body", false, null)]
    [InlineData("body/curtain", false, null)]
    [InlineData("body/curtain", true, "curtain")]
    public void Object_is_found_by_name_or_path(string path, bool includeInactive, string? found)
    {
        // The tree is body with an inactive curtain and an arm that holds a hand. A path may start
        // below the root, so "arm/hand" matches; a leading slash ties it to a root, so "/arm" does
        // not. Each part must be a direct child of the one before, hence "body/hand" fails, and
        // case counts.
        var body = new SceneObject("body");
        new SceneObject("curtain", body).SetActive(false);
        _ = new SceneObject("hand", new SceneObject("arm", body));
        Assert.Equal(found, SceneObject.Find(path, includeInactive)?.Name);
    }

    [Fact]
    public void Component_is_created_when_its_object_first_becomes_active()
    {
        var parent = new SceneObject("parent");
        parent.SetActive(false);
        var child = new SceneObject("child", parent);
        child.AddComponent(new Speaker());
        GameLoop.Step(0.1);
        Assert.Empty(Events);
        // No step follows: the events must come from within this call.
        parent.SetActive(true);
        Assert.Equal(["a created", "a enabled"], Events);
    }

    [Fact]
    public void Child_deactivated_within_OnDisabled_gets_its_event()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        child.AddComponent(new Speaker());
        parent.AddComponent(new DeactivatesTargetWhenDisabled { Target = child });
        // The parent's OnDisabled switches the child off while the parent is being switched off.
        // The child must get its event once, and as its own flag is now off, reactivating the
        // parent must not enable it again.
        parent.SetActive(false);
        parent.SetActive(true);
        Assert.Equal(["a created", "a enabled", "a disabled"], Events);
    }

    [Fact]
    public void Component_reactivated_before_its_start_still_starts()
    {
        var sceneObject = new SceneObject("late");
        sceneObject.AddComponent(new Speaker());
        sceneObject.SetActive(false);
        new SceneObject("activator").AddComponent(new ActivatesTargetAtStart { Target = sceneObject });
        GameLoop.Step(0.1);
        GameLoop.Step(0.1);
        // Only the first five are compared in order, which leaves open in which of the two frames
        // the first update comes.
        Assert.Equal(["a created", "a enabled", "a disabled", "a enabled", "a started"], Events.Take(5));
        Assert.Contains("a updated", Events);
    }

    private sealed class DeactivatesTargetWhenDisabled : Behaviour
    {
        public SceneObject? Target;

        protected internal override void OnDisabled() => Target!.SetActive(false);
    }

    private sealed class ActivatesTargetAtStart : Behaviour
    {
        public SceneObject? Target;

        protected internal override void OnStarted() => Target!.SetActive(true);
    }

    [Fact]
    public void Reference_to_a_destroyed_object_keeps_no_siblings_in_memory()
    {
        var (known, other) = Leave();
        GC.Collect();
        Assert.False(other.IsAlive);
        // Keeps `known` reachable during the collection; otherwise both could be collected and the
        // test would show nothing.
        GC.KeepAlive(known);

        // Not inlined, so that no local of this method stays on the caller's stack and keeps
        // `other` alive.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static (SceneObject Known, WeakReference Other) Leave()
        {
            var land = new SceneObject("land");
            var known = new SceneObject("known", land);
            var other = new SceneObject("other", land);
            EngineObject.Destroy(land);
            LifeCycle.FinishDestruction();
            return (known, new WeakReference(other));
        }
    }

    [Fact]
    public void Object_destroyed_twice_in_a_frame_gets_one_event()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        child.AddComponent(new Speaker());
        // The child is queued for destruction here and destroyed with its parent in the next line.
        // The following step must not raise its event a second time.
        EngineObject.Destroy(child);
        EngineObject.DestroyNow(parent);
        GameLoop.Step(0.1);
        Assert.Single(Events, "a destroyed");
    }

    /// <summary>`children` is the number of children that the parent has after one of the two was destroyed, or the child was
    /// hidden.</summary>
    [Theory]
    [InlineData("child", false, 0)]
    [InlineData("child", true, 0)]
    [InlineData("parent", false, 0)]
    [InlineData("parent", true, 0)]
    [InlineData("hidden", false, 1)]
    public void Destroyed_object_disappears_at_once_with_its_children(string what, bool now, int children)
    {
        // The child gets a name, a tag and a collider, so each way of finding it can be checked
        // after it is gone.
        var parent = new SceneObject("parent") { Tag = "Leader" };
        var child = new SceneObject("child", parent) { Tag = "Pet" };
        child.AddComponent(new Speaker());
        child.AddComponent(new BoxCollider { Size = Vector3.One });
        var target = what == "parent" ? parent : child;
        if (what == "hidden") child.SetActive(false);
        else if (now) EngineObject.DestroyNow(target);
        else EngineObject.Destroy(target);

        Assert.Equal(["a created", "a enabled", "a disabled"], Events.Take(3));
        Assert.False(Physics.Raycast(new Ray(new Vector3(0, 5, 0), -Vector3.UnitY), 10, Layers.Everything, out _));
        Assert.Equal((null, null), (SceneObject.Find("child"), SceneObject.FindWithTag("Pet")));
        // A hidden child still counts as a child; a destroyed one is removed at once.
        if (what != "parent") Assert.Equal(children, parent.Transform.ChildCount);
        Assert.Equal(now, Events.Contains("a destroyed"));
        // A destroyed object cannot get another parent, nor become one.
        if (what != "hidden")
        {
            // Both calls must change nothing: the destroyed child does not become a root, and
            // `other` remains one.
            child.Transform.SetParent(null);
            var other = new SceneObject("other");
            other.Transform.SetParent(target.Transform);
            Assert.DoesNotContain(child, World.RootObjects);
            Assert.Contains(other, World.RootObjects);
        }
        GameLoop.Step(0.1);
        Assert.Equal(what == "hidden" ? 0 : 1, Events.Count(static word => word == "a destroyed"));
    }

    /// <summary>A coroutine runs one step in each frame, whatever starts it.</summary>
    [Theory]
    [InlineData("here")]
    [InlineData("update")]
    [InlineData("call")]
    [InlineData("posted")]
    [InlineData("task")]
    public void Coroutine_runs_one_step_in_each_frame(string start)
    {
        var starter = new SceneObject("starter").AddComponent<Starter>();
        var frames = new List<int>();
        starter.Begin = () => starter.StartTask(Steps());
        if (start == "here") starter.Begin();
        else if (start == "call") starter.CallLater(starter.Begin, 0.05f);
        else if (start == "posted") GameLoop.Post(starter.Begin);
        else if (start == "task") starter.StartTask(Start());
        else starter.BeginsInUpdate = true;
        for (var i = 0; i < 6; i++)
            GameLoop.Step(0.1);
        // Compared with the first entry, since the ways of starting begin in different frames. A
        // load that is already done still costs one frame, while WaitForEndOfFrame continues in
        // the same one, for example 5, 6, 7, 7.
        Assert.Equal([frames[0], frames[0] + 1, frames[0] + 2, frames[0] + 2], frames);

        IEnumerator Start()
        {
            yield return null;
            starter.Begin();
        }

        IEnumerator Steps()
        {
            frames.Add(GameTime.Frame);
            yield return null;
            frames.Add(GameTime.Frame);
            yield return LoadTask<SceneObject>.Done(null);
            frames.Add(GameTime.Frame);
            yield return WaitForEndOfFrame.Instance;
            frames.Add(GameTime.Frame);
        }
    }

    private sealed class Starter : Behaviour
    {
        public Action Begin = null!;
        public bool BeginsInUpdate;

        protected internal override void OnUpdate()
        {
            if (BeginsInUpdate) Begin();
            BeginsInUpdate = false;
        }
    }

    private interface IOwner;

    private sealed class Owner : IOwner;

    /// <summary>
    /// Has fields of the kinds that a copy treats differently: the dictionary, set, plain class and
    /// interface fields are left at their initial values, while the list of vectors is copied.
    /// </summary>
    private sealed class Keeper : Behaviour
    {
        public Dictionary<string, int> Map = [];
        public HashSet<int> Set = [];
        public Owner? Plain;
        public IOwner? Behind;
        public List<Vector3>? Places;
    }

    [Fact]
    public void Copy_takes_over_serialized_fields_only()
    {
        var original = new SceneObject("original").AddComponent(new Keeper
        {
            Map = { ["a"] = 1 },
            Set = { 1 },
            Plain = new(),
            Behind = new Owner(),
            Places = [Vector3.One]
        });
        var copy = SceneObject.Instantiate(original.Host).GetComponent<Keeper>()!;
        Assert.Equal((0, 0, null, null, 1), (copy.Map.Count, copy.Set.Count, copy.Plain, copy.Behind, copy.Places!.Count));
        Assert.NotSame(original.Places, copy.Places);
    }

    [Fact]
    public void References_in_a_copy_point_into_the_copy()
    {
        var original = new SceneObject("original");
        var friend = new SceneObject("friend", original);
        original.AddComponent(new Speaker { Friend = friend, Numbers = [1, 2], Word = "b" });
        var copy = SceneObject.Instantiate(original);
        var speaker = copy.GetComponent<Speaker>()!;
        Assert.Equal("original(Clone)", copy.Name);
        // Friend pointed to the original's child and must now point to the matching child of the
        // copy.
        Assert.Same(copy.Transform.GetChild(0).Host, speaker.Friend);
        speaker.Numbers.Add(3);
        Assert.Equal([1, 2], original.GetComponent<Speaker>()!.Numbers);
        // The copy's events say "b" and not the initial "a", so its fields were filled before
        // OnCreated ran.
        Assert.Equal(["b created", "b enabled", "b created", "b enabled"], Events);
    }

    [Fact]
    public void Coroutine_starts_at_once_and_ends_with_its_object()
    {
        var sceneObject = new SceneObject("thing");
        var speaker = sceneObject.AddComponent<Speaker>();
        Events.Clear();
        var task = speaker.StartTask(speaker.Count());
        Assert.Equal(["one"], Events);
        GameLoop.Step(0.3);
        GameLoop.Step(0.3);
        // The wait starts in the first step, at 0.3 s. After the second only 0.3 of its 0.5 s have
        // passed; the third makes it 0.6, so the task ends.
        Assert.False(task.IsDone);
        GameLoop.Step(0.3);
        Assert.True(task.IsDone);
        var second = speaker.StartTask(speaker.Count());
        EngineObject.DestroyNow(sceneObject);
        // Destruction ends the task in the middle of its work, so "three" is recorded only by the
        // first run.
        Assert.True(second.IsDone);
        Assert.Equal(2, Events.Count(word => word == "one"));
        Assert.Equal(1, Events.Count(word => word == "three"));
    }

    /// <summary>What coroutines and delayed calls do when their component or object is switched off.</summary>
    [Theory]
    [InlineData("", "once again again three")]
    [InlineData("component", "once again again three")]
    [InlineData("object", "once again again")]
    [InlineData("cancel", "again again three")]
    [InlineData("destroy", "")]
    public void Inactive_object_ends_its_coroutines_but_not_its_delayed_calls(string off, string expected)
    {
        var speaker = new SceneObject("thing").AddComponent<Speaker>();
        speaker.StartTask(speaker.Count());
        speaker.CallLater(Once, 0.5f);
        // The eleven steps below make 1.1 s: Once falls due at 0.5, Again at 0.6 and 1.0 with the
        // next only at 1.4, and the coroutine reaches "three" at about 0.1 + 0.5 = 0.6.
        speaker.CallRepeating(Again, 0.6f, 0.4f);
        Assert.True(speaker.IsCallPending(Once));
        if (off == "component")
            speaker.Enabled = false;
        else if (off == "object")
            speaker.Host.SetActive(false);
        else if (off == "cancel")
            speaker.CancelCall(Once);
        else if (off == "destroy")
            EngineObject.DestroyNow(speaker.Host);
        for (var i = 0; i < 11; i++)
            GameLoop.Step(0.1);
        // Sorted by kind, so the expected text counts the events and says nothing about their
        // order.
        Assert.Equal(expected, string.Join(' ', Events.Where(static word => word is "once" or "again" or "three")
            .OrderBy(static word => word switch
        { "once" => 0, "again" => 1, _ => 2 })));

        static void Once() => Events.Add("once");
        static void Again() => Events.Add("again");
    }

    [Theory]
    [InlineData(0, 0, 1, 0)]
    [InlineData(1, 0, 1, 45)]
    [InlineData(1, 0, 0, 90)]
    [InlineData(0, 0, -1, 180)]
    [InlineData(-1, 0, 0, 270)]
    public void Rotation_along_a_direction_has_the_expected_yaw(float x, float y, float z, float yaw)
    {
        // Yaw grows from +z towards +x and is given as 270 rather than -90 for -x. The second
        // check turns +z by the result and compares its x part with that of the direction.
        var turn = Angles.LookAlong(new Vector3(x, y, z));
        Assert.Equal(yaw, Angles.ToEuler(turn).Y, 0.01f);
        Assert.Equal(Vector3.Normalize(new Vector3(x, y, z)).X, Vector3.Transform(Vector3.UnitZ, turn).X, 1e-4f);
    }

    /// <summary>Rotates by 15 times the seconds of the frame. A slow frame must not go past the end.</summary>
    [Theory]
    [InlineData(0.02f, 63)]
    [InlineData(0.1f, 0)]
    public void Clamped_slerp_stops_at_its_end(float seconds, float left)
    {
        var from = Quaternion.Identity;
        var goal = Angles.FromEuler(0, 90, 0);
        // 0.02 * 15 = 0.3 of the 90 degrees is 27, which leaves 63. 0.1 * 15 = 1.5 would pass the
        // goal by 45 degrees and has to count as 1.
        Assert.Equal(left, Angles.Between(Clamped.Slerp(from, goal, seconds * 15), goal), 0.1f);
    }

    [Fact]
    public void Child_follows_its_parent_and_keeps_its_world_position_when_detached()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        child.Transform.LocalPosition = new Vector3(0, 0, 2);
        parent.Transform.LocalEulerAngles = new Vector3(0, 90, 0);
        parent.Transform.LocalScale = new Vector3(2);
        // Two units along z, doubled by the scale and turned by 90 degrees, end up at x = 4.
        // Detaching must move the parent's turn and scale into the child's own values.
        Assert.Equal(4, child.Transform.Position.X, 1e-4f);
        child.Transform.SetParent(null);
        Assert.Equal(4, child.Transform.Position.X, 1e-4f);
        Assert.Equal(90, child.Transform.EulerAngles.Y, 0.01f);
        Assert.Equal(2, child.Transform.LocalScale.Z, 1e-4f);
    }

    [Fact]
    public void Rotation_repeated_for_hours_keeps_the_scale()
    {
        var sails = new SceneObject("sails").Transform;
        // The angle varies from 0.30 to 0.36. Over half a million turns, about 2.3 hours at 60
        // frames a second, rounding errors would add up and change the length of a direction
        // unless the rotation stays normalized.
        for (var frame = 0; frame < 500_000; frame++) sails.Rotate(new Vector3(0, 0, 0.3f + frame % 7 * 0.01f));
        Assert.Equal(1, sails.TransformDirection(Vector3.UnitX).Length(), 1e-4f);
    }

    [Fact]
    public void Camera_converts_world_positions_to_pixels_and_back()
    {
        var camera = new SceneObject("eye").AddComponent<Camera>();
        camera.Transform.LocalEulerAngles = new Vector3(45, 45, 0);
        // Stepping back 20 m along the view puts the origin in the middle of the picture at depth
        // 20, which WorldToScreen returns in Z.
        camera.Transform.Position = -camera.Transform.Forward * 20;
        var center = camera.WorldToScreen(Vector3.Zero);
        Assert.Equal(640, center.X, 0.5f);
        Assert.Equal(20, center.Z, 0.01f);
        // The camera is turned by 45 degrees, so (1, 0, -1) lies to its right and (1, 0, 1)
        // farther ahead on the ground. Farther ground is higher in the picture, so Y counts
        // upwards here, unlike the rows in a captured picture.
        Assert.True(camera.WorldToScreen(new Vector3(1, 0, -1)).X > 640);
        Assert.True(camera.WorldToScreen(new Vector3(1, 0, 1)).Y > 360);
        var back = camera.ScreenToWorld(camera.WorldToScreen(new Vector3(3, 1, 2)));
        Assert.True(Vector3.Distance(back, new Vector3(3, 1, 2)) < 0.01f);
        // Screen positions do not depend on the resolution of the scene.
        Screen.SetResolution(640, 360);
        Assert.Equal(center, camera.WorldToScreen(Vector3.Zero));
        Screen.SetResolution(0, 0);
    }

    [Theory]
    [InlineData("down|up|", "Began Ended ")]
    [InlineData("down,move,up|", "Began Ended")]      // pressed and released within one frame
    [InlineData("down|move||up|", "Began Moved Stationary Ended ")]
    public void Held_mouse_button_counts_as_a_touch(string frames, string phases)
    {
        Input.BeginFrame();
        var seen = new List<string>();
        // Each part between bars is one frame, so "down|up|" gives three, the last without a
        // touch; this is why the expected text ends with a space. In the second case the release
        // shares a frame with the press and is reported in the next, so both phases are seen.
        foreach (var frame in frames.Split('|'))
        {
            foreach (var happening in frame.Split(',', StringSplitOptions.RemoveEmptyEntries))
                if (happening == "move")
                    Input.FeedPointer(Input.PointerPosition + Vector2.One);
                else
                    Input.FeedButton(0, happening == "down");
            seen.Add(string.Concat(Input.Touches.Select(static touch => touch.Phase)));
            Input.BeginFrame();
        }
        Assert.Equal(phases, string.Join(' ', seen));
    }

    private sealed class UpdateRecorder : ManualUpdateBehaviour
    {
        public override void ManualUpdate()
        {
            Events.Add(Host.Name);
            // Fails after it has recorded itself. As c runs first, a and b appear only if the loop
            // survives the exception.
            if (Host.Name == "c") throw new InvalidOperationException("one that fails stops nobody else");
        }
    }

    [Fact]
    public void Managed_behaviours_are_updated_latest_first_except_idle_ones()
    {
        var things = new[] { "a", "b", "c" }.Select(name => new SceneObject(name).AddComponent<UpdateRecorder>()).ToArray();
        GameLoop.Step(0.1);
        GameLoop.Step(0.1);
        Assert.Equal("cba", string.Concat(Events.TakeLast(3)));
        // b is skipped while it is idle. Switching c off resets its number to -1 and switching it
        // on gives a higher one, so c is again the latest and still comes first.
        things[1].isUpdateValid = false;
        var number = things[2].instanceID;
        things[2].Enabled = false;
        Assert.Equal(-1, things[2].instanceID);
        things[2].Enabled = true;
        Assert.True(things[2].instanceID > number);
        Events.Clear();
        GameLoop.Step(0.1);
        Assert.Equal("ca", string.Concat(Events));
    }
}
