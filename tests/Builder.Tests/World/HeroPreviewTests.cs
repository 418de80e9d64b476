using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The model of the hero in the character window.</summary>
public sealed class HeroPreviewTests(GamePackage package) : EncounterTestBase(package)
{
    [Fact]
    public void Hero_preview_shows_the_mount_and_adds_no_sprite_to_the_map()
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
        // The companion hovers behind the saddle, whichever model is loaded first. In front of it is the mount's head.
        Until(() => stage.Host.GetComponentInChildren<ShouHuChongController>() != null);
        var flame = stage.Host.GetComponentInChildren<ShouHuChongController>()!.Transform;
        var saddle = EngineUtils.FindGameObjectByName(stage.Target, "zuoqi")!.Transform;
        Assert.Equal(stage.Transform, flame.Parent);
        Assert.True(Vector3.Dot(flame.Position - saddle.Position, stage.Target!.Transform.Forward) < 0);
        Assert.Equal(others, SpritesThere());
        Assert.Empty(_problems);

        static int SpritesThere()
        {
            var count = 0;
            for (var all = ObjectsManager.GetSpriteEnumerator(); all.MoveNext();)
                if (all.Current.Value.SpriteType == GSpriteTypes.Other) count++;
            return count;
        }
    }

    [Fact]
    public void Hero_preview_shows_the_glow_of_a_gear_set()
    {
        const int Armour = 3002, Helmet = 3012, Gloves = 3022, Horse = 6002;
        LogIn("bert");
        SendGmCommand($"setlev {Global.Data.RoleName} 15");
        foreach (var goods in new[] { Armour, Helmet, Gloves, Horse }) SendGmCommand($"additem {Global.Data.RoleName} {goods} 1");
        Until(static () => GoodsInfo.FindInBag(Horse) != null);
        Press(Key.C);
        var stage = Wait<HeroPart>().Model.Stage;
        foreach (var goods in new[] { Armour, Helmet, Gloves }) Assert.True(GoodsInfo.TryUse(goods));
        Until(() => Glow() != null);
        // The glow stays on the ground when he rides.
        Press(Key.H);
        Until(() => EngineUtils.FindGameObjectByName(stage.Host, "zuoqi") != null && Glow() is { } glow
            && MathF.Abs(glow.Transform.Position.Y - stage.Transform.Position.Y) < 0.1f);
        GoodsInfo.UseOrEquip(GoodsInfo.FindWorn(GoodsInfo.Gloves)!, ConfigGoods.GetGoodsXmlNodeByID(Gloves)!);
        Until(() => Glow() == null);

        SceneObject? Glow() => EngineUtils.FindGameObjectByName(stage.Host, "guang_lv(Clone)");
    }

    /// <summary>The model may be built from the one that lay on the ground.</summary>
    [Fact]
    public void Hero_preview_keeps_its_size_after_a_death()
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
            var camera = World.FindAll<Camera>().Single(static camera => camera.Host.Name == "Portrait");
            var place = camera.Transform.Position - stage.Transform.Position;
            Press(Key.C);
            return new(0, MathF.Round(place.Y, 2), MathF.Round(place.Z, 2));
        }
    }
}
