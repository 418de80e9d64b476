/*
 * Compares what item windows and tooltips promise with what then happens to the hero's items,
 * stats and models. StartHero logs in a warrior beside the smith and returns only when the level,
 * money and items have arrived; the caller disposes the bot. Most tests then open a window, find a
 * slot, bring up its tooltip with PointAt and feed clicks through Input, while PlayUntil steps
 * frames until the server's answer is visible. Where something must not happen, such as a second
 * purchase, the test steps on for about a second before it asserts, so that a late effect would
 * still be seen.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Dawnmere.Engine;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Item windows and tooltips, compared with what really happens to the items.</summary>
public sealed partial class GoodsWindowTests
{
    /// <summary>
    /// Warrior is the occupation passed to StoryBot. Smith serves both as an argument of the shop
    /// and crafting windows and as the extension ID by which the character is found on the map.
    /// </summary>
    private const int Warrior = 0, Smith = 203;

    public GoodsWindowTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    /// <summary>Equips one item after another, so that gear sets are completed and broken.</summary>
    [Fact]
    public void Equipped_item_changes_the_stats_by_the_values_in_its_tooltip()
    {
        int[] gear = [3003, 3013, 3024, 3042, 3005, 3082, 3015, 2051, 3035, 3053, 3073, 3022, 3012, 3041, 6102, 3074];
        using var bot = StartHero(gear);
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        // Each tooltip compares with the gear worn at that moment, so an item must be equipped
        // before the next one is pointed at.
        foreach (var itemID in gear)
        {
            // Slots are searched again for each item, because the bag changes whenever an item is
            // equipped.
            GoodsSlot? slot = null;
            bot.PlayUntil(() => (slot = FindBagSlots()?
                .FirstOrDefault(slot => slot.Row?.ID == itemID)) != null, "the slot");
            var tooltip = PointAt(bot, slot!);
            // Names and changes are two labels whose lines belong together by position.
            // ToDictionary throws on a repeated key, so a stat that is listed twice fails the test
            // as well.
            var changes = tooltip.Names.text.Split('\n').Zip(tooltip.Changes.text.Split('\n'))
                .ToDictionary(static line => line.First, static line => MarkupTags().Replace(line.Second, ""));
            var before = Global.Data.CurrentRolePropFields!;
            GoodsInfo.UseOrEquip(slot!.Item!, slot.Row!);
            // Compares references: new stats arrive as a new object, so the old one can be kept
            // for the differences below.
            bot.PlayUntil(() => Global.Data.CurrentRolePropFields != before, "the new stats");
            for (var id = 3; id < 49; id++)
            {
                // A range such as the attack has two IDs, and its name is stored at that of the minimum. Bonuses for both ends are added to
                // each.
                var name = ExtPropIndexes.ExtPropIndexChineseNames[id] is { Length: > 0 } ownName
                    ? ownName
                    : ExtPropIndexes.ExtPropIndexChineseNames[id - 1];
                // Index 0 means the minimum of a range or a single value, index 1 the maximum. If
                // ID 7 has a name and ID 8 has none, ID 8 borrows the name of 7 and reads the
                // second number of its line.
                var index = name == ExtPropIndexes.ExtPropIndexChineseNames[id] ? 0 : 1;
                // IDs 7 and 8 share the bonus listed at 45, and 3 and 4 the one at 46. Other stats
                // have none, marked by 0.
                var bonusID = id is 7 or 8 ? 45 : id is 3 or 4 ? 46 : 0;
                // The item and the name are in both tuples only to make a failure readable. Both
                // values are cut to integers before the subtraction, as the player sees whole
                // numbers: from 10.6 to 12.4 counts as 2.
                Assert.Equal((itemID, name, GetChange(name, index) + (bonusID > 0
                    ? GetChange(ExtPropIndexes.ExtPropIndexChineseNames[bonusID], 0)
                    : 0)),
                    (itemID, name, (int)Global.Data.CurrentRolePropFields![id] - (int)before[id]));
            }

            // A stat without a line, or with an empty change, counts as 0. "2 / 5" gives 2 for
            // index 0 and 5 for index 1, while a single number such as "+3" is returned for either
            // index.
            int GetChange(string name, int index) => changes.GetValueOrDefault(name) is { Length: > 0 } change
                ? int.Parse(change.Split(" / ") is [_, _] range ? range[index] : change, System.Globalization.CultureInfo.InvariantCulture)
                : 0;
        }
        Assert.Empty(bot.Problems);
    }

    /// <summary>On a slow machine all inputs arrive in one frame.</summary>
    [Theory]
    [InlineData("down click up")]
    [InlineData("down frame press up frame release")]
    [InlineData("down frame click up frame click")]
    public void Shift_click_links_an_item_in_the_chat(string inputs)
    {
        const int Gloves = 3025;
        using var bot = StartHero([Gloves]);
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        GoodsSlot? slot = null;
        bot.PlayUntil(() => (slot = FindBagSlots()?
            .FirstOrDefault(static slot => slot.Row?.ID == Gloves)) != null, "the slot");
        // Wait until the opening animation is over.
        for (var end = bot.Seconds + 0.5; bot.Seconds < end;) bot.Step();
        var tooltip = PointAt(bot, slot!);
        // "down" and "up" refer to the Shift key, "press", "release" and "click" to the left mouse
        // button, and "frame" lets the client handle what was fed so far. In the second case Shift
        // is released before the button, and the link must still be made.
        foreach (var input in inputs.Split(' '))
            if (input == "frame") bot.Step();
            else if (input is "down" or "up") Input.FeedKey(Key.Shift, input == "down");
            else
            {
                // "click" passes both conditions, so the button goes down and up within the same
                // frame.
                if (input != "release") Input.FeedButton(0, true);
                if (input != "press") Input.FeedButton(0, false);
            }
        // Handles the inputs after the last "frame". In the first case that is all of them.
        bot.Step();
        // The last click of the third case is made without Shift and pins the tooltip.
        Assert.Equal((true, inputs.EndsWith("frame click", StringComparison.Ordinal)),
            (UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj()
            .GetComponentInChildren<ChatBox>()!.Input.Text.Contains(Global.GetLang(slot!.Row!.Title)), tooltip.HandlesEnter));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.3)]
    public void Double_click_buys_or_crafts_one_item(double delay)
    {
        const int Gloves = 3025, Talisman = 3084, Crystal = 4010, Gold = 4009;
        using var bot = StartHero([]);
        // Set after the preparation, so only the clicks are delayed. With 0 the first answer can
        // arrive before the second click, which follows after 0.2 seconds; with 0.3 it is still on
        // its way. One item is expected in both cases.
        bot.Latency = delay;
        var role = Global.Data.roleData!;
        foreach (var material in new[] { Crystal, Gold }) StoryBot.SendGmCommand($"-additem {role.RoleName} {material} 20");
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, Smith);
        bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eNPCSalePart) && CountItems(Gold) > 0, "the shop");
        var coins = role.Money1;
        var card = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eNPCSalePart)!.GetObj().GetComponentsInChildren<GoodsSlot>()
            .First(static slot => slot.Row?.ID == Gloves);
        DoubleClick(card.RightClickAction!.Run);
        // Exactly one price must be gone, so a second payment without a second item would be
        // noticed too.
        Assert.Equal((1, coins - card.Row!.PriceOne), (CountItems(Gloves), role.Money1));
        // After a pause the player can buy another one.
        card.RightClickAction.Run();
        Wait(1);
        Assert.Equal(2, CountItems(Gloves));

        // The last argument selects the recipe, so the button can be pressed without a choice in
        // the list.
        UIManager.Instance.OpenUI(UIDefine.eHeChengPart, Smith, Talisman);
        bot.PlayUntil(static () => UIManager.Instance.TryGetUI<CraftingPart>(out _), "the crafting window");
        UIManager.Instance.TryGetUI<CraftingPart>(out var craftingWindow);
        DoubleClick(craftingWindow!.CraftBtn.Press);
        // Of 20 each, one talisman takes 3 crystals and 2 pieces of gold, which leaves 17 and 18.
        // A second one would leave 14 and 16.
        Assert.Equal((1, 17, 18), (CountItems(Talisman), CountItems(Crystal), CountItems(Gold)));

        // The pause after the second click gives a wrong second order time to arrive, and it
        // separates this double click from the next action.
        void DoubleClick(Action click)
        {
            click();
            Wait(0.2);
            click();
            Wait(1.5);
        }

        void Wait(double seconds)
        {
            for (var end = bot.Seconds + seconds; bot.Seconds < end;) bot.Step();
        }

        // Adds up the amounts, since one entry of the list can hold several pieces.
        static int CountItems(int goods) =>
            Global.Data.roleData!.GoodsDataList!.Where(item => item.GoodsID == goods).Sum(static item => item.GCount);
    }

    /// <summary>After the first click the slot contains the item that the hero wore before. The second click must not equip that
    /// again.</summary>
    [Fact]
    public void Double_right_click_equips_an_item_once()
    {
        const int Coat = 3004, Better = 3005;
        using var bot = StartHero([Coat, Better]);
        var old = GoodsInfo.FindInBag(Coat)!;
        var coat = GoodsInfo.FindInBag(Better)!;
        GoodsInfo.UseOrEquip(old, ConfigGoods.GetGoodsXmlNodeByID(Coat)!);
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        GoodsSlot? slot = null;
        // The old coat must be worn before the click, or the better one would not push anything
        // back into its slot.
        bot.PlayUntil(() => old.Using > 0 && (slot = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eBackPack)?.GetObj()
            .GetComponentsInChildren<GoodsSlot>().FirstOrDefault(slot => slot.Item == coat)) != null, "the slot");
        PointAt(bot, slot!);
        ClickRight(bot);
        // The pointer has not moved, so the next click hits the old coat, which now lies in the
        // same slot.
        bot.PlayUntil(() => slot!.Item == old, "the old item in the slot");
        ClickRight(bot);
        for (var end = bot.Seconds + 1; bot.Seconds < end;) bot.Step();
        // The better coat stays on. A second exchange would swap both values.
        Assert.Equal((true, false), (coat.Using > 0, old.Using > 0));
    }

    /// <summary>Regression: the lamp went out with the old clothes and came back half a second later.</summary>
    [Fact]
    public void Lamp_stays_lit_during_a_change_of_armour()
    {
        const int Coat = 3005;
        using var bot = StartHero([Coat]);
        StoryBot.SendGmCommand($"-quest {Global.Data.RoleName} 1025");
        bot.PlayUntil(static () => CountLampParticles() > 0, "the hero's lamp");
        var leader = Global.Data.GameScene!.Leader!;
        var coat = GoodsInfo.FindInBag(Coat)!;
        // The body object is replaced when the new armour is shown, so a different reference marks
        // the exact frame of the change.
        var oldBody = leader.BodyObject;
        GoodsInfo.UseOrEquip(coat, ConfigGoods.GetGoodsXmlNodeByID(Coat)!);
        bot.PlayUntil(() => leader.BodyObject != oldBody, "the new armour");
        // No frame is stepped after the change, so even a short gap in the light is caught.
        Assert.True(CountLampParticles() > 0, "the lamp has gone out");

        // Counts live particles and not objects: a lamp that exists but has nothing to show gives
        // 0. The lamp is recognized by the name of the parent of its particle system.
        static int CountLampParticles() => Global.Data.GameScene!.Leader!.The3DGameObject!.GetComponentsInChildren<ParticleSystem>()
            .Where(static glow => glow.Host.Transform.Parent!.Host.Name.Contains("own_lamp")).Sum(static glow => glow.Count);
    }

    /// <summary>Regression: half of the cub was hidden behind the lamp.</summary>
    [Fact]
    public void Lamp_and_companion_are_on_different_sides_of_the_hero()
    {
        const int Cub = 6201;
        using var bot = StartHero([Cub]);
        StoryBot.SendGmCommand($"-quest {Global.Data.RoleName} 1025");
        GoodsInfo.UseOrEquip(GoodsInfo.FindInBag(Cub)!, ConfigGoods.GetGoodsXmlNodeByID(Cub)!);
        var leader = Global.Data.GameScene!.Leader!;
        bot.PlayUntil(() => leader.shouHuChongController.Exists(), "the companion");
        bot.PlayUntil(() => FindLamp().Exists(), "the hero's lamp");
        // Gives the lamp and the cub a second to settle in their places.
        for (var end = bot.Seconds + 1; bot.Seconds < end;) bot.Step();
        var hero = leader.CurrTrans!.Position;
        var lamp = FindLamp()!.Position;
        var companion = leader.shouHuChongController!.Transform.Position;
        // The dot product of the two offsets from the hero is negative when they point more than
        // 90 degrees apart. A lamp at (1, 0, 0) and a cub at (-1, 0, 1) give -1. Y is set to 0 so
        // that different heights do not matter.
        Assert.True(Vector3.Dot((lamp - hero) with { Y = 0 }, (companion - hero) with { Y = 0 }) < 0,
            $"lamp {lamp - hero}, cub {companion - hero}");

        // Searches anew at each call and returns null until the lamp exists, so it can be used for
        // waiting.
        Transform? FindLamp() => leader.The3DGameObject!.GetComponentsInChildren<ParticleSystem>()
            .Select(static glow => glow.Host.Transform.Parent!)
            .FirstOrDefault(static lamp => lamp.Host.Name.Contains("own_lamp"));
    }

    /// <summary>Regression: the second click sent the pet away, and the tooltip offered to call a pet that was already there.</summary>
    [Fact]
    public void Double_right_click_calls_a_pet_once()
    {
        const int Crab = 6301;
        using var bot = StartHero([Crab]);
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        GoodsSlot? slot = null;
        bot.PlayUntil(() => (slot = FindBagSlots()?
            .FirstOrDefault(static slot => slot.Item?.GoodsID == Crab)) != null, "the slot");
        // Wait until the opening animation is over.
        Wait();
        var tooltip = PointAt(bot, slot!);
        // The first action must offer to call the pet now, and to send it away once it is there.
        // The same tooltip stays open meanwhile and has to update its text.
        Assert.Equal(Global.GetLang("叫来"), tooltip.FirstActionText.text);
        ClickRight(bot);
        bot.PlayUntil(static () => Global.Data.GameScene!.Leader!.Pet != null, "the pet");
        ClickRight(bot);
        Wait();
        // The pet must still be there a second after the repeated click.
        Assert.NotNull(Global.Data.GameScene!.Leader!.Pet);
        Assert.Equal(Global.GetLang("送走"), tooltip.FirstActionText.text);

        void Wait()
        {
            for (var end = bot.Seconds + 1; bot.Seconds < end;) bot.Step();
        }
    }

    /// <summary>After the first click the next item is in this place. The second click must not buy that too.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Double_click_buys_back_one_item(int button)
    {
        int[] gear = [3003, 3013, 3024];
        using var bot = StartHero(gear);
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, Smith);
        bot.PlayUntil(static () => UIManager.Instance.TryGetUI<ShopPart>(out _), "the shop");
        UIManager.Instance.TryGetUI<ShopPart>(out var shop);
        // Three items are sold, so that after the first is bought back another one moves up under
        // the pointer.
        foreach (var itemID in gear) shop!.Sell(GoodsInfo.FindInBag(itemID)!, 1);
        bot.PlayUntil(static () => GoodsInfo.FindSoldGoods().Count == 3, "the sold items");
        shop!.BuyBackBtn.Press();
        bot.Step();
        PointAt(bot, shop.GetObj().GetComponentsInChildren<ShopCard>()[0].Goods);
        Click(bot, button);
        bot.PlayUntil(static () => GoodsInfo.FindSoldGoods().Count == 2, "the item bought back");
        // Clicks at the same position without moving the pointer, as in a fast double click. Two
        // items must remain.
        Click(bot, button);
        for (var end = bot.Seconds + 1; bot.Seconds < end;) bot.Step();
        Assert.Equal(2, GoodsInfo.FindSoldGoods().Count);
    }

    /// <summary>Returns null while the bag is closed.</summary>
    private static IEnumerable<GoodsSlot>? FindBagSlots() =>
        UIManager.Instance.GetIPanelByUIDefine(UIDefine.eBackPack)?.GetObj().GetComponentsInChildren<GoodsSlot>();

    private static void ClickRight(StoryBot bot) => Click(bot, 1);

    /// <summary>
    /// The button is held for one frame and released in the next, so the client sees two separate
    /// changes.
    /// </summary>
    private static void Click(StoryBot bot, int button)
    {
        Input.FeedButton(button, true);
        bot.Step();
        Input.FeedButton(button, false);
        bot.Step();
    }

    /// <summary>The upgraded item keeps the affixes of the old one. Regression: the tooltip ignored them and showed a loss.</summary>
    [Fact]
    public void Upgraded_item_is_compared_with_its_affixes()
    {
        const int Coat = 3004, Better = 3005, MoreLife = 70, MoreAttack = 45;
        using var bot = StartHero([Coat]);
        var worn = GoodsInfo.FindInBag(Coat)!;
        GoodsInfo.UseOrEquip(worn, ConfigGoods.GetGoodsXmlNodeByID(Coat)!);
        bot.PlayUntil(() => worn.Using > 0, "the equipped armour");
        // The affixes are written straight into the client's item, after it was equipped, so the
        // comparison has known values to work with.
        worn.ExcellenceList = [new ExAttrData { AttrID = ExtPropIndexes.MaxLifeV, AttrValue = 120 },
            new ExAttrData { AttrID = MoreAttack, AttrValue = 2 }];
        UIManager.Instance.OpenUI(UIDefine.eHeChengPart, Smith);
        bot.PlayUntil(static () => UIManager.Instance.TryGetUI<CraftingPart>(out _), "the crafting window");
        UIManager.Instance.TryGetUI<CraftingPart>(out var craftingWindow);
        craftingWindow!.TypeTabs[2].Press();
        // Chooses the recipe by its translated title. First throws if the tab does not list it.
        craftingWindow.GetObj().GetComponentsInChildren<DialogOption>()
            .First(line => line.Text.text.Contains(Global.GetLang(ConfigGoods.GetGoodsXmlNodeByID(Better)!.Title),
                StringComparison.Ordinal)).Button.Press();
        var tooltip = PointAt(bot, craftingWindow.ResultSlot);
        // The 120 life of the affix exist before and after the upgrade, so only the 70 of the
        // better coat remain as a gain. Counting the affix just for the worn coat would give 70 -
        // 120 = -50.
        Assert.Contains($"+{MoreLife}", tooltip.Changes.text);
        // Regression: a stat that only comes from an affix was listed twice, first as 0.
        Assert.Single(MarkupTags().Replace(tooltip.Names.text, "").Split('\n'), ExtPropIndexes.ExtPropIndexChineseNames[MoreAttack]);
        // The item does not exist yet, so a click on it does nothing.
        Assert.Equal(CursorKind.Arrow, CursorPicker.Current);
    }

    /// <summary>Regression: the model of the previous tooltip was visible for a moment, and each click loaded the model again.</summary>
    [Fact]
    public void Mount_tooltip_loads_its_own_model_once()
    {
        const int Boar = 6001, Horse = 6002;
        using var bot = StartHero([Boar, Horse]);
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        bot.PlayUntil(static () => UIManager.Instance.TryGetUI<BagPart>(out _), "the bag");
        var slots = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eBackPack)!.GetObj().GetComponentsInChildren<GoodsSlot>();
        var tooltip = PointAt(bot, slots.First(static slot => slot.Row?.ID == Boar));
        bot.PlayUntil(() => tooltip.Model.Stage.Target != null, "the boar");
        var boar = tooltip.Model.Stage.Target;
        PointAt(bot, slots.First(static slot => slot.Row?.ID == Horse));
        // Checked as soon as the title has changed. The model may still be missing at this point,
        // but it must not be the boar.
        Assert.NotSame(boar, tooltip.Model.Stage.Target);
        bot.PlayUntil(() => tooltip.Model.Stage.Target != null, "the horse");
        var horse = tooltip.Model.Stage.Target;
        // Regression: the second click of a double click closed the tooltip.
        foreach (var isHeld in new[] { true, false, true, false })
        {
            // Two presses and two releases, one change per frame, form a double click on the slot.
            Input.FeedButton(0, isHeld);
            bot.Step();
        }
        Assert.Same(tooltip, GoodsTooltip.Pinned);
        // The same reference means that neither click has loaded the model again.
        Assert.Same(horse, tooltip.Model.Stage.Target);
        // A click beside the tooltip closes it at once.
        Input.FeedPointer(default);
        foreach (var isHeld in new[] { true, false })
        {
            Input.FeedButton(0, isHeld);
            bot.Step();
        }
        Assert.Null(GoodsTooltip.Pinned);
    }

    /// <summary>Regression: the upgraded item was offered and then equipped automatically, so that the player saw no
    /// notification.</summary>
    [Fact]
    public void Upgraded_item_appears_in_a_notification()
    {
        const int Shield = 3071, Better = 3072, Wood = 4011, Iron = 4008;
        using var bot = StartHero([Shield, Wood, Iron]);
        // StartHero already gives one piece of each material, so the hero ends up with 5 wood and
        // 3 iron.
        foreach (var (material, count) in new[] { (Wood, 4), (Iron, 2) })
            StoryBot.SendGmCommand($"-additem {Global.Data.roleData!.RoleName} {material} {count}");
        var worn = GoodsInfo.FindInBag(Shield)!;
        GoodsInfo.UseOrEquip(worn, ConfigGoods.GetGoodsXmlNodeByID(Shield)!);
        UIManager.Instance.OpenUI(UIDefine.eHeChengPart, Smith);
        bot.PlayUntil(() => worn.Using > 0 && UIManager.Instance.TryGetUI<CraftingPart>(out _), "the crafting window");
        UIManager.Instance.TryGetUI<CraftingPart>(out var craftingWindow);
        // Affixes of the equipped item do not matter for the red dot.
        worn.ExcellenceList = [new ExAttrData { AttrID = 13, AttrValue = 30 }];
        // The affixes were changed directly in the data, so the event is raised by hand to have
        // the red dot calculated again.
        UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
        Assert.True(ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.EquipHeCheng)!.IsActive);
        craftingWindow!.TypeTabs[2].Press();
        bot.PlayUntil(() => craftingWindow.ResultSlot.Row?.ID == Better && craftingWindow.CraftBtn.isEnabled, "the upgraded item");
        craftingWindow.CraftBtn.Press();
        // The better shield is put on without a click. Only then does the next check show that the
        // notification survives this.
        bot.PlayUntil(static () => GoodsInfo.FindWorn(GoodsInfo.Shield)?.GoodsID == Better, "the upgraded item");
        // IsOffer must be false: the row reports the new item and does not ask the player to equip
        // it. Inactive rows do not count.
        bot.PlayUntil(static () => UIManager.Instance.TryGetUI<LootNotificationsPart>(out var notifications)
            && Array.Exists(notifications.Rows, static row => row is { Row.ID: Better, IsOffer: false, Host.ActiveInHierarchy: true }),
            "the notification");
    }

    /// <summary>Regression: players did not understand the icon of the empty companion slot.</summary>
    [Fact]
    public void Empty_equipment_slot_has_a_tooltip()
    {
        const int Helmet = 3012;
        using var bot = StartHero([Helmet]);
        UIManager.Instance.OpenUI(UIDefine.eCharactor);
        bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eCharactor), "the character window");
        var slots = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eCharactor)!.GetObj().GetComponentsInChildren<GoodsSlot>();
        // This is the plain text tooltip of the home window, not the GoodsTooltip that describes
        // items.
        var tooltip = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<Tooltip>()!;
        PointAtSlot(GoodsInfo.Companion);
        Assert.Equal((true, Global.GetLang("伙伴")), (tooltip.Panel.ActiveSelf, tooltip.Label.text));
        // No tooltip for an element that was just clicked, because it could hide the result.
        foreach (var isHeld in new[] { true, false })
        {
            Input.FeedButton(0, isHeld);
            bot.Step();
        }
        // Points at the same slot again, which showed its tooltip before the click.
        PointAtSlot(GoodsInfo.Companion);
        Assert.False(tooltip.Panel.ActiveSelf);
        var helmet = GoodsInfo.FindInBag(Helmet)!;
        GoodsInfo.UseOrEquip(helmet, ConfigGoods.GetGoodsXmlNodeByID(Helmet)!);
        bot.PlayUntil(() => helmet.Using > 0, "the helmet");
        PointAtSlot(GoodsInfo.Helmet);
        // A filled slot must not show the plain tooltip with the name of the place.
        Assert.False(tooltip.Panel.ActiveSelf);

        // Feeds the position again in every frame for a second, in case the window moves. The
        // fixed time also suits the checks that no tooltip appears, for which there is nothing to
        // wait for.
        void PointAtSlot(int index)
        {
            var slot = slots.First(slot => slot.EquipSlot == index);
            for (var end = bot.Seconds + 1; bot.Seconds < end; bot.Step())
            {
                var at = Global.UICamera!.WorldToScreen(slot.Transform.Position);
                Input.FeedPointer(new Vector2(at.X, at.Y));
            }
        }
    }

    /// <summary>Regression: spread wings are twice as wide as folded ones, and the hero shrank to half his size.</summary>
    [Fact]
    public void Hero_preview_keeps_its_size_with_wings()
    {
        const int Wings = 6101, Armour = 3003;
        using var bot = StartHero([Wings, Armour]);
        UIManager.Instance.OpenUI(UIDefine.eCharactor);
        bot.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eCharactor), "the character window");
        var preview = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eCharactor)!.GetObj().GetComponentInChildren<ModelPreview>()!;
        // Single throws unless exactly one camera has this name, so the distance cannot be
        // measured from a wrong one.
        var camera = Engine.World.FindAll<Camera>().Single(static camera => camera.Host.Name == "Portrait");
        bot.PlayUntil(() => preview.Stage.Target != null, "the preview");
        var distance = GetCameraDistance();
        Equip(Wings);
        // The farther the camera, the smaller the hero. From a distance of 4, values between 3.6
        // and 5.2 are accepted, while a hero at half size would need about 8.
        Assert.InRange(GetCameraDistance(), distance * 0.9f, distance * 1.3f);
        distance = GetCameraDistance();
        // Turns the hero before the next change. The new distance must not depend on the direction
        // in which the wings point, hence the narrow tolerance of 0.1.
        preview.GetComponent<SpinWithFinger>()!.OnDrag(new Vector2(180, 0));
        Equip(Armour);
        Assert.Equal(distance, GetCameraDistance(), 0.1f);

        float GetCameraDistance() => Vector3.Distance(camera.Transform.Position, preview.Stage.Transform.Position);

        // Waits for a different model that already has its wings, because a preview without them
        // would give a wrong distance. This holds for the armour too, as the wings are still worn
        // then. A null target while loading is passed over.
        void Equip(int goods)
        {
            var before = preview.Stage.Target;
            GoodsInfo.UseOrEquip(GoodsInfo.FindInBag(goods)!, ConfigGoods.GetGoodsXmlNodeByID(goods)!);
            bot.PlayUntil(() => preview.Stage.Target is { } now && now != before
                && now.GetComponentInChildren<RoleWingAnimationController>() != null, "the new preview");
        }
    }

    /// <summary>Creates a hero of level 15 with money and these items, beside the smith.</summary>
    private static StoryBot StartHero(int[] gear)
    {
        var bot = new StoryBot(Warrior, StoryBot.Account);
        var name = Global.Data.roleData!.RoleName;
        StoryBot.SendGmCommand($"-setlev {name} 15");
        StoryBot.SendGmCommand($"-addmoney {name} 5000");
        StoryBot.SendGmCommand("-moveto 1 4350 3350");
        foreach (var itemID in gear) StoryBot.SendGmCommand($"-additem {name} {itemID} 1");
        // The commands are only sent above, so everything is awaited here, including the smith,
        // who must be loaded on the map. The hero may own coins already, hence "at least 5000". An
        // empty list of items is fulfilled at once.
        bot.PlayUntil(() => Global.Data.roleData!.Level == 15 && Global.Data.roleData.Money1 >= 5000
            && gear.All(static itemID => GoodsInfo.FindInBag(itemID) != null)
            && ObjectsManager.FindSpriteByExtensionID(Smith) != null, "the level, the money and the items");
        return bot;
    }

    /// <summary>Points at the slot and returns its tooltip.</summary>
    private static GoodsTooltip PointAt(StoryBot bot, GoodsSlot slot)
    {
        // The slot must contain an item and lie in a DefaultPanel that has a GoodsTooltip. Slots
        // of one window share this tooltip, so a later call changes what an earlier result shows.
        var tooltip = slot.GetComponentInParent<DefaultPanel>()!.GetComponentInChildren<GoodsTooltip>()!;
        // The window may still move while it opens.
        bot.PlayUntil(() =>
        {
            var at = Global.UICamera!.WorldToScreen(slot.Transform.Position);
            Input.FeedPointer(new Vector2(at.X, at.Y));
            // An open tooltip may still describe the previous item, so its title must begin with
            // the name of this one.
            return tooltip.Panel.ActiveSelf && tooltip.Title.text.StartsWith(Global.GetLang(slot.Row!.Title), StringComparison.Ordinal);
        }, "the tooltip");
        return tooltip;
    }

    /// <summary>
    /// Matches a tag from "[" to the nearest "]", so that "[00ff00]+5[-]" becomes "+5" when the
    /// matches are removed.
    /// </summary>
    [GeneratedRegex(@"\[[^\]]*\]")]
    private static partial Regex MarkupTags();
}
