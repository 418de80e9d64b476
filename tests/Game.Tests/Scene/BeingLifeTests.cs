using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What beings do, how their bodies follow, and how they end.</summary>
public sealed class BeingLifeTests : RuleStage
{
    private const int OutOfBreath = 3;

    public BeingLifeTests() => World.Clear(survivorsToo: true);

    public override void Dispose()
    {
        DeathManaged.Clear();
        World.Clear(survivorsToo: true);
        base.Dispose();
    }

    [Fact]
    public void Who_is_locked_rooted_or_dead_does_what_is_left_to_him()
    {
        var being = new GSprite { SpriteType = GSpriteTypes.Other, DingShenEndTime = Global.GetCorrectLocalTime() + 10000, Action = GActions.Run };
        Assert.Equal(GActions.Stand, being.Action);
        being.Action = GActions.Attack;
        Assert.Equal(GActions.Attack, being.Action);
        being.LockSpriteChangeAction = true;
        being.Action = GActions.Stand;
        Assert.Equal(GActions.Attack, being.Action);
        being.Action = GActions.Death;
        being.LockSpriteChangeAction = false;
        being.DingShenEndTime = 0;
        being.Action = GActions.Run;
        Assert.Equal(GActions.Death, being.Action);
    }

    [Fact]
    public void A_second_blow_waits_for_the_first()
    {
        var role = Role();
        var ended = new List<int>();
        role.SpriteChangeAction += (_, e) => ended.Add(e.Action);
        role.Action = GActions.Attack;
        role.Action = GActions.Attack;
        Step(role, 0.5);
        Assert.True(role.AnimatorComponent!.IsPlaying("M_T_sanlian1"));
        Assert.Empty(ended);
        Step(role, 0.6);
        Assert.Equal((GActions.Attack, 1), (role.Action, ended.Count));
        Step(role, 1.2);
        Assert.Equal((GActions.Stand, 2), (role.Action, ended.Count));
        Assert.True(role.AnimatorComponent.IsPlaying("M_D_Stand"));
    }

    [Fact]
    public void Whom_the_scripts_turn_into_a_giant_moves_like_one_until_he_is_himself_again()
    {
        var role = Role();
        Global.Data.OtherRoles[role.RoleID] = new RoleData { RoleID = role.RoleID, RoleName = "Bert" };
        role.ChangeBody((int)GSprite.TransformationState.TaiTanTra);
        role.RoleLoader!.Stop();
        var body = new SceneObject("giant");
        var seen = new List<string?>();
        var moves =
            body.AddComponent(new ClipPlayer { Clips = [.. new[] { "Stand", "Walk", "Attack01" }.Select(static clip => new AnimationClip(clip, 1, clip != "Attack01", []))] });
        role.OnRoleLoadCompleted(new RoleLoaderData { IsChangeBody = true }, body);
        foreach (var (action, seconds) in new[] { (GActions.Run, 0.1), (GActions.Attack, 0.1), (GActions.Attack, 1.2) })
        {
            role.Action = action;
            Step(role, seconds);
            seen.Add(moves.Current?.Name);
        }
        Assert.Equal(["Walk", "Attack01", "Stand"], seen);
        role.ChangeBody(0);
        Assert.Equal(GSprite.TransformationState.None, role.CurrentTraState);
    }

    /// <summary>He struck with still arms as soon as his legs did something else.</summary>
    [Theory]
    // what he does in the middle of the blow, and whether his arms are with the blow then
    [InlineData(GActions.Run, true)]
    [InlineData(GActions.Stand, true)]
    [InlineData(GActions.Death, false)]
    public void Arms_go_on_with_a_blow_when_legs_leave_it(GActions then, bool strikesOn)
    {
        var role = Role();
        var rig = new SkeletonRig("man", ["hips", "spine", "thigh"], [-1, 0, 0], [.. Enumerable.Repeat(new BonePose(Vector3.Zero, Quaternion.Identity, 1), 3)],
            [1, 2], [Matrix4x4.Identity, Matrix4x4.Identity]);
        var bones = role.BodyObject!.AddComponent(new Skeleton { Rig = rig });
        // In a blow all bones are a metre aside.
        role.AnimatorComponent!.Controller = new AnimatorController("moves",
            [.. new[] { "M_D_Stand", "M_D_Run", "M_T_Die", "M_T_sanlian1" }.Select(static clip => new AnimationClip(clip, 1, clip.StartsWith("M_D"),
            [.. new[] { "spine", "thigh" }.Select(bone => new AnimationClip.Track(bone, null, [clip == "M_T_sanlian1" ? Vector3.UnitX : Vector3.Zero], null))]))]);
        role.Action = GActions.Run;
        Step(role, 0.5);
        role.Action = GActions.Attack;
        Step(role, 0.1);
        role.Action = then;
        Step(role, 0.3);
        Assert.Equal((strikesOn ? 1 : 0, 0), (Aside(0), Aside(1)));
        // A wound does not break it off either.
        role.PlayHitReaction();
        Assert.Equal(then, role.Action);
        Step(role, 0.75);
        Assert.Equal((0, 0), (Aside(0), Aside(1)));

        float Aside(int joint) => MathF.Round(bones.Palette[joint].M41, 2);
    }

