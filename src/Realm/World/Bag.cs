namespace Dawnmere.Realms.World;

/// <summary>What a role carries. Every change is told to its player as it happens.</summary>
internal sealed class Bag(Hero hero, GameData atlas)
{
    /// <summary>Where goods are: with the role, with the storekeeper, or sold and still to be had back.</summary>
    public const int Carried = 0, Stored = 1, Sold = 2;

    /// <summary>A text of the client: the bag is full, and what was won comes as soon as it has room.</summary>
    private const int Later = 20;

    private const int CoinsChanged = 1, DiamondsChanged = 40, RenownChanged = 113;

    /// <summary>Where a role keeps its renown.</summary>
    private const int Renown = (int)RoleCommonUseIntParamsIndexs.ShengWang;

    private RoleData Role => hero.Data;

    private List<GoodsData> Items => Role.GoodsDataList ??= [];

    /// <summary>What the role wears or has in its bag.</summary>
    public GoodsData? Find(long id) => FindAnywhere(id) is { Site: Carried } item ? item : null;

    public GoodsData? FindAnywhere(long id) => Items.Find(item => item.Id == id);

    public GoodsData? FindKind(int thing) => Carry(thing).FirstOrDefault();

    public GoodsData? FindWorn(int thing) => Items.Find(item => item.GoodsID == thing && item.Using > 0);

    public int Count(int thing) => Carry(thing).Sum(static item => item.GCount);

    /// <summary>Takes so many from wherever they lie in the bag.</summary>
    public void TakeKind(ItemStack pile)
    {
        for (var left = pile.Count; left > 0 && FindKind(pile.Thing) is { } item;)
        {
            var count = Math.Min(left, item.GCount);
            Take(item, count);
            left -= count;
        }
    }

    /// <summary>What it has ridden last, else the first mount that it may ride; 0 when there is none in the bag.</summary>
    public int FindMount() => Items.Where(item => LiesIn(item, Carried) && atlas.Things.TryGetValue(item.GoodsID, out var thing) && thing.IsMount && Role.Level >= thing.Level)
        .Select(static item => item.GoodsID).OrderBy(mount => mount == Role.LastHorseID ? 0 : 1).FirstOrDefault();

    /// <param name="without">What goes away before.</param>
    public bool HasRoomFor(IReadOnlyCollection<ItemStack> piles, IReadOnlyCollection<ItemStack>? without = null) =>
        Role.BagNum - Items.Count(static item => LiesIn(item, Carried)) + (without ?? []).Sum(SlotsOf) >=
        piles.Where(static pile => pile.Thing is not (ItemDefinition.Coins or ItemDefinition.Diamonds or ItemDefinition.Renown)).Sum(SlotsFor);

    /// <summary>Puts things into the bag; coins, diamonds and renown are only counted. What has no room is lost, so ask first.</summary>
    /// <param name="isTold">Whether the player is told at once that it is new.</param>
    public void Add(ItemStack pile, bool isTold = true)
    {
        if (pile.Thing == ItemDefinition.Coins) Earn(pile.Count);
        else if (pile.Thing == ItemDefinition.Diamonds) EarnDiamonds(pile.Count);
        else if (pile.Thing == ItemDefinition.Renown) EarnRenown(pile.Count);
        else if (atlas.Things.TryGetValue(pile.Thing, out var thing)) Add(pile, thing, isTold);
    }

    /// <summary>Gives something that is only won once: what the bag cannot hold waits for room.</summary>
    /// <returns>False when it waits, which the caller tells.</returns>
    public bool Give(ItemStack pile)
    {
        var hasRoom = HasRoomFor([pile]);
        if (hasRoom) Add(pile);
        else hero.Waiting.Add(pile with { IsTold = true });
        return hasRoom;
    }

    /// <summary>What was won comes as soon as there is room, wherever its owner is by then.</summary>
    public void Keep(List<ItemStack> won) => hero.Waiting.AddRange(won);

    /// <summary>Says once of each thing that it waits, and which it is.</summary>
    public void TellWhatWaits()
    {
        if (!hero.Waiting.Exists(IsNews))
            return;
        hero.Refuse(Later, string.Join(',', hero.Waiting.FindAll(IsNews).Select(static pile => pile.Thing).Distinct()));
        for (var i = 0; i < hero.Waiting.Count; i++)
            if (IsNews(hero.Waiting[i])) hero.Waiting[i] = hero.Waiting[i] with { IsTold = true };

        static bool IsNews(ItemStack pile) => pile is { LiesIn: 0, IsTold: false };
    }

    /// <summary>What its owner has won no longer lies in a pack or a body.</summary>
    public List<ItemStack> TakeFrom(int place)
    {
        var won = hero.Waiting.FindAll(pile => pile.LiesIn == place);
        hero.Waiting.RemoveAll(pile => pile.LiesIn == place);
        return won.ConvertAll(static pile => pile with { LiesIn = 0 });
    }

