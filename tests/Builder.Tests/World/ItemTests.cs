using System.Numerics;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Items: equipping, potions, loot notifications, shops and crafting.</summary>
public sealed class ItemTests(GamePackage package) : TownTestBase(package)
{
    private const int ReturnScroll = 30801201;

    [Fact]
    public void Loot_filter_decides_what_the_hero_picks_up()
    {
        const int oldSword = 2001, steelSword = 2021, lifePotion = 1001, magicPotion = 1002, jelly = 4001, diamonds = 5002;
        LogIn("anna");
        Assert.Equal([oldSword, steelSword, lifePotion, magicPotion, jelly, diamonds], FindCollected());
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, 1);
        var options = Wait<SystemSettingPart>();
        options.TakeOtherItems.OnClick();
        options.OtherItemsBtn.Press();
        var filters = Wait<LootFilterPart>();
        Uncheck(filters.Grades, "普通");
        Uncheck(filters.Potions, "小生命药水");
        filters.DoneBtn.Press();
        UIManager.Close(UIDefine.eSystemSettingPart);
        Assert.Equal([steelSword, magicPotion, diamonds], FindCollected());
        Global.SVLoadAutoFightSettings();
        Assert.Equal([steelSword, magicPotion, diamonds], FindCollected());

        // The window may exist before it is visible.
        static void Uncheck(Repeater boxes, string name)
        {
            GCheckBox? box = null;
            Until(() => (box = boxes.Host.GetComponentsInChildren<GCheckBox>()
                .SingleOrDefault(box => box._Lable!.text == Global.GetLang(name))) != null);
            box!.OnClick();
        }

