namespace Dawnmere.Realms.World;

/// <summary>What a role carries. Every change is told to its player as it happens.</summary>
internal sealed class Bag(Hero hero, Atlas atlas)
{
    private const int CoinsChanged = 1, DiamondsChanged = 40;

    private RoleData Role => hero.Data;

    private List<GoodsData> Items => Role.GoodsDataList ??= [];

    public GoodsData? Find(long id) => Items.Find(item => item.Id == id);

    public bool HasRoomFor(IReadOnlyCollection<Pile> piles) => Role.BagNum - Items.Count(static item => item.Using == 0) >=
        piles.Where(static pile => pile.Thing is not (Thing.Coins or Thing.Diamonds)).Sum(pile => SlotsFor(pile));

    /// <summary>Puts things into the bag; coins and diamonds become money. What has no room is lost, so ask first.</summary>
    public void Add(Pile pile)
    {
        if (pile.Thing == Thing.Coins) Pay(-pile.Count);
        else if (pile.Thing == Thing.Diamonds) ChangeDiamonds(pile.Count);
        else if (atlas.Things.TryGetValue(pile.Thing, out var thing)) Add(pile, thing);
    }

    /// <summary>Takes some of what lies in a slot.</summary>
    public void Take(GoodsData item, int count)
    {
        item.GCount -= count;
        if (item.GCount <= 0) Items.Remove(item);
        Tell(item);
    }

    /// <summary>Takes coins, or gives them when the sum is below 0.</summary>
    public bool Pay(long coins)
    {
        if (Role.Money1 < coins)
            return false;
        Role.Money1 -= coins;
        hero.Visitor.Send(CMD_SPR_PROPERTY_CHANGE, new SCPropertyChange { RoleID = hero.ID, MoneyType = CoinsChanged, Value = Role.Money1 });
        return true;
    }

    /// <summary>Puts gear on; what was in its place goes into the slot that becomes free.</summary>
    /// <returns>What was taken off.</returns>
    public GoodsData? Wear(GoodsData item)
    {
        var place = atlas.Things[item.GoodsID].Place;
        var before = Items.Find(other => other.Using > 0 && atlas.Things.TryGetValue(other.GoodsID, out var thing) && thing.Place == place);
        if (before != null) (before.Using, before.BagIndex) = (0, item.BagIndex);
        item.Using = 1;
        return before;
    }

    public int FreeSlot() => Enumerable.Range(0, Role.BagNum).FirstOrDefault(slot => !Items.Exists(item => item.Using == 0 && item.BagIndex == slot), -1);

    private int SlotsFor(Pile pile)
    {
        if (!atlas.Things.TryGetValue(pile.Thing, out var thing))
            return 0;
        var room = Items.Where(item => item.GoodsID == pile.Thing && item.Using == 0).Sum(item => thing.PileSize - item.GCount);
        return (Math.Max(0, pile.Count - room) + thing.PileSize - 1) / thing.PileSize;
    }

    private void Add(Pile pile, Thing thing)
    {
        var left = pile.Count;
        foreach (var item in Items.Where(item => item.GoodsID == thing.ID && item.Using == 0 && item.GCount < thing.PileSize))
        {
            var more = Math.Min(left, thing.PileSize - item.GCount);
            if (more == 0)
                break;
            (item.GCount, left) = (item.GCount + more, left - more);
            Tell(item, isNew: true);
        }
        while (left > 0 && FreeSlot() is >= 0 and var slot)
        {
            var item = new GoodsData
            {
                Id = Items.Select(static other => other.Id).DefaultIfEmpty().Max() + 1,
                GoodsID = thing.ID,
                GCount = Math.Min(left, thing.PileSize),
                Binding = pile.Binding,
                BagIndex = slot,
            };
            left -= item.GCount;
            Items.Add(item);
            hero.Visitor.Send(CMD_SPR_ADD_GOODS, new AddGoodsData
            { roleID = hero.ID, id = item.Id, goodsID = item.GoodsID, goodsNum = item.GCount, binding = item.Binding, bagIndex = slot, newHint = 1 });
        }
    }

    private void ChangeDiamonds(int count)
    {
        Role.UserMoney += count;
        hero.Visitor.Send(CMD_SPR_PROPERTY_CHANGE, new SCPropertyChange { RoleID = hero.ID, MoneyType = DiamondsChanged, Value = Role.UserMoney });
    }

    private void Tell(GoodsData item, bool isNew = false) =>
        hero.Visitor.Send(CMD_SPR_MOD_GOODS, new SCModGoods(0, 0, item.Id, item.Using, item.Site, Math.Max(0, item.GCount), item.BagIndex, isNew ? 1 : 0, 0));
}
