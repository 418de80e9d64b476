namespace Dawnmere.Realms.World;

/// <summary>What a role carries. Every change is told to its player as it happens.</summary>
internal sealed class Bag(Hero hero, GameData gameData)
{
    /// <summary>Where goods are: with the role, with the storekeeper, or sold and still to be had back.</summary>
    public const int Carried = 0, Stored = 1, Sold = 2;

    /// <summary>A text of the client: the bag is full, and what was won comes as soon as it has room.</summary>
    private const int BagFullNotice = 20;

    private const int CoinsChanged = 1, DiamondsChanged = 40, RenownChanged = 113;

    /// <summary>Where a role keeps its renown.</summary>
    private const int RenownParameter = (int)RoleCommonUseIntParamsIndexs.ShengWang;

    private RoleData Role => hero.Data;

    private List<GoodsData> Items => Role.GoodsDataList ??= [];

    /// <summary>What the role wears or has in its bag.</summary>
    public GoodsData? Find(long id) => FindAnywhere(id) is { Site: Carried } item ? item : null;

    public GoodsData? FindAnywhere(long id) => Items.Find(item => item.Id == id);

    public GoodsData? FindByItem(int itemID) => StacksOf(itemID).FirstOrDefault();

    public GoodsData? FindEquipped(int itemID) => Items.Find(item => item.GoodsID == itemID && item.Using > 0);

    public int Count(int itemID) => StacksOf(itemID).Sum(static item => item.GCount);

    /// <summary>Takes so many from wherever they lie in the bag.</summary>
    public void RemoveItems(ItemStack stack)
    {
        for (var left = stack.Count; left > 0 && FindByItem(stack.ItemID) is { } item;)
        {
            var count = Math.Min(left, item.GCount);
            Remove(item, count);
            left -= count;
        }
    }

    /// <summary>What it has ridden last, else the first mount that it may ride; 0 when there is none in the bag.</summary>
    public int FindPreferredMount() =>
        Items.Where(item => IsIn(item, Carried) && gameData.Items.TryGetValue(item.GoodsID, out var definition) && definition.IsMount
            && Role.Level >= definition.RequiredLevel)
        .Select(static item => item.GoodsID).OrderBy(mount => mount == Role.LastHorseID ? 0 : 1).FirstOrDefault();

    /// <param name="removed">What goes away before.</param>
    public bool HasRoomFor(IReadOnlyCollection<ItemStack> stacks, IReadOnlyCollection<ItemStack>? removed = null) =>
        Role.BagNum - Items.Count(static item => IsIn(item, Carried)) + (removed ?? []).Sum(SlotsFreedBy) >=
        stacks.Where(static stack => stack.ItemID is not (ItemDefinition.Coins or ItemDefinition.Diamonds or ItemDefinition.Renown))
            .Sum(SlotsNeededFor);

    /// <summary>Puts things into the bag; coins, diamonds and renown are only counted. What has no room is lost, so ask first.</summary>
    /// <param name="isNotified">Whether the player is told at once that it is new.</param>
    public void Add(ItemStack stack, bool isNotified = true)
    {
        if (stack.ItemID == ItemDefinition.Coins) AddCoins(stack.Count);
        else if (stack.ItemID == ItemDefinition.Diamonds) AddDiamonds(stack.Count);
        else if (stack.ItemID == ItemDefinition.Renown) AddRenown(stack.Count);
        else if (gameData.Items.TryGetValue(stack.ItemID, out var definition)) Add(stack, definition, isNotified);
    }

    /// <summary>Gives something that is only won once: what the bag cannot hold waits for room.</summary>
    /// <returns>False when it waits, which the caller tells.</returns>
    public bool AddOrQueue(ItemStack stack)
    {
        var hasRoom = HasRoomFor([stack]);
        if (hasRoom) Add(stack);
        else hero.QueuedItems.Add(stack with { IsOwnerNotified = true });
        return hasRoom;
    }

