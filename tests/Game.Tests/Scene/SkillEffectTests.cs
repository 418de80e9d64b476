using System.Numerics;
using System.Text;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What a cast shows, where it hangs, and where what flies arrives.</summary>
public sealed class SkillEffectTests : RuleStage
{
    public SkillEffectTests()
    {
        AddXmlTable("Magics", "<Magic ID='201' SkillType='201' MagicCode='1' FlyDecoration='2' TargetDecoration='3' DamageDelay='500' MoveType='4'/><Magic ID='206' FlyDecoration='8' DamageDelay='1200'/><Magic ID='207' MagicCode='7' DamageDelay='500'/><Magic ID='208' FlyDecoration='9' DamageDelay='600'/><Magic ID='209' FlyDecoration='2' DamageDelay='1900' MagicScripts='Crush(0.1)'/>"
            + "<Magic ID='1' SkillType='401'/><Magic ID='2' SkillType='401' ParentMagicID='1'/><Magic ID='3' SkillType='401' ParentMagicID='2'/>"
            + "<Magic ID='4' DelayDecoration='5'/><Magic ID='11' DelayDecoration='6'/>");
        AddXmlTable("Decorations", "<Deco Code='1' ResName='flash' HangPos='0'/><Deco Code='2' ResName='ball' HangPos='0'/><Deco Code='3' ResName='burst' HangPos='1'/><Deco Code='5' ResName='burst' HangPos='1'/><Deco Code='6' ResName='flash' HangPos='1'/><Deco Code='7' ResName='fire'/><Deco Code='8' ResName='stone'/><Deco Code='9' ResName='arrow'/>");
        foreach (var (name, parts) in new[]
        {
            ("flash", ""), ("burst", ""), ("ball", "<FlyDecorationFollow speed='10'/>"), ("arrow", "<FlyDecorationFollow speed='40' delayTime='0.5'/>"),
            ("stone", "<Object position='0,10,0'><FlyDecorationFollow speed='10' delayTime='0.55'/></Object>"), ("fire", "<FxPlayController duration='1'/>"),
        })
        {
            var file = $"{Device.StreamingAssetsPath}/Decoration/{name}.awb";
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllBytes(file, BundleWriter.Write([(name + ".prefab", Encoding.UTF8.GetBytes($"<Object name='{name}'>{parts}</Object>"))]));
        }
        World.Clear(survivorsToo: true);
    }

    public override void Dispose()
    {
        World.Clear(survivorsToo: true);
        base.Dispose();
    }

    [Fact]
    public void A_cast_stands_where_the_caster_does_and_its_fire_reaches_the_target()
    {
        var caster = Being(0, 90);
        var target = Being(10, 0);
        caster.CurrentMagic = 201;
        caster.AttackingSprite = target;
        caster.DoMagicDecoration(-1);
        var flash = Settle("flash");
        var ball = Settle("ball");
        Assert.True(Vector3.Distance(Vector3.UnitX, flash.Transform.Forward) < 0.01f);
        Assert.Equal((GSkillMoveType)4, caster.SkillMoveType);
        for (var i = 0; i < 5; i++)
            GameLoop.Step(0.1);
        Assert.InRange(ball.Transform.Position.X, 4, 7);

        target.HitBySkill(ConfigMagicInfos.GetMaigcInfoVOByCode(201));
        Assert.Same(target.CurrTrans, Settle("burst").Transform.Parent);
    }

    /// <summary>Friends who stand in each other are seen side by side until one of them strikes.</summary>
    [Theory]
    [InlineData("flash")]
    [InlineData("ball")]
    public void A_friend_who_is_on_a_step_strikes_from_its_end(string effect)
    {
        var friend = Being(0, 90);
        friend.CurrentMagic = 201;
        friend.EnemyTarget = new Point(900, 0);
        friend.FollowStep(new Point(200, 0));
        friend.DoMagicDecoration(-1);
        Assert.InRange(Settle(effect).Transform.Position.X, 2, 3);
    }

