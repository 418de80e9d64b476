using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Talks;

/// <summary>One offer of a shop.</summary>
public sealed class ShopCard : Behaviour
{
    private const int MostAtOnce = 99;

    public GoodsSlot Goods = null!;
    public UILabel GoodsName = null!, Price = null!;

    private NewMallVO? _offer;

    internal void Show(NewMallVO offer, ShopPart shop)
    {
        Price.text = $"{offer.Price:N0}";
        Price.color = Global.Data.roleData!.Money1 >= offer.Price ? Tone.Plain : Tone.Bad;
        if (offer == _offer)
            return;
        _offer = offer;
        var parts = Array.ConvertAll(offer.GoodsID.Split(','), static part => Global.SafeConvertToInt32(part));
        Goods.Show(new GoodsData { GoodsID = parts[0], GCount = parts.ElementAtOrDefault(1) });
        GoodsName.text = Global.GetLang(Goods.Row?.Title ?? "");
        GoodsName.color = UITools.ParseColor(Goods.Row?.GoodsColor ?? "FFFFFF");
        Goods.RightClicked = new GoodsDeed(Global.GetLang("买一个"), () => shop.Buy(offer, 1));
        Goods.Clicked = new GoodsDeed(Global.GetLang("买几个"), () => Amount.Ask(string.Format(Global.GetLang("买多少{0}？"), GoodsName.text),
            (int)Math.Clamp(Global.Data.roleData!.Money1 / Math.Max(1, offer.Price), 1, MostAtOnce), count => shop.Buy(offer, count)));
    }
}