    /// <summary>What was won comes as soon as there is room, wherever its owner is by then.</summary>
    public void Queue(List<ItemStack> won) => hero.QueuedItems.AddRange(won);

    /// <summary>Says once of each thing that it waits, and which it is.</summary>
    public void NotifyQueued()
    {
        if (!hero.QueuedItems.Exists(IsNews))
            return;
        hero.SendNotice(BagFullNotice, string.Join(',', hero.QueuedItems.FindAll(IsNews).Select(static stack => stack.ItemID).Distinct()));
        for (var i = 0; i < hero.QueuedItems.Count; i++)
            if (IsNews(hero.QueuedItems[i])) hero.QueuedItems[i] = hero.QueuedItems[i] with { IsOwnerNotified = true };

        static bool IsNews(ItemStack stack) => stack is { ContainerID: 0, IsOwnerNotified: false };
    }

    /// <summary>What its owner has won no longer lies in a pack or a body.</summary>
    public List<ItemStack> TakeFromContainer(int containerID)
    {
        var won = hero.QueuedItems.FindAll(stack => stack.ContainerID == containerID);
        hero.QueuedItems.RemoveAll(stack => stack.ContainerID == containerID);
        return won.ConvertAll(static stack => stack with { ContainerID = 0 });
    }

    public void DeliverQueued()
    {
        while (hero.QueuedItems.FindIndex(stack => stack.ContainerID == 0 && HasRoomFor([stack])) is >= 0 and var index)
        {
            Add(hero.QueuedItems[index]);
            hero.QueuedItems.RemoveAt(index);
        }
    }

    /// <summary>Takes some of what lies in a slot.</summary>
    public void Remove(GoodsData item, int count)
    {
        item.GCount -= count;
        if (item.GCount <= 0) Items.Remove(item);
        SendChange(item);
        DismissRemovedMountAndPet();
    }

    /// <summary>Gives some of what lies in a slot to a villager, who keeps it for a while.</summary>
    public void Sell(GoodsData item, int count, long price)
    {
        var buybackSlot = Items.Where(static other => other.Site == Sold).Select(static other => other.BagIndex).DefaultIfEmpty(-1).Max() + 1;
        if (count < item.GCount)
        {
            Remove(item, count);
            item = AddStack(new ItemStack(item.GoodsID, count, item.Binding), buybackSlot, isNew: false, Sold);
        }
        else
        {
            item.Site = Sold;
            item.BagIndex = buybackSlot;
            SendChange(item);
            DismissRemovedMountAndPet();
        }
        item.SaleMoney1 = (int)Math.Min(price, int.MaxValue);
        AddCoins(price);
        // Whoever has sold a whole bag by mistake gets all of it back.
        if (Items.Where(static other => other.Site == Sold)
            .OrderByDescending(static other => other.BagIndex).ElementAtOrDefault(Role.BagNum) is { } oldest)
            Remove(oldest, oldest.GCount);
    }

    /// <summary>False when there are not enough; then none are taken.</summary>
    public bool TryPayCoins(long coins)
    {
        if (Role.Money1 < coins)
            return false;
        AddCoins(-coins);
        return true;
    }

    public bool TryPayDiamonds(int diamonds)
    {
        if (Role.UserMoney < diamonds)
            return false;
        AddDiamonds(-diamonds);
        return true;
    }

    public bool TryPayRenown(int renown)
    {
        if (Role.RoleCommonUseIntPamams.GetValueOrDefault(RenownParameter) < renown)
            return false;
        AddRenown(-renown);
        return true;
    }

    public void AddCoins(long coins) => SendChange(CoinsChanged, Role.Money1 += coins);

    public void AddDiamonds(int diamonds)
    {
        Role.UserMoney = AddCapped(Role.UserMoney, diamonds);
        SendDiamonds();
    }

