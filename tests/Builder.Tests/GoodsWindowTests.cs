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
    private const int Warrior = 0, Smith = 203;

    public GoodsWindowTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    /// <summary>Equips one item after another, so that gear sets are completed and broken.</summary>
    [Fact]
    public void Equipped_item_changes_the_stats_by_the_values_in_its_tooltip()
    {
        int[] gear = [3003, 3013, 3024, 3042, 3005, 3082, 3015, 2051, 3035, 3053, 3073, 3022, 3012, 3041, 6102, 3074];
        using var life = Begin(gear);
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        foreach (var piece in gear)
        {
            GoodsSlot? slot = null;
            life.PlayUntil(() => (slot = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eBackPack)?.GetObj().GetComponentsInChildren<GoodsSlot>()
                .FirstOrDefault(slot => slot.Row?.ID == piece)) != null, "its slot");
            var tip = Point(life, slot!);
            var told = tip.Names.text.Split('\n').Zip(tip.Changes.text.Split('\n'))
                .ToDictionary(static line => line.First, static line => Tags().Replace(line.Second, ""));
            var before = Global.Data.CurrentRolePropFields!;
            GoodsInfo.UseOrEquip(slot!.Item!, slot.Row!);
            life.PlayUntil(() => Global.Data.CurrentRolePropFields != before, "new values");
            for (var id = 3; id < 49; id++)
            {
                // The name of a range is stored at its minimum. Bonuses that count for both ends are added.
                var name = ExtPropIndexes.ExtPropIndexChineseNames[id] is { Length: > 0 } own
                    ? own : ExtPropIndexes.ExtPropIndexChineseNames[id - 1];
                var place = name == ExtPropIndexes.ExtPropIndexChineseNames[id] ? 0 : 1;
                var extra = id is 7 or 8 ? 45 : id is 3 or 4 ? 46 : 0;
                Assert.Equal((piece, name, Told(name, place) + (extra > 0 ? Told(ExtPropIndexes.ExtPropIndexChineseNames[extra], 0) : 0)),
                    (piece, name, (int)Global.Data.CurrentRolePropFields![id] - (int)before[id]));
            }

            int Told(string name, int place) => told.GetValueOrDefault(name) is { Length: > 0 } change
                ? int.Parse(change.Split(" / ") is [_, _] range ? range[place] : change, System.Globalization.CultureInfo.InvariantCulture)
                : 0;
        }
        Assert.Empty(life.Problems);
    }

    /// <summary>On a slow machine all inputs arrive in one frame.</summary>
    [Theory]
    [InlineData("down click up")]
    [InlineData("down frame press up frame release")]
    [InlineData("down frame click up frame click")]
    public void Shift_click_links_an_item_in_the_chat(string hand)
    {
        const int Gloves = 3025;
        using var life = Begin([Gloves]);
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        GoodsSlot? slot = null;
        life.PlayUntil(() => (slot = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eBackPack)?.GetObj().GetComponentsInChildren<GoodsSlot>()
            .FirstOrDefault(static slot => slot.Row?.ID == Gloves)) != null, "its slot");
        // Wait until the opening animation is over.
        for (var end = life.Seconds + 0.5; life.Seconds < end;) life.Step();
        var tip = Point(life, slot!);
        foreach (var deed in hand.Split(' '))
            if (deed == "frame") life.Step();
            else if (deed is "down" or "up") Input.FeedKey(Key.Shift, deed == "down");
            else
            {
                if (deed != "release") Input.FeedButton(0, true);
                if (deed != "press") Input.FeedButton(0, false);
            }
        life.Step();
        // The last click of the third case is made without Shift and pins the tooltip.
        Assert.Equal((true, hand.EndsWith("frame click", StringComparison.Ordinal)),
            (UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj()
            .GetComponentInChildren<ChatBox>()!.Input.Text.Contains(Global.GetLang(slot!.Row!.Title)), tip.TakesEnter));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.3)]
    public void Double_click_buys_or_crafts_one_item(double delay)
    {
        const int Gloves = 3025, Talisman = 3084, Crystal = 4010, Gold = 4009;
        using var life = Begin([]);
        life.Latency = delay;
        var role = Global.Data.roleData!;
        foreach (var material in new[] { Crystal, Gold }) StoryBot.SendGmCommand($"-additem {role.RoleName} {material} 20");
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, Smith);
        life.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eNPCSalePart) && Count(Gold) > 0, "the shop");
        var coins = role.Money1;
        var card = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eNPCSalePart)!.GetObj().GetComponentsInChildren<GoodsSlot>().First(static slot => slot.Row?.ID == Gloves);
        Twice(card.RightClickAction!.Run);
        Assert.Equal((1, coins - card.Row!.PriceOne), (Count(Gloves), role.Money1));
        // Later he can buy another one.
        card.RightClickAction.Run();
        Wait(1);
        Assert.Equal(2, Count(Gloves));

        UIManager.Instance.OpenUI(UIDefine.eHeChengPart, Smith, Talisman);
        life.PlayUntil(static () => UIManager.Instance.TryGetUI<CraftingPart>(out _), "the craftsman");
        UIManager.Instance.TryGetUI<CraftingPart>(out var craft);
        Twice(craft!.CraftBtn.Press);
        Assert.Equal((1, 17, 18), (Count(Talisman), Count(Crystal), Count(Gold)));

        void Twice(Action click)
        {
            click();
            Wait(0.2);
            click();
            Wait(1.5);
        }

        void Wait(double seconds)
        {
            for (var end = life.Seconds + seconds; life.Seconds < end;) life.Step();
        }

        static int Count(int goods) =>
            Global.Data.roleData!.GoodsDataList!.Where(item => item.GoodsID == goods).Sum(static item => item.GCount);
    }

    /// <summary>After the first click the slot contains the item that he wore before.</summary>
    [Fact]
    public void Double_right_click_equips_an_item_once()
    {
        const int Coat = 3004, Better = 3005;
        using var life = Begin([Coat, Better]);
        var old = GoodsInfo.FindInBag(Coat)!;
        var coat = GoodsInfo.FindInBag(Better)!;
        GoodsInfo.UseOrEquip(old, ConfigGoods.GetGoodsXmlNodeByID(Coat)!);
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        GoodsSlot? slot = null;
        life.PlayUntil(() => old.Using > 0 && (slot = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eBackPack)?.GetObj()
            .GetComponentsInChildren<GoodsSlot>().FirstOrDefault(slot => slot.Item == coat)) != null, "its slot");
        Point(life, slot!);
        ClickRight(life);
        life.PlayUntil(() => slot!.Item == old, "the old one in its place");
        ClickRight(life);
        for (var end = life.Seconds + 1; life.Seconds < end;) life.Step();
        Assert.Equal((true, false), (coat.Using > 0, old.Using > 0));
    }

    /// <summary>Regression: the lamp went out with the old clothes and came back half a second later.</summary>
    [Fact]
    public void Lamp_stays_lit_during_a_change_of_armour()
    {
        const int Coat = 3005;
        using var life = Begin([Coat]);
        StoryBot.SendGmCommand($"-quest {Global.Data.RoleName} 1025");
        life.PlayUntil(static () => Light() > 0, "his own lamp");
        var leader = Global.Data.GameScene!.Leader!;
        var coat = GoodsInfo.FindInBag(Coat)!;
        var clothes = leader.BodyObject;
        GoodsInfo.UseOrEquip(coat, ConfigGoods.GetGoodsXmlNodeByID(Coat)!);
        life.PlayUntil(() => leader.BodyObject != clothes, "his coat");
        Assert.True(Light() > 0, "his lamp has gone out");

        static int Light() => Global.Data.GameScene!.Leader!.The3DGameObject!.GetComponentsInChildren<ParticleSystem>()
            .Where(static glow => glow.Host.Transform.Parent!.Host.Name.Contains("own_lamp")).Sum(static glow => glow.Count);
    }

    /// <summary>Regression: half of the cub was hidden behind the lamp.</summary>
    [Fact]
    public void Lamp_and_companion_are_on_different_sides_of_the_hero()
    {
        const int Cub = 6201;
        using var life = Begin([Cub]);
        StoryBot.SendGmCommand($"-quest {Global.Data.RoleName} 1025");
        GoodsInfo.UseOrEquip(GoodsInfo.FindInBag(Cub)!, ConfigGoods.GetGoodsXmlNodeByID(Cub)!);
        var leader = Global.Data.GameScene!.Leader!;
        life.PlayUntil(() => leader.shouHuChongController.Exists(), "his cub");
        life.PlayUntil(() => Lamp().Exists(), "his own lamp");
        for (var end = life.Seconds + 1; life.Seconds < end;) life.Step();
        var hero = leader.CurrTrans!.Position;
        var lamp = Lamp()!.Position;
        var cub = leader.shouHuChongController!.Transform.Position;
        Assert.True(Vector3.Dot((lamp - hero) with { Y = 0 }, (cub - hero) with { Y = 0 }) < 0, $"lamp {lamp - hero}, cub {cub - hero}");

        Transform? Lamp() => leader.The3DGameObject!.GetComponentsInChildren<ParticleSystem>()
            .Select(static glow => glow.Host.Transform.Parent!)
            .FirstOrDefault(static lamp => lamp.Host.Name.Contains("own_lamp"));
    }

    /// <summary>Regression: the second click sent the pet away, and the tooltip offered to call a pet that was already there.</summary>
    [Fact]
    public void Double_right_click_calls_a_pet_once()
    {
        const int Crab = 6301;
        using var life = Begin([Crab]);
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        GoodsSlot? slot = null;
        life.PlayUntil(() => (slot = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eBackPack)?.GetObj().GetComponentsInChildren<GoodsSlot>()
            .FirstOrDefault(static slot => slot.Item?.GoodsID == Crab)) != null, "its slot");
        // Wait until the opening animation is over.
        Wait();
        var tip = Point(life, slot!);
        Assert.Equal(Global.GetLang("叫来"), tip.FirstActionText.text);
        ClickRight(life);
        life.PlayUntil(static () => Global.Data.GameScene!.Leader!.Pet != null, "the pet");
        ClickRight(life);
        Wait();
        Assert.NotNull(Global.Data.GameScene!.Leader!.Pet);
        Assert.Equal(Global.GetLang("送走"), tip.FirstActionText.text);

        void Wait()
        {
            for (var end = life.Seconds + 1; life.Seconds < end;) life.Step();
        }
    }

    /// <summary>After the first click the next item is in this place.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Double_click_buys_back_one_item(int button)
    {
        int[] gear = [3003, 3013, 3024];
        using var life = Begin(gear);
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, Smith);
        life.PlayUntil(static () => UIManager.Instance.TryGetUI<ShopPart>(out _), "the shop");
        UIManager.Instance.TryGetUI<ShopPart>(out var shop);
        foreach (var piece in gear) shop!.Sell(GoodsInfo.FindInBag(piece)!, 1);
        life.PlayUntil(static () => GoodsInfo.FindSoldGoods().Count == 3, "what he has sold");
        shop!.BuyBackBtn.Press();
        life.Step();
        Point(life, shop.GetObj().GetComponentsInChildren<ShopCard>()[0].Goods);
        Click(life, button);
        life.PlayUntil(static () => GoodsInfo.FindSoldGoods().Count == 2, "the first of it");
        Click(life, button);
        for (var end = life.Seconds + 1; life.Seconds < end;) life.Step();
        Assert.Equal(2, GoodsInfo.FindSoldGoods().Count);
    }

    private static void ClickRight(StoryBot life) => Click(life, 1);

    private static void Click(StoryBot life, int button)
    {
        Input.FeedButton(button, true);
        life.Step();
        Input.FeedButton(button, false);
        life.Step();
    }

    /// <summary>The upgraded item keeps the affixes. Regression: the tooltip compared it without them and showed a loss.</summary>
    [Fact]
    public void Upgraded_item_is_compared_with_its_affixes()
    {
        const int Coat = 3004, Better = 3005, MoreLife = 70, MoreAttack = 45;
        using var life = Begin([Coat]);
        var worn = GoodsInfo.FindInBag(Coat)!;
        GoodsInfo.UseOrEquip(worn, ConfigGoods.GetGoodsXmlNodeByID(Coat)!);
        life.PlayUntil(() => worn.Using > 0, "the coat");
        worn.ExcellenceList = [new ExAttrData { AttrID = ExtPropIndexes.MaxLifeV, AttrValue = 120 },
            new ExAttrData { AttrID = MoreAttack, AttrValue = 2 }];
        UIManager.Instance.OpenUI(UIDefine.eHeChengPart, Smith);
        life.PlayUntil(static () => UIManager.Instance.TryGetUI<CraftingPart>(out _), "the craftsman");
        UIManager.Instance.TryGetUI<CraftingPart>(out var craft);
        craft!.TypeTabs[2].Press();
        craft.GetObj().GetComponentsInChildren<DialogOption>()
            .First(line => line.Text.text.Contains(Global.GetLang(ConfigGoods.GetGoodsXmlNodeByID(Better)!.Title),
                StringComparison.Ordinal)).Button.Press();
        var tip = Point(life, craft.ResultSlot);
        Assert.Contains($"+{MoreLife}", tip.Changes.text);
        // Regression: a stat that only comes from an affix was listed twice, first as 0.
        Assert.Single(Tags().Replace(tip.Names.text, "").Split('\n'), ExtPropIndexes.ExtPropIndexChineseNames[MoreAttack]);
        // The item does not exist yet, so a click on it does nothing.
        Assert.Equal(CursorKind.Arrow, CursorPicker.Current);
    }

    /// <summary>Regression: the model of the previous tooltip was visible for a moment, and each click loaded the model again.</summary>
    [Fact]
    public void Mount_tooltip_loads_its_own_model_once()
    {
        const int Boar = 6001, Horse = 6002;
        using var life = Begin([Boar, Horse]);
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        life.PlayUntil(static () => UIManager.Instance.TryGetUI<BagPart>(out _), "the bag");
        var slots = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eBackPack)!.GetObj().GetComponentsInChildren<GoodsSlot>();
        var tip = Point(life, slots.First(static slot => slot.Row?.ID == Boar));
        life.PlayUntil(() => tip.Model.Stage.Target != null, "the boar");
        var boar = tip.Model.Stage.Target;
        Point(life, slots.First(static slot => slot.Row?.ID == Horse));
        Assert.NotSame(boar, tip.Model.Stage.Target);
        life.PlayUntil(() => tip.Model.Stage.Target != null, "the horse");
        var horse = tip.Model.Stage.Target;
        // Regression: the second click of a double click closed the tooltip.
        foreach (var isHeld in new[] { true, false, true, false })
        {
            Input.FeedButton(0, isHeld);
            life.Step();
        }
        Assert.Same(tip, GoodsTooltip.Pinned);
        Assert.Same(horse, tip.Model.Stage.Target);
        // A click beside it closes it at once.
        Input.FeedPointer(default);
        foreach (var isHeld in new[] { true, false })
        {
            Input.FeedButton(0, isHeld);
            life.Step();
        }
        Assert.Null(GoodsTooltip.Pinned);
    }

    /// <summary>Regression: the upgraded item was offered and then equipped automatically, so that the player saw no
    /// notification.</summary>
    [Fact]
    public void Upgraded_item_appears_in_a_notification()
    {
        const int Shield = 3071, Better = 3072, Wood = 4011, Iron = 4008;
        using var life = Begin([Shield, Wood, Iron]);
        foreach (var (material, count) in new[] { (Wood, 4), (Iron, 2) })
            StoryBot.SendGmCommand($"-additem {Global.Data.roleData!.RoleName} {material} {count}");
        var worn = GoodsInfo.FindInBag(Shield)!;
        GoodsInfo.UseOrEquip(worn, ConfigGoods.GetGoodsXmlNodeByID(Shield)!);
        UIManager.Instance.OpenUI(UIDefine.eHeChengPart, Smith);
        life.PlayUntil(() => worn.Using > 0 && UIManager.Instance.TryGetUI<CraftingPart>(out _), "the craftsman");
        UIManager.Instance.TryGetUI<CraftingPart>(out var craft);
        // Affixes of the equipped item do not matter for the red dot.
        worn.ExcellenceList = [new ExAttrData { AttrID = 13, AttrValue = 30 }];
        UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
        Assert.True(ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.EquipHeCheng)!.IsActive);
        craft!.TypeTabs[2].Press();
        life.PlayUntil(() => craft.ResultSlot.Row?.ID == Better && craft.CraftBtn.isEnabled, "what he can make of it");
        craft.CraftBtn.Press();
        life.PlayUntil(static () => GoodsInfo.FindWorn(GoodsInfo.Shield)?.GoodsID == Better, "the better one");
        life.PlayUntil(static () => UIManager.Instance.TryGetUI<LootNotificationsPart>(out var gains)
            && Array.Exists(gains.Rows, static row => row is { Row.ID: Better, IsOffer: false, Host.ActiveInHierarchy: true }),
            "the word of it");
    }

    /// <summary>Regression: players did not understand the icon of the empty companion slot.</summary>
    [Fact]
    public void Empty_equipment_slot_has_a_tooltip()
    {
        const int Helmet = 3012;
        using var life = Begin([Helmet]);
        UIManager.Instance.OpenUI(UIDefine.eCharactor);
        life.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eCharactor), "the hero's window");
        var slots = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eCharactor)!.GetObj().GetComponentsInChildren<GoodsSlot>();
        var tip = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<Tooltip>()!;
        Rest(GoodsInfo.Companion);
        Assert.Equal((true, Global.GetLang("伙伴")), (tip.Panel.ActiveSelf, tip.Label.text));
        // No tooltip for an element that was just clicked, because it could hide the result.
        foreach (var isHeld in new[] { true, false })
        {
            Input.FeedButton(0, isHeld);
            life.Step();
        }
        Rest(GoodsInfo.Companion);
        Assert.False(tip.Panel.ActiveSelf);
        var helmet = GoodsInfo.FindInBag(Helmet)!;
        GoodsInfo.UseOrEquip(helmet, ConfigGoods.GetGoodsXmlNodeByID(Helmet)!);
        life.PlayUntil(() => helmet.Using > 0, "the helmet");
        Rest(GoodsInfo.Helmet);
        Assert.False(tip.Panel.ActiveSelf);

        void Rest(int place)
        {
            var slot = slots.First(slot => slot.EquipSlot == place);
            for (var end = life.Seconds + 1; life.Seconds < end; life.Step())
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
        using var life = Begin([Wings, Armour]);
        UIManager.Instance.OpenUI(UIDefine.eCharactor);
        life.PlayUntil(static () => UIManager.Instance.UIIsOpen(UIDefine.eCharactor), "the hero's window");
        var figure = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eCharactor)!.GetObj().GetComponentInChildren<ModelPreview>()!;
        var eye = Engine.World.FindAll<Camera>().Single(static camera => camera.Host.Name == "Portrait");
        life.PlayUntil(() => figure.Stage.Target != null, "his picture");
        var far = Far();
        Wear(Wings);
        Assert.InRange(Far(), far * 0.9f, far * 1.3f);
        far = Far();
        figure.GetComponent<SpinWithFinger>()!.OnDrag(new Vector2(180, 0));
        Wear(Armour);
        Assert.Equal(far, Far(), 0.1f);

        float Far() => Vector3.Distance(eye.Transform.Position, figure.Stage.Transform.Position);

        void Wear(int goods)
        {
            var before = figure.Stage.Target;
            GoodsInfo.UseOrEquip(GoodsInfo.FindInBag(goods)!, ConfigGoods.GetGoodsXmlNodeByID(goods)!);
            life.PlayUntil(() => figure.Stage.Target is { } now && now != before
                && now.GetComponentInChildren<RoleWingAnimationController>() != null, "him in his wings");
        }
    }

    /// <summary>Creates a hero of level 15 with money and these items, beside the smith.</summary>
    private static StoryBot Begin(int[] gear)
    {
        var life = new StoryBot(Warrior, StoryBot.Account);
        var name = Global.Data.roleData!.RoleName;
        StoryBot.SendGmCommand($"-setlev {name} 15");
        StoryBot.SendGmCommand($"-addmoney {name} 5000");
        StoryBot.SendGmCommand("-moveto 1 4350 3350");
        foreach (var piece in gear) StoryBot.SendGmCommand($"-additem {name} {piece} 1");
        life.PlayUntil(() => Global.Data.roleData!.Level == 15 && Global.Data.roleData.Money1 >= 5000
            && gear.All(static piece => GoodsInfo.FindInBag(piece) != null)
            && ObjectsManager.FindSpriteByExtensionID(Smith) != null, "all that he needs");
        return life;
    }

    /// <summary>Points at the slot and returns its tooltip.</summary>
    private static GoodsTooltip Point(StoryBot life, GoodsSlot slot)
    {
        var tip = slot.GetComponentInParent<DefaultPanel>()!.GetComponentInChildren<GoodsTooltip>()!;
        // The window may still move while it opens.
        life.PlayUntil(() =>
        {
            var at = Global.UICamera!.WorldToScreen(slot.Transform.Position);
            Input.FeedPointer(new Vector2(at.X, at.Y));
            return tip.Panel.ActiveSelf && tip.Title.text.StartsWith(Global.GetLang(slot.Row!.Title), StringComparison.Ordinal);
        }, "its tip");
        return tip;
    }

    [GeneratedRegex(@"\[[^\]]*\]")]
    private static partial Regex Tags();
}