        static IEnumerable<int> FindCollected() =>
            new[] { oldSword, steelSword, lifePotion, magicPotion, jelly, diamonds }.Where(static goods =>
        {
            // Another player may have the first right to the loot.
            var pack = new GGoodsPack
            {
                GoodsID = goods,
                OwnerRoleID = Global.Data.RoleID + 1,
                ProduceTicks = Global.GetCorrectLocalTime()
            };
            pack.PickUpType = ConfigGoods.GetGoodsXmlNodeByID(goods)!.PickUpType;
            Global.Data.GameScene!.CheckGoodsPackable(ref pack);
            Assert.False(pack.Pickable || pack.CWPickable);
            pack.OwnerRoleID = Global.Data.RoleID;
            Global.Data.GameScene!.CheckGoodsPackable(ref pack);
            // The pet collects the same items.
            Assert.Equal(pack.Pickable, pack.CWPickable);
            return pack.Pickable;
        });
    }

    /// <summary>Regression: the pet goes on collecting during a cutscene, and afterwards all icons flew at once.</summary>
    [Fact]
    public void Loot_of_a_cutscene_is_not_animated_afterwards()
    {
        LogIn("anna");
        Assert.Equal(1, CountFlyingIcons());
        Step(60);
        UIManager.Instance.Suppression.Suppress(this, SuppressedParts.Cutscene);
        Step(60);
        Assert.Equal(0, CountFlyingIcons());
        UIManager.Instance.Suppression.Release(this);

        int CountFlyingIcons()
        {
            UIEventCenter.Instance.Execute(EventType.TopIconRefreshGoodsPickEffect, 1001, Vector3.Zero, this);
            return Engine.World.FindAll<FlyToBag>(includeInactive: true).Count(static icon => icon.isMove);
        }
    }

    [Theory]
    [InlineData(50, true, 1001)]
    [InlineData(5, true, 30801201)]
    [InlineData(5, false, 1001)]
    public void Wounded_hero_drinks_or_teleports_home_as_the_settings_say(int healthPercent, bool usesScroll, int expected)
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        var settings = Global.Data.AutoFightData!;
        var used = new List<int>();
        var savedHandler = GlobalFacade.UsingGoodsByID;
        Assert.False(settings.LifeLessThanXDoHC || settings.LifeLessThanXDoSJ);
        settings.LifeLessThanXDoHC = usesScroll;
        role.GoodsDataList!.Add(new GoodsData { Id = 99, GoodsID = 30801201, GCount = 1 });
        role.LifeV = role.MaxLifeV * healthPercent / 100;
        GlobalFacade.UsingGoodsByID = goods =>
        {
            used.Add(goods);
            return true;
        };
        Until(() =>
        {
            Global.Data.GameScene!.ProcessAutoDrugUse();
            return used.Count > 0;
        });
        GlobalFacade.UsingGoodsByID = savedHandler;
        Assert.Equal([expected], used);
    }

    [Theory]
    [InlineData(4, 50, true, true)]
    [InlineData(3, 50, true, false)]
    [InlineData(3, 20, true, true)]
    [InlineData(9, 50, false, false)]
    public void Auto_fight_recovers_without_potions_when_they_are_few_or_forbidden(int potionCount, int healthPercent, bool allowsPotions,
        bool isUsed)
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        var scene = Global.Data.GameScene!;
        var used = new List<int>();
        var savedHandler = GlobalFacade.UsingGoodsByID;
        role.GoodsDataList = [new GoodsData { Id = 99, GoodsID = 1001, GCount = potionCount }];
        role.LifeV = role.MaxLifeV * healthPercent / 100;
        Global.Data.AutoFightData!.LifeLessThanXDo = allowsPotions;
        GlobalFacade.UsingGoodsByID = goods =>
        {
            used.Add(goods);
            return true;
        };
        scene.ProcessAutoDrugUse();
        GlobalFacade.UsingGoodsByID = savedHandler;
        Assert.Equal((isUsed, !isUsed), (used.Count > 0, scene.MustRecover));
    }

    /// <summary>Auto-fight chooses like the potion key: strong potions are for large losses.</summary>
    [Theory]
    [InlineData(300, 1001)]
    [InlineData(440, 1003)]
    [InlineData(900, 1005)]
    [InlineData(3000, 1005)]
    public void Auto_fight_drinks_the_weakest_sufficient_potion_once_per_cooldown(int maxHealth, int expected)
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        var used = new List<int>();
        var savedHandler = GlobalFacade.UsingGoodsByID;
        role.GoodsDataList = [.. new[] { 1001, 1003, 1005, 1007 }
            .Select(static (potion, i) => new GoodsData { Id = 90 + i, GoodsID = potion, GCount = 9 })];
        role.Level = 8;
        role.MaxLifeV = maxHealth;
        role.LifeV = maxHealth * 68 / 100;
        GlobalFacade.UsingGoodsByID = goods =>
        {
            used.Add(goods);
            return true;
        };
        Global.Data.GameScene!.ProcessAutoDrugUse();
        role.LifeV = maxHealth / 10;
        // No second potion may be used for three seconds, because the cooldown is longer.
        var end = Global.GetFangZhiJiaSuTime() + 3000;
        Until(() =>
        {
            Global.Data.GameScene!.ProcessAutoDrugUse();
            return Global.GetFangZhiJiaSuTime() > end;
        });
        GlobalFacade.UsingGoodsByID = savedHandler;
        Assert.Equal([expected], used);
    }

    /// <summary>Without auto-fight the player drinks potions himself. A common potion or a scroll is used for him only if he is nearly
    /// defeated in a fight.</summary>
    [Theory]
    [InlineData(20, true, 1001, true)]
    [InlineData(50, true, 1001, false)]
    [InlineData(20, false, 1001, false)]
    [InlineData(20, true, 1007, false)] // rare
    [InlineData(9, true, ReturnScroll, true)]
    public void Without_auto_fight_only_emergencies_use_a_potion(int healthPercent, bool isInFight, int potion, bool isUsed)
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        var used = new List<int>();
        var savedHandler = GlobalFacade.UsingGoodsByID;
        role.GoodsDataList = [new GoodsData { Id = 99, GoodsID = potion, GCount = 1 },
            new GoodsData { Id = 98, GoodsID = 1002, GCount = 1 }];
        role.Level = 8;
        role.LifeV = role.MaxLifeV * healthPercent / 100;
        role.MagicV = 0;
        if (isInFight) Global.Data.GameScene!.Leader!.FightState = 1;
        Global.Data.AutoFightData!.LifeLessThanXDoHC = true;
        GlobalFacade.UsingGoodsByID = goods =>
        {
            used.Add(goods);
            return true;
        };
        PlayZone.SVProcessLifeMagicCheckToYaoShui_Proxy();
        GlobalFacade.UsingGoodsByID = savedHandler;
        Assert.Equal(isUsed ? [potion] : [], used);
    }

    /// <summary>After a teleport the hero still counts as in combat for some seconds, and is still wounded.</summary>
    [Fact]
    public void Escape_scroll_is_used_again_only_after_a_new_hit()
    {
        const int scroll = 30801101, potion = 1001;
        LogIn("anna");
        var role = Global.Data.roleData!;
        var leader = Global.Data.GameScene!.Leader!;
        var used = new List<int>();
        var savedHandler = GlobalFacade.UsingGoodsByID;
        role.GoodsDataList = [new GoodsData { Id = 99, GoodsID = scroll, GCount = 9 },
            new GoodsData { Id = 98, GoodsID = potion, GCount = 9 }];
        (role.LifeV, leader.FightState, Global.Data.AutoFightData!.LifeLessThanXDoSJ) = (role.MaxLifeV / 5, 1, true);
        GlobalFacade.UsingGoodsByID = goods =>
        {
            used.Add(goods);
            return true;
        };
        Until(() => used.Count == 2);
        leader.LastInjuredTicks = Global.GetCorrectLocalTime();
        Until(() => used.Count == 3);
        GlobalFacade.UsingGoodsByID = savedHandler;
        Assert.Equal([scroll, potion, scroll], used);
    }

    /// <summary>The strongest potion is kept for when it is needed.</summary>
    [Fact]
    public void Potion_key_uses_the_weakest_sufficient_potion_or_none()
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        var potion = Global.Data.roleData!.GoodsDataList!.First(static item => item.GoodsID == 1001);
        var count = potion.GCount;
        Press(Key.Q);
        Step(30);
        Assert.Equal(count, potion.GCount);
        role.GoodsDataList!.Add(new GoodsData { Id = -1, GoodsID = 1005, GCount = 3, BagIndex = 40 });
        role.Level = 8;
        role.LifeV = role.MaxLifeV - 50;
        Press(Key.Q);
        Until(() => potion.GCount < count);
    }

    /// <summary>Regression: nothing was drunk during the cooldown of the strongest potion, and the button showed the strongest potion again
    /// after each weaker one.</summary>
    [Fact]
    public void Potion_on_cooldown_is_replaced_by_the_next_weaker_one()
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        role.GoodsDataList = [.. new[] { 1001, 1003, 1005 }
            .Select(static (potion, i) => new GoodsData { Id = 90 + i, GoodsID = potion, GCount = 9 })];
        role.Level = 8;
        role.MaxLifeV = 3000;
        role.LifeV = 100;
        var choices = new List<int>();
        while (choices.Count < 4)
        {
            choices.Add(PotionSupply.ChooseBest(PotionSupply.LifePotions, PotionSupply.FindPotions(PotionSupply.LifePotions))!.GoodsID);
            Global.AddGoodsCoolDown(choices[^1]);
        }
        Global.GoodsCoolDownDict.Clear();
        Assert.Equal([1005, 1003, 1001, 1005], choices);
    }

    [Fact]
    public void Offer_disappears_once_equipped_even_under_the_pointer()
    {
        LogIn("bert");
        SendGmCommand($"additem {Global.Data.RoleName} 3011 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer));
        var row = Array.Find(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer)!;
        // The server ignores requests of a dead hero, so the offer would be lost.
        var leader = Global.Data.GameScene!.Leader!;
        leader.VLife = 0;
        Step(2);
        Assert.False(row.Host.ActiveSelf);
        leader.VLife = leader.VLifeMax;
        Until(() => row.Host.ActiveSelf);
        var pixel = Global.UICamera!.WorldToScreen(row.EquipBtn.Transform.Position);
        Input.FeedPointer(new(pixel.X, pixel.Y));
        Until(() => UIPointer.hoveredObject is { } hoveredObject && hoveredObject.Transform.IsBelow(row.Transform));
        row.EquipBtn.Press();
        Step(2);
        Assert.False(row.Host.ActiveSelf);
    }

    [Fact]
    public void Better_mount_is_offered_until_it_is_ridden()
    {
        const int Boar = 6001;
        LogIn("bert");
        SendGmCommand($"setlev {Global.Data.RoleName} 4");
        Until(static () => Global.Data.roleData!.Level == 4);
        SendGmCommand($"additem {Global.Data.RoleName} {Boar} 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row is { IsOffer: true, Row.ID: Boar }));
        // The text of an offer follows a change of language.
        var language = Global.Language;
        var offer = Array.Find(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer)!;
        Global.Language = "zh";
        var text = offer.EquipBtn.Text;
        Global.Language = language;
        Assert.Equal("骑上", text);
        Assert.True(GoodsInfo.TryUse(Boar));
        Until(static () => !Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Boar));
        Assert.Equal(Boar, Global.Data.roleData!.HorseDbID);
    }

    [Fact]
    public void Pet_is_offered_when_found_but_not_after_dismissal()
    {
        const int Crablet = 6301;
        LogIn("bert");
        SendGmCommand($"setlev {Global.Data.RoleName} 11");
        Until(static () => Global.Data.roleData!.Level == 11);
        SendGmCommand($"additem {Global.Data.RoleName} {Crablet} 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row is { IsOffer: true, Row.ID: Crablet }));
        Array.Find(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Crablet)!.EquipBtn.Press();
        Until(static () => Global.Data.GameScene!.Leader!.Pet != null);
        Assert.True(GoodsInfo.TryUse(Crablet));
        Until(static () => Global.Data.GameScene!.Leader!.Pet == null);
        Step(2);
        Assert.DoesNotContain(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Crablet);
    }

    /// <summary>Loot of a mage lies 8 m ahead of him, and his pet stands behind him. Regression: if the loot was too far from the owner,
    /// the server brought the pet back before it was there, again and again.</summary>
    [Fact]
    public void Pet_fetches_loot_from_its_whole_range()
    {
        const int Crablet = 6301, Coins = 5001, MageRange = 800;
        LogIn("bert");
        SendGmCommand($"setlev {Global.Data.RoleName} 11");
        SendGmCommand($"additem {Global.Data.RoleName} {Crablet} 1");
        SendGmCommand("moveto 1 3350 2850");
        Until(static () => Global.Data.roleData!.Level == 11 && GoodsInfo.FindInBag(Crablet) != null);
        Assert.True(GoodsInfo.TryUse(Crablet));
        var scene = Global.Data.GameScene!;
        Until(() => scene.Leader!.Pet?.BodyObject.Exists() == true);
        Step(60);
        var owner = scene.Leader!.Coordinate;
        var pet = scene.Leader.Pet!;
        var range = ConfigCWInFo.Instance.PickUpRange * 100;
        foreach (var place in new[] { new Point(owner.X + MageRange, owner.Y), new Point(pet.cx - range, pet.cy - range) })
        {
            scene.ServerNewGoodsPack(new GoodsPackData_Protocal
            {
                autoID = 1,
                goodsID = Coins,
                ownerRoleID = Global.Data.RoleID,
                toX = place.X,
                toY = place.Y,
                productTicks = Global.GetCorrectLocalTime()
            });
            Until(() => Global.GetTwoPointDistance(pet.Coordinate, place) < 100);
            scene.ServerDelGoodsPack(1, 0);
            Until(() => Global.GetTwoPointDistance(pet.Coordinate, owner) < 350);
            Step(60);
        }
    }

    [Fact]
    public void Mount_from_a_dungeon_is_offered_on_the_next_map_with_riding()
    {
        const int Horse = 6002, Belfry = 8, Meadow = 2;
        LogIn("bert");
        SendGmCommand($"setlev {Global.Data.RoleName} 15");
        SendGmCommand($"moveto {Belfry} 2200 1200");
        Until(static () => Global.Data.roleData!.MapCode == Belfry && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        SendGmCommand($"additem {Global.Data.RoleName} {Horse} 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Horse));
        Assert.DoesNotContain(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer && row.Row != null);
        SendGmCommand($"moveto {Meadow} 3000 3000");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row is { IsOffer: true, Row.ID: Horse }));
    }

    [Fact]
    public void Loot_notification_waits_during_a_map_change()
    {
        const int Potion = 1001, Meadow = 2;
        LogIn("bert");
        SendGmCommand($"additem {Global.Data.RoleName} {Potion} 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Potion));
        var row = Array.Find(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Potion)!;
        SendGmCommand($"moveto {Meadow} 3000 3000");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        var shownTime = GameTime.RealTime - row.ShownAt;
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.Equal(shownTime, GameTime.RealTime - row.ShownAt, 0.05);
    }

    [Fact]
    public void Waiting_offer_appears_when_a_row_is_free()
    {
        const int Boar = 6001, Helmet = 3013, Armour = 3003, Sword = 2031;
        LogIn("bert");
        // The tutorial does not need space above the menu any more.
        for (var step = 1; step <= 3; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", 1);
        SendGmCommand($"setlev {Global.Data.RoleName} 15");
        foreach (var goods in new[] { Helmet, Armour, Boar, Sword }) SendGmCommand($"additem {Global.Data.RoleName} {goods} 1");
        Until(static () => GoodsInfo.FindInBag(Sword) != null);
        var rows = Wait<LootNotificationsPart>().Rows;
        Until(() => rows.Count(static row => row.IsOffer) == 3);
        Assert.Equal([Armour, Helmet, Boar], rows.Where(static row => row.IsOffer).Select(static row => row.Row!.ID).Order());
        // After the player has equipped one offered item, the next offer moves down only after a moment, so that it does not appear under
        // the pointer.
        Step(60);
        var offers = rows.Where(static row => row.IsOffer).OrderBy(static row => row.Transform.LocalPosition.Y).ToList();
        var place = offers[1].Transform.LocalPosition;
        Input.FeedPointer(ToPixel(offers[0]));
        offers[0].EquipBtn.Press();
        Step(60);
        Assert.Equal((false, place), (offers[0].IsOffer, offers[1].Transform.LocalPosition));
        Until(() => offers[1].Transform.LocalPosition.Y < place.Y - 60);
        foreach (var row in rows)
            if (row.Row is { ID: not (Boar or Sword) }) row.DismissBtn.Press();
        Until(() => Array.Exists(rows, static row => row is { IsOffer: true, Row.ID: Sword }));
    }

    [Fact]
    public void Item_that_breaks_a_gear_set_is_no_upgrade()
    {
        const int Helmet = 3013, Armour = 3003, Boots = 3034, GreenBoots = 3032;
        LogIn("anna");
        var role = Global.Data.roleData!;
        role.Level = 9;
        role.GoodsDataList = [.. new[] { Helmet, Armour, Boots }
            .Select(static id => new GoodsData { Id = -id, GoodsID = id, GCount = 1, Using = 1 })];
        var other = new GoodsData
        {
            Id = -1,
            GoodsID = GreenBoots,
            GCount = 1,
            ExcellenceList = [new() { AttrID = ExtPropIndexes.MaxLifeV, AttrValue = 80 }]
        };
        Assert.False(RedDots.IsUpgrade(other));
        role.GoodsDataList.RemoveAt(0);
        Assert.True(RedDots.IsUpgrade(other));
    }

    [Fact]
    public void Closing_the_bag_clears_its_red_dot()
    {
        LogIn("bert");
        SendGmCommand($"additem {Global.Data.RoleName} 4010 2");
        Until(static () => IsBagDotLit);
        Press(Key.B);
        Wait<BagPart>();
        Assert.True(IsBagDotLit);
        Press(Key.B);
        Until(static () => !IsBagDotLit);
        // Half of a stack is not a new item.
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_SPLIT_GOODS, $"{Global.Data.roleData!.RoleID}:{FindStacks()[0].Id}:1",
            inWorld: true);
        Until(static () => FindStacks().Count == 2);
        Step(2);
        Assert.False(IsBagDotLit);

        static List<GoodsData> FindStacks() => Global.Data.roleData!.GoodsDataList!.FindAll(static item => item.GoodsID == 4010);
    }

    [Fact]
    public void Red_dots_are_reset_after_a_logout()
    {
        const int Leather = 4003;
        LogIn("bert");
        SendGmCommand($"setlev {Global.Data.RoleName} 12");
        SendGmCommand($"addmoney {Global.Data.RoleName} 500");
        SendGmCommand($"additem {Global.Data.RoleName} {Leather} 8");
        Until(static () => FindActiveDots().Contains((int)ActivityTipTypes.HeChengIcon));
        ReturnToCharacterList("bert");
        Assert.Empty(FindActiveDots());

        static IEnumerable<int> FindActiveDots() =>
            ActivityTipManager_Main.ActivityTipItemDict.Values.Where(static dot => dot.IsActive).Select(static dot => (int)dot.type);
    }

    [Fact]
    public void Shop_asks_before_it_buys_old_gear_or_a_stack_and_offers_sold_items_again()
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, 203);
        var shop = Wait<ShopPart>();
        var potion = Global.Data.roleData!.GoodsDataList!.First(static item => item.GCount > 5);
        Assert.False(shop.SellOldGearBtn.Host.ActiveSelf);
        // A second weapon of the same kind as the equipped one.
        var worn = GoodsInfo.FindWorn(GoodsInfo.Weapon)!;
        Global.Data.roleData.GoodsDataList!.Add(new GoodsData { Id = -1, GoodsID = worn.GoodsID, GCount = 1, BagIndex = 40 });
        // A second companion is not sold as old gear.
        const int Cub = 6201;
        Global.Data.roleData.GoodsDataList.AddRange([new GoodsData { Id = -2, GoodsID = Cub, GCount = 1, Using = 1 },
            new GoodsData { Id = -3, GoodsID = Cub, GCount = 1, BagIndex = 41 }]);
        Assert.Equal([-1], GearScore.FindOldGear().Select(static item => item.Id));
        UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
        shop.SellOldGearBtn.Press();
        Wait<MyMessageBoxPart>().CancelBtn.Press();
        Step(30);
        Input.FeedPointer(ToPixel(Wait<BagPart>().Host.GetComponentsInChildren<GoodsSlot>().First(slot => slot.Item == potion)));
        Step(2);
        Input.FeedButton(1, true);
        Step();
        Input.FeedButton(1, false);
        Wait<MyMessageBoxPart>();
        Assert.Equal(GoodsInfo.InBag, potion.Site);
        // The player has opened the question himself, so it accepts keys at once.
        Press(Key.Enter);
        Step(30);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        // The server only buys from a hero near the NPC, so set the result by hand.
        potion.Site = GoodsInfo.SoldToNpc;
        potion.BagIndex = 0;
        UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
        Assert.True(shop.BuyBackBtn.Host.ActiveSelf);
        shop.BuyBackBtn.Press();
        Assert.Same(potion, shop.Cards.Show<ShopCard>(1)[0].Goods.Item);

        // Only stackable items offer a quantity.
        foreach (var (seller, hasQuantity) in new[] { (203, false), (204, true) })
        {
            UIManager.Instance.CloseUIById(UIDefine.eNPCSalePart);
            UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, seller);
            Assert.Equal(hasQuantity, Wait<ShopPart>().Cards.Show<ShopCard>(1)[0].Goods.LeftClickAction != null);
        }
    }

    [Fact]
    public void Gear_for_another_class_is_bought_after_a_question()
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, 203);
        var cards = Wait<ShopPart>().Cards.Host.GetComponentsInChildren<ShopCard>();
        cards.First(static card => Global.CanUseGoodsByOcc(card.Goods.Row!, hint: false)).Goods.RightClickAction!.Run();
        Step(30);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        cards.First(static card => !Global.CanUseGoodsByOcc(card.Goods.Row!, hint: false)).Goods.RightClickAction!.Run();
        Wait<MyMessageBoxPart>();
    }

    /// <summary>The smith sells the gloves, and crafts them for 20 coins from the player's materials.</summary>
    [Fact]
    public void Shop_shows_the_crafting_price_and_opens_the_recipe()
    {
        const int Smith = 203, Gloves = 3022, Hide = 4003;
        LogIn("bert");
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, Smith);
        var shop = Wait<ShopPart>();
        Assert.Equal(("", null), (FindCard().CraftPrice.text, FindCard().Goods.LeftClickAction));
        foreach (var command in new[] { "setlev {0} 6", "addmoney {0} 50", $"additem {{0}} {Hide} 4" })
            SendGmCommand(string.Format(command, Global.Data.RoleName));
        Until(() => FindCard().CraftPrice.text == "Craft: 20");
        FindCard().Goods.LeftClickAction!.Run();
        Assert.Equal(Gloves, Wait<CraftingPart>().ResultSlot.Item!.GoodsID);
        Assert.Empty(_problems);

        ShopCard FindCard() => shop.Cards.Host.GetComponentsInChildren<ShopCard>().Single(static card => card.Goods.Row?.ID == Gloves);
    }

    /// <summary>A red dot announces the upgrade first. Bert is a game master.</summary>
    [Fact]
    public void Equipped_sword_can_be_upgraded_by_the_smith()
    {
        const int Smith = 203, ShortSword = 2011, TwinEdged = 2031, Ore = 4008;
        LogIn("bert");
        var role = Global.Data.roleData!;
        foreach (var command in new[] { "setlev {0} 6", "addmoney {0} 100", $"additem {{0}} {ShortSword} 1", $"additem {{0}} {Ore} 4",
            "moveto 1 4450 3450" })
            SendGmCommand(string.Format(command, role.RoleName));
        Until(() => FindItem(Ore) != null && Math.Abs(Global.Data.GameScene!.Leader!.cx - 4450) < 300);
        Assert.False(GetDot().IsActive);
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_LOAD_EQUIP_NEW, $"{role.RoleID}:{FindItem(ShortSword)!.Id}:0", inWorld: true);
        Until(() => GetDot().IsActive);
        UIManager.Instance.OpenUI(UIDefine.eHeChengPart, Smith);
        var window = Wait<CraftingPart>();
        window.TypeTabs[2].Press();
        Assert.Equal(TwinEdged, window.ResultSlot.Item!.GoodsID);
        // The bag has opened beside the window, which needs a moment.
        Step(60);
        Press(Key.Enter);
        // Materials, money and gear change by separate messages.
        Until(() => FindItem(TwinEdged) is { Using: > 0 } && FindItem(ShortSword) == null && FindItem(Ore) == null && role.Money1 == 60);
        Until(() => !GetDot().IsActive);
        // Regression: the window asked the player to equip the old item, which was used up.
        Until(() => window.MaterialCounts[0].text.EndsWith("0[-] / 1", StringComparison.Ordinal));
        Assert.Empty(_problems);

        GoodsData? FindItem(int goods) => role.GoodsDataList!.Find(item => item.GoodsID == goods);
        static ActivityTipItem GetDot() => ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.EquipHeCheng)!;
    }

    [Fact]
    public void Dragged_item_is_moved_equipped_or_sold()
    {
        const int Cap = 3011;
        LogIn("bert");
        SendGmCommand($"additem {Global.Data.RoleName} {Cap} 1");
        Until(static () => GoodsInfo.FindInBag(Cap) != null);
        var cap = GoodsInfo.FindInBag(Cap)!;
        Press(Key.B);
        Press(Key.C);
        Step(30);
        var slots = Wait<BagPart>().Host.GetComponentsInChildren<GoodsSlot>();
        Drag(slots.First(slot => slot.Item == cap), slots[20], 2);
        Until(() => cap.BagIndex == 20);
        // The button may be released before the next frame.
        Drag(slots[20], Wait<HeroPart>().Model, 0);
        Until(() => cap.Using > 0);
        // Regression: an item dragged off the hero went to the first free slot instead of this one.
        Drag(Wait<HeroPart>().Slots.First(slot => slot.Item == cap), slots[30], 2);
        Until(() => cap is { Using: 0, BagIndex: 30 });

        // A short slip inside the slot counts as a click.
        var potions = slots.First(static slot => slot.Item is { GCount: > 5 });
        BeginDrag(potions, potions, 2);
        Input.FeedPointer(ToPixel(potions) + new Vector2(9, 0));
        Step(2);
        Input.FeedButton(0, false);
        Step(2);
        Assert.NotNull(GoodsTooltip.Pinned);

        var icon = Engine.World.FindAll<DraggedGoods>().Single().Icon.Host;
        BeginDrag(slots.First(static slot => slot.Item is { GCount: > 5 }), slots[30], 2);
        Assert.True(icon.ActiveSelf);
        // Closing the bag ends the drag.
        Press(Key.B);
        Assert.False(icon.ActiveSelf);
        Input.FeedButton(0, false);
        Step(2);

        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, 203);
        var shop = Wait<ShopPart>();
        Step(30);
        Drag(Wait<BagPart>().Host.GetComponentsInChildren<GoodsSlot>().First(static slot => slot.Item is { GCount: > 5 }), shop.Cards, 2);
        Wait<MyMessageBoxPart>();
        // The player has opened the question himself, so it accepts keys at once.
        Press(Key.Enter);
        Step(30);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));

        static void Drag(Component from, Component to, int frames)
        {
            BeginDrag(from, to, frames);
            Input.FeedButton(0, false);
            Step(2);
        }

        static void BeginDrag(Component from, Component to, int frames)
        {
            Input.FeedPointer(ToPixel(from));
            Step(2);
            Input.FeedButton(0, true);
            Step(frames);
            Input.FeedPointer(ToPixel(to));
            Step(frames);
        }
    }

    [Fact]
    public void Tooltip_buttons_split_and_destroy_a_stack()
    {
        LogIn("anna");
        Press(Key.B);
        var potion = Global.Data.roleData!.GoodsDataList!.First(static item => item.GCount > 5);
        var row = ConfigGoods.GetGoodsXmlNodeByID(potion.GoodsID)!;
        var count = potion.GCount;
        // Escape cancels the prompt for a number.
        GoodsAction.FindAll(potion, row)[1].Run();
        Wait<CommonEditBox>();
        Press(Key.Escape);
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eCommonEditBox));
        Assert.True(WindowDock.AnyOpen);
        GoodsAction.FindAll(potion, row)[1].Run();
        Wait<CommonEditBox>().txt_input.Text = "3";
        Wait<CommonEditBox>().btn_confirm.Press();
        GoodsData? splitStack = null;
        Until(() => (splitStack = Global.Data.roleData.GoodsDataList!.Find(item => item.GoodsID == row.ID && item != potion)) != null
            && potion.GCount == count - 3);
        Assert.Equal(3, splitStack!.GCount);
        GoodsAction.FindAll(splitStack, row)[^1].Run();
        Wait<MyMessageBoxPart>().OkBtn.Press();
        Until(() => !Global.Data.roleData.GoodsDataList!.Contains(splitStack));
        Assert.Equal(count - 3, potion.GCount);
        // A number that is too large means as many as possible: one item stays in the stack.
        GoodsAction.FindAll(potion, row)[1].Run();
        Wait<CommonEditBox>().txt_input.Text = "100";
        Wait<CommonEditBox>().btn_confirm.Press();
        Until(() => potion.GCount == 1);
    }
}