    [Theory]
    [InlineData(1, WeaponStates.DW, "Run", "W_T_Run")]
    [InlineData(1, WeaponStates.Sh, "Run", "W_Sh_Run")]
    [InlineData(0, WeaponStates.J, "UIStand", "M_J_UIStand")]
    [InlineData(1, WeaponStates.K, "Die", "W_T_Die")]
    public void Movements_suit_sex_and_weapon(int sex, WeaponStates weapon, string movement, string clip) =>
        Assert.Equal(clip, AnimationManager.GetOccupation(0, sex, movement, weapon));

    [Fact]
    public void A_monster_strikes_winces_and_walks_on()
    {
        var monster = Monster("Stand", "Walk", "Attack01", "Hit01", "Die");
        monster.Action = GActions.Attack;
        Step(monster, 0.2);
        // Nothing interrupts a blow.
        monster.AnimationController!.SetState(SpriteAnimState.Injured);
        Step(monster, 0.2);
        Assert.Equal(SpriteAnimState.Attack, monster.AnimationController.Current);
        Step(monster, 1);
        Assert.Equal((GActions.Stand, SpriteAnimState.Stand), (monster.Action, monster.AnimationController.Current));
        monster.Action = GActions.Injured;
        Step(monster, 0.2);
        Assert.True(monster.AnimatorComponent!.IsPlaying("Hit01"));
        Step(monster, 1);
        monster.AnimationController.SetState(SpriteAnimState.Relax);
        Step(monster, 0.1);
        Assert.Equal(SpriteAnimState.Stand, monster.AnimationController.Current);
    }

    /// <summary>A skeleton stood there whole for one picture, and then climbed out of the ground.</summary>
    [Fact]
    public void Who_is_just_born_is_never_seen_to_stand_before()
    {
        var monster = Monster("Stand");
        var body = new SceneObject("body");
        var moves =
            body.AddComponent(new Animator { Controller = new AnimatorController("moves", [new AnimationClip("Stand", 1, true, []), new AnimationClip("Born", 1, false, [])]) });
        Global.Data.SystemMonsters[monster.RoleID] = new MonsterData { RoleID = monster.RoleID, RealiveAnimation = Global.GetCorrectLocalTime() };
        monster.OnMonsterLoadCompleted(new MonsterNPCLoaderData(), body);
        Assert.True(moves.IsPlaying("Born"));
    }

    /// <summary>It is told to stand first, so that the blow begins anew. Else one would be hurt by somebody who only stands there.</summary>
    [Fact]
    public void A_monster_that_is_to_strike_again_before_its_blow_has_ended_does_so()
    {
        var monster = Monster("Stand", "Attack01");
        monster.Action = GActions.Attack;
        Step(monster, 0.6);
        monster.Action = GActions.Stand;
        monster.Action = GActions.Attack;
        Step(monster, 0.6);
        Assert.Equal((GActions.Attack, SpriteAnimState.Attack), (monster.Action, monster.AnimationController!.Current));
        Step(monster, 1);
        Assert.Equal((GActions.Stand, SpriteAnimState.Stand), (monster.Action, monster.AnimationController.Current));
    }

    /// <summary>Wolves came up the bank of a river in three hops.</summary>
    [Fact]
    public void A_monster_goes_up_a_slope_without_a_jolt()
    {
        var hill = new SceneObject("hill") { Layer = Layers.ByName("Terrain") };
        hill.AddComponent(new BoxCollider { Size = new Vector3(40, 1, 40) });
        hill.Transform.SetLocal(new Vector3(0, 10, 0), Angles.FromEuler(0, 0, 20), Vector3.One);
        var monster = Monster("Stand", "Walk");
        monster.Coordinate = new Point(100, 100);
        monster.Action = GActions.Walk;
        var height = monster.CurrTrans!.Position.Y;
        var most = 0f;
        for (var x = 105; x <= 400; x += 5)
        {
            monster.Coordinate = new Point(x, 100);
            monster.OnFrameRender();
            most = Math.Max(most, Math.Abs(monster.CurrTrans.Position.Y - height));
            height = monster.CurrTrans.Position.Y;
        }
        Assert.InRange(most, 0.01f, 0.03f);
    }

