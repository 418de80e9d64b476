using System.Numerics;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>What the hero wears, drinks, buys and throws away.</summary>
public sealed class GoodsTests(GamePackage package) : TownTestBase(package)
{
    private const int ReturnScroll = 30801201;

    [Fact]
    public void The_hero_leaves_lying_what_the_player_has_not_chosen()
    {
        const int oldSword = 2001, steelSword = 2021, lifePotion = 1001, magicPotion = 1002, jelly = 4001, diamonds = 5002;
        LogIn("anna");
        Assert.Equal([oldSword, steelSword, lifePotion, magicPotion, jelly, diamonds], Taken());
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, 1);
        var options = Wait<SystemSettingPart>();
        options.TakeOtherItems.OnClick();
        options.OtherItemsBtn.Press();
        var filters = Wait<PickUpPart>();
        Clear(filters.Grades, "普通");
        Clear(filters.Potions, "小生命药水");
        filters.DoneBtn.Press();
        UIManager.Close(UIDefine.eSystemSettingPart);
        Assert.Equal([steelSword, magicPotion, diamonds], Taken());
        Global.SVLoadAutoFightSettings();
        Assert.Equal([steelSword, magicPotion, diamonds], Taken());

        // The window may be there before it is seen.
        static void Clear(Repeater boxes, string name)
        {
            GCheckBox? box = null;
            Until(() => (box = boxes.Host.GetComponentsInChildren<GCheckBox>().SingleOrDefault(box => box._Lable!.text == Global.GetLang(name))) != null);
            box!.OnClick();
        }

