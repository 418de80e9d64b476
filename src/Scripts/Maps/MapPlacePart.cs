using System.Numerics;

namespace Dawnmere.Scripts.Maps;

/// <summary>Tells beside a mark of the map who lives there and what can be had from them.</summary>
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
        if (args is not [MapPlace place, Vector3 at])
            return;
        Transform.Position = at;
        var here = Transform.LocalPosition;
        var side = here.X + PanelOffset > MaxX ? -1 : 1;
        Transform.LocalPosition = new Vector3(here.X + side * PanelOffset, Math.Clamp(here.Y, -130, 130), 0);
        ModelFrame.Transform.LocalPosition *= new Vector3(side, 1, 1);
        ModelFrame.SetActive(place.Kind is MapPlaceKind.Npc or MapPlaceKind.Monster);
        Model.InitialAngle = ModelAngle;
        // Whoever is as wide as he is high is round: he has no arms to stretch out, and is measured too wide when he stands aslant.
        Model.WidthShare = place.Kind != MapPlaceKind.Npc ? 1 : ConfigNPCs.GetNPCVOByID(place.ID) is { CollideSize: var size } && size.X < size.Y ? SlimModelSpan : WideModelSpan;
        if (place.Kind == MapPlaceKind.Npc) UIHelper.LoadNPCRes(Model.Stage, place.ID, 1);
        else if (place.Kind == MapPlaceKind.Monster) UIHelper.LoadMonsterRes(Model.Stage, place.ID, 1);
        (Title.text, Note.text, Description.text) = (place.Name, place.Note, Describe(place));
        GoBtn.OnClick = _ =>
        {
            Close();
            // He wants to see the way now.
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

    /// <summary>What falls most often comes first; each entry is goods, their number and how often.</summary>
    private static string DescribeLoot(int monster)
    {
        var goods = ConfigMonsters.GetMonsterXmlNodeByID(monster)!.FallAward.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(static entry => entry.Split(','))
            .OrderByDescending(static entry => Global.SafeConvertToInt32(entry.ElementAtOrDefault(2))).SelectMany(static entry => entry[0].Split('/'))
            .Select(static id => Global.SafeConvertToInt32(id));
        var names = goods.Where(static id => id is not (CoinsID or DiamondsID)).Select(static id => ConfigGoods.GetGoodsXmlNodeByID(id)).OfType<GoodVO>()
            .Select(static row => Global.GetLang(row.Title)).Distinct().Take(MaxLootNames).ToList();
        return names.Count > 0 ? string.Join(Global.GetLang("、"), names) : Global.GetLang("金币");
    }
}