    [Fact]
    public void The_dead_are_told_of_and_others_than_roles_go()
    {
        var role = Role();
        var monster = Monster("Stand", "Die");
        var told = new List<object?>();
        role.SpriteDead += (who, _) => told.Add(who);
        monster.SpriteDead += (who, _) => told.Add(who);
        ObjectsManager.Add(monster);
        monster.AddBuff(OutOfBreath, StatusEffects.Endless);
        role.Action = monster.Action = GActions.Death;
        Assert.False(monster.IsExhausted);
        Step([role, monster], 1.5);
        Assert.Empty(told);
        Step([role, monster], 1);
        Assert.Equal([role], told);
        Step([role, monster], 2);
        Assert.Equal([role, monster], told);
        Assert.Equal((false, true), (role.mDestroyed, monster.mDestroyed));
        Assert.Empty(ObjectsManager.SpriteList);
    }

    [Theory]
    [InlineData(GSpriteTypes.Pet)]
    [InlineData(GSpriteTypes.JunQi)]
    [InlineData(GSpriteTypes.BiaoChe)]
    [InlineData(GSpriteTypes.Hero)]
    public void Who_has_no_body_dies_too(GSpriteTypes kind)
    {
        var being = new GSprite { Name = "Role_9", RoleID = 9, SpriteType = kind, VLife = 1 };
        ObjectsManager.Add(being);
        being.ExternalDeath();
        Step(being, 2.9);
        Assert.Equal((true, false), (being.IsDeath, being.mDestroyed));
        Step(being, 0.3);
        Assert.True(being.mDestroyed);
    }

    [Theory]
    [InlineData(GActions.Attack, "M_T_sanlian1", GActions.Stand)]
    [InlineData(GActions.Zuoxia, "M_T_zuoxia", GActions.Zuoxia)]
    public void New_clothes_do_not_end_what_one_does(GActions action, string clip, GActions after)
    {
        var role = Role();
        var ended = 0;
        var begun = 0;
        var old = role.BodyObject!;
        ManagedObject.Prepare(old).AnimaManager = role.AnimationMgr;
        role.SpriteChangeAction += (_, _) => ended++;
        role.Action = action;
        Step(role, 0.5);
        var coat = new SceneObject("coat");
        coat.AddComponent(new Animator { Controller = role.AnimatorComponent!.Controller });
        role.OnRoleLoadCompleted(new RoleLoaderData(), coat);
        role.AnimationMgr!.PrepareAnimation += (_, _) => begun++;
        Step(role, 0.3);
        Assert.Equal((coat, action, 0, 0), (role.BodyObject, role.Action, ended, begun));
        Assert.True(role.AnimatorComponent!.IsPlaying(clip));
        Step(role, 0.3);
        Assert.Equal((after, true), (role.Action, ended > 0));
    }

    [Fact]
    public void Bodies_lie_sink_and_go()
    {
        var resting = new SceneObject("resting");
        var falling = new SceneObject("falling");
        var kept = new SceneObject("kept");
        DeathManaged.Add(resting, fallSpeed: 5, duration: 4, deathActionTime: 1, sinks: true);
        DeathManaged.Add(falling, fallSpeed: -1, duration: 4, deathActionTime: 1, sinks: true);
        DeathManaged.Add(kept, fallSpeed: 5, duration: 4, deathActionTime: 1, sinks: false);
        Pass(0.95);
        Assert.Equal(0, resting.Transform.Position.Y);
        Pass(2);
        Assert.InRange(resting.Transform.Position.Y, -1.05f, -0.9f);
        Assert.InRange(falling.Transform.Position.Y, -25, -15);
        Assert.Equal(0, kept.Transform.Position.Y);
        Pass(1.2);
        Assert.False(resting.Exists() || falling.Exists() || kept.Exists());

        static void Pass(double seconds)
        {
            for (var left = seconds; left > 0; left -= 0.05)
            {
                GameLoop.Step(0.05);
                DeathManaged.Update();
            }
        }
    }

