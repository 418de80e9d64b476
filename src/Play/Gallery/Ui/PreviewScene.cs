using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Previews of characters, wings, mounts, monsters and NPCs in panels. They rotate when the player drags them.</summary>
public sealed class PreviewScene : WidgetScene
{
    private readonly List<SceneObject> _windows = [];

    public override string Name => "model previews";

    protected override void BuildContent()
    {
        AddTitle("Previews  模型预览");
        LoadRecords();
        UIHelper.LoadRoleRes(AddPreview("Warrior  战士"), 0, 0, ModelType.None, CreateGoods(3003, 2041, 3071, 6201), scale: 1);
        UIHelper.LoadRoleRes(AddPreview("Mage  法师"), 1, 1, ModelType.None, CreateGoods(3003, 2042, 6102, 6202), scale: 1);
        UIHelper.LoadRoleRes(AddPreview("Rider  骑手"), 2, 1, ModelType.None, CreateGoods(3002, 2043, 6003, 6202), scale: 1,
            mount: HorseShowType.DisplayOther);
        UIHelper.LoadHorseModal(AddPreview("Mount  坐骑"), new GoodsData { GoodsID = 6002 }, 1);
        UIHelper.LoadMonsterRes(AddPreview("Monster  怪物"), 107, 1);
        UIHelper.LoadNPCRes(AddPreview("Villager  村民"), 203, 1);
        UIHelper.LoadWingsRes(AddPreview("Wings  翅膀"), 6101, 1);
        var portrait = AddWindow("Portrait  头像");
        var face = portrait.AddComponent<CharacterRenderTexture>();
        var role = new RoleLoaderData { goodsDataList = CreateGoods(3002), occupation = 2, roleSex = 0, roleName = "3" };
        _ = new RoleResLoader(role, (_, body) =>
        {
            if (body == null)
                return;
            EngineUtils.ReplaceLayerInChildren(body, Layers.ByName("UIRole"));
            // Place the model far away from those of the other previews.
            body.Transform.Position = new Vector3(0, -5000, 0);
            face.SetTargetObject(body);
        });
    }

    private static List<GoodsData> CreateGoods(params int[] ids) => [.. ids.Select(static id => Global.GetFakeEquipGoodsData(id, 0, 0)!)];

    private Modal3DShow AddPreview(string title)
    {
        var picture = AddWindow(title);
        picture.AddComponent(new BoxCollider { Size = new Vector3(248, 234, 0), IsTrigger = true });
        return picture.AddComponent<ModelPreview>().Stage;
    }

    private SceneObject AddWindow(string title)
    {
        var column = _windows.Count % 4;
        var row = _windows.Count / 4;
        var window = AddSprite("window", Root, 40 + column * 300, 76 + row * 315, 280, 300, -1).Host;
        _windows.Add(window);
        AddText(title, window, 20, 12, 16, Amber);
        AddSprite("inset", window, 14, 48, 252, 238, 0);
        var picture = new SceneObject("Picture", window);
        picture.Transform.LocalPosition = new Vector3(140, -167, 0);
        picture.AddComponent(new UITexture { width = 248, height = 234, depth = 6 });
        return picture;
    }
}
