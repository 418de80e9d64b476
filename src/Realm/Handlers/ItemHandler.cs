/*
 * Handles four client commands: using an item, equipping it, taking it off and toggling the mount.
 * Each handler looks up the hero through the session, checks the request and answers the client.
 * Use first tries the item as a mount or pet, and only then as a consumable with effects and a
 * cooldown. Equip and Unequip both end in BroadcastGearChange, which updates the stats and informs
 * the other players. The cooldowns are the only state kept here; everything else lives in the hero
 * and his bag.
 */
using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets heroes use and equip items, and ride mounts.</summary>
internal sealed class ItemHandler(WorldHandler world, WorldSimulation simulation)
{
    /// <summary>The value with which clients ask to mount. With any other value they dismount.</summary>
    private const int MountRequest = 1;

    /// <summary>
    /// Time, on the simulation clock, at which a hero may use an item definition again. The key
    /// holds the definition and not the single item, so two stacks of the same potion share one
    /// cooldown. The entries exist only in memory.
    /// </summary>
    private readonly Dictionary<(int Role, int Item), TimeSpan> _cooldownEnds = [];

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_SPR_USEGOODS, SessionState.InWorld, Use);
        commands.Add(CMD_SPR_LOAD_EQUIP_NEW, SessionState.InWorld, Equip);
        commands.Add(CMD_SPR_UNLOAD_EQUIP_NEW, SessionState.InWorld, Unequip);
        commands.Add(CMD_SPR_ZUOQI_RIDER, SessionState.InWorld, ToggleMount);
    }

    private void Use(ClientSession session, PacketBody body)
    {
        var request = body.Read<CS_SprUseGoods>();
        // Equipped items, empty stacks and items without a definition are ignored without an
        // answer.
        if (world.Find(session, request.RoleId) is not { } hero || hero.Bag.Find(request.DbId) is not { Using: 0, GCount: > 0 } item
            || !simulation.GameData.Items.TryGetValue(item.GoodsID, out var definition))
            return;
        // Has to come before FindUseError, which denies items without effects. A mount or pet
        // skips the cooldown and keeps its count.
        if (TryUseMountOrPet(hero, definition))
        {
            session.Send(CMD_SPR_USEGOODS, new SC_SprUseGoods(0, item.Id, item.GCount));
            return;
        }
        var error = FindUseError(hero, definition);
        if (error == 0)
        {
            // Cooldown and count change only after all checks have passed, so a refused use costs
            // nothing. A stack of 1 drops to 0 and leaves the bag, but the answer below still
            // reports its ID with count 0.
            _cooldownEnds[(hero.ID, definition.ID)] = simulation.Now + definition.Cooldown;
            item.GCount--;
            if (item.GCount == 0) hero.Data.GoodsDataList!.Remove(item);
        }
        session.Send(CMD_SPR_USEGOODS, new SC_SprUseGoods(error, item.Id, item.GCount));
        if (error != 0)
            return;
        foreach (var effect in definition.Effects) ApplyEffect(hero, effect);
    }

    /// <summary>Mounts an animal, or summons or dismisses a pet. The item is not used up.</summary>
    /// <returns>False if the item is neither, or if the hero cannot use it now.</returns>
    private bool TryUseMountOrPet(Hero hero, ItemDefinition definition)
    {
        // False sends Use on to FindUseError, which repeats this check and reports LevelTooLow to
        // the client.
        if (hero.Level < definition.RequiredLevel)
            return false;
        // Where riding is not allowed, a mount falls through to the pet check and then to
        // FindUseError, which returns Denied if the item has no effects.
        if (definition.IsMount && hero.Map.Data.CanRide)
        {
            hero.Mount(definition.ID);
            return true;
        }
        if (definition.PetKind == 0)
            return false;
        // Using the item of the current pet again dismisses it, so the same item switches the pet
        // on and off.
        if (hero.PetItem == definition.ID) hero.DismissPet();
        else hero.SummonPet(definition.ID, simulation.Now);
        return true;
    }

    /// <summary>Returns why a hero cannot use an item; 0 if he can.</summary>
    private int FindUseError(Hero hero, ItemDefinition definition)
    {
        // The first failed check decides the error: a hero whose level and occupation are both
        // wrong gets LevelTooLow.
        if (hero.Level < definition.RequiredLevel)
            return StdErrors.LevelTooLow;
        if (!definition.IsUsableBy(hero.Data))
            return StdErrors.WrongOccupation;
        if (definition.Effects.Count == 0)
            return StdErrors.Denied;
        // After a use at 100 s with a cooldown of 10 s, the item is refused at 109 s and allowed
        // again at exactly 110 s. A missing entry yields TimeSpan.Zero.
        var isOnCooldown = _cooldownEnds.GetValueOrDefault((hero.ID, definition.ID)) > simulation.Now;
        // A running cutscene blocks items too, and is reported as a cooldown.
        return isOnCooldown || hero.InCutsceneUntil > simulation.Now ? StdErrors.OnCooldown : 0;
    }

    /// <summary>
    /// Runs once per effect, after the item is used up and the answer is sent. Amounts lose their
    /// fraction in the cast to int.
    /// </summary>
    private void ApplyEffect(Hero hero, Effect effect)
    {
        var role = hero.Data;
        switch (effect.Name)
        {
            case "AddLife":
                hero.Life += (int)effect.Values[0];
                hero.BroadcastLife();
                break;
            case "AddMagic":
                // Capped at the maximum: with 480 of 500, an effect of 50 gives 500.
                role.MagicV = Math.Min(role.MaxMagicV, role.MagicV + (int)effect.Values[0]);
                hero.BroadcastLife();
                break;
            case "Cure":
                hero.EndBuff((int)effect.Values[0]);
                break;
            case "Home":
                var start = simulation.StartMap;
                // Within the start map a teleport is enough; from another map the hero needs a
                // transfer, which keeps his direction.
                if (hero.Map.Data == start) world.Teleport(hero, start.RespawnPosition);
                else world.Travel(hero, new MapTransfer(start, start.RespawnPosition, hero.Direction));
                break;
            case "Random":
                world.Teleport(hero, simulation.RandomPosition(hero));
                break;
        }
    }

    private void ToggleMount(ClientSession session, PacketBody body)
    {
        if (world.Find(session) is not { IsAlive: true } hero)
            return;
        var wantsToMount = body.Numbers(1)[0] == MountRequest;
        // 0 stands for no mount. It is also passed when the client asks to mount where riding is
        // not allowed.
        hero.Mount(wantsToMount && hero.Map.Data.CanRide ? hero.Bag.FindPreferredMount() : 0);
    }

    /// <summary>The command begins with the role and the item.</summary>
    private void Equip(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(3);
        if (world.Find(session, numbers[0]) is not { } hero || hero.Bag.Find(numbers[1]) is not { Using: 0 } item
            || !simulation.GameData.Items.TryGetValue(item.GoodsID, out var definition))
            return;
        var error = FindEquipError(hero, definition);
        // On success EquipAndNotify sends the answer, so only errors are answered here.
        if (error == 0) EquipAndNotify(hero, item);
        else session.Send(CMD_SPR_LOAD_EQUIP_NEW, new WearEquipData { ErrorCode = error, ID = item.Id });
    }

    /// <summary>Returns why a hero cannot equip an item; 0 if he can.</summary>
    private static int FindEquipError(Hero hero, ItemDefinition definition)
    {
        if (!definition.IsGear)
            return StdErrors.Denied;
        if (hero.Level < definition.RequiredLevel)
            return StdErrors.LevelTooLow;
        return definition.IsUsableBy(hero.Data) ? 0 : StdErrors.WrongOccupation;
    }

    /// <summary>Equips an item instead of the one in its slot, and tells all players in view.</summary>
    public static void EquipAndNotify(Hero hero, GoodsData item)
    {
        // Checks neither level nor occupation, so callers must do that first. If nothing was
        // replaced, the answer carries 0 for the old item's ID and bag index.
        var replaced = hero.Bag.Equip(item);
        hero.Session.Send(CMD_SPR_LOAD_EQUIP_NEW,
            new WearEquipData { ID = item.Id, UnLoadID = replaced?.Id ?? 0, UnLoadBagIndex = replaced?.BagIndex ?? 0 });
        BroadcastGearChange(hero, item);
    }

    /// <summary>Fields of the command: role and item.</summary>
    private void Unequip(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(2);
        if (world.Find(session, numbers[0]) is not { } hero || hero.Bag.Find(numbers[1]) is not { Using: > 0 } item)
            return;
        // A negative slot means that the bag is full. The item then stays equipped, and the answer
        // carries BagFull.
        var slot = hero.Bag.FreeSlot();
        var hasRoom = slot >= 0;
        if (hasRoom)
        {
            item.Using = 0;
            item.BagIndex = slot;
        }
        session.Send(CMD_SPR_UNLOAD_EQUIP_NEW,
            new WearEquipData { ErrorCode = hasRoom ? 0 : StdErrors.BagFull, ID = item.Id, UnLoadBagIndex = slot });
        if (hasRoom) BroadcastGearChange(hero, item);
    }

    /// <summary>
    /// Call this after the gear has changed. The stats are updated first, so that the maximum life
    /// sent next is the new one.
    /// </summary>
    private static void BroadcastGearChange(Hero hero, GoodsData item)
    {
        hero.UpdateStats();
        hero.BroadcastMaxLife();
        hero.Map.BroadcastToOthers(hero, CMD_SPR_CHGCODE, new ChangeEquipData { RoleID = hero.ID, EquipGoodsData = item });
    }
}
