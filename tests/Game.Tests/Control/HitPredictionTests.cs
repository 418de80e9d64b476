/*
 * Checks the hits that the client shows before the server reports them. A typical test changes a
 * row of the skill table, starts an attack through the scene or HitPrediction.Start, and lets time
 * pass with Play or Update. It then asks Confirm whether a hit was predicted for a target, where
 * null stands for the ground. GScene.HitTime holds the hits that are still due. Confirm uses up
 * the hit it finds, so the order and number of these calls matter.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Predicted hits: when they are shown, and on which sprites.</summary>
public sealed class HitPredictionTests : CombatTestBase
{
    /// <param name="damageType">Bits of the damage type.</param>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    [InlineData(32, false)]
    public void Camera_shakes_unless_the_damage_type_excludes_it(int damageType, bool isShaking)
    {
        LoadMap(1, 1, []);
        AddMonster(9, 2, 1);
        var eye = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>();
        Scene.ServerInjured(Leader.RoleID, 9, damageType, 3, 7, 1, 0, 0, 0, 0, 0, 0);
        var isShaken = eye.GetComponent<CameraShake>() is { Enabled: true };
        // The camera is destroyed before the assertion, so that a failure leaves no object tagged
        // MainCamera to later tests.
        EngineObject.DestroyNow(eye.Host);
        Assert.Equal(isShaking, isShaken);
    }

    [Fact]
    public void Area_attack_shows_one_hit_on_each_target()
    {
        LoadMap(1, 1, []);
        var row = ConfigMagicInfos.GetMaigcInfoVOByCode(StrongSkill)!;
        row.DamageTime = [0];
        row.ScanType = ScanType.ROUNDSCAN;
        row.ScanPara = [350];
        // From the leader in cell (1, 1) the enemies are about 100, 141, 283 and 1131 units away.
        // Three are within 350, and this limit leaves the first two.
        row.MaxNum = 2;
        Leader.MagicV = 100;
        // The third enemy stands in the area, but the server hits at most two.
        GSprite[] all = [AddMonster(9, 2, 1), AddMonster(10, 2, 2), AddMonster(12, 3, 3), AddMonster(11, 9, 9)];
        Scene.SelectedSprite = all[0];
        Scene.ExternalSkillAttack(StrongSkill, true);
        // The whole attack has one entry, not one for each enemy, and the entry is gone after the
        // moment of the hit.
        Assert.Single(GScene.HitTime);
        Play(0.5);
        Assert.Empty(GScene.HitTime);
        Assert.Equal([true, true, false, false], all.Select(enemy => Scene.HitPrediction.Confirm(enemy, StrongSkill)));
        // The first Confirm has used up this hit, so a second report for the same enemy finds
        // nothing.
        Assert.False(Scene.HitPrediction.Confirm(all[0], StrongSkill));
    }

    /// <summary>The server cancels the attack of a dead player. Without this rule his enemy would seem to be hit, but lose no life. A
    /// meteor still hits the ground.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Attack_of_a_dead_leader_shows_no_hit(bool isMeteor)
    {
        LoadMap(1, 1, []);
        var attack = ConfigMagicInfos.GetMaigcInfoVOByCode(BasicAttack)!;
        var enemy = AddMonster(9, 2, 1);
        attack.DamageDelay = 500;
        attack.ScanType = ScanType.ROUNDSCAN;
        attack.ScanPara = [350];
        attack.MagicType = 1;
        if (isMeteor) attack.DamageTime = [0];
        // The meteor gets a place instead of a sprite. Its hit is therefore confirmed for the
        // ground (null), and not for the enemy, although he stands there.
        Scene.HitPrediction.Start(attack, isMeteor ? null : enemy, new Vector2(enemy.cx, enemy.cy));
        // The leader dies after the start of the attack but before its delay of 500 ms is over.
        // Play(0.6) then passes the moment at which the hit would be shown.
        Scene.Leader!.Action = GActions.Death;
        Play(0.6);
        Assert.Equal((0, false, isMeteor),
            (GScene.HitTime.Count, Scene.HitPrediction.Confirm(enemy, BasicAttack), Scene.HitPrediction.Confirm(null, BasicAttack)));
    }

    /// <summary>The meteor falls for longer than the cooldown between two attacks.</summary>
    [Fact]
    public void Slow_projectile_during_the_next_attack_still_shows_its_hit()
    {
        LoadMap(1, 1, []);
        var meteor = ConfigMagicInfos.GetMaigcInfoVOByCode(StrongSkill)!;
        var attack = ConfigMagicInfos.GetMaigcInfoVOByCode(BasicAttack)!;
        var enemy = AddMonster(9, 2, 1);
        meteor.DamageTime = [0];
        meteor.ScanType = ScanType.ROUNDSCAN;
        meteor.ScanPara = [350];
        meteor.DamageDelay = 1200;
        attack.DamageDelay = 500;
        // The meteor starts at 0 s and lands at 1.2 s; the attack starts at 0.9 s and lands at 1.4
        // s. At 1.3 s the meteor's hit can be confirmed once, and the attack's entry is the one
        // left. At 1.5 s that has gone as well. If the second Start replaced the first, the
        // meteor's hit would be lost.
        Scene.HitPrediction.Start(meteor, null, new Vector2(enemy.cx, enemy.cy));
        Play(0.9);
        Scene.HitPrediction.Start(attack, enemy, default);
        Play(0.4);
        Assert.Equal((true, false), (Scene.HitPrediction.Confirm(enemy, StrongSkill), Scene.HitPrediction.Confirm(enemy, StrongSkill)));
        Assert.Single(GScene.HitTime);
        Play(0.2);
        Assert.Equal((0, true), (GScene.HitTime.Count, Scene.HitPrediction.Confirm(enemy, BasicAttack)));
    }

    [Theory]
    [InlineData(9)]
    [InlineData(-1)] // another player has killed the enemy just before, so only the ground was hit
    public void Predicted_hit_with_late_confirmation_is_shown_once(int reportedTarget)
    {
        var file = $"{Device.StreamingAssetsPath}/Decoration/burst.awb";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, BundleWriter.Write([("burst.prefab", "<Object name='burst'/>"u8.ToArray())]));
        AddXmlTable("Decorations", "<Deco Code='3' ResName='burst' HangPos='0'/>");
        LoadMap(1, 1, []);
        var attack = ConfigMagicInfos.GetMaigcInfoVOByCode(BasicAttack)!;
        attack.DamageDelay = 500;
        attack.TargetDecoration = 3;
        var enemy = Scene.SelectedSprite = AddMonster(9, 2, 1);
        Scene.ExternalSkillAttack(BasicAttack, true);
        // 0.7 s is past the delay of 500 ms, so the predicted hit is visible before the server has
        // reported anything.
        Play(0.7);
        Assert.True(IsSeen());
        Assert.All(World.RootObjects.SelectMany(static root => root.GetComponentsInChildren<FxPlayController>()),
            static player => Assert.True(player.isLeader));
        // Removes the first effect, so that the checks below find an effect only if a new one has
        // been shown.
        enemy!.StatusEffects.HideAll();
        // The next attack has begun, and is not shown too early either.
        Scene.HitPrediction.Start(attack, enemy, default);
        // The first report belongs to the hit already shown and must not repeat it. The attack
        // started just above has shown nothing yet, so the second report has to show its hit
        // itself.
        Scene.ServerHited(Leader.RoleID, reportedTarget, 0, 0, BasicAttack);
        Assert.False(IsSeen());
        Scene.ServerHited(Leader.RoleID, reportedTarget, 0, 0, BasicAttack);
        Assert.True(IsSeen());

        // Steps the loop until an active effect has its controller, and gives up after 300 ms of
        // real time. The limit is real time because the simulated steps are tiny; a false result
        // costs the whole wait.
        bool IsSeen() => SpinWait.SpinUntil(() =>
        {
            GameLoop.Step(0.001);
            return World.RootObjects.Any(static root => root.GetComponent<ManagedObject>() is { IsActive: true, fxCtl: not null });
        }, 300);
    }

    /// <summary>Regression: the hits of the player's own area attacks counted as effects of their victims, so a low quality hid
    /// them.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Own_area_attack_shows_its_hits_at_the_lowest_quality(bool hitsEnemy)
    {
        var file = $"{Device.StreamingAssetsPath}/Decoration/spray.awb";
        var prefab = "<Object><FxPlayController mParticleLst='#spray'/><Object id='spray'><ParticleSystem/></Object></Object>"u8;
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, BundleWriter.Write([("spray.prefab", prefab.ToArray())]));
        AddXmlTable("Decorations", "<Deco Code='3' ResName='spray' HangPos='0' Limit='1'/>");
        LoadMap(1, 1, []);
        // The enemy's cell has its centre at (250, 150), exactly where the attack is aimed.
        // Without him the same attack hits bare ground.
        if (hitsEnemy) AddMonster(9, 2, 1);
        var attack = ConfigMagicInfos.GetMaigcInfoVOByCode(BasicAttack)!;
        attack.ScanType = ScanType.ROUNDSCAN;
        attack.ScanPara = [350];
        attack.DamageTime = [0];
        attack.TargetDecoration = 3;
        var maxEffectCount = QdQualityManager.MaxSkillEffectCount;
        QdQualityManager.MaxSkillEffectCount = 0;
        QdQualityManager.ParticleEnabled = false;
        Scene.HitPrediction.Start(attack, null, new Vector2(250, 150));
        Scene.HitPrediction.Update();
        var isShown = SpinWait.SpinUntil(static () =>
        {
            GameLoop.Step(0.01);
            return World.RootObjects.SelectMany(static root => root.GetComponentsInChildren<ParticleSystem>())
                .Any(static particles => particles.IsPlaying);
        }, 1000);
        // Both settings are static. They are restored before the assertion, so that a failure
        // cannot leave the low quality to other tests.
        QdQualityManager.ParticleEnabled = true;
        QdQualityManager.MaxSkillEffectCount = maxEffectCount;
        Assert.True(isShown);
    }

    /// <summary>The server's report may come one frame before the predicted hit.</summary>
    [Fact]
    public void Ground_hit_after_an_earlier_prediction_is_shown_once()
    {
        LoadMap(1, 1, []);
        AddMonster(9, 2, 1);
        var attack = ConfigMagicInfos.GetMaigcInfoVOByCode(BasicAttack)!;
        attack.ScanType = ScanType.ROUNDSCAN;
        attack.ScanPara = [100];
        attack.DamageTime = [0];
        var here = new Vector2(250, 150);
        var elsewhere = new Vector2(850, 850);
        Scene.HitPrediction.Start(attack, null, here);
        // Another player has killed the enemy, or it has just disappeared.
        Assert.True(Scene.HitPrediction.Confirm(null, BasicAttack));
        // Update shows this hit, and no report ever confirms it. It must not linger, or the
        // Confirm after the next Start would wrongly return true.
        Scene.HitPrediction.Start(attack, null, here);
        Scene.HitPrediction.Update();
        // The server reports no hit.
        attack.MagicType = 0;
        // The enemy is about 922 units from this place and the radius is 100, so nothing is hit
        // and nothing becomes due.
        Scene.HitPrediction.Start(attack, null, elsewhere);
        Assert.False(Scene.HitPrediction.Confirm(null, BasicAttack));
        Assert.Empty(GScene.HitTime);
        // A projectile from the sky does not wait for the server.
        attack.MagicType = 1;
        attack.TargetPos = GScene.TargetPosOnEnemy;
        Scene.HitPrediction.Start(attack, null, elsewhere);
        Scene.HitPrediction.Update();
        // Now the ground counts as hit although no enemy is near, and again for a single report.
        Assert.Equal((true, false), (Scene.HitPrediction.Confirm(null, BasicAttack), Scene.HitPrediction.Confirm(null, BasicAttack)));
    }
}
