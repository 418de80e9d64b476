namespace Dawnmere.Realms.World;

/// <summary>A hero's items and currencies. Sends each change to his client, except in <see cref="Equip"/> and <see cref="Move"/>: their
/// callers send the new places.</summary>
internal sealed class Bag(Hero hero, GameData gameData)
{
    /// <summary>Where an item is: in the bag, in the storage, or sold and available for buyback.</summary>
    public const int Carried = 0, Stored = 1, Sold = 2;

    /// <summary>ID of a text that clients show: the bag is full, and the items follow as soon as there is room.</summary>
    private const int BagFullNotice = 20;

    private const int CoinsChanged = 1, DiamondsChanged = 40, RenownChanged = 113;

    private const int RenownParameter = (int)RoleCommonUseIntParamsIndexs.ShengWang;

    private RoleData Role => hero.Data;

    private List<GoodsData> Items => Role.GoodsDataList ??= [];

    /// <summary>Finds an item in the bag or among the worn gear.</summary>
    public GoodsData? Find(long id) => FindAnywhere(id) is { Site: Carried } item ? item : null;

    public GoodsData? FindAnywhere(long id) => Items.Find(item => item.Id == id);

    public GoodsData? FindByItem(int itemID) => StacksOf(itemID).FirstOrDefault();

    public GoodsData? FindEquipped(int itemID) => Items.Find(item => item.GoodsID == itemID && item.Using > 0);

    public int Count(int itemID) => StacksOf(itemID).Sum(static item => item.GCount);

    /// <summary>Removes items of one kind, from as many stacks as needed.</summary>
    public void RemoveItems(ItemStack stack)
    {
        for (var left = stack.Count; left > 0 && FindByItem(stack.ItemID) is { } item;)
        {
            var count = Math.Min(left, item.GCount);
            Remove(item, count);
            left -= count;
        }
    }

    /// <summary>Returns the last mount used, else the first one that the hero may ride; 0 if none.</summary>
    public int FindPreferredMount()
    {
        return Items.Where(static item => IsIn(item, Carried)).Select(static item => item.GoodsID).Where(CanRide)
            .OrderBy(mount => mount == Role.LastHorseID ? 0 : 1).FirstOrDefault();

        bool CanRide(int itemID) =>
            gameData.Items.TryGetValue(itemID, out var definition) && definition.IsMount && Role.Level >= definition.RequiredLevel;
    }

    public bool IsFull => FreeSlots <= 0;

    private int FreeSlots => Role.BagNum - Items.Count(static item => IsIn(item, Carried));

    /// <param name="removed">Stacks that are removed first.</param>
    public bool HasRoomFor(IReadOnlyCollection<ItemStack> stacks, IReadOnlyCollection<ItemStack>? removed = null) =>
        FreeSlots + (removed ?? []).Sum(SlotsFreedBy) >= stacks.Sum(SlotsNeededFor);

    /// <summary>Adds items or currency. Items that do not fit are lost, so check <see cref="HasRoomFor"/> first.</summary>
    /// <param name="isNotified">Whether the client shows it as a new item.</param>
    public void Add(ItemStack stack, bool isNotified = true)
    {
        if (stack.ItemID == ItemDefinition.Coins) AddCoins(stack.Count);
        else if (stack.ItemID == ItemDefinition.Diamonds) AddDiamonds(stack.Count);
        else if (stack.ItemID == ItemDefinition.Renown) AddRenown(stack.Count);
        else if (gameData.Items.TryGetValue(stack.ItemID, out var definition)) Add(stack, definition, isNotified);
    }

    /// <summary>Adds items that the hero can get only once. If the bag is full, they are queued.</summary>
    /// <returns>False if they were queued. The caller has to tell the player.</returns>
    public bool AddOrQueue(ItemStack stack)
    {
        var hasRoom = HasRoomFor([stack]);
        if (hasRoom) Add(stack);
        else hero.QueuedItems.Add(stack with { IsOwnerNotified = true });
        return hasRoom;
    }

    /// <summary>Queues items until the bag has room. They survive a logout.</summary>
    public void AddToQueue(List<ItemStack> won) => hero.QueuedItems.AddRange(won);