    [Fact]
    public void Buffs_colour_their_bearer_as_long_as_they_last()
    {
        SetClock(Noon);
        var being = new GSprite();
        var now = Global.GetCorrectLocalTime();
        being.AddBuff(43, now + 1000);
        being.AddBuff(54000, now + 3000);
        Assert.Equal(new Color(0.2f, 0.8f, 0.16f, 0.5f), being.GetColorByAllBuffs(out var grey));
        Assert.False(grey);
        SetClock(Noon.AddSeconds(1));
        being.OnFrameRender();
        Assert.Equal((false, true), (being.GetBuffIs(43), being.GetBuffIs(54000)));
        Assert.Equal(new Color(1, 1, 1, 0.5f), being.GetColorByAllBuffs(out _));
    }

    [Fact]
    public void A_root_serves_the_next_one_without_a_trace_of_the_last()
    {
        var root = GSprite.GetRoleRoot();
        var body = new SceneObject("body", root.rootObj);
        root.rootObj.AddComponent<LeaderInfo>();
        root.typeManager.OwnerObject = new GSprite();
        root.rootObj.Layer = 3;
        root.rootObj.SetActive(false);
        GSprite.ReleaseRoot(root);
        GSprite.ReleaseRoot(root);
        var next = GSprite.GetRoleRoot();
        Assert.Same(root, next);
        Assert.NotSame(next, GSprite.GetRoleRoot());
        Assert.False(body.Exists() || next.collider.Enabled || next.rootObj.GetComponent<LeaderInfo>() != null);
        Assert.Equal((null, true, Layers.ByName("Sprites")), (next.typeManager.OwnerObject, next.rootObj.ActiveSelf, next.rootObj.Layer));
    }

    [Fact]
    public void What_hangs_on_it_has_one_name_each_and_ends_with_it()
    {
        var being = new GSprite();
        var first = new GTeleport("") { Name = "one" };
        var second = new GTeleport("") { Name = "one" };
        being.Add(first);
        being.Add(second);
        Assert.Same(first, being.FindName("one"));
        Assert.Same(being, first.Tag);
        var old = new SceneObject("old");
        var light = new SceneObject("light");
        being.AddChild("5", old);
        being.AddChild("5", light);
        Assert.Equal((false, true), (old.Exists(), light.Exists()));
        being.Destroy();
        being.Destroy();
        being.HideObject();
        Assert.Equal((true, false, null), (being.mDestroyed, light.Exists(), being.FindName("one")));
    }

    [Fact]
    public void A_crowd_that_stands_makes_no_garbage()
    {
        var crowd = Enumerable.Range(0, 40).Select(static i => i % 2 == 0 ? Role() : Monster("Stand", "Walk")).ToArray();
        foreach (var being in crowd) being.Action = GActions.Stand;
        Step(crowd, 3);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 50; frame++)
        {
            GameLoop.Step(0.02);
            foreach (var being in crowd) being.OnFrameRender();
        }
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 50);
    }

    private static GSprite Role()
    {
        var role = new GSprite { Name = "Role_5", RoleID = 5, SpriteType = GSpriteTypes.Other, VLife = 1 };
        Embody(role, "M_D_Stand", "M_T_sanlian1", "M_T_zuoxia", "M_T_Die");
        role.AnimationMgr = role.BodyObject!.AddComponent<AnimationManager>();
        role.RefreshAnimationMgr();
        return role;
    }

    private static GSprite Monster(params string[] clips)
    {
        var monster = new GSprite { Name = "Role_9", RoleID = 9, SpriteType = GSpriteTypes.Monster, VLife = 1 };
        monster.AnimationController = new AnimationStateController(monster);
        Embody(monster, clips);
        return monster;
    }

    /// <summary>Gives it a body whose movements take a second each.</summary>
    private static void Embody(GSprite being, params string[] clips)
    {
        being.SetThe3DGameObjectValue(new SceneObject(being.Name));
        being.BodyObject = new SceneObject("body", being.The3DGameObject);
        being.AnimatorComponent = being.BodyObject.AddComponent(new Animator
        { Controller = new AnimatorController("moves", [.. clips.Select(static clip => new AnimationClip(clip, 1, clip.Contains("Stand") || clip == "Walk", []))]) });
    }

    private static void Step(GSprite being, double seconds) => Step([being], seconds);

    private static void Step(GSprite[] beings, double seconds)
    {
        for (var left = seconds; left > 0.001; left -= 0.05)
        {
            GameLoop.Step(0.05);
            foreach (var being in beings)
                if (!being.mDestroyed) being.OnFrameRender();
        }
    }
}
