using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>What panels can show of the world: roles in their clothes, a rider, wings, a mount, a monster and a villager. All turn when they are dragged.</summary>
public sealed class PreviewScene : WidgetScene
{
    private readonly List<SceneObject> _windows = [];

    public override string Name => "previews";

    protected override void Fill()
    {
        _windows.Clear();
        Title("Previews  模型预览");
        LoadRecords();
        UIHelper.LoadRoleRes(Place("Warrior  战士"), 0, 0, ModelType.None, Goods(3003, 2041, 3071, 6201), scale: 112);
        UIHelper.LoadRoleRes(Place("Mage  法师"), 1, 1, ModelType.None, Goods(3003, 2042, 6102, 6202), scale: 105);
        UIHelper.LoadRoleRes(Place("Rider  骑手"), 2, 1, ModelType.None, Goods(3002, 2043, 6003), scale: 78, mount: HorseShowType.DisplayOther);
        UIHelper.LoadHorseModal(Place("Mount  坐骑"), new GoodsData { GoodsID = 6002 }, 95);
        UIHelper.LoadMonsterRes(Place("Monster  怪物"), 107, 110);
        UIHelper.LoadNPCRes(Place("Villager  村民"), 203, 112);
        var portrait = Place("Portrait  头像").Host;
        portrait.Transform.LocalPosition += new Vector3(0, 112, 300);
        portrait.AddComponent(new UITexture { width = 160, height = 200, depth = 6 });
        var face = portrait.AddComponent<CharacterRenderTexture>();
        _ = new RoleResLoader(new RoleLoaderData { goodsDataList = Goods(3002), occupation = 2, roleSex = 0, roleID = 3 }, (_, body) =>
        {
            if (body == null)
                return;
            EngineUtils.ReplaceLayerInChildren(body, Layers.ByName("UIRole"));
            body.Transform.Position = new Vector3(0, -500, 0);
            face.SetTargetObject(body);
        });
        var wings = Place("Wings  翅膀");
        wings.Transform.LocalPosition += new Vector3(0, 110, 0);
        UIHelper.LoadWingsRes(wings, 6101, 80);
    }

    private static List<GoodsData> Goods(params int[] ids) => [.. ids.Select(static id => Global.GetFakeEquipGoodsData(id, 0, 0)!)];

    private Modal3DShow Place(string title)
    {
        var (column, row) = (_windows.Count % 4, _windows.Count / 4);
        var window = Sprite("window", Top, 40 + column * 300, 76 + row * 315, 280, 300, -1).Host;
        _windows.Add(window);
        Text(title, window, 20, 12, 16, Amber);
        Sprite("inset", window, 14, 48, 252, 238, 0);
        var place = new SceneObject("Model", window);
        place.Transform.LocalPosition = new Vector3(140, -275, -300);
        place.AddComponent(new BoxCollider { Center = new Vector3(0, 110, 0), Size = new Vector3(250, 236, 0), IsTrigger = true });
        return place.AddComponent<Modal3DShow>();
    }
}
