using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>What panels can show of the world: roles in their clothes, a rider, wings, a mount, a monster and a villager. All turn when they are dragged.</summary>
public sealed class PreviewScene : WidgetScene
{
    private readonly List<SceneObject> _windows = [];

    public override string Name => "previews";

    protected override void BuildContent()
    {
        Title("Previews  模型预览");
        LoadRecords();
        UIHelper.LoadRoleRes(Place("Warrior  战士"), 0, 0, ModelType.None, Goods(3003, 2041, 3071, 6201), scale: 1);
        UIHelper.LoadRoleRes(Place("Mage  法师"), 1, 1, ModelType.None, Goods(3003, 2042, 6102, 6202), scale: 1);
        UIHelper.LoadRoleRes(Place("Rider  骑手"), 2, 1, ModelType.None, Goods(3002, 2043, 6003, 6202), scale: 1, mount: HorseShowType.DisplayOther);
        UIHelper.LoadHorseModal(Place("Mount  坐骑"), new GoodsData { GoodsID = 6002 }, 1);
        UIHelper.LoadMonsterRes(Place("Monster  怪物"), 107, 1);
        UIHelper.LoadNPCRes(Place("Villager  村民"), 203, 1);
        UIHelper.LoadWingsRes(Place("Wings  翅膀"), 6101, 1);
        var portrait = Window("Portrait  头像");
        var face = portrait.AddComponent<CharacterRenderTexture>();
        _ = new RoleResLoader(new RoleLoaderData { goodsDataList = Goods(3002), occupation = 2, roleSex = 0, roleName = "3" }, (_, body) =>
        {
            if (body == null)
                return;
            EngineUtils.ReplaceLayerInChildren(body, Layers.ByName("UIRole"));
            // Where no other model of a window stands.
            body.Transform.Position = new Vector3(0, -5000, 0);
            face.SetTargetObject(body);
        });
    }

    private static List<GoodsData> Goods(params int[] ids) => [.. ids.Select(static id => Global.GetFakeEquipGoodsData(id, 0, 0)!)];

    private Modal3DShow Place(string title)
    {
        var picture = Window(title);
        picture.AddComponent(new BoxCollider { Size = new Vector3(248, 234, 0), IsTrigger = true });
        return picture.AddComponent<ModelPreview>().Stage;
    }

    private SceneObject Window(string title)
    {
        var column = _windows.Count % 4;
        var row = _windows.Count / 4;
        var window = Sprite("window", Root, 40 + column * 300, 76 + row * 315, 280, 300, -1).Host;
        _windows.Add(window);
        Text(title, window, 20, 12, 16, Amber);
        Sprite("inset", window, 14, 48, 252, 238, 0);
        var picture = new SceneObject("Picture", window);
        picture.Transform.LocalPosition = new Vector3(140, -167, 0);
        picture.AddComponent(new UITexture { width = 248, height = 234, depth = 6 });
        return picture;
    }
}
