using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Actions of sprites, their animations, effects and death.</summary>
public sealed class SpriteActionTests : RuleStage
{
    private const int StunEffect = 3;

    public SpriteActionTests() => World.Clear(survivorsToo: true);

    public override void Dispose()
    {
        DeathManaged.Clear();
        base.Dispose();
    }

    [Fact]
    public void Locked_rooted_or_dead_sprite_rejects_actions()
    {
        var sprite = new GSprite
        {
            SpriteType = GSpriteTypes.Other,
            DingShenEndTime = Global.GetCorrectLocalTime() + 10000,
            Action = GActions.Run
        };
        Assert.Equal(GActions.Stand, sprite.Action);
        sprite.Action = GActions.Attack;
        Assert.Equal(GActions.Attack, sprite.Action);
        sprite.LockSpriteChangeAction = true;
        sprite.Action = GActions.Stand;
        Assert.Equal(GActions.Attack, sprite.Action);
        sprite.Action = GActions.Death;
        sprite.LockSpriteChangeAction = false;
        sprite.DingShenEndTime = 0;
        sprite.Action = GActions.Run;
        Assert.Equal(GActions.Death, sprite.Action);
    }

    [Fact]
    public void Second_attack_waits_for_the_first()
    {
        var role = CreatePlayer();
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
    public void Transformed_character_uses_the_animations_of_its_new_body()
    {
        var role = CreatePlayer();
        Global.Data.OtherRoles[role.RoleID] = new RoleData { RoleID = role.RoleID, RoleName = "Bert" };
        role.ChangeBody((int)GSprite.TransformationState.TaiTanTra);
        role.RoleLoader!.Stop();
        var body = new SceneObject("giant");
        var playedClips = new List<string?>();
        var moves =
            body.AddComponent(new ClipPlayer
            {
                Clips = [.. new[] { "Stand", "Walk", "Attack01" }
                .Select(static clip => new AnimationClip(clip, 1, clip != "Attack01", []))]
            });
        role.OnRoleLoadCompleted(new RoleLoaderData { IsChangeBody = true }, body);
        foreach (var (action, seconds) in new[] { (GActions.Run, 0.1), (GActions.Attack, 0.1), (GActions.Attack, 1.2) })
        {
            role.Action = action;
            Step(role, seconds);
            playedClips.Add(moves.Current?.Name);
        }
        Assert.Equal(["Walk", "Attack01", "Stand"], playedClips);
        role.ChangeBody(0);
        Assert.Equal(GSprite.TransformationState.None, role.CurrentTraState);
    }

    /// <summary>Regression: the arms stopped in the middle of an attack when the legs changed their animation.</summary>
    [Theory]
    // The action during the attack, and whether the arms continue the attack.
    [InlineData(GActions.Run, true)]
    [InlineData(GActions.Stand, true)]
    [InlineData(GActions.Death, false)]
    public void Attack_animation_interrupted_by_running_continues_on_the_arms(GActions then, bool strikesOn)
    {
        var role = CreatePlayer();
        var rig = new SkeletonRig("man", ["hips", "spine", "thigh"], [-1, 0, 0],
            [.. Enumerable.Repeat(new BonePose(Vector3.Zero, Quaternion.Identity, 1), 3)],
            [1, 2], [Matrix4x4.Identity, Matrix4x4.Identity]);
        var bones = role.BodyObject!.AddComponent(new Skeleton { Rig = rig });
        // The attack clip moves the spine and the thigh by 1 m.
        role.AnimatorComponent!.Controller = new AnimatorController("moves",
            [.. new[] { "M_D_Stand", "M_D_Run", "M_T_Die", "M_T_sanlian1" }
                .Select(static clip => new AnimationClip(clip, 1, clip.StartsWith("M_D"),
            [.. new[] { "spine", "thigh" }
                .Select(bone => new AnimationClip.Track(bone, null, [clip == "M_T_sanlian1" ? Vector3.UnitX : Vector3.Zero], null))]))]);
        role.Action = GActions.Run;
        Step(role, 0.5);
        role.Action = GActions.Attack;
        Step(role, 0.1);
        role.Action = then;
        Step(role, 0.3);
        Assert.Equal((strikesOn ? 1 : 0, 0), (Aside(0), Aside(1)));
        // A hit reaction does not interrupt the attack animation either.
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
    public void Animation_clip_depends_on_sex_and_weapon(int sex, WeaponStates weapon, string movement, string clip) =>
        Assert.Equal(clip, AnimationManager.GetOccupation(0, sex, movement, weapon));

    [Fact]
    public void Monster_actions_follow_each_other()
    {
        var monster = CreateMonster("Stand", "Walk", "Attack01", "Hit01", "Die");
        monster.Action = GActions.Attack;
        Step(monster, 0.2);
        // An attack is not interrupted.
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

    /// <summary>Regression: a skeleton stood there for one frame before it climbed out of the ground.</summary>
    [Fact]
    public void New_monster_starts_with_its_birth_animation()
    {
        var monster = CreateMonster("Stand");
        var body = new SceneObject("body");
        var moves =
            body.AddComponent(new Animator
            {
                Controller = new AnimatorController("moves",
                [new AnimationClip("Stand", 1, true, []), new AnimationClip("Born", 1, false, [])])
            });
        Global.Data.SystemMonsters[monster.RoleID] = new MonsterData
        {
            RoleID = monster.RoleID,
            RealiveAnimation = Global.GetCorrectLocalTime()
        };
        monster.OnMonsterLoadCompleted(new MonsterNPCLoaderData(), body);
        Assert.True(moves.IsPlaying("Born"));
    }

    /// <summary>The monster is told to stand first, so that the attack starts again. Otherwise it would cause damage without a visible
    /// attack.</summary>
    [Fact]
    public void Monster_attack_during_the_previous_one_starts_anew()
    {
        var monster = CreateMonster("Stand", "Attack01");
        monster.Action = GActions.Attack;
        Step(monster, 0.6);
        monster.Action = GActions.Stand;
        monster.Action = GActions.Attack;
        Step(monster, 0.6);
        Assert.Equal((GActions.Attack, SpriteAnimState.Attack), (monster.Action, monster.AnimationController!.Current));
        Step(monster, 1);
        Assert.Equal((GActions.Stand, SpriteAnimState.Stand), (monster.Action, monster.AnimationController.Current));
    }

    /// <summary>Regression: wolves climbed a river bank in three jumps.</summary>
    [Fact]
    public void Monster_on_a_slope_moves_without_jumps()
    {
        var hill = new SceneObject("hill") { Layer = Layers.ByName("Terrain") };
        hill.AddComponent(new BoxCollider { Size = new Vector3(40, 1, 40) });
        hill.Transform.SetLocal(new Vector3(0, 10, 0), Angles.FromEuler(0, 0, 20), Vector3.One);
        var monster = CreateMonster("Stand", "Walk");
        monster.Coordinate = new Point(100, 100);
        monster.Action = GActions.Walk;
        var height = monster.CurrTrans!.Position.Y;
        var maxStep = 0f;
        for (var x = 105; x <= 400; x += 5)
        {
            monster.Coordinate = new Point(x, 100);
            monster.OnFrameRender();
            maxStep = Math.Max(maxStep, Math.Abs(monster.CurrTrans.Position.Y - height));
            height = monster.CurrTrans.Position.Y;
        }
        Assert.InRange(maxStep, 0.01f, 0.03f);
    }

    [Fact]
    public void Death_is_reported_once_and_removes_monsters()
    {
        var role = CreatePlayer();
        var monster = CreateMonster("Stand", "Die");
        var deaths = new List<object?>();
        role.SpriteDead += (who, _) => deaths.Add(who);
        monster.SpriteDead += (who, _) => deaths.Add(who);
        ObjectsManager.Add(monster);
        monster.AddBuff(StunEffect, StatusEffects.Endless);
        role.Action = monster.Action = GActions.Death;
        Assert.False(monster.IsStunned);
        Step([role, monster], 1.5);
        Assert.Empty(deaths);
        Step([role, monster], 1);
        Assert.Equal([role], deaths);
        Step([role, monster], 2);
        Assert.Equal([role, monster], deaths);
        Assert.Equal((false, true), (role.mDestroyed, monster.mDestroyed));
        Assert.Empty(ObjectsManager.SpriteList);
    }

    [Theory]
    [InlineData(GSpriteTypes.Pet)]
    [InlineData(GSpriteTypes.JunQi)]
    [InlineData(GSpriteTypes.BiaoChe)]
    [InlineData(GSpriteTypes.Hero)]
    public void Sprite_without_body_dies(GSpriteTypes kind)
    {
        var sprite = new GSprite { Name = "Role_9", RoleID = 9, SpriteType = kind, VLife = 1 };
        ObjectsManager.Add(sprite);
        sprite.ExternalDeath();
        Step(sprite, 2.9);
        Assert.Equal((true, false), (sprite.IsDeath, sprite.mDestroyed));
        Step(sprite, 0.3);
        Assert.True(sprite.mDestroyed);
    }

    [Theory]
    [InlineData(GActions.Attack, "M_T_sanlian1", GActions.Stand)]
    [InlineData(GActions.Zuoxia, "M_T_zuoxia", GActions.Zuoxia)]
    public void New_body_continues_the_current_action(GActions action, string clip, GActions after)
    {
        var role = CreatePlayer();
        var ended = 0;
        var expected = 0;
        var old = role.BodyObject!;
        ManagedObject.Prepare(old).AnimaManager = role.AnimationMgr;
        role.SpriteChangeAction += (_, _) => ended++;
        role.Action = action;
        Step(role, 0.5);
        var coat = new SceneObject("coat");
        coat.AddComponent(new Animator { Controller = role.AnimatorComponent!.Controller });
        role.OnRoleLoadCompleted(new RoleLoaderData(), coat);
        role.AnimationMgr!.PrepareAnimation += (_, _) => expected++;
        Step(role, 0.3);
        Assert.Equal((coat, action, 0, 0), (role.BodyObject, role.Action, ended, expected));
        Assert.True(role.AnimatorComponent!.IsPlaying(clip));
        Step(role, 0.3);
        Assert.Equal((after, true), (role.Action, ended > 0));
    }

    [Fact]
    public void Dead_body_sinks_and_disappears()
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
    public void Buff_colours_its_sprite_until_it_ends()
    {
        SetClock(Noon);
        var sprite = new GSprite();
        var now = Global.GetCorrectLocalTime();
        sprite.AddBuff(43, now + 1000);
        sprite.AddBuff(54000, now + 3000);
        Assert.Equal(new Color(0.2f, 0.8f, 0.16f, 0.5f), sprite.GetColorByAllBuffs(out var grey));
        Assert.False(grey);
        SetClock(Noon.AddSeconds(1));
        sprite.OnFrameRender();
        Assert.Equal((false, true), (sprite.GetBuffIs(43), sprite.GetBuffIs(54000)));
        Assert.Equal(new Color(1, 1, 1, 0.5f), sprite.GetColorByAllBuffs(out _));
    }

    [Fact]
    public void Reused_root_object_keeps_nothing_of_its_last_sprite()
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
    public void Attached_objects_have_unique_names_and_end_with_the_sprite()
    {
        var sprite = new GSprite();
        var first = new GTeleport("") { Name = "one" };
        var second = new GTeleport("") { Name = "one" };
        sprite.Add(first);
        sprite.Add(second);
        Assert.Same(first, sprite.FindName("one"));
        Assert.Same(sprite, first.Tag);
        var old = new SceneObject("old");
        var light = new SceneObject("light");
        sprite.AddChild("5", old);
        sprite.AddChild("5", light);
        Assert.Equal((false, true), (old.Exists(), light.Exists()));
        sprite.Destroy();
        sprite.Destroy();
        sprite.HideObject();
        Assert.Equal((true, false, null), (sprite.mDestroyed, light.Exists(), sprite.FindName("one")));
    }

    [Fact]
    public void Standing_sprites_allocate_no_memory()
    {
        var crowd = Enumerable.Range(0, 40).Select(static i => i % 2 == 0 ? CreatePlayer() : CreateMonster("Stand", "Walk")).ToArray();
        foreach (var sprite in crowd) sprite.Action = GActions.Stand;
        Step(crowd, 3);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 50; frame++)
        {
            GameLoop.Step(0.02);
            foreach (var sprite in crowd) sprite.OnFrameRender();
        }
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 50);
    }

    private static GSprite CreatePlayer()
    {
        var role = new GSprite { Name = "Role_5", RoleID = 5, SpriteType = GSpriteTypes.Other, VLife = 1 };
        AddBody(role, "M_D_Stand", "M_T_sanlian1", "M_T_zuoxia", "M_T_Die");
        role.AnimationMgr = role.BodyObject!.AddComponent<AnimationManager>();
        role.RefreshAnimationMgr();
        return role;
    }

    private static GSprite CreateMonster(params string[] clips)
    {
        var monster = new GSprite { Name = "Role_9", RoleID = 9, SpriteType = GSpriteTypes.Monster, VLife = 1 };
        monster.AnimationController = new AnimationStateController(monster);
        AddBody(monster, clips);
        return monster;
    }

    /// <summary>Gives the sprite a body with animations of one second each.</summary>
    private static void AddBody(GSprite sprite, params string[] clips)
    {
        sprite.SetThe3DGameObjectValue(new SceneObject(sprite.Name));
        sprite.BodyObject = new SceneObject("body", sprite.The3DGameObject);
        sprite.AnimatorComponent = sprite.BodyObject.AddComponent(new Animator
        {
            Controller = new AnimatorController("moves",
            [.. clips.Select(static clip => new AnimationClip(clip, 1, clip.Contains("Stand") || clip == "Walk", []))])
        });
    }

    private static void Step(GSprite sprite, double seconds) => Step([sprite], seconds);

    private static void Step(GSprite[] sprites, double seconds)
    {
        for (var left = seconds; left > 0.001; left -= 0.05)
        {
            GameLoop.Step(0.05);
            foreach (var sprite in sprites)
                if (!sprite.mDestroyed) sprite.OnFrameRender();
        }
    }
}
