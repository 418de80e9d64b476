using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The hero’s picture beside his life.</summary>
public sealed class FigureTests(GamePackage package) : EncounterTestBase(package)
{
    [Fact]
    public void The_hero_s_picture_rides_when_he_does_and_is_nobody_who_stands_in_the_land()
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        var others = SpritesThere();
        role.GoodsDataList!.Add(new GoodsData { Id = -1, GoodsID = 6202, GCount = 1, Using = 1 });
        Press(Key.C);
        var stage = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eCharactor)!.GetObj().GetComponentInChildren<ModelPreview>()!.Stage;
        Until(() => stage.Target != null);
        var walker = stage.Target!;
        role.HorseDbID = 6003;
        Until(() => stage.Target is { } target && target != walker && EngineUtils.FindGameObjectByName(target, "zuoqi") != null);
        // His companion hovers beside the mount, whichever of them comes first, and behind the saddle: before it is the mount's head.
        Until(() => stage.Host.GetComponentInChildren<ShouHuChongController>() != null);
        var flame = stage.Host.GetComponentInChildren<ShouHuChongController>()!.Transform;
        var saddle = EngineUtils.FindGameObjectByName(stage.Target, "zuoqi")!.Transform;
        Assert.Equal(stage.Transform, flame.Parent);
        Assert.True(Vector3.Dot(flame.Position - saddle.Position, stage.Target!.Transform.Forward) < 0);
        Assert.Equal(others, SpritesThere());
        Assert.Empty(_said);

        static int SpritesThere()
        {
            var count = 0;
            for (var all = ObjectsManager.GetSpriteEnumerator(); all.MoveNext();)
                if (all.Current.Value.SpriteType == GSpriteTypes.Other) count++;
            return count;
        }
    }

    [Fact]
    public void The_hero_s_picture_glows_as_he_does()
    {
        const int Armour = 3002, Helmet = 3012, Gloves = 3022, Horse = 6002;
        LogIn("bert");
        Order($"setlev {Global.Data.RoleName} 15");
        foreach (var goods in new[] { Armour, Helmet, Gloves, Horse }) Order($"additem {Global.Data.RoleName} {goods} 1");
        Until(static () => GoodsInfo.FindInBag(Horse) != null);
        Press(Key.C);
        var stage = Wait<HeroPart>().Model.Stage;
        foreach (var goods in new[] { Armour, Helmet, Gloves }) Assert.True(GoodsInfo.TryUse(goods));
        Until(() => Glow() != null);
        // It lies on the ground when he rides, too.
        Press(Key.H);
        Until(() => EngineUtils.FindGameObjectByName(stage.Host, "zuoqi") != null && Glow() is { } glow
            && MathF.Abs(glow.Transform.Position.Y - stage.Transform.Position.Y) < 0.1f);
        GoodsInfo.UseOrEquip(GoodsInfo.FindWorn(GoodsInfo.Gloves)!, ConfigGoods.GetGoodsXmlNodeByID(Gloves)!);
        Until(() => Glow() == null);

        SceneObject? Glow() => EngineUtils.FindGameObjectByName(stage.Host, "guang_lv(Clone)");
    }

    /// <summary>It may show him in the body that lay there.</summary>
    [Fact]
    public void The_hero_s_picture_is_as_large_after_a_defeat_as_before()
    {
        LogIn("anna");
        var before = Look();
        var leader = Global.Data.GameScene!.Leader!;
        var fallen = BodyOf(Global.Data.GameScene.Leader!)!;
        fallen.Play("M_T_Die", 1);
        fallen.Evaluate(0);
        leader.LoadRoleRes();
        Until(() => BodyOf(leader) is { } risen && risen != fallen);
        Assert.Equal(before, Look());

        Vector3 Look()
        {
            Press(Key.C);
            var stage = Wait<HeroPart>().Model.Stage;
            Until(() => stage.Target != null && EngineUtils.FindGameObjectByName(stage.Target, "sword(Clone)") != null);
            var place = World.FindAll<Camera>().Single(static camera => camera.Host.Name == "Portrait").Transform.Position - stage.Transform.Position;
            Press(Key.C);
            return new(0, MathF.Round(place.Y, 2), MathF.Round(place.Z, 2));
        }
    }
}