        static IEnumerable<int> Taken() => new[] { oldSword, steelSword, lifePotion, magicPotion, jelly, diamonds }.Where(static goods =>
        {
            // Somebody else may have had the first right to it.
            var pack = new GGoodsPack { GoodsID = goods, OwnerRoleID = Global.Data.RoleID + 1, ProduceTicks = Global.GetCorrectLocalTime() };
            pack.PickUpType = ConfigGoods.GetGoodsXmlNodeByID(goods)!.PickUpType;
            Global.Data.GameScene!.CheckGoodsPackable(ref pack);
            Assert.False(pack.Pickable || pack.CWPickable);
            pack.OwnerRoleID = Global.Data.RoleID;
            Global.Data.GameScene!.CheckGoodsPackable(ref pack);
            // His pet brings all of that, and nothing else.
            Assert.Equal(pack.Pickable, pack.CWPickable);
            return pack.Pickable;
        });
    }

    /// <summary>His pet goes on fetching while he looks on; afterwards everything would fly at once.</summary>
    [Fact]
    public void What_was_picked_up_during_a_film_flies_to_no_bag_after_it()
    {
        LogIn("anna");
        Assert.Equal(1, Flying());
        Step(60);
        UIManager.Instance.Suppression.Suppress(this, SuppressedParts.Cutscene);
        Step(60);
        Assert.Equal(0, Flying());
        UIManager.Instance.Suppression.Release(this);

        int Flying()
        {
            UIEventCenter.Instance.Execute(EventType.TopIconRefreshGoodsPickEffect, 1001, Vector3.Zero, this);
            return Engine.World.FindAll<FlyToBag>(includeInactive: true).Count(static icon => icon.isMove);
        }
    }

    [Theory]
    [InlineData(50, true, 1001)]
    [InlineData(5, true, 30801201)]
    [InlineData(5, false, 1001)]
    public void Who_is_hurt_drinks_and_leaves_only_if_the_player_wants_it(int life, bool goesHome, int expected)
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        var settings = Global.Data.AutoFightData!;
        var used = new List<int>();
        var use = GlobalFacade.UsingGoodsByID;
        Assert.False(settings.LifeLessThanXDoHC || settings.LifeLessThanXDoSJ);
        settings.LifeLessThanXDoHC = goesHome;
        role.GoodsDataList!.Add(new GoodsData { Id = 99, GoodsID = 30801201, GCount = 1 });
        role.LifeV = role.MaxLifeV * life / 100;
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
        GlobalFacade.UsingGoodsByID = use;
        Assert.Equal([expected], used);
    }

    [Theory]
    [InlineData(4, 50, true, true)]
    [InlineData(3, 50, true, false)]
    [InlineData(3, 20, true, true)]
    [InlineData(9, 50, false, false)]
    public void By_himself_he_rests_when_he_may_not_drink_or_has_only_his_last_potions(int left, int life, bool mayDrink, bool drinks)
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        var scene = Global.Data.GameScene!;
        var used = new List<int>();
        var use = GlobalFacade.UsingGoodsByID;
        role.GoodsDataList = [new GoodsData { Id = 99, GoodsID = 1001, GCount = left }];
        role.LifeV = role.MaxLifeV * life / 100;
        Global.Data.AutoFightData!.LifeLessThanXDo = mayDrink;
        GlobalFacade.UsingGoodsByID = goods =>
        {
            used.Add(goods);
            return true;
        };
        scene.ProcessAutoDrugUse();
        GlobalFacade.UsingGoodsByID = use;
        Assert.Equal((drinks, !drinks), (used.Count > 0, scene.MustRecover));
    }

    /// <summary>As the key does: the strong ones are for who has lost much.</summary>
    [Theory]
    [InlineData(300, 1001)]
    [InlineData(440, 1003)]
    [InlineData(900, 1005)]
    [InlineData(3000, 1005)]
    public void By_himself_he_drinks_the_weakest_potion_that_is_enough_and_then_none_until_it_has_rested(int most, int expected)
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        var used = new List<int>();
        var use = GlobalFacade.UsingGoodsByID;
        role.GoodsDataList = [.. new[] { 1001, 1003, 1005, 1007 }.Select(static (potion, i) => new GoodsData { Id = 90 + i, GoodsID = potion, GCount = 9 })];
        role.Level = 8;
        role.MaxLifeV = most;
        role.LifeV = most * 68 / 100;
        GlobalFacade.UsingGoodsByID = goods =>
        {
            used.Add(goods);
            return true;
        };
        Global.Data.GameScene!.ProcessAutoDrugUse();
        role.LifeV = most / 10;
        // It rests by the real clock, whatever a frame takes.
        var end = Global.GetFangZhiJiaSuTime() + 3000;
        Until(() =>
        {
            Global.Data.GameScene!.ProcessAutoDrugUse();
            return Global.GetFangZhiJiaSuTime() > end;
        });
        GlobalFacade.UsingGoodsByID = use;
        Assert.Equal([expected], used);
    }

    /// <summary>What the player does himself has to count, but nobody dies of forgetting a key.</summary>
    [Theory]
    [InlineData(20, true, 1001, true)]
    [InlineData(50, true, 1001, false)]
    [InlineData(20, false, 1001, false)]
    [InlineData(20, true, 1007, false)] // rare
    [InlineData(9, true, ReturnScroll, true)]
    public void By_hand_he_drinks_only_what_saves_him_in_a_fight(int life, bool isInFight, int potion, bool drinks)
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        var used = new List<int>();
        var use = GlobalFacade.UsingGoodsByID;
        role.GoodsDataList = [new GoodsData { Id = 99, GoodsID = potion, GCount = 1 }, new GoodsData { Id = 98, GoodsID = 1002, GCount = 1 }];
        role.Level = 8;
        role.LifeV = role.MaxLifeV * life / 100;
        role.MagicV = 0;
        if (isInFight) Global.Data.GameScene!.Leader!.FightState = 1;
        Global.Data.AutoFightData!.LifeLessThanXDoHC = true;
        GlobalFacade.UsingGoodsByID = goods =>
        {
            used.Add(goods);
            return true;
        };
        PlayZone.SVProcessLifeMagicCheckToYaoShui_Proxy();
        GlobalFacade.UsingGoodsByID = use;
        Assert.Equal(drinks ? [potion] : [], used);
    }

    /// <summary>For some seconds he still counts as in a fight, and his wounds are still there.</summary>
    [Fact]
    public void Who_has_got_away_with_a_scroll_uses_another_one_only_when_he_is_struck_anew()
    {
        const int scroll = 30801101, potion = 1001;
        LogIn("anna");
        var role = Global.Data.roleData!;
        var leader = Global.Data.GameScene!.Leader!;
        var used = new List<int>();
        var use = GlobalFacade.UsingGoodsByID;
        role.GoodsDataList = [new GoodsData { Id = 99, GoodsID = scroll, GCount = 9 }, new GoodsData { Id = 98, GoodsID = potion, GCount = 9 }];
        (role.LifeV, leader.FightState, Global.Data.AutoFightData!.LifeLessThanXDoSJ) = (role.MaxLifeV / 5, 1, true);
        GlobalFacade.UsingGoodsByID = goods =>
        {
            used.Add(goods);
            return true;
        };
        Until(() => used.Count == 2);
        leader.LastInjuredTicks = Global.GetCorrectLocalTime();
        Until(() => used.Count == 3);
        GlobalFacade.UsingGoodsByID = use;
        Assert.Equal([scroll, potion, scroll], used);
    }

    /// <summary>The strongest potion is kept for when it is needed.</summary>
    [Fact]
    public void Nobody_drinks_what_he_does_not_need()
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

    /// <summary>Nothing was drunk while the strongest rested. Then the button showed it again after each of the others.</summary>
    [Fact]
    public void Who_has_lost_much_drinks_one_kind_after_the_other()
    {
        LogIn("anna");
        var role = Global.Data.roleData!;
        role.GoodsDataList = [.. new[] { 1001, 1003, 1005 }.Select(static (potion, i) => new GoodsData { Id = 90 + i, GoodsID = potion, GCount = 9 })];
        role.Level = 8;
        role.MaxLifeV = 3000;
        role.LifeV = 100;
        var chosen = new List<int>();
        while (chosen.Count < 4)
        {
            chosen.Add(PotionSupply.ChooseBest(PotionSupply.LifePotions, PotionSupply.FindPotions(PotionSupply.LifePotions))!.GoodsID);
            Global.AddGoodsCoolDown(chosen[^1]);
        }
        Global.GoodsCoolDownDict.Clear();
        Assert.Equal([1005, 1003, 1001, 1005], chosen);
    }

    [Fact]
    public void What_is_worn_by_now_is_offered_no_longer_though_the_pointer_rests_on_it()
    {
        LogIn("bert");
        Order($"additem {Global.Data.RoleName} 3011 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer));
        var row = Array.Find(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer)!;
        // The realm does not hear who is defeated, and the offer would be lost.
        var leader = Global.Data.GameScene!.Leader!;
        leader.VLife = 0;
        Step(2);
        Assert.False(row.Host.ActiveSelf);
        leader.VLife = leader.VLifeMax;
        Until(() => row.Host.ActiveSelf);
        var at = Global.UICamera!.WorldToScreen(row.EquipBtn.Transform.Position);
        Input.FeedPointer(new(at.X, at.Y));
        Until(() => UIPointer.hoveredObject is { } under && under.Transform.IsBelow(row.Transform));
        row.EquipBtn.Press();
        Step(2);
        Assert.False(row.Host.ActiveSelf);
    }

    [Fact]
    public void A_finer_mount_is_offered_until_it_is_ridden()
    {
        const int Boar = 6001;
        LogIn("bert");
        Order($"setlev {Global.Data.RoleName} 4");
        Until(static () => Global.Data.roleData!.Level == 4);
        Order($"additem {Global.Data.RoleName} {Boar} 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row is { IsOffer: true, Row.ID: Boar }));
        // The offer stays while the player chooses another language.
        var language = Global.Language;
        var offer = Array.Find(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer)!;
        Global.Language = "zh";
        var word = offer.EquipBtn.Text;
        Global.Language = language;
        Assert.Equal("骑上", word);
        Assert.True(GoodsInfo.TryUse(Boar));
        Until(static () => !Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Boar));
        Assert.Equal(Boar, Global.Data.roleData!.HorseDbID);
    }

    [Fact]
    public void A_pet_is_offered_when_it_comes_and_not_when_it_was_sent_home()
    {
        const int Crablet = 6301;
        LogIn("bert");
        Order($"setlev {Global.Data.RoleName} 11");
        Until(static () => Global.Data.roleData!.Level == 11);
        Order($"additem {Global.Data.RoleName} {Crablet} 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row is { IsOffer: true, Row.ID: Crablet }));
        Array.Find(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Crablet)!.EquipBtn.Press();
        Until(static () => Global.Data.GameScene!.Leader!.Pet != null);
        Assert.True(GoodsInfo.TryUse(Crablet));
        Until(static () => Global.Data.GameScene!.Leader!.Pet == null);
        Step(2);
        Assert.DoesNotContain(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Crablet);
    }

    [Fact]
    public void A_mount_that_was_found_in_a_dungeon_is_offered_where_it_can_be_ridden()
    {
        const int Horse = 6002, Belfry = 8, Meadow = 2;
        LogIn("bert");
        Order($"setlev {Global.Data.RoleName} 15");
        Order($"moveto {Belfry} 2200 1200");
        Until(static () => Global.Data.roleData!.MapCode == Belfry && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Order($"additem {Global.Data.RoleName} {Horse} 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Horse));
        Assert.DoesNotContain(Wait<LootNotificationsPart>().Rows, static row => row.IsOffer && row.Row != null);
        Order($"moveto {Meadow} 3000 3000");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row is { IsOffer: true, Row.ID: Horse }));
    }

    [Fact]
    public void What_came_into_the_bag_before_a_gate_is_read_behind_it()
    {
        const int Potion = 1001, Meadow = 2;
        LogIn("bert");
        Order($"additem {Global.Data.RoleName} {Potion} 1");
        Until(static () => Array.Exists(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Potion));
        var row = Array.Find(Wait<LootNotificationsPart>().Rows, static row => row.Row?.ID == Potion)!;
        Order($"moveto {Meadow} 3000 3000");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        var seen = GameTime.RealTime - row.ShownAt;
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.Equal(seen, GameTime.RealTime - row.ShownAt, 0.05);
    }

    [Fact]
    public void A_better_piece_is_offered_as_soon_as_others_leave_it_room()
    {
        const int Boar = 6001, Helmet = 3013, Armour = 3003, Sword = 2031;
        LogIn("bert");
        // No finger needs its place above the menu any more.
        for (var step = 1; step <= 3; step++) LocalStorage.SetInt($"Guide_{Global.Data.roleData!.RoleID}_{step}", 1);
        Order($"setlev {Global.Data.RoleName} 15");
        foreach (var goods in new[] { Helmet, Armour, Boar, Sword }) Order($"additem {Global.Data.RoleName} {goods} 1");
        Until(static () => GoodsInfo.FindInBag(Sword) != null);
        var rows = Wait<LootNotificationsPart>().Rows;
        Assert.Equal([Armour, Helmet, Boar], rows.Where(static row => row.IsOffer).Select(static row => row.Row!.ID).Order());
        // Who puts on one after another finds the next where he has seen it. It follows, though his hand stays.
        Step(60);
        var offers = rows.Where(static row => row.IsOffer).OrderBy(static row => row.Transform.LocalPosition.Y).ToList();
        var place = offers[1].Transform.LocalPosition;
        Input.FeedPointer(PixelOf(offers[0]));
        offers[0].EquipBtn.Press();
        Step(60);
        Assert.Equal((false, place), (offers[0].IsOffer, offers[1].Transform.LocalPosition));
        Until(() => offers[1].Transform.LocalPosition.Y < place.Y - 60);
        foreach (var row in rows)
            if (row.Row is { ID: not (Boar or Sword) }) row.DismissBtn.Press();
        Until(() => Array.Exists(rows, static row => row is { IsOffer: true, Row.ID: Sword }));
    }

    [Fact]
    public void A_little_more_life_is_not_worth_a_set()
    {
        const int Helmet = 3013, Armour = 3003, Boots = 3034, GreenBoots = 3032;
        LogIn("anna");
        var role = Global.Data.roleData!;
        role.Level = 9;
        role.GoodsDataList = [.. new[] { Helmet, Armour, Boots }.Select(static id => new GoodsData { Id = -id, GoodsID = id, GCount = 1, Using = 1 })];
        var other = new GoodsData { Id = -1, GoodsID = GreenBoots, GCount = 1, ExcellenceList = [new() { AttrID = ExtPropIndexes.MaxLifeV, AttrValue = 80 }] };
        Assert.False(RedDots.IsUpgrade(other));
        role.GoodsDataList.RemoveAt(0);
        Assert.True(RedDots.IsUpgrade(other));
    }

    [Fact]
    public void Whoever_has_closed_the_bag_has_seen_what_lies_in_it()
    {
        LogIn("bert");
        Order($"additem {Global.Data.RoleName} 4010 2");
        Until(static () => IsLit);
        Press(Key.B);
        Wait<BagPart>();
        Assert.True(IsLit);
        Press(Key.B);
        Until(static () => !IsLit);
        // Half of a pile is nothing new.
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_SPLIT_GOODS, $"{Global.Data.roleData!.RoleID}:{Piles()[0].Id}:1", inWorld: true);
        Until(static () => Piles().Count == 2);
        Step(2);
        Assert.False(IsLit);

        static List<GoodsData> Piles() => Global.Data.roleData!.GoodsDataList!.FindAll(static item => item.GoodsID == 4010);
    }

    [Fact]
    public void What_the_last_hero_could_make_calls_no_other()
    {
        const int Leather = 4003;
        LogIn("bert");
        Order($"setlev {Global.Data.RoleName} 12");
        Order($"addmoney {Global.Data.RoleName} 500");
        Order($"additem {Global.Data.RoleName} {Leather} 8");
        Until(static () => Calls().Contains((int)ActivityTipTypes.HeChengIcon));
        GoBackToHeroes("bert");
        Assert.Empty(Calls());

        static IEnumerable<int> Calls() => ActivityTipManager_Main.ActivityTipItemDict.Values.Where(static dot => dot.IsActive).Select(static dot => (int)dot.type);
    }

    /// <summary>One click sells a trifle; a whole pile only after a question.</summary>
    [Fact]
    public void What_may_be_missed_is_sold_after_a_question_and_bought_back()
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, 203);
        var shop = Wait<ShopPart>();
        var potion = Global.Data.roleData!.GoodsDataList!.First(static item => item.GCount > 5);
        Assert.False(shop.SellOldGearBtn.Host.ActiveSelf);
        // A second weapon like the one that he wears.
        var worn = GoodsInfo.FindWorn(GoodsInfo.Weapon)!;
        Global.Data.roleData.GoodsDataList!.Add(new GoodsData { Id = -1, GoodsID = worn.GoodsID, GCount = 1, BagIndex = 40 });
        // Of companions, too.
        const int Cub = 6201;
        Global.Data.roleData.GoodsDataList.AddRange([new GoodsData { Id = -2, GoodsID = Cub, GCount = 1, Using = 1 },
            new GoodsData { Id = -3, GoodsID = Cub, GCount = 1, BagIndex = 41 }]);
        Assert.Equal([-1], GearScore.FindOldGear().Select(static item => item.Id));
        UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
        shop.SellOldGearBtn.Press();
        Wait<MyMessageBoxPart>().CancelBtn.Press();
        Step(30);
        Input.FeedPointer(PixelOf(Wait<BagPart>().Host.GetComponentsInChildren<GoodsSlot>().First(slot => slot.Item == potion)));
        Step(2);
        Input.FeedButton(1, true);
        Step();
        Input.FeedButton(1, false);
        Wait<MyMessageBoxPart>();
        Assert.Equal(GoodsInfo.InBag, potion.Site);
        // He has asked for the question, so he may answer at once.
        Press(Key.Enter);
        Step(30);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        // The realm has a say in it only beside the villager.
        potion.Site = GoodsInfo.SoldToNpc;
        potion.BagIndex = 0;
        UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
        Assert.True(shop.BuyBackBtn.Host.ActiveSelf);
        shop.BuyBackBtn.Press();
        Assert.Same(potion, shop.Cards.Show<ShopCard>(1)[0].Goods.Item);

        // Of his gear nobody wants several; of what makes piles one does.
        foreach (var (seller, inPiles) in new[] { (203, false), (204, true) })
        {
            UIManager.Instance.CloseUIById(UIDefine.eNPCSalePart);
            UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, seller);
            Assert.Equal(inPiles, Wait<ShopPart>().Cards.Show<ShopCard>(1)[0].Goods.LeftClickAction != null);
        }
    }

    /// <summary>The smith sells gloves for 180, and makes them for 20 out of what somebody brings.</summary>
    [Fact]
    public void A_shop_tells_what_is_made_for_less_and_leads_there()
    {
        const int Smith = 203, Gloves = 3022, Hide = 4003;
        LogIn("bert");
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, Smith);
        var shop = Wait<ShopPart>();
        Assert.Equal(("", null), (Card().CraftPrice.text, Card().Goods.LeftClickAction));
        foreach (var order in new[] { "setlev {0} 6", "addmoney {0} 50", $"additem {{0}} {Hide} 4" }) Order(string.Format(order, Global.Data.RoleName));
        Until(() => Card().CraftPrice.text == "Made: 20");
        Card().Goods.LeftClickAction!.Do();
        Assert.Equal(Gloves, Wait<CraftingPart>().ResultSlot.Item!.GoodsID);
        Assert.Empty(_said);

        ShopCard Card() => shop.Cards.Host.GetComponentsInChildren<ShopCard>().Single(static card => card.Goods.Row?.ID == Gloves);
    }

    /// <summary>A dot tells of it first. Bert is a master of this realm.</summary>
    [Fact]
    public void The_smith_makes_a_better_blade_of_the_one_that_is_worn()
    {
        const int Smith = 203, Short = 2011, TwinEdged = 2031, Ore = 4008;
        LogIn("bert");
        var role = Global.Data.roleData!;
        foreach (var order in new[] { "setlev {0} 6", "addmoney {0} 100", $"additem {{0}} {Short} 1", $"additem {{0}} {Ore} 4", "moveto 1 4450 3450" })
            Order(string.Format(order, role.RoleName));
        Until(() => Item(Ore) != null && Math.Abs(Global.Data.GameScene!.Leader!.cx - 4450) < 300);
        Assert.False(Dot().IsActive);
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_LOAD_EQUIP_NEW, $"{role.RoleID}:{Item(Short)!.Id}:0", inWorld: true);
        Until(() => Dot().IsActive);
        UIManager.Instance.OpenUI(UIDefine.eHeChengPart, Smith);
        var window = Wait<CraftingPart>();
        window.TypeTabs[2].Press();
        Assert.Equal(TwinEdged, window.ResultSlot.Item!.GoodsID);
        // The bag has come up beside it.
        Step(60);
        Press(Key.Enter);
        Until(() => Item(TwinEdged) is { Using: > 0 } && Item(Short) == null);
        Assert.Equal((null, 60L, false), (Item(Ore), role.Money1, Dot().IsActive));
        // He was told to wear the old one.
        Until(() => window.MaterialCounts[0].text.EndsWith("0[-] / 1", StringComparison.Ordinal));
        Assert.Empty(_said);

        GoodsData? Item(int goods) => role.GoodsDataList!.Find(item => item.GoodsID == goods);
        static ActivityTipItem Dot() => ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.EquipHeCheng)!;
    }

    [Fact]
    public void Goods_are_dragged_to_another_slot_onto_the_hero_and_into_a_shop()
    {
        const int Cap = 3011;
        LogIn("bert");
        Order($"additem {Global.Data.RoleName} {Cap} 1");
        Until(static () => GoodsInfo.FindInBag(Cap) != null);
        var cap = GoodsInfo.FindInBag(Cap)!;
        Press(Key.B);
        Press(Key.C);
        Step(30);
        var slots = Wait<BagPart>().Host.GetComponentsInChildren<GoodsSlot>();
        Drag(slots.First(slot => slot.Item == cap), slots[20], 2);
        Until(() => cap.BagIndex == 20);
        // A quick hand has let go before the next frame.
        Drag(slots[20], Wait<HeroPart>().Model, 0);
        Until(() => cap.Using > 0);
        // What he takes off lies where he lets go of it: it went into the first free slot.
        Drag(Wait<HeroPart>().Slots.First(slot => slot.Item == cap), slots[30], 2);
        Until(() => cap is { Using: 0, BagIndex: 30 });

        // A hand that only slips in the slot has clicked.
        var potions = slots.First(static slot => slot.Item is { GCount: > 5 });
        Take(potions, potions, 2);
        Input.FeedPointer(PixelOf(potions) + new Vector2(9, 0));
        Step(2);
        Input.FeedButton(0, false);
        Step(2);
        Assert.NotNull(GoodsTooltip.Pinned);

        var icon = Engine.World.FindAll<DraggedGoods>().Single().Icon.Host;
        Take(slots.First(static slot => slot.Item is { GCount: > 5 }), slots[30], 2);
        Assert.True(icon.ActiveSelf);
        // With the bag it goes, too.
        Press(Key.B);
        Assert.False(icon.ActiveSelf);
        Input.FeedButton(0, false);
        Step(2);

        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, 203);
        var shop = Wait<ShopPart>();
        Step(30);
        Drag(Wait<BagPart>().Host.GetComponentsInChildren<GoodsSlot>().First(static slot => slot.Item is { GCount: > 5 }), shop.Cards, 2);
        Wait<MyMessageBoxPart>();
        // He has asked for the question, so he may answer at once.
        Press(Key.Enter);
        Step(30);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));

        static void Drag(Component from, Component to, int frames)
        {
            Take(from, to, frames);
            Input.FeedButton(0, false);
            Step(2);
        }

        static void Take(Component from, Component to, int frames)
        {
            Input.FeedPointer(PixelOf(from));
            Step(2);
            Input.FeedButton(0, true);
            Step(frames);
            Input.FeedPointer(PixelOf(to));
            Step(frames);
        }
    }

    [Fact]
    public void Goods_are_parted_and_thrown_away_by_the_buttons_of_their_tip()
    {
        LogIn("anna");
        Press(Key.B);
        var potion = Global.Data.roleData!.GoodsDataList!.First(static item => item.GCount > 5);
        var row = ConfigGoods.GetGoodsXmlNodeByID(potion.GoodsID)!;
        var count = potion.GCount;
        // He thinks better of it while he writes the number.
        GoodsAction.FindAll(potion, row)[1].Do();
        Wait<CommonEditBox>();
        Press(Key.Escape);
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eCommonEditBox));
        Assert.True(WindowDock.AnyOpen);
        GoodsAction.FindAll(potion, row)[1].Do();
        Wait<CommonEditBox>().txt_input.Text = "3";
        Wait<CommonEditBox>().btn_confirm.Press();
        GoodsData? part = null;
        Until(() => (part = Global.Data.roleData.GoodsDataList!.Find(item => item.GoodsID == row.ID && item != potion)) != null);
        Assert.Equal(count - 3, potion.GCount);
        Assert.Equal(3, part!.GCount);
        GoodsAction.FindAll(part, row)[^1].Do();
        Wait<MyMessageBoxPart>().OkBtn.Press();
        Until(() => !Global.Data.roleData.GoodsDataList!.Contains(part));
        Assert.Equal(count - 3, potion.GCount);
        // Who writes more than there are means all of them.
        GoodsAction.FindAll(potion, row)[1].Do();
        Wait<CommonEditBox>().txt_input.Text = "100";
        Wait<CommonEditBox>().btn_confirm.Press();
        Until(() => potion.GCount == 1);
    }
}