    /// <summary>Tells the player once about each queued item, except those that still lie on the ground or in a corpse.</summary>
    public void NotifyQueued()
    {
        if (!hero.QueuedItems.Exists(IsNews))
            return;
        hero.SendNotice(BagFullNotice, string.Join(',', hero.QueuedItems.FindAll(IsNews).Select(static stack => stack.ItemID).Distinct()));
        for (var i = 0; i < hero.QueuedItems.Count; i++)
            if (IsNews(hero.QueuedItems[i])) hero.QueuedItems[i] = hero.QueuedItems[i] with { IsOwnerNotified = true };

        static bool IsNews(ItemStack stack) => stack is { ContainerID: 0, IsOwnerNotified: false };
    }

    /// <summary>Returns what the hero has won in a dropped item or a corpse, and removes it from there.</summary>
    /// <param name="containerID">The ID of the dropped item or corpse.</param>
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

    public void Remove(GoodsData item, int count)
    {
        item.GCount -= count;
        if (item.GCount <= 0) Items.Remove(item);
        SendChange(item);
        DismissRemovedMountAndPet();
    }

    /// <summary>Sells items to an NPC. They stay available for buyback.</summary>
    public void Sell(GoodsData item, int count, long price)
    {
        var soldItems = Items.Where(static other => other.Site == Sold);
        var buybackSlot = soldItems.Select(static other => other.BagIndex).DefaultIfEmpty(-1).Max() + 1;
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
        // Keep as many sold items as the bag has slots, so that a whole bag sold by mistake can be bought back.
        var oldest = Items.Where(static other => other.Site == Sold)
            .OrderByDescending(static other => other.BagIndex).ElementAtOrDefault(Role.BagNum);
        if (oldest != null) Remove(oldest, oldest.GCount);
    }

    /// <summary>Returns false and takes nothing if the hero has too few coins.</summary>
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

    public void AddCoins(long coins)
    {
        Role.Money1 += coins;
        SendCurrency(CoinsChanged, Role.Money1);
    }

    public void AddDiamonds(int diamonds)
    {
        Role.UserMoney = AddCapped(Role.UserMoney, diamonds);
        SendDiamonds();
    }

    private void AddRenown(int renown)
    {
        var total = AddCapped(Role.RoleCommonUseIntPamams.GetValueOrDefault(RenownParameter), renown);
        Role.RoleCommonUseIntPamams[RenownParameter] = total;
        SendCurrency(RenownChanged, total);
    }

    /// <summary>Adds two amounts without overflow.</summary>
    public static int AddCapped(int all, int more) => (int)Math.Min((long)all + more, int.MaxValue);

    public void SendDiamonds() => SendCurrency(DiamondsChanged, Role.UserMoney);

    /// <summary>Creates a crafted item with the affixes and the slot number of the worn one, so that it needs no free slot in the
    /// bag.</summary>
    public GoodsData ReplaceEquipped(GoodsData equipped, ItemStack stack) =>
        AddStack(stack with { Affixes = equipped.ExcellenceList }, equipped.BagIndex, isNew: true);

    /// <summary>Puts gear on. The gear it replaces goes into the slot that becomes free.</summary>
    /// <returns>The gear that was taken off.</returns>
    public GoodsData? Equip(GoodsData item)
    {
        var equipSlot = gameData.Items[item.GoodsID].EquipSlot;
        var before = Items.Find(other => other.Using > 0 && gameData.Items.TryGetValue(other.GoodsID, out var definition)
            && definition.EquipSlot == equipSlot);
        if (before != null)
        {
            before.Using = 0;
            before.BagIndex = item.BagIndex;
        }
        item.Using = 1;
        return before;
    }

    /// <summary>Returns the first free slot, or -1.</summary>
    public int FreeSlot(int site = Carried) =>
        Enumerable.Range(0, Role.BagNum).FirstOrDefault(slot => !Items.Exists(item => IsIn(item, site) && item.BagIndex == slot), -1);

