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
        var spriteCount = CountSprites();
        role.GoodsDataList!.Add(new GoodsData { Id = -1, GoodsID = 6202, GCount = 1, Using = 1 });
        Press(Key.C);
        var stage = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eCharactor)!.GetObj().GetComponentInChildren<ModelPreview>()!.Stage;
        Until(() => stage.Target != null);
        var walker = stage.Target!;
        role.HorseDbID = 6003;
        Until(() => stage.Target is { } target && target != walker && EngineUtils.FindGameObjectByName(target, "zuoqi") != null);
        // The companion hovers behind the saddle, whichever model is loaded first. In front of it is the mount's head.
        Until(() => stage.Host.GetComponentInChildren<ShouHuChongController>() != null);
        var companion = stage.Host.GetComponentInChildren<ShouHuChongController>()!.Transform;
        var saddle = EngineUtils.FindGameObjectByName(stage.Target, "zuoqi")!.Transform;
        Assert.Equal(stage.Transform, companion.Parent);
        Assert.True(Vector3.Dot(companion.Position - saddle.Position, stage.Target!.Transform.Forward) < 0);
        Assert.Equal(spriteCount, CountSprites());
        Assert.Empty(_problems);

        static int CountSprites()
        {
            var count = 0;
            for (var enumerator = ObjectsManager.GetSpriteEnumerator(); enumerator.MoveNext();)
                if (enumerator.Current.Value.SpriteType == GSpriteTypes.Other) count++;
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
        Until(() => FindGlow() != null);
        // The glow stays on the ground when he rides.
        Press(Key.H);
        Until(() => EngineUtils.FindGameObjectByName(stage.Host, "zuoqi") != null && FindGlow() is { } glow
            && MathF.Abs(glow.Transform.Position.Y - stage.Transform.Position.Y) < 0.1f);
        GoodsInfo.UseOrEquip(GoodsInfo.FindWorn(GoodsInfo.Gloves)!, ConfigGoods.GetGoodsXmlNodeByID(Gloves)!);
        Until(() => FindGlow() == null);

        SceneObject? FindGlow() => EngineUtils.FindGameObjectByName(stage.Host, "guang_lv(Clone)");
    }

    [Theory]
    [InlineData(HorseShowType.None)]
    [InlineData(HorseShowType.DisplayOther)]
    public void Hero_behind_the_panels_is_turned_and_hidden_by_his_display(HorseShowType mount)
    {
        LogIn("anna");
        var scene = UISceneManager.Instance ?? UISceneManager.Create();
        var display = new SceneObject("display").AddComponent<Modal3DShow>();
        var isComplete = false;
        display.LoadCompleteCallBack = (_, _) => isComplete = true;
        List<GoodsData> goods = [Global.GetFakeEquipGoodsData(2043, 0, 0)!, Global.GetFakeEquipGoodsData(6003, 0, 0)!];
        UIHelper.LoadUISceneRoleRes(display, 2, 1, ModelType.None, goods, null, null, null, 1, 0, null, null, PlayRoleActionsType.Stop,
            mount, UIScenePivot.Center);
        Until(() => isComplete && (mount == HorseShowType.None || EngineUtils.FindGameObjectByName(scene.ModelRoot!, "zuoqi") != null));
        var model = scene.ModelRoot!.Transform.GetChild(0);
        Assert.Equal(mount == HorseShowType.None, model.Host.GetComponentInChildren<PlayRoleActions>() != null);
        var rotation = model.LocalRotation;
        display.OnDrag(new Vector2(30, 0));
        display.Show = false;
        Assert.Equal((false, false), (model.Host.ActiveSelf, model.LocalRotation == rotation));
        EngineObject.Destroy(display.Host);
        scene.Hide();
    }

    /// <summary>The preview may be built from the body of the dead hero, which lies on the ground.</summary>
    [Fact]
    public void Hero_preview_keeps_its_size_after_a_death()
    {
        LogIn("anna");
        var cameraOffset = GetCameraOffset();
        var leader = Global.Data.GameScene!.Leader!;
        var oldBody = BodyOf(Global.Data.GameScene.Leader!)!;
        oldBody.Play("M_T_Die", 1);
        oldBody.Evaluate(0);
        leader.LoadRoleRes();
        Until(() => BodyOf(leader) is { } newBody && newBody != oldBody);
        Assert.Equal(cameraOffset, GetCameraOffset());

        Vector3 GetCameraOffset()
        {
            Press(Key.C);
            var stage = Wait<HeroPart>().Model.Stage;
            Until(() => stage.Target != null && EngineUtils.FindGameObjectByName(stage.Target, "sword(Clone)") != null);
            var camera = World.FindAll<Camera>().Single(static camera => camera.Host.Name == "Portrait");
            var offset = camera.Transform.Position - stage.Transform.Position;
            Press(Key.C);
            return new(0, MathF.Round(offset.Y, 2), MathF.Round(offset.Z, 2));
        }
    }
}
