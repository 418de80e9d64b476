using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>One offer of a shop.</summary>
public sealed class ShopCard : Behaviour
{
    private const int MostAtOnce = 99;

    public GoodsSlot Goods = null!;
    public UILabel GoodsName = null!, Price = null!;

    /// <summary>What the villager asks for making it, when the hero has brought all that it needs.</summary>
    public UILabel Made = null!;

    private NewMallVO? _offer;

    /// <summary>Something that the hero has sold and may have back.</summary>
    internal void Show(GoodsData sold)
    {
        _offer = null;
        // The realm tells the price with the whole bag only.
        var price = sold.SaleMoney1 > 0 ? sold.SaleMoney1 : GoodsKind.UsedPrice(ConfigGoods.GetGoodsXmlNodeByID(sold.GoodsID)!, sold.GCount);
        Tell(sold, price);
        Made.text = "";
        Goods.Clicked = Goods.RightClicked = new GoodsAction(Global.GetLang("买回来"), () => GoodsAction.Move(sold, GoodsKind.Carried, -1));
    }

    internal void Show(NewMallVO offer, ShopPart shop)
    {
        if (offer != _offer)
        {
            _offer = offer;
            Tell(GoodsKind.Read(offer.GoodsID), offer.Price);
            Goods.RightClicked = new GoodsAction(Global.GetLang("买一个"), () => shop.Buy(offer, 1));
        }
        TellPrice(offer.Price);
        if (Goods.Row is { } row && MergePart.PriceOf(row.ID, shop.Villager) is { } price)
        {
            Made.text = string.Format(Global.GetLang("订做 {0}"), $"{price:N0}");
            Goods.Clicked = new GoodsAction(Global.GetLang("用你带来的材料订做"), () => UIManager.Instance.OpenUI(UIDefine.eHeChengPart, shop.Villager.ID, row.ID));
            return;
        }
        Made.text = "";
        // Of what makes no pile nobody wants several.
        Goods.Clicked = Goods.Row is { GridNum: <= 1 }
            ? null : new GoodsAction(Global.GetLang("买几个"), () => QuantityPrompt.Ask(string.Format(Global.GetLang("买多少{0}？"), GoodsName.text),
            (int)Math.Clamp(Global.Data.roleData!.Money1 / Math.Max(1, offer.Price), 1, MostAtOnce), count => shop.Buy(offer, count), price: offer.Price));
    }

    private void Tell(GoodsData goods, long price)
    {
        TellPrice(price);
        Goods.Show(goods);
        GoodsName.text = Global.GetLang(Goods.Row?.Title ?? "");
        GoodsName.color = UITools.ParseColor(Goods.Row?.GoodsColor ?? "FFFFFF");
    }

    private void TellPrice(long price) => (Price.text, Price.color) = ($"{price:N0}", Global.Data.roleData!.Money1 >= price ? TextColour.Plain : TextColour.Bad);
}
