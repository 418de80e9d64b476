using System.Numerics;
using System.Text;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Effects of skills: where they appear, where projectiles arrive, and how long they last.</summary>
public sealed class SkillEffectTests : RuleStage
{
    public SkillEffectTests()
    {
        AddXmlTable("Magics",
            "<Magic ID='201' SkillType='201' MagicCode='1' FlyDecoration='2' TargetDecoration='3' DamageDelay='500' MoveType='4'/>"
            + "<Magic ID='206' FlyDecoration='8' DamageDelay='1200'/><Magic ID='207' MagicCode='7' DamageDelay='500'/>"
            + "<Magic ID='208' FlyDecoration='9' DamageDelay='600'/>"
            + "<Magic ID='209' FlyDecoration='2' DamageDelay='1900' MagicScripts='Crush(0.1)'/>"
            + "<Magic ID='1' SkillType='401'/><Magic ID='2' SkillType='401' ParentMagicID='1'/>"
            + "<Magic ID='3' SkillType='401' ParentMagicID='2'/>"
            + "<Magic ID='4' DelayDecoration='5'/><Magic ID='11' DelayDecoration='6'/>");
        AddXmlTable("Decorations",
            "<Deco Code='1' ResName='flash' HangPos='0'/><Deco Code='2' ResName='ball' HangPos='0'/>"
            + "<Deco Code='3' ResName='burst' HangPos='1'/><Deco Code='5' ResName='burst' HangPos='1'/>"
            + "<Deco Code='6' ResName='flash' HangPos='1'/><Deco Code='7' ResName='fire'/><Deco Code='8' ResName='stone'/>"
            + "<Deco Code='9' ResName='arrow'/>");
        foreach (var (name, parts) in new[]
        {
            ("flash", ""), ("burst", ""), ("ball", "<FlyDecorationFollow speed='10'/>"),
            ("arrow", "<FlyDecorationFollow speed='40' delayTime='0.5'/>"),
            ("stone", "<Object position='0,10,0'><FlyDecorationFollow speed='10' delayTime='0.55'/></Object>"),
            ("fire", "<FxPlayController duration='1'/>"),
        })
        {
            var file = $"{Device.StreamingAssetsPath}/Decoration/{name}.awb";
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, BundleWriter.Write([(name + ".prefab",
                Encoding.UTF8.GetBytes($"<Object name='{name}'>{parts}</Object>"))]));
        }
        World.Clear(survivorsToo: true);
    }

    [Fact]
    public void Skill_effect_starts_at_the_caster_and_reaches_the_target()
    {
        var caster = CreateSprite(0, 90);
        var target = CreateSprite(10, 0);
        caster.CurrentMagic = 201;
        caster.AttackingSprite = target;
        caster.DoMagicDecoration(-1);
        var flash = WaitForEffect("flash");
        var ball = WaitForEffect("ball");
        Assert.True(Vector3.Distance(Vector3.UnitX, flash.Transform.Forward) < 0.01f);
        Assert.Equal((GSkillMoveType)4, caster.SkillMoveType);
        for (var i = 0; i < 5; i++)
            GameLoop.Step(0.1);
        Assert.InRange(ball.Transform.Position.X, 4, 7);

        target.HitBySkill(ConfigMagicInfos.GetMaigcInfoVOByCode(201));
        Assert.Same(target.CurrTrans, WaitForEffect("burst").Transform.Parent);
    }

    /// <summary>Overlapping players are shown side by side until one of them attacks. The effect must start where the player is shown at
    /// the end of his sidestep.</summary>
    [Theory]
    [InlineData("flash")]
    [InlineData("ball")]
    public void Effect_during_a_sidestep_starts_at_its_end(string effect)
    {
        var friend = CreateSprite(0, 90);
        friend.CurrentMagic = 201;
        friend.EnemyTarget = new Point(900, 0);
        friend.FollowStep(new Point(200, 0));
        friend.DoMagicDecoration(-1);
        Assert.InRange(WaitForEffect(effect).Transform.Position.X, 2, 3);
    }

    /// <summary>An effect that is loaded only when the skill is cast would appear after the damage.</summary>
    [Fact]
    public void Effects_of_learnt_skills_are_loaded_in_advance()
    {
        SkillDataMgr.AddSkillData(0, 201, 1, 0);
        PreLoadManage.LoadSkills();
        foreach (var effect in new[] { "flash", "ball", "burst" })
            for (var i = 0; i < 2000 && !QdResourceManager.HasCachedResource("Decoration/" + effect); i++)
            {
                GameLoop.Step(0.001);
                Thread.Sleep(1);
            }
        for (var i = 0; i < 200; i++) GameLoop.Step(0.5);
        Assert.All(["flash", "ball", "burst"], static effect => Assert.True(QdResourceManager.HasCachedResource("Decoration/" + effect)));
        PreLoadManage.UnLoad();
    }

    [Theory]
    [InlineData(100)]
    [InlineData(900)]
    public void Meteor_lands_together_with_its_damage(int distance)
    {
        var caster = CreateSprite(0, 90);
        caster.CurrentMagic = 206;
        caster.EnemyTarget = new Point(distance, 0);
        caster.DoMagicDecoration(-1);
        var stone = WaitForEffect("stone");
        var landingTime = GameTime.Time + 1.2;
        // The meteor also lands in time with a low frame rate.
        while (GameTime.Time < landingTime - 0.01)
        {
            Assert.True(stone.GetComponent<ManagedObject>()!.IsActive);
            GameLoop.Step(0.14);
        }
        Assert.False(stone.GetComponent<ManagedObject>()!.IsActive);
    }

    /// <summary>Regression: the projectile started metres behind the running leader.</summary>
    [Fact]
    public void Projectile_of_a_running_caster_starts_at_his_hand()
    {
        var caster = CreateSprite(0, 90);
        caster.CurrentMagic = 206;
        caster.EnemyTarget = new Point(900, 0);
        caster.DoMagicDecoration(-1);
        var stone = WaitForEffect("stone").GetComponentInChildren<FlyDecorationFollow>()!;
        for (var i = 0; i < 5; i++)
        {
            caster.CurrTrans!.Position -= Vector3.UnitZ / 2;
            GameLoop.Step(0.1);
        }
        Assert.Equal(-2.5f, stone.Transform.Position.Z, 0.01f);
        for (var i = 0; i < 8; i++) GameLoop.Step(0.1);
        Assert.InRange(stone.Transform.Position.Z, -1.5f, 0);
    }

    /// <summary>Regression: the slash effect appeared behind the running leader.</summary>
    [Fact]
    public void Slash_effect_of_a_running_player_moves_with_him()
    {
        var attacker = CreateSprite(0, 90);
        (attacker.SpriteType, attacker.CurrentMagic, attacker.AttackingSprite) = (GSpriteTypes.Other, 207, CreateSprite(1, 0));
        attacker.DoMagicDecoration(-1);
        var arc = WaitForEffect("fire").Transform;
        // After a knockback the attacker's body moves to the new position gradually.
        attacker.Displace(new Point(900, 0), 1);
        for (var i = 0; i < 8; i++)
        {
            attacker.CurrTrans!.Position += Vector3.UnitX / 2;
            GameLoop.Step(0.1);
        }
        Assert.InRange(arc.Position.X, 2, 2.6f);
        // The attacker has run past his enemy, and the effect faces back to it.
        Assert.True(Vector3.Distance(-Vector3.UnitX, arc.Forward) < 0.01f);
    }

    /// <summary>Regression: the projectile of a caster started in front of him after a knockback, and followed him across the map after a
    /// teleport.</summary>
    [Theory]
    [InlineData(-600, -3)]
    [InlineData(-9000, 0)]
    public void Projectile_of_a_displaced_caster_follows_only_his_body(int end, float expected)
    {
        var caster = CreateSprite(0, 90);
        caster.CurrentMagic = 206;
        caster.EnemyTarget = new Point(900, 0);
        caster.DoMagicDecoration(-1);
        var stone = WaitForEffect("stone").GetComponentInChildren<FlyDecorationFollow>()!;
        caster.Displace(new Point(end, 0), 0.3f);
        // The caster's body is half-way to its new position.
        caster.CurrTrans!.Position = Vector3.UnitX * end / 200;
        GameLoop.Step(0.1);
        Assert.Equal(expected, stone.Transform.Position.X, 0.01f);
    }

    [Fact]
    public void Projectile_at_a_removed_target_flies_to_its_last_position()
    {
        var caster = CreateSprite(0, 90);
        caster.CurrentMagic = 201;
        caster.EnemyTarget = new Point(-500, 0);
        caster.DoMagicDecoration(-1);
        var ball = WaitForEffect("ball").GetComponent<FlyDecorationFollow>()!;
        for (var i = 0; i < 10; i++) GameLoop.Step(0.1);
        caster.AttackingSprite = new GSprite();
        caster.EnemyTarget = new Point(700, 0);
        caster.DoMagicDecoration(-1);
        Assert.Equal(7, ball.targetPosition.X);
    }

    /// <summary>A player can run away from a meteor, but not from an arrow. Regression: arrows flew through a running target and ended 2 m
    /// behind it.</summary>
    [Theory]
    [InlineData(208, "arrow", 2)]
    [InlineData(206, "stone", 0)]
    public void Arrow_follows_a_moving_target(int skill, string effect, float expected)
    {
        var caster = CreateSprite(0, 90);
        var target = CreateSprite(10, 0);
        caster.CurrentMagic = skill;
        caster.AttackingSprite = target;
        caster.DoMagicDecoration(-1);
        var flight = WaitForEffect(effect).GetComponentInChildren<FlyDecorationFollow>()!;
        target.CurrTrans!.Position += Vector3.UnitZ * 2;
        for (var i = 0; i < 7; i++) GameLoop.Step(0.1);
        Assert.Equal(expected, flight.targetPosition.Z, 0.01f);
    }

    /// <summary>Regression: projectiles of monsters followed a player out of the telegraph, and nothing landed inside it.</summary>
    [Theory]
    [InlineData(500, 5)]
    [InlineData(100, 1)]
    public void Monster_projectile_lands_in_its_telegraph(int distance, float expected)
    {
        var monster = CreateSprite(0, 90);
        (monster.CurrentMagic, monster.AttackingSprite, monster.EnemyTarget) = (209, CreateSprite(10, 0), new Point(distance, 0));
        monster.DoMagicDecoration(-1);
        Assert.Equal(expected, WaitForEffect("ball").GetComponent<FlyDecorationFollow>()!.targetPosition.X, 0.01f);
    }

    /// <summary>Regression: a dead mage cast one more projectile, which hit an enemy without damage. A meteor still falls.</summary>
    [Theory]
    [InlineData(208, "arrow", false)]
    [InlineData(206, "stone", true)]
    public void Dead_caster_starts_no_projectile(int skill, string effect, bool isStarted)
    {
        var caster = CreateSprite(0, 90);
        var target = CreateSprite(10, 0);
        caster.CurrentMagic = skill;
        caster.AttackingSprite = target;
        caster.DoMagicDecoration(-1);
        var thrown = WaitForEffect(effect).GetComponent<ManagedObject>()!;
        caster.Action = GActions.Death;
        for (var i = 0; i < 6; i++) GameLoop.Step(0.1);
        Assert.Equal(isStarted, thrown.IsActive);
    }

    /// <summary>A projectile aimed at a place close to the caster flies a little farther. A meteor lands exactly at that place.</summary>
    [Theory]
    [InlineData(201, "ball", 900, 9)]
    [InlineData(201, "ball", 100, 3)]
    [InlineData(206, "stone", 100, 1)]
    public void Aimed_projectile_flies_to_the_aimed_place(int skill, string effect, int distance, float expected)
    {
        var leader = CreateSprite(0, 90);
        (leader.SpriteType, leader.Rotation, leader.CurrentMagic, leader.EnemyTarget) = (GSpriteTypes.Leader, Angles.FromEuler(0, 90, 0),
            skill, new Point(distance, 0));
        leader.DoMagicDecoration(-1);
        Assert.Equal(expected, WaitForEffect(effect).GetComponentInChildren<FlyDecorationFollow>()!.targetPosition.X, 0.01f);
    }

    [Fact]
    public void Repeated_hits_share_one_effect()
    {
        var scene = new GScene();
        var victim = CreateSprite(3, 0);
        var others = CreateSprite(0, 0);
        victim.RoleID = 9;
        victim.Name = "Role_9";
        others.RoleID = 8;
        others.Name = "Role_8";
        ObjectsManager.Add(victim);
        ObjectsManager.Add(others);
        for (var hit = 0; hit < 3; hit++)
        {
            scene.AddPoolingHitDecoration(9, 201, Quaternion.Identity, 8);
            Assert.Same(victim.CurrTrans, WaitForEffect("burst").Transform.Parent);
        }
        Assert.Single(victim.CurrTrans!.Host.GetComponentsInChildren<Transform>(),
            static part => part.Host.Name.StartsWith("burst", StringComparison.Ordinal));
        scene.Close();
    }

    [Fact]
    public void Hit_without_target_is_shown_on_the_ground()
    {
        var scene = new GScene();
        EngineUtils.AddBoxCollider(new SceneObject("hill") { Layer = 9 }, new Vector3(5, 1, 7), new Vector3(4, 2, 4), isTrigger: false);
        scene.AddPoolingHitDecoration(500, 700, 201);
        Assert.Equal(new Vector3(5, 2, 7), WaitForEffect("burst").Transform.Position);
        scene.Close();
    }

    [Fact]
    public void Status_effect_is_shown_until_its_end()
    {
        SetClock(Noon);
        var scene = new GScene();
        var victim = CreateSprite(3, 0);
        var now = Global.GetCorrectLocalTime();
        scene.AddPoolingDelayDeco(victim, 5, now, 10);
        var burst = WaitForEffect("burst");
        Assert.Equal((1, true), (scene.hitDecoCount, victim.StatusEffects.Has(5)));
        // The same message again does not restart the effect.
        scene.AddPoolingDelayDeco(victim, 5, now, 10);
        Assert.Equal(0, Seen("burst", burst));
        victim.HideObject();
        Assert.Equal((0, true), (scene.hitDecoCount, victim.StatusEffects.Has(5)));
        SetClock(Noon.AddSeconds(8));
        victim.ShowObject();
        WaitForEffect("burst");
        Assert.Equal(1, scene.hitDecoCount);
        SetClock(Noon.AddSeconds(10));
        victim.OnFrameRender();
        Assert.Equal((0, false), (scene.hitDecoCount, victim.StatusEffects.Has(5)));
        scene.Close();

        static int Seen(string name, SceneObject but) =>
            World.RootObjects.SelectMany(static root => root.GetComponentsInChildren<FxPlayController>())
            .Count(player => player.Host != but && player.Host.Name.StartsWith(name, StringComparison.Ordinal));
    }

    /// <summary>The number of hit effects is limited. If ground effects counted, attacks would have none while a boss shows
    /// telegraphs.</summary>
    [Fact]
    public void Ground_effect_lasts_until_the_server_removes_it()
    {
        var scene = new GScene();
        scene.AddNewMapDeco(new DecorationData { AutoID = 9, DecoID = 7, MapCode = scene.MapCode });
        var fire = WaitForEffect("fire").GetComponent<ManagedObject>()!;
        Assert.Equal(0, scene.hitDecoCount);
        for (var i = 0; i < 20; i++) GameLoop.Step(0.1);
        Assert.True(fire.IsActive);
        scene.DelMapDeco(9);
        Assert.False(fire.IsActive);
        scene.Close();
    }

    /// <summary>A server could otherwise stop the game. It does not remove effects that end by themselves.</summary>
    [Fact]
    public void Ground_effects_after_the_first_1000_wait_until_others_have_ended()
    {
        const int lifetime = 500;
        var scene = new GScene();
        for (var id = 1; id <= GData.MaxObjectsOfOneKind; id++) Add(id);
        Add(2000);
        Assert.False(scene.DelMapDeco(2000));
        WaitForEffect("fire");
        for (var i = 0; i < 10; i++) GameLoop.Step(0.1);
        Add(2001);
        Assert.True(scene.DelMapDeco(2001));
        scene.Close();

        void Add(int id) => scene.AddNewMapDeco(new DecorationData
        {
            AutoID = id,
            DecoID = 7,
            MapCode = scene.MapCode,
            StartTicks = Global.GetCorrectLocalTime(),
            MaxLiveTicks = lifetime,
        });
    }

    /// <summary>The number of hit effects is limited. If rings and equipment effects counted, attacks next to players with complete sets
    /// would show none.</summary>
    [Fact]
    public void Rings_and_equipment_effects_do_not_count_as_hits()
    {
        var scene = new GScene();
        var victim = CreateSprite(3, 0);
        victim.SetLockDecoVisible(5, true);
        WaitForEffect("burst");
        Assert.Equal(0, scene.hitDecoCount);
        scene.AddPoolingDelayDeco(victim, 6, Global.GetCorrectLocalTime(), 10);
        WaitForEffect("flash");
        Assert.Equal(1, scene.hitDecoCount);
        scene.Close();
    }

    /// <summary>A buff ends with the death of a player. Its effect must also end in a crowd, where new effects are refused.</summary>
    [Fact]
    public void Status_effect_ended_at_the_effect_limit_disappears()
    {
        var scene = new GScene();
        var friend = CreateSprite(3, 0);
        var now = Global.GetCorrectLocalTime();
        var maxEffectCount = QdQualityManager.MaxSkillEffectCount;
        scene.AddPoolingDelayDeco(friend, 5, now, 30);
        WaitForEffect("burst");
        QdQualityManager.MaxSkillEffectCount = 0;
        scene.AddPoolingDelayDeco(friend, 5, now, -1);
        QdQualityManager.MaxSkillEffectCount = maxEffectCount;
        Assert.False(friend.StatusEffects.Has(5));
        scene.Close();
    }

    [Fact]
    public void Removed_effect_leaves_its_buff_active()
    {
        var victim = CreateSprite(3, 0);
        victim.AddBuff(5, Global.GetCorrectLocalTime() + 10000);
        var burst = WaitForEffect("burst").GetComponent<ManagedObject>()!;
        victim.RemoveBuffEffect(5);
        Assert.Equal((true, false), (victim.GetBuffIs(5), burst.IsActive));
        victim.LoadAllBuffEffect();
        WaitForEffect("burst");
    }

    [Fact]
    public void Slow_and_speed_effects_replace_each_other()
    {
        var scene = new GScene();
        var victim = CreateSprite(3, 0);
        var now = Global.GetCorrectLocalTime();
        scene.AddSlowDec(victim, now, 10);
        scene.AddSpeedUpDec(victim, now, 10);
        Assert.Equal((false, true), (victim.StatusEffects.Has(5), victim.StatusEffects.Has(6)));
        scene.AddSpeedUpDec(victim, now, 0);
        Assert.False(victim.StatusEffects.Has(6));
        scene.Close();
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(2, 1)]
    [InlineData(3, 2)]
    [InlineData(201, -1)]
    public void Chained_skill_returns_its_step(int skill, int steps) => Assert.Equal(steps, new GSprite().GetChiXueLongYuRotate(skill));

    private static GSprite CreateSprite(float x, int angle)
    {
        var sprite = new GSprite { SpriteType = GSpriteTypes.Monster, YAngle = angle, MonsterAttackEffect = Angles.FromEuler(0, angle, 0) };
        var body = new SceneObject("body");
        body.Transform.Position = new Vector3(x, 0, 0);
        sprite.SetThe3DGameObjectValue(body);
        return sprite;
    }

    /// <summary>Waits until the effect is loaded, because files are read on other threads.</summary>
    private static SceneObject WaitForEffect(string name)
    {
        for (var i = 0; i < 2000; i++)
        {
            if (World.RootObjects.SelectMany(static root => root.GetComponentsInChildren<Transform>())
                .FirstOrDefault(part => part.Host.Name.StartsWith(name, StringComparison.Ordinal)) is { } found)
                return found.Host;
            GameLoop.Step(0.001);
            Thread.Sleep(1);
        }
        throw new TimeoutException(name + " does not come");
    }
}
