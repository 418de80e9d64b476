using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Npcs;

/// <summary>One item in a shop.</summary>
public sealed class ShopCard : Behaviour
{
    private const int MaxQuantity = 99;

    public GoodsSlot Goods = null!;
    public UILabel GoodsName = null!, Price = null!;

    /// <summary>Price for crafting the item instead, if the hero has the materials.</summary>
    public UILabel CraftPrice = null!;

    private NewMallVO? _offer;

    /// <summary>Shows an item that the player has sold and can buy back.</summary>
    internal void Show(GoodsData sold)
    {
        _offer = null;
        // The server sends the price for buying back only together with the whole bag. Until then, use what the shop has paid.
        var price = sold.SaleMoney1 > 0
            ? sold.SaleMoney1 : GoodsInfo.SellPriceOf(ConfigGoods.GetGoodsXmlNodeByID(sold.GoodsID)!, sold.GCount);
        ShowGoods(sold, price);
        CraftPrice.text = "";
        Goods.LeftClickAction = Goods.RightClickAction = new GoodsAction(Global.GetLang("买回来"),
            () => GoodsAction.Move(sold, GoodsInfo.InBag, -1));
    }

    internal void Show(NewMallVO offer, ShopPart shop)
    {
        if (offer != _offer)
        {
            _offer = offer;
            ShowGoods(GoodsInfo.Parse(offer.GoodsID), offer.Price);
            Goods.RightClickAction = new GoodsAction(Global.GetLang("买一个"), () => shop.Buy(offer, 1));
        }
        ShowPrice(offer.Price);
        if (Goods.Row is { } row && CraftingPart.FindPrice(row.ID, shop.Npc) is { } price)
        {
            CraftPrice.text = string.Format(Global.GetLang("订做 {0}"), $"{price:N0}");
            Goods.LeftClickAction = new GoodsAction(Global.GetLang("用你带来的材料订做"),
                () => UIManager.Instance.OpenUI(UIDefine.eHeChengPart, shop.Npc.ID, row.ID));
            return;
        }
        CraftPrice.text = "";
        // Only ask for a quantity if the item can be stacked.
        Goods.LeftClickAction = Goods.Row is { GridNum: <= 1 } ? null : new GoodsAction(Global.GetLang("买几个"), AskForQuantity);

        void AskForQuantity()
        {
            var question = string.Format(Global.GetLang("买多少{0}？"), GoodsName.text);
            var max = (int)Math.Clamp(Global.Data.roleData!.Money1 / Math.Max(1, offer.Price), 1, MaxQuantity);
            QuantityPrompt.Ask(question, max, count => shop.Buy(offer, count), price: offer.Price);
        }
    }

    private void ShowGoods(GoodsData goods, long price)
    {
        ShowPrice(price);
        Goods.Show(goods);
        GoodsName.text = Global.GetLang(Goods.Row?.Title ?? "");
        GoodsName.color = UITools.ParseColor(Goods.Row?.GoodsColor ?? "FFFFFF");
    }

    private void ShowPrice(long price)
    {
        Price.text = $"{price:N0}";
        Price.color = Global.Data.roleData!.Money1 >= price ? TextColour.Plain : TextColour.Bad;
    }
}