    private void AddRenown(int renown) =>
        SendChange(RenownChanged,
            Role.RoleCommonUseIntPamams[RenownParameter] = AddCapped(Role.RoleCommonUseIntPamams.GetValueOrDefault(RenownParameter),
                renown));

    /// <summary>Nobody has more than a number can hold.</summary>
    public static int AddCapped(int all, int more) => (int)Math.Min((long)all + more, int.MaxValue);

    /// <summary>For a player who could not hear of it when they came.</summary>
    public void SendDiamonds() => SendChange(DiamondsChanged, Role.UserMoney);

    /// <summary>Makes something new of what is worn, with the same stars. It is put on at once, so it needs no slot of its own.</summary>
    public GoodsData ReplaceEquipped(GoodsData equipped, ItemStack stack) =>
        AddStack(stack with { Affixes = equipped.ExcellenceList }, equipped.BagIndex, isNew: true);

    /// <summary>Puts gear on; what was in its place goes into the slot that becomes free.</summary>
    /// <returns>What was taken off.</returns>
    public GoodsData? Equip(GoodsData item)
    {
        var equipSlot = gameData.Items[item.GoodsID].EquipSlot;
        var before = Items.Find(other => other.Using > 0 && gameData.Items.TryGetValue(other.GoodsID, out var definition)
            && definition.EquipSlot == equipSlot);
        if (before != null) (before.Using, before.BagIndex) = (0, item.BagIndex);
        item.Using = 1;
        return before;
    }

    /// <summary>-1 when there is none.</summary>
    public int FreeSlot(int site = Carried) =>
        Enumerable.Range(0, Role.BagNum).FirstOrDefault(slot => !Items.Exists(item => IsIn(item, site) && item.BagIndex == slot), -1);

    /// <summary>Puts something into a slot of bag or store: onto its like there, or in exchange for what lies there.</summary>
    /// <param name="slot">-1 for wherever there is room.</param>
    public bool Move(GoodsData item, int site, int slot)
    {
        var count = item.GCount;
        foreach (var target in Items.FindAll(other => other != item && other.GoodsID == item.GoodsID && IsIn(other, site)
            && (slot < 0 || other.BagIndex == slot)))
            Merge(item, target);
        if (item.GCount == 0) item.Site = site;
        if (item.GCount == 0 || slot >= 0 && item.GCount < count)
            return true;
        if (slot < 0 && (slot = FreeSlot(site)) < 0)
            return false;
        if (Items.Find(other => IsIn(other, site) && other.BagIndex == slot) is { } other)
            (other.Site, other.BagIndex) = (item.Site, item.BagIndex);
        item.Site = site;
        item.BagIndex = slot;
        DismissRemovedMountAndPet();
        return true;
    }

    /// <summary>Puts as much of a pile onto another as that can hold.</summary>
    private void Merge(GoodsData item, GoodsData target)
    {
        if (!gameData.Items.TryGetValue(item.GoodsID, out var definition)
            || Math.Min(item.GCount, definition.StackSize - target.GCount) is not (> 0 and var more))
            return;
        target.GCount += more;
        SendChange(target);
        Remove(item, more);
    }

    private void DismissRemovedMountAndPet()
    {
        if (Role.HorseDbID > 0 && FindByItem((int)Role.HorseDbID) == null) hero.Mount(0);
        if (hero.PetItem > 0 && FindByItem(hero.PetItem) == null) hero.DismissPet();
    }

    public void Split(GoodsData item, int count)
    {
        if (count >= item.GCount)
            return;
        if (FreeSlot() is not (>= 0 and var slot))
        {
            hero.SendNotice(StdErrors.BagFull);
            return;
        }
        Remove(item, count);
        AddStack(new ItemStack(item.GoodsID, count, item.Binding), slot, isNew: false);
    }

