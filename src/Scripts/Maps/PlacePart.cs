using System.Numerics;

namespace Dawnmere.Scripts.Maps;

/// <summary>Tells beside a mark of the map who lives there and what can be had from them.</summary>
public sealed class PlacePart : DefaultPanel
{
    private const int Coins = 5001, Diamonds = 5002, MostNamed = 5;
    private const float Beside = 150, MostAside = 380, Aslant = 35, Upright = 0.5f, Round = 0.75f;

    public UILabel Title = null!, Note = null!, Words = null!;
    public GButton GoBtn = null!, CloseBtn = null!;
    public SceneObject Who = null!;
    public ModelPreview Figure = null!;

    public override void OnEnter(object?[] args)
    {
        if (args is not [MapPlace place, Vector3 at])
            return;
        Transform.Position = at;
        var here = Transform.LocalPosition;
        var side = here.X + Beside > MostAside ? -1 : 1;
        Transform.LocalPosition = new Vector3(here.X + side * Beside, Math.Clamp(here.Y, -130, 130), 0);
        Who.Transform.LocalPosition *= new Vector3(side, 1, 1);
        Who.SetActive(place.Kind is MapPlaceKind.Villager or MapPlaceKind.Monster);
        Figure.InitialAngle = Aslant;
        // Whoever is as wide as he is high is round: he has no arms to stretch out, and is measured too wide when he stands aslant.
        Figure.WidthShare = place.Kind != MapPlaceKind.Villager ? 1 : ConfigNPCs.GetNPCVOByID(place.ID) is { CollideSize: var size } && size.X < size.Y ? Upright : Round;
        if (place.Kind == MapPlaceKind.Villager) UIHelper.LoadNPCRes(Figure.Stage, place.ID, 1);
        else if (place.Kind == MapPlaceKind.Monster) UIHelper.LoadMonsterRes(Figure.Stage, place.ID, 1);
        (Title.text, Note.text, Words.text) = (place.Name, place.Note, Tell(place));
        GoBtn.OnClick = _ =>
        {
            Close();
            // He wants to see the way now.
            UIManager.Close(UIDefine.eWorldNavigationPart);
            place.GoThere();
        };
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
    }

    private static string Tell(MapPlace place) => place.Kind switch
    {
        MapPlaceKind.Villager => Global.GetLang(ConfigNPCs.GetNPCVOByID(place.ID)?.IdleTalk ?? ""),
        MapPlaceKind.Gate => string.Format(Global.GetLang("从这里前往{0}。"), place.Name),
        MapPlaceKind.Quest => "",
        _ => string.Format(Global.GetLang("生命 {0}"), $"{ConfigMonsters.GetMonsterXmlNodeByID(place.ID)!.MaxLife:N0}")
            + "\n" + string.Format(Global.GetLang("掉落：{0}"), Spoils(place.ID)),
    };

    /// <summary>What falls most often comes first; each entry is goods, their number and how often.</summary>
    private static string Spoils(int monster)
    {
        var goods = ConfigMonsters.GetMonsterXmlNodeByID(monster)!.FallAward.Split('|', StringSplitOptions.RemoveEmptyEntries).Select(static entry => entry.Split(','))
            .OrderByDescending(static entry => Global.SafeConvertToInt32(entry.ElementAtOrDefault(2))).SelectMany(static entry => entry[0].Split('/'))
            .Select(static id => Global.SafeConvertToInt32(id));
        var names = goods.Where(static id => id is not (Coins or Diamonds)).Select(static id => ConfigGoods.GetGoodsXmlNodeByID(id)).OfType<GoodVO>()
            .Select(static row => Global.GetLang(row.Title)).Distinct().Take(MostNamed).ToList();
        return names.Count > 0 ? string.Join(Global.GetLang("、"), names) : Global.GetLang("金币");
    }
}