    /// <summary>Moves an item to the bag or the storage: merges it with equal items there, or swaps it with the item in the slot.</summary>
    /// <param name="slot">-1 for any free slot.</param>
    public bool Move(GoodsData item, int site, int slot)
    {
        var count = item.GCount;
        var targets = Items.FindAll(other => other != item && other.GoodsID == item.GoodsID && IsIn(other, site));
        if (slot >= 0) targets.RemoveAll(other => other.BagIndex != slot);
        foreach (var target in targets) Merge(item, target);
        if (item.GCount == 0) item.Site = site;
        if (item.GCount == 0 || slot >= 0 && item.GCount < count)
            return true;
        if (slot < 0) slot = FreeSlot(site);
        if (slot < 0)
            return false;
        if (Items.Find(other => IsIn(other, site) && other.BagIndex == slot) is { } replaced)
        {
            replaced.Site = item.Site;
            replaced.BagIndex = item.BagIndex;
        }
        item.Site = site;
        item.BagIndex = slot;
        DismissRemovedMountAndPet();
        return true;
    }

    /// <summary>Moves as many items to the other stack as fit.</summary>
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

    /// <summary>Merges stacks and sorts the bag.</summary>
    public void Sort()
    {
        var items = Items.Where(static item => IsIn(item, Carried))
            .OrderBy(item => gameData.Items.GetValueOrDefault(item.GoodsID)?.Category)
            .ThenBy(static item => item.GoodsID).ThenByDescending(static item => item.GCount).ToList();
        var before = items.ConvertAll(static item => (item.GCount, item.BagIndex));
        for (var i = 1; i < items.Count; i++)
            for (var j = 0; j < i; j++)
            {
                if (items[j].GoodsID != items[i].GoodsID || !gameData.Items.TryGetValue(items[i].GoodsID, out var definition))
                    continue;
                var moved = Math.Max(0, Math.Min(items[i].GCount, definition.StackSize - items[j].GCount));
                items[j].GCount += moved;
                items[i].GCount -= moved;
            }
        var slot = 0;
        foreach (var item in items)
            if (item.GCount > 0) item.BagIndex = slot++;
            else Items.Remove(item);
        for (var i = 0; i < items.Count; i++)
            if (before[i] != (items[i].GCount, items[i].BagIndex)) SendChange(items[i]);
    }

    private IEnumerable<GoodsData> StacksOf(int itemID) => Items.Where(item => item.GoodsID == itemID && IsIn(item, Carried));

    private int SlotsFreedBy(ItemStack stack)
    {
        var left = stack.Count;
        var freed = 0;
        foreach (var item in StacksOf(stack.ItemID))
        {
            left -= item.GCount;
            if (left < 0)
                break;
            freed++;
        }
        return freed;
    }

    private int SlotsNeededFor(ItemStack stack)
    {
        var isCurrency = stack.ItemID is ItemDefinition.Coins or ItemDefinition.Diamonds or ItemDefinition.Renown;
        if (isCurrency || !gameData.Items.TryGetValue(stack.ItemID, out var definition))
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
            item.GCount += more;
            left -= more;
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
        // Never reuse the ID of a removed item, because the client may still send a command for it.
        hero.LastItemID = Math.Max(hero.LastItemID, Items.Select(static other => other.Id).DefaultIfEmpty().Max()) + 1;
        var item = new GoodsData
        {
            Id = hero.LastItemID,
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
            newHint = isNew ? 1 : 0,
            ExcellenceList = item.ExcellenceList,
            WhetherJianDing = item.WhetherJianDing,
        });
        return item;
    }

    private static bool IsIn(GoodsData item, int site) => item.Using == 0 && item.Site == site;

    private void SendCurrency(int money, long value)
    {
        hero.Session.Send(CMD_SPR_PROPERTY_CHANGE, new SCPropertyChange { RoleID = hero.ID, MoneyType = money, Value = value });
        if (money != CoinsChanged) hero.SendMedalState();
    }

    private void SendChange(GoodsData item, bool isNew = false) =>
        hero.Session.Send(CMD_SPR_MOD_GOODS,
            new SCModGoods(0, 0, item.Id, item.Using, item.Site, Math.Max(0, item.GCount), item.BagIndex, isNew ? 1 : 0, 0));
}
