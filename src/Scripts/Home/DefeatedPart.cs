using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>The hero has fallen: where does he wake?</summary>
public sealed class DefeatedPart : DefaultPanel
{
    public UILabel Words = null!, Price = null!;
    public GButton GateBtn = null!, HereBtn = null!;

    public override void OnEnter(object?[] args)
    {
        Words.text = string.Format(Global.GetLang("你被{0}打败了。"), Global.GetLang(Global.Data.strAttackName ?? ""));
        var (data, goods) = (Global.Data, Global.Data.AliveGoodsID);
        var isFree = goods < 1 || data.roleData!.Level <= data.AliveMaxLevel;
        Price.text = isFree ? Global.GetLang("免费") : $"{Global.GetLang(ConfigGoods.GetGoodsXmlNodeByID(goods)?.Title ?? "")} × 1";
        Price.color = isFree || GoodsKind.Find(goods) != null ? Tone.Muted : Tone.Bad;
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        GateBtn.OnClick = static _ => Global.Data.GameScene?.RelifeOnOriginalPoint();
        HereBtn.OnClick = static _ => Global.Data.GameScene?.RelifeOnLeaderPoint();
    }
}