    public void TakeWhatWaits()
    {
        while (hero.Waiting.FindIndex(pile => pile.LiesIn == 0 && HasRoomFor([pile])) is >= 0 and var place)
        {
            Add(hero.Waiting[place]);
            hero.Waiting.RemoveAt(place);
        }
    }

    /// <summary>Takes some of what lies in a slot.</summary>
    public void Take(GoodsData item, int count)
    {
        item.GCount -= count;
        if (item.GCount <= 0) Items.Remove(item);
        Tell(item);
        GetOffWhatIsGone();
    }

    /// <summary>Gives some of what lies in a slot to a villager, who keeps it for a while.</summary>
    public void Sell(GoodsData item, int count, long price)
    {
        var place = Items.Where(static other => other.Site == Sold).Select(static other => other.BagIndex).DefaultIfEmpty(-1).Max() + 1;
        if (count < item.GCount)
        {
            Take(item, count);
            item = AddNew(new ItemStack(item.GoodsID, count, item.Binding), place, isNew: false, Sold);
        }
        else
        {
            item.Site = Sold;
            item.BagIndex = place;
            Tell(item);
            GetOffWhatIsGone();
        }
        item.SaleMoney1 = (int)Math.Min(price, int.MaxValue);
        Earn(price);
        // Whoever has sold a whole bag by mistake gets all of it back.
        if (Items.Where(static other => other.Site == Sold).OrderByDescending(static other => other.BagIndex).ElementAtOrDefault(Role.BagNum) is { } oldest)
            Take(oldest, oldest.GCount);
    }

    /// <summary>False when there are not enough; then none are taken.</summary>
    public bool Pay(long coins)
    {
        if (Role.Money1 < coins)
            return false;
        Earn(-coins);
        return true;
    }

    public bool PayDiamonds(int diamonds)
    {
        if (Role.UserMoney < diamonds)
            return false;
        EarnDiamonds(-diamonds);
        return true;
    }

    public bool PayRenown(int renown)
    {
        if (Role.RoleCommonUseIntPamams.GetValueOrDefault(Renown) < renown)
            return false;
        EarnRenown(-renown);
        return true;
    }

    public void Earn(long coins) => Tell(CoinsChanged, Role.Money1 += coins);

    public void EarnDiamonds(int diamonds)
    {
        Role.UserMoney = Sum(Role.UserMoney, diamonds);
        TellDiamonds();
    }

    private void EarnRenown(int renown) =>
        Tell(RenownChanged, Role.RoleCommonUseIntPamams[Renown] = Sum(Role.RoleCommonUseIntPamams.GetValueOrDefault(Renown), renown));

    /// <summary>Nobody has more than a number can hold.</summary>
    public static int Sum(int all, int more) => (int)Math.Min((long)all + more, int.MaxValue);

    /// <summary>For a player who could not hear of it when they came.</summary>
    public void TellDiamonds() => Tell(DiamondsChanged, Role.UserMoney);

    /// <summary>Makes something new of what is worn, with the same stars. It is put on at once, so it needs no slot of its own.</summary>
    public GoodsData Remake(GoodsData worn, ItemStack into) => AddNew(into with { Stars = worn.ExcellenceList }, worn.BagIndex, isNew: true);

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

    /// <summary>-1 when there is none.</summary>
    public int FreeSlot(int site = Carried) => Enumerable.Range(0, Role.BagNum).FirstOrDefault(slot => !Items.Exists(item => LiesIn(item, site) && item.BagIndex == slot), -1);

    /// <summary>Puts something into a slot of bag or store: onto its like there, or in exchange for what lies there.</summary>
    /// <param name="slot">-1 for wherever there is room.</param>
    public bool Move(GoodsData item, int site, int slot)
    {
        var count = item.GCount;
        foreach (var pile in Items.FindAll(other => other != item && other.GoodsID == item.GoodsID && LiesIn(other, site) && (slot < 0 || other.BagIndex == slot)))
            Join(item, pile);
        if (item.GCount == 0) item.Site = site;
        if (item.GCount == 0 || slot >= 0 && item.GCount < count)
            return true;
        if (slot < 0 && (slot = FreeSlot(site)) < 0)
            return false;
        if (Items.Find(other => LiesIn(other, site) && other.BagIndex == slot) is { } other)
            (other.Site, other.BagIndex) = (item.Site, item.BagIndex);
        item.Site = site;
        item.BagIndex = slot;
        GetOffWhatIsGone();
        return true;
    }

    /// <summary>Puts as much of a pile onto another as that can hold.</summary>
    private void Join(GoodsData item, GoodsData pile)
    {
        if (!atlas.Things.TryGetValue(item.GoodsID, out var thing) || Math.Min(item.GCount, thing.PileSize - pile.GCount) is not (> 0 and var more))
            return;
        pile.GCount += more;
        Tell(pile);
        Take(item, more);
    }

