using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>When a blow is seen to land, and on whom.</summary>
public sealed class LandingTests : FightStage
{
    /// <summary>By the bits of the blow.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    [InlineData(32, false)]
    public void The_picture_is_still_while_common_and_double_blows_fall(int kind, bool shakes)
    {
        Draw(1, 1, []);
        Monster(9, 2, 1);
        var eye = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>();
        Scene.ServerInjured(Leader.RoleID, 9, kind, 3, 7, 1, 0, 0, 0, 0, 0, 0);
        var isShaken = eye.GetComponent<CameraShake>() is { Enabled: true };
        EngineObject.DestroyNow(eye.Host);
        Assert.Equal(shakes, isShaken);
    }

    [Fact]
    public void A_blow_at_an_area_is_seen_on_all_whom_it_reaches_and_only_once()
    {
        Draw(1, 1, []);
        var row = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        row.DamageTime = [0];
        row.ScanType = ScanType.ROUNDSCAN;
        row.ScanPara = [350];
        row.MaxNum = 2;
        Leader.MagicV = 100;
        // The third stands in the area, but the server hits no more than two.
        GSprite[] all = [Monster(9, 2, 1), Monster(10, 2, 2), Monster(12, 3, 3), Monster(11, 9, 9)];
        Scene.SelectedSprite = all[0];
        Scene.ExternalSkillAttack(Heavy, true);
        Assert.Single(GScene.HitTime);
        Play(0.5);
        Assert.Empty(GScene.HitTime);
        Assert.Equal([true, true, false, false], all.Select(foe => Scene.HitPrediction.Confirm(foe, Heavy)));
        Assert.False(Scene.HitPrediction.Confirm(all[0], Heavy));
    }

    /// <summary>The server has forgotten his blow: his foe was seen to be hit, and lost nothing. A meteor strikes the ground.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_has_fallen_is_not_seen_to_strike(bool fromSky)
    {
        Draw(1, 1, []);
        var blow = ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!;
        var foe = Monster(9, 2, 1);
        blow.DamageDelay = 500;
        blow.ScanType = ScanType.ROUNDSCAN;
        blow.ScanPara = [350];
        blow.MagicType = 1;
        if (fromSky) blow.DamageTime = [0];
        Scene.HitPrediction.Start(blow, fromSky ? null : foe, new Vector2(foe.cx, foe.cy));
        Scene.Leader!.Action = GActions.Death;
        Play(0.6);
        Assert.Equal((0, false, fromSky), (GScene.HitTime.Count, Scene.HitPrediction.Confirm(foe, Plain), Scene.HitPrediction.Confirm(null, Plain)));
    }

    /// <summary>A meteor falls for longer than he waits with his next blow.</summary>
    [Fact]
    public void What_still_falls_when_he_strikes_again_is_seen_to_land()
    {
        Draw(1, 1, []);
        var stone = ConfigMagicInfos.GetMaigcInfoVOByCode(Heavy)!;
        var blow = ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!;
        var foe = Monster(9, 2, 1);
        stone.DamageTime = [0];
        stone.ScanType = ScanType.ROUNDSCAN;
        stone.ScanPara = [350];
        stone.DamageDelay = 1200;
        blow.DamageDelay = 500;
        Scene.HitPrediction.Start(stone, null, new Vector2(foe.cx, foe.cy));
        Play(0.9);
        Scene.HitPrediction.Start(blow, foe, default);
        Play(0.4);
        Assert.Equal((true, false), (Scene.HitPrediction.Confirm(foe, Heavy), Scene.HitPrediction.Confirm(foe, Heavy)));
        Assert.Single(GScene.HitTime);
        Play(0.2);
        Assert.Equal((0, true), (GScene.HitTime.Count, Scene.HitPrediction.Confirm(foe, Plain)));
    }

    [Theory]
    [InlineData(9)]
    [InlineData(-1)] // somebody else has felled him just before, and only the ground was hit
    public void The_leader_s_own_blow_is_seen_to_land_once_however_long_the_server_thinks(int told)
    {
        var file = $"{Device.StreamingAssetsPath}/Decoration/burst.awb";
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, BundleWriter.Write([("burst.prefab", "<Object name='burst'/>"u8.ToArray())]));
        AddXmlTable("Decorations", "<Deco Code='3' ResName='burst' HangPos='0'/>");
        Draw(1, 1, []);
        var blow = ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!;
        blow.DamageDelay = 500;
        blow.TargetDecoration = 3;
        var foe = Scene.SelectedSprite = Monster(9, 2, 1);
        Scene.ExternalSkillAttack(Plain, true);
        Play(0.7);
        Assert.True(IsSeen());
        Assert.All(World.RootObjects.SelectMany(static root => root.GetComponentsInChildren<FxPlayController>()), static player => Assert.True(player.isLeader));
        foe!.StatusEffects.HideAll();
        // Nor is the next one seen too early, which has begun by then.
        Scene.HitPrediction.Start(blow, foe, default);
        Scene.ServerHited(Leader.RoleID, told, 0, 0, Plain);
        Assert.False(IsSeen());
        Scene.ServerHited(Leader.RoleID, told, 0, 0, Plain);
        Assert.True(IsSeen());

        bool IsSeen() => SpinWait.SpinUntil(() =>
        {
            GameLoop.Step(0.001);
            return World.RootObjects.Any(static root => root.GetComponent<ManagedObject>() is { IsActive: true, fxCtl: not null });
        }, 300);
    }

    /// <summary>The server's word may come a frame before its moment on the screen.</summary>
    [Fact]
    public void A_blow_at_bare_ground_is_seen_once_whatever_the_one_before_it_was_seen_to_hit()
    {
        Draw(1, 1, []);
        Monster(9, 2, 1);
        var blow = ConfigMagicInfos.GetMaigcInfoVOByCode(Plain)!;
        blow.ScanType = ScanType.ROUNDSCAN;
        blow.ScanPara = [100];
        blow.DamageTime = [0];
        var here = new Vector2(250, 150);
        var elsewhere = new Vector2(850, 850);
        Scene.HitPrediction.Start(blow, null, here);
        // Somebody else has felled him, or he has just left.
        Assert.True(Scene.HitPrediction.Confirm(null, Plain));
        Scene.HitPrediction.Start(blow, null, here);
        Scene.HitPrediction.Update();
        // The server has spared him, and says nothing of him.
        blow.MagicType = 0;
        Scene.HitPrediction.Start(blow, null, elsewhere);
        Assert.False(Scene.HitPrediction.Confirm(null, Plain));
        Assert.Empty(GScene.HitTime);
        // What falls from the sky does not wait for that word.
        blow.MagicType = 1;
        blow.TargetPos = GScene.TargetPosOnEnemy;
        Scene.HitPrediction.Start(blow, null, elsewhere);
        Scene.HitPrediction.Update();
        Assert.Equal((true, false), (Scene.HitPrediction.Confirm(null, Plain), Scene.HitPrediction.Confirm(null, Plain)));
    }
}
