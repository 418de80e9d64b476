using System.Numerics;

namespace Dawnmere.Scripts.Maps;

/// <summary>Details of a place on the map, with a model of the NPC or monster and a button to go there.</summary>
public sealed class MapPlacePart : DefaultPanel
{
    private const int CoinsID = 5001, DiamondsID = 5002, MaxLootNames = 5;
    private const float PanelOffset = 150, MaxX = 380, ModelAngle = 35, SlimModelSpan = 0.5f, WideModelSpan = 0.75f;

    public UILabel Title = null!, Note = null!, Description = null!;
    public GButton GoBtn = null!, CloseBtn = null!;
    public SceneObject ModelFrame = null!;
    public ModelPreview Model = null!;

    public override void OnEnter(object?[] args)
    {
        if (args is not [MapPlace place, Vector3 markerPosition])
            return;
        Transform.Position = markerPosition;
        var position = Transform.LocalPosition;
        var side = position.X + PanelOffset > MaxX ? -1 : 1;
        Transform.LocalPosition = new Vector3(position.X + side * PanelOffset, Math.Clamp(position.Y, -130, 130), 0);
        ModelFrame.Transform.LocalPosition *= new Vector3(side, 1, 1);
        ModelFrame.SetActive(place.Kind is MapPlaceKind.Npc or MapPlaceKind.Monster);
        Model.InitialAngle = ModelAngle;
        // A slim NPC is measured with his arms stretched out, so less of his width has to fit, and he is shown larger. A wide NPC has no
        // such arms, and appears wider when turned.
        var isNpc = place.Kind == MapPlaceKind.Npc;
        var isSlimNpc = isNpc && ConfigNPCs.GetNPCVOByID(place.ID) is { CollideSize: var size } && size.X < size.Y;
        if (isNpc) Model.WidthShare = isSlimNpc ? SlimModelSpan : WideModelSpan;
        else Model.WidthShare = 1;
        if (place.Kind == MapPlaceKind.Npc) UIHelper.LoadNPCRes(Model.Stage, place.ID, 1);
        else if (place.Kind == MapPlaceKind.Monster) UIHelper.LoadMonsterRes(Model.Stage, place.ID, 1);
        Title.text = place.Name;
        Note.text = place.Note;
        Description.text = Describe(place);
        GoBtn.OnClick = _ =>
        {
            Close();
            // Show the hero's path instead of the map.
            UIManager.Close(UIDefine.eWorldNavigationPart);
            place.Travel();
        };
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
    }

    private static string Describe(MapPlace place) => place.Kind switch
    {
        MapPlaceKind.Npc => Global.GetLang(ConfigNPCs.GetNPCVOByID(place.ID)?.IdleTalk ?? ""),
        MapPlaceKind.Gate => string.Format(Global.GetLang("从这里前往{0}。"), place.Name),
        MapPlaceKind.Quest => "",
        _ => string.Format(Global.GetLang("生命 {0}"), $"{ConfigMonsters.GetMonsterXmlNodeByID(place.ID)!.MaxLife:N0}")
            + "\n" + string.Format(Global.GetLang("掉落：{0}"), DescribeLoot(place.ID)),
    };

    /// <summary>The monster's drops, most frequent first. Each entry of FallAward holds item IDs, count and probability.</summary>
    private static string DescribeLoot(int monster)
    {
        var goods = ConfigMonsters.GetMonsterXmlNodeByID(monster)!.FallAward.Split('|', StringSplitOptions.RemoveEmptyEntries)
            .Select(static entry => entry.Split(','))
            .OrderByDescending(static entry => Global.SafeConvertToInt32(entry.ElementAtOrDefault(2)))
            .SelectMany(static entry => entry[0].Split('/'))
            .Select(static id => Global.SafeConvertToInt32(id));
        var names = goods.Where(static id => id is not (CoinsID or DiamondsID))
            .Select(static id => ConfigGoods.GetGoodsXmlNodeByID(id)).OfType<GoodVO>()
            .Select(static row => Global.GetLang(row.Title)).Distinct().Take(MaxLootNames).ToList();
        return names.Count > 0 ? string.Join(Global.GetLang("、"), names) : Global.GetLang("金币");
    }
}