    /// <summary>What is only read as it is thrown comes after its own damage.</summary>
    [Fact]
    public void What_he_has_learnt_is_there_when_he_casts_it()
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
    public void A_stone_from_the_sky_is_down_when_its_blow_lands(int far)
    {
        var caster = Being(0, 90);
        caster.CurrentMagic = 206;
        caster.EnemyTarget = new Point(far, 0);
        caster.DoMagicDecoration(-1);
        var stone = Settle("stone");
        var lands = GameTime.Time + 1.2;
        // Also where a picture takes long.
        while (GameTime.Time < lands - 0.01)
        {
            Assert.True(stone.GetComponent<ManagedObject>()!.IsActive);
            GameLoop.Step(0.14);
        }
        Assert.False(stone.GetComponent<ManagedObject>()!.IsActive);
    }

    /// <summary>It came out of the air, metres behind him.</summary>
    [Fact]
    public void What_is_thrown_on_the_run_leaves_his_hand()
    {
        var caster = Being(0, 90);
        caster.CurrentMagic = 206;
        caster.EnemyTarget = new Point(900, 0);
        caster.DoMagicDecoration(-1);
        var stone = Settle("stone").GetComponentInChildren<FlyDecorationFollow>()!;
        for (var i = 0; i < 5; i++)
        {
            caster.CurrTrans!.Position -= Vector3.UnitZ / 2;
            GameLoop.Step(0.1);
        }
        Assert.Equal(-2.5f, stone.Transform.Position.Z, 0.01f);
        for (var i = 0; i < 8; i++) GameLoop.Step(0.1);
        Assert.InRange(stone.Transform.Position.Z, -1.5f, 0);
    }

    /// <summary>The arc of his blade came out of the air behind him.</summary>
    [Fact]
    public void A_blow_on_the_run_is_seen_where_it_lands()
    {
        var striker = Being(0, 90);
        (striker.SpriteType, striker.CurrentMagic, striker.AttackingSprite) = (GSpriteTypes.Other, 207, Being(1, 0));
        striker.DoMagicDecoration(-1);
        var arc = Settle("fire").Transform;
        // Thrown back meanwhile, his body takes its time.
        striker.Displace(new Point(900, 0), 1);
        for (var i = 0; i < 8; i++)
        {
            striker.CurrTrans!.Position += Vector3.UnitX / 2;
            GameLoop.Step(0.1);
        }
        Assert.InRange(arc.Position.X, 2, 2.6f);
        // He has run past his foe.
        Assert.True(Vector3.Distance(-Vector3.UnitX, arc.Forward) < 0.01f);
    }

    /// <summary>It went before whoever was thrown back as he cast, and flew after him through the whole land when he was put elsewhere.</summary>
    [Theory]
    [InlineData(-600, -3)]
    [InlineData(-9000, 0)]
    public void What_is_thrown_goes_with_his_body_and_through_no_land(int end, float expected)
    {
        var caster = Being(0, 90);
        caster.CurrentMagic = 206;
        caster.EnemyTarget = new Point(900, 0);
        caster.DoMagicDecoration(-1);
        var stone = Settle("stone").GetComponentInChildren<FlyDecorationFollow>()!;
        caster.Displace(new Point(end, 0), 0.3f);
        // His body is half-way.
        caster.CurrTrans!.Position = Vector3.UnitX * end / 200;
        GameLoop.Step(0.1);
        Assert.Equal(expected, stone.Transform.Position.X, 0.01f);
    }

    [Fact]
    public void What_is_thrown_at_somebody_who_has_gone_flies_where_he_was()
    {
        var caster = Being(0, 90);
        caster.CurrentMagic = 201;
        caster.EnemyTarget = new Point(-500, 0);
        caster.DoMagicDecoration(-1);
        var ball = Settle("ball").GetComponent<FlyDecorationFollow>()!;
        for (var i = 0; i < 10; i++) GameLoop.Step(0.1);
        caster.AttackingSprite = new GSprite();
        caster.EnemyTarget = new Point(700, 0);
        caster.DoMagicDecoration(-1);
        Assert.Equal(7, ball.targetPosition.X);
    }

    /// <summary>Arrows flew through whoever ran after the archer, and ended two metres behind him. Under a stone from the sky one can run away.</summary>
    [Theory]
    [InlineData(208, "arrow", 2)]
    [InlineData(206, "stone", 0)]
    public void What_leaves_his_hand_flies_at_whoever_has_run_on(int skill, string effect, float expected)
    {
        var caster = Being(0, 90);
        var target = Being(10, 0);
        caster.CurrentMagic = skill;
        caster.AttackingSprite = target;
        caster.DoMagicDecoration(-1);
        var flight = Settle(effect).GetComponentInChildren<FlyDecorationFollow>()!;
        target.CurrTrans!.Position += Vector3.UnitZ * 2;
        for (var i = 0; i < 7; i++) GameLoop.Step(0.1);
        Assert.Equal(expected, flight.targetPosition.Z, 0.01f);
    }