    /// <summary>Makes whole piles of small ones, and puts like to like.</summary>
    public void Sort()
    {
        var items = Items.Where(static item => IsIn(item, Carried))
            .OrderBy(item => gameData.Items.GetValueOrDefault(item.GoodsID)?.Category)
            .ThenBy(static item => item.GoodsID).ThenByDescending(static item => item.GCount).ToList();
        var before = items.ConvertAll(static item => (item.GCount, item.BagIndex));
        for (var i = 1; i < items.Count; i++)
            for (var j = 0; j < i; j++)
                if (items[j].GoodsID == items[i].GoodsID && gameData.Items.TryGetValue(items[i].GoodsID, out var definition)
                    && Math.Min(items[i].GCount, definition.StackSize - items[j].GCount) is > 0 and var more)
                    (items[j].GCount, items[i].GCount) = (items[j].GCount + more, items[i].GCount - more);
        var slot = 0;
        foreach (var item in items)
            if (item.GCount > 0) item.BagIndex = slot++;
            else Items.Remove(item);
        for (var i = 0; i < items.Count; i++)
            if (before[i] != (items[i].GCount, items[i].BagIndex)) SendChange(items[i]);
    }

    private IEnumerable<GoodsData> StacksOf(int itemID) => Items.Where(item => item.GoodsID == itemID && IsIn(item, Carried));

    /// <summary>How many slots become free when so many are taken.</summary>
    private int SlotsFreedBy(ItemStack stack)
    {
        var left = stack.Count;
        return StacksOf(stack.ItemID).Count(item => (left -= item.GCount) >= 0);
    }

    private int SlotsNeededFor(ItemStack stack)
    {
        if (!gameData.Items.TryGetValue(stack.ItemID, out var definition))
            return 0;
        var room = StacksOf(stack.ItemID).Sum(item => definition.StackSize - item.GCount);
        return (Math.Max(0, stack.Count - room) + definition.StackSize - 1) / definition.StackSize;
    }

    private void Add(ItemStack stack, ItemDefinition definition, bool isNotified)
    {
        var left = stack.Count;
        foreach (var item in StacksOf(definition.ID).Where(item => item.GCount < definition.StackSize))
        {
            var more = Math.Min(left, definition.StackSize - item.GCount);
            if (more == 0)
                break;
            item.GCount = item.GCount + more;
            left = left - more;
            SendChange(item, isNew: isNotified);
        }
        while (left > 0 && FreeSlot() is >= 0 and var slot)
        {
            var count = Math.Min(left, definition.StackSize);
            AddStack(stack with { Count = count }, slot, isNew: isNotified);
            left -= count;
        }
    }

    private GoodsData AddStack(ItemStack stack, int slot, bool isNew, int site = Carried)
    {
        var item = new GoodsData
        {
            // Never that of something that is gone: its player may still be about to sell or throw that away.
            Id = hero.LastItemID = Math.Max(hero.LastItemID, Items.Select(static other => other.Id).DefaultIfEmpty().Max()) + 1,
            GoodsID = stack.ItemID,
            GCount = stack.Count,
            Binding = stack.Binding,
            BagIndex = slot,
            Site = site,
            ExcellenceList = stack.Affixes,
            WhetherJianDing = stack.Affixes != null ? 1 : 0,
        };
        Items.Add(item);
        hero.Session.Send(CMD_SPR_ADD_GOODS, new AddGoodsData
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

    private static bool IsIn(GoodsData item, int site) => item.Using == 0 && item.Site == site;

    private void SendChange(int money, long value)
    {
        hero.Session.Send(CMD_SPR_PROPERTY_CHANGE, new SCPropertyChange { RoleID = hero.ID, MoneyType = money, Value = value });
        if (money != CoinsChanged) hero.SendMedalState();
    }

    private void SendChange(GoodsData item, bool isNew = false) =>
        hero.Session.Send(CMD_SPR_MOD_GOODS,
            new SCModGoods(0, 0, item.Id, item.Using, item.Site, Math.Max(0, item.GCount), item.BagIndex, isNew ? 1 : 0, 0));
}