    private void GetOffWhatIsGone()
    {
        if (Role.HorseDbID > 0 && FindKind((int)Role.HorseDbID) == null) hero.Ride(0);
        if (hero.PetThing > 0 && FindKind(hero.PetThing) == null) hero.Dismiss();
    }

    public void Split(GoodsData item, int count)
    {
        if (count >= item.GCount)
            return;
        if (FreeSlot() is not (>= 0 and var slot))
        {
            hero.Refuse(StdErrors.BagFull);
            return;
        }
        Take(item, count);
        AddNew(new ItemStack(item.GoodsID, count, item.Binding), slot, isNew: false);
    }

    /// <summary>Makes whole piles of small ones, and puts like to like.</summary>
    public void Tidy()
    {
        var items = Items.Where(static item => LiesIn(item, Carried)).OrderBy(item => atlas.Things.GetValueOrDefault(item.GoodsID)?.Category)
            .ThenBy(static item => item.GoodsID).ThenByDescending(static item => item.GCount).ToList();
        var before = items.ConvertAll(static item => (item.GCount, item.BagIndex));
        for (var i = 1; i < items.Count; i++)
            for (var j = 0; j < i; j++)
                if (items[j].GoodsID == items[i].GoodsID && atlas.Things.TryGetValue(items[i].GoodsID, out var thing)
                    && Math.Min(items[i].GCount, thing.PileSize - items[j].GCount) is > 0 and var more)
                    (items[j].GCount, items[i].GCount) = (items[j].GCount + more, items[i].GCount - more);
        var slot = 0;
        foreach (var item in items)
            if (item.GCount > 0) item.BagIndex = slot++;
            else Items.Remove(item);
        for (var i = 0; i < items.Count; i++)
            if (before[i] != (items[i].GCount, items[i].BagIndex)) Tell(items[i]);
    }

    private IEnumerable<GoodsData> Carry(int thing) => Items.Where(item => item.GoodsID == thing && LiesIn(item, Carried));

    /// <summary>How many slots become free when so many are taken.</summary>
    private int SlotsOf(ItemStack pile)
    {
        var left = pile.Count;
        return Carry(pile.Thing).Count(item => (left -= item.GCount) >= 0);
    }

    private int SlotsFor(ItemStack pile)
    {
        if (!atlas.Things.TryGetValue(pile.Thing, out var thing))
            return 0;
        var room = Carry(pile.Thing).Sum(item => thing.PileSize - item.GCount);
        return (Math.Max(0, pile.Count - room) + thing.PileSize - 1) / thing.PileSize;
    }

    private void Add(ItemStack pile, ItemDefinition thing, bool isTold)
    {
        var left = pile.Count;
        foreach (var item in Carry(thing.ID).Where(item => item.GCount < thing.PileSize))
        {
            var more = Math.Min(left, thing.PileSize - item.GCount);
            if (more == 0)
                break;
            item.GCount = item.GCount + more;
            left = left - more;
            Tell(item, isNew: isTold);
        }
        while (left > 0 && FreeSlot() is >= 0 and var slot)
        {
            var count = Math.Min(left, thing.PileSize);
            AddNew(pile with { Count = count }, slot, isNew: isTold);
            left -= count;
        }
    }

    private GoodsData AddNew(ItemStack pile, int slot, bool isNew, int site = Carried)
    {
        var item = new GoodsData
        {
            // Never that of something that is gone: its player may still be about to sell or throw that away.
            Id = hero.LastItem = Math.Max(hero.LastItem, Items.Select(static other => other.Id).DefaultIfEmpty().Max()) + 1,
            GoodsID = pile.Thing,
            GCount = pile.Count,
            Binding = pile.Binding,
            BagIndex = slot,
            Site = site,
            ExcellenceList = pile.Stars,
            WhetherJianDing = pile.Stars != null ? 1 : 0,
        };
        Items.Add(item);
        hero.Visitor.Send(CMD_SPR_ADD_GOODS, new AddGoodsData
        {
            roleID = hero.ID,
            id = item.Id,
            goodsID = item.GoodsID,
            goodsNum = item.GCount,
            binding = item.Binding,
            bagIndex = slot,
            site = site,
            newHint = isNew
            ? 1 : 0,
            ExcellenceList = item.ExcellenceList,
            WhetherJianDing = item.WhetherJianDing
        });
        return item;
    }

    private static bool LiesIn(GoodsData item, int site) => item.Using == 0 && item.Site == site;

    private void Tell(int money, long value)
    {
        hero.Visitor.Send(CMD_SPR_PROPERTY_CHANGE, new SCPropertyChange { RoleID = hero.ID, MoneyType = money, Value = value });
        if (money != CoinsChanged) hero.TellNews();
    }

    private void Tell(GoodsData item, bool isNew = false) =>
        hero.Visitor.Send(CMD_SPR_MOD_GOODS, new SCModGoods(0, 0, item.Id, item.Using, item.Site, Math.Max(0, item.GCount), item.BagIndex, isNew ? 1 : 0, 0));
}