    /// <summary>Stray lights threw their sparks at whoever had stepped out of the circle, and nothing came down in it.</summary>
    [Theory]
    [InlineData(500, 5)]
    [InlineData(100, 1)]
    public void What_a_monster_throws_comes_down_where_the_ground_glows(int far, float expected)
    {
        var monster = Being(0, 90);
        (monster.CurrentMagic, monster.AttackingSprite, monster.EnemyTarget) = (209, Being(10, 0), new Point(far, 0));
        monster.DoMagicDecoration(-1);
        Assert.Equal(expected, Settle("ball").GetComponent<FlyDecorationFollow>()!.targetPosition.X, 0.01f);
    }

    /// <summary>A spark flew out of every other mage who fell, and burst on a foe who lost nothing.</summary>
    [Theory]
    [InlineData(208, "arrow", false)]
    [InlineData(206, "stone", true)]
    public void Who_has_fallen_throws_nothing(int skill, string effect, bool comes)
    {
        var caster = Being(0, 90);
        var target = Being(10, 0);
        caster.CurrentMagic = skill;
        caster.AttackingSprite = target;
        caster.DoMagicDecoration(-1);
        var thrown = Settle(effect).GetComponent<ManagedObject>()!;
        caster.Action = GActions.Death;
        for (var i = 0; i < 6; i++) GameLoop.Step(0.1);
        Assert.Equal(comes, thrown.IsActive);
    }

    /// <summary>The circle on the ground shows where. What is thrown to his own feet goes on a little, what falls from the sky does not.</summary>
    [Theory]
    [InlineData(201, "ball", 900, 9)]
    [InlineData(201, "ball", 100, 3)]
    [InlineData(206, "stone", 100, 1)]
    public void What_the_player_aims_flies_there(int skill, string effect, int far, float expected)
    {
        var leader = Being(0, 90);
        (leader.SpriteType, leader.Rotation, leader.CurrentMagic, leader.EnemyTarget) = (GSpriteTypes.Leader, Angles.FromEuler(0, 90, 0), skill, new Point(far, 0));
        leader.DoMagicDecoration(-1);
        Assert.Equal(expected, Settle(effect).GetComponentInChildren<FlyDecorationFollow>()!.targetPosition.X, 0.01f);
    }

    [Fact]
    public void Who_is_hit_again_shows_it_once()
    {
        var scene = new GScene();
        var victim = Being(3, 0);
        var others = Being(0, 0);
        victim.RoleID = 9;
        victim.Name = "Role_9";
        others.RoleID = 8;
        others.Name = "Role_8";
        ObjectsManager.Add(victim);
        ObjectsManager.Add(others);
        for (var blow = 0; blow < 3; blow++)
        {
            scene.AddPoolingHitDecoration(9, 201, Quaternion.Identity, 8);
            Assert.Same(victim.CurrTrans, Settle("burst").Transform.Parent);
        }
        Assert.Single(victim.CurrTrans!.Host.GetComponentsInChildren<Transform>(), static part => part.Host.Name.StartsWith("burst", StringComparison.Ordinal));
        scene.Close();
    }

    [Fact]
    public void What_hits_nobody_shows_on_the_ground()
    {
        var scene = new GScene();
        EngineUtils.AddBoxCollider(new SceneObject("hill") { Layer = 9 }, new Vector3(5, 1, 7), new Vector3(4, 2, 4), isTrigger: false);
        scene.AddPoolingHitDecoration(500, 700, 201);
        Assert.Equal(new Vector3(5, 2, 7), Settle("burst").Transform.Position);
        scene.Close();
    }

