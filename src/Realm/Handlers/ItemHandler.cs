using Dawnmere.Realms.Sessions;
using Dawnmere.Realms.World;

namespace Dawnmere.Realms.Handlers;

/// <summary>Where roles use, wear and put away what they carry.</summary>
internal sealed class ItemHandler(WorldHandler world, WorldSimulation simulation)
{
    private const int MountRequest = 1;

    private readonly Dictionary<(int Role, int Thing), TimeSpan> _cooldownEnds = [];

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
        if (world.Find(session, request.RoleId) is not { } hero || hero.Bag.Find(request.DbId) is not { Using: 0, GCount: > 0 } item
            || !simulation.GameData.Items.TryGetValue(item.GoodsID, out var definition))
            return;
        if (definition.IsMount && hero.Map.Data.CanRide && hero.Data.Level >= definition.RequiredLevel)
        {
            hero.Mount(definition.ID);
            session.Send(CMD_SPR_USEGOODS, new SC_SprUseGoods(0, item.Id, item.GCount));
            return;
        }
        if (definition.PetKind > 0 && hero.Data.Level >= definition.RequiredLevel)
        {
            if (hero.PetItem == definition.ID) hero.DismissPet();
            else hero.SummonPet(definition.ID, simulation.Now);
            session.Send(CMD_SPR_USEGOODS, new SC_SprUseGoods(0, item.Id, item.GCount));
            return;
        }
        var reason = hero.Data.Level < definition.RequiredLevel ? StdErrors.LevelTooLow : !definition.IsUsableBy(hero.Data) ? StdErrors.WrongOccupation
            : definition.Effects.Count == 0 ? StdErrors.Denied : hero.InCutsceneUntil > simulation.Now || _cooldownEnds.GetValueOrDefault((hero.ID, definition.ID)) > simulation.Now
            ? StdErrors.OnCooldown : 0;
        if (reason == 0)
        {
            _cooldownEnds[(hero.ID, definition.ID)] = simulation.Now + definition.Cooldown;
            item.GCount--;
            if (item.GCount == 0) hero.Data.GoodsDataList!.Remove(item);
        }
        session.Send(CMD_SPR_USEGOODS, new SC_SprUseGoods(reason, item.Id, item.GCount));
        if (reason != 0)
            return;
        foreach (var effect in definition.Effects) ApplyEffect(hero, effect);
    }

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
                role.MagicV = Math.Min(role.MaxMagicV, role.MagicV + (int)effect.Values[0]);
                hero.BroadcastLife();
                break;
            case "Cure":
                hero.EndBuff((int)effect.Values[0]);
                break;
            case "Home":
                if (hero.Map.Data == simulation.StartMap) world.Teleport(hero, simulation.StartMap.RespawnPosition);
                else world.Travel(hero, new MapTransfer(simulation.StartMap, simulation.StartMap.RespawnPosition, hero.Direction));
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
        var mount = body.Numbers(1)[0] == MountRequest && hero.Map.Data.CanRide ? hero.Bag.FindPreferredMount() : 0;
        hero.Mount(mount);
    }

    private void Equip(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(3);
        if (world.Find(session, numbers[0]) is not { } hero || hero.Bag.Find(numbers[1]) is not { Using: 0 } item
            || !simulation.GameData.Items.TryGetValue(item.GoodsID, out var definition))
            return;
        var reason = !definition.IsGear ? StdErrors.Denied : hero.Data.Level < definition.RequiredLevel ? StdErrors.LevelTooLow : !definition.IsUsableBy(hero.Data)
            ? StdErrors.WrongOccupation : 0;
        if (reason == 0) EquipAndNotify(hero, item);
        else session.Send(CMD_SPR_LOAD_EQUIP_NEW, new WearEquipData { ErrorCode = reason, ID = item.Id });
    }

    /// <summary>In the place of what was worn there.</summary>
    public static void EquipAndNotify(Hero hero, GoodsData item)
    {
        var before = hero.Bag.Equip(item);
        hero.Session.Send(CMD_SPR_LOAD_EQUIP_NEW, new WearEquipData { ID = item.Id, UnLoadID = before?.Id ?? 0, UnLoadBagIndex = before?.BagIndex ?? 0 });
        BroadcastGearChange(hero, item);
    }

    private void Unequip(ClientSession session, PacketBody body)
    {
        var numbers = body.Numbers(2);
        if (world.Find(session, numbers[0]) is not { } hero || hero.Bag.Find(numbers[1]) is not { Using: > 0 } item)
            return;
        var slot = hero.Bag.FreeSlot();
        if (slot >= 0) (item.Using, item.BagIndex) = (0, slot);
        session.Send(CMD_SPR_UNLOAD_EQUIP_NEW, new WearEquipData { ErrorCode = slot < 0 ? StdErrors.BagFull : 0, ID = item.Id, UnLoadBagIndex = slot });
        if (slot >= 0) BroadcastGearChange(hero, item);
    }

    /// <summary>Others see the new clothes; the wearer learns what they are worth.</summary>
    private static void BroadcastGearChange(Hero hero, GoodsData item)
    {
        hero.UpdateStats();
        hero.BroadcastMaxLife();
        hero.Map.BroadcastToOthers(hero, CMD_SPR_CHGCODE, new ChangeEquipData { RoleID = hero.ID, EquipGoodsData = item });
    }
}