    [Fact]
    public void What_works_on_somebody_shows_until_its_moment_whatever_happens_meanwhile()
    {
        SetClock(Noon);
        var scene = new GScene();
        var victim = Being(3, 0);
        var now = Global.GetCorrectLocalTime();
        scene.AddPoolingDelayDeco(victim, 5, now, 10);
        var burst = Settle("burst");
        Assert.Equal((1, true), (scene.hitDecoCount, victim.StatusEffects.Has(5)));
        // Told again it goes on.
        scene.AddPoolingDelayDeco(victim, 5, now, 10);
        Assert.Equal(0, Seen("burst", burst));
        victim.HideObject();
        Assert.Equal((0, true), (scene.hitDecoCount, victim.StatusEffects.Has(5)));
        SetClock(Noon.AddSeconds(8));
        victim.ShowObject();
        Settle("burst");
        Assert.Equal(1, scene.hitDecoCount);
        SetClock(Noon.AddSeconds(10));
        victim.OnFrameRender();
        Assert.Equal((0, false), (scene.hitDecoCount, victim.StatusEffects.Has(5)));
        scene.Close();

        static int Seen(string name, SceneObject but) => World.RootObjects.SelectMany(static root => root.GetComponentsInChildren<FxPlayController>())
            .Count(player => player.Host != but && player.Host.Name.StartsWith(name, StringComparison.Ordinal));
    }

    /// <summary>Else nobody would see his blows while a boss has the ground glow.</summary>
    [Fact]
    public void What_glows_on_the_ground_takes_no_place_from_blows_and_lasts_until_the_server_ends_it()
    {
        var scene = new GScene();
        scene.AddNewMapDeco(new DecorationData { AutoID = 9, DecoID = 7, MapCode = scene.MapCode });
        var fire = Settle("fire").GetComponent<ManagedObject>()!;
        Assert.Equal(0, scene.hitDecoCount);
        for (var i = 0; i < 20; i++) GameLoop.Step(0.1);
        Assert.True(fire.IsActive);
        scene.DelMapDeco(9);
        Assert.False(fire.IsActive);
        scene.Close();
    }

    /// <summary>Else nobody would see his blows beside a few players in whole sets.</summary>
    [Fact]
    public void What_somebody_wears_or_is_chosen_by_takes_no_place_from_blows()
    {
        var scene = new GScene();
        var victim = Being(3, 0);
        victim.SetLockDecoVisible(5, true);
        Settle("burst");
        Assert.Equal(0, scene.hitDecoCount);
        scene.AddPoolingDelayDeco(victim, 6, Global.GetCorrectLocalTime(), 10);
        Settle("flash");
        Assert.Equal(1, scene.hitDecoCount);
        scene.Close();
    }

    /// <summary>A blessing ends with whoever falls, also where many fight and new effects are refused.</summary>
    [Fact]
    public void What_the_server_ends_is_gone_in_a_crowd_too()
    {
        var scene = new GScene();
        var friend = Being(3, 0);
        var now = Global.GetCorrectLocalTime();
        var most = QdQualityManager.MaxSkillEffectCount;
        scene.AddPoolingDelayDeco(friend, 5, now, 30);
        Settle("burst");
        QdQualityManager.MaxSkillEffectCount = 0;
        scene.AddPoolingDelayDeco(friend, 5, now, -1);
        QdQualityManager.MaxSkillEffectCount = most;
        Assert.False(friend.StatusEffects.Has(5));
        scene.Close();
    }

    [Fact]
    public void An_effect_may_be_taken_away_from_what_goes_on_working()
    {
        var victim = Being(3, 0);
        victim.AddBuff(5, Global.GetCorrectLocalTime() + 10000);
        var burst = Settle("burst").GetComponent<ManagedObject>()!;
        victim.RemoveBuffEffect(5);
        Assert.Equal((true, false), (victim.GetBuffIs(5), burst.IsActive));
        victim.LoadAllBuffEffect();
        Settle("burst");
    }

    [Fact]
    public void Slow_and_quick_take_each_other_off()
    {
        var scene = new GScene();
        var victim = Being(3, 0);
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
    public void Chained_skills_turn_step_by_step(int skill, int steps) => Assert.Equal(steps, new GSprite().GetChiXueLongYuRotate(skill));

    private static GSprite Being(float x, int angle)
    {
        var being = new GSprite { SpriteType = GSpriteTypes.Monster, YAngle = angle, MonsterAttackEffect = Angles.FromEuler(0, angle, 0) };
        var body = new SceneObject("body");
        body.Transform.Position = new Vector3(x, 0, 0);
        being.SetThe3DGameObjectValue(body);
        return being;
    }

    /// <summary>Files are read on other threads.</summary>
    private static SceneObject Settle(string name)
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
