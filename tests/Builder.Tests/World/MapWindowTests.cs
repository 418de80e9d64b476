using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The map window and the minimap.</summary>
public sealed class MapWindowTests(GamePackage package) : TownTestBase(package)
{
    /// <summary>Bert is a game master and gives himself money first.</summary>
    [Fact]
    public void Activity_windows_work_with_the_server()
    {
        LogIn("bert");
        var role = Global.Data.roleData!;
        var home = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj();
        var occasions = home.GetComponentsInChildren<Menu>(includeInactive: true).Single(static row => row.PosType == 2);
        Until(AreThere);
        // A key does not open a window that is still locked.
        Press(Key.K);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eSkillPart));
        foreach (var order in new[] { "setlev {0} 4", "addmoney {0} 500", "adddj {0} 50", "additem {0} 5003 650 1" })
            GameInstance.Game.SpriteSendChat(1, role.RoleName, "", "-" + string.Format(order, role.RoleName), "", 0, 0);
        Until(() => role is { Level: 4, UserMoney: 50, Money1: 500 }
            && Global.GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ShengWang) == 650 && AreThere());
        Until(static () => ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.XunZhang)!.IsActive);

        var gifts = Open<GiftPart>(UIDefine.eSevenDayActivity);
        // The gifts for the day and for the level arrive in two messages.
        Until(() => gifts.GetObj().GetComponentsInChildren<GiftRow>().Count(static row => row.ClaimableGlow.ActiveSelf) == 2);
        gifts.ClaimAllBtn.Press();
        Until(() => !gifts.ClaimAllBtn.isEnabled);

        var wheel = Open<WheelPart>(UIDefine.eChouJiangPart);
        wheel.SpinBtn.Press();
        var light = wheel.Wheel.SelectEffect!;
        var pointer = wheel.Wheel.LookAtEffect!;
        Until(() =>
        {
            // With eight prizes the highlighted one is at most 1/16 of a turn from the pointer.
            Assert.True(!light.Host.ActiveSelf
                || Vector3.Dot(Vector3.Normalize(light.LocalPosition), Vector3.Transform(Vector3.UnitY, pointer.LocalRotation)) > 0.92f);
            return wheel.WonText.text.Length > 0;
        });
        Assert.Equal(450, role.Money1);
        Assert.True(wheel.SpinBtn.isEnabled && UIManager.Instance.UIIsOpen(UIDefine.eGetGoodsHintPart));
        // The prize is already in the bag, but nothing shows it until the wheel stops.
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        var bag = Wait<BagPart>();
        Step(20);
        var shown = Shown();
        var had = Count();
        wheel.SpinBtn.Press();
        Until(() => Count() > had);
        Step(20);
        Assert.Equal((shown, ""), (Shown(), wheel.WonText.text));
        Until(() => wheel.WonText.text.Length > 0);
        Step(20);
        Assert.NotEqual(shown, Shown());
        UIManager.Close(UIDefine.eBackPack);

        int Count() => role.GoodsDataList!.Sum(static item => item.GCount);
        string Shown() => string.Join(' ', bag.Slots.Host.GetComponentsInChildren<GoodsSlot>()
            .Select(static slot => $"{slot.Row?.ID}:{slot.Count.text}"))
            + home.GetComponentInChildren<ActionBar>()!.LifePotion.Count.text;

        var medal = Open<MedalPart>(UIDefine.SvXunZhang);
        Until(() => medal.UpgradeBtn.isEnabled);
        // One click spends the amount that the button shows, and stops when the medal is full.
        Assert.Equal("500", medal.Medal.prestigeLabel.text);
        medal.UpgradeBtn.Press();
        Until(() => Global.Data.adendaData is { MedalID: 2, LifeAdd: 0, PrestigeLeft: 150 } && medal.UpgradeBtn.isEnabled);
        Assert.Contains("+200", medal.TotalStats.text);
        var stage = medal.Model.GetComponent<ModelPreview>()!.Stage;
        Until(() => stage.Target?.Name == "medal_2(Clone)");
        var model = stage.Target;
        medal.UpgradeBtn.Press();
        Until(static () => Global.Data.adendaData is { LifeAdd: 40, PrestigeLeft: 50 });
        // The model stays, because a new one would have to fade in again.
        Assert.Equal(model, stage.Target);
        // The bar shows the same share.
        Until(() => medal.Medal.progressPercent.text == "10%");
        Assert.False(medal.UpgradeBtn.isEnabled);
        Until(static () => !ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.XunZhang)!.IsActive);
        Step(65); // a key that comes too soon was meant for something else
        // Regression: without an upgrade Enter did not open the chat, and the letters typed then controlled the game.
        Press(Key.Enter);
        Assert.NotNull(UITextInput.selection);
        UITextInput.selection.isSelected = false;
        medal.TotalBonusBtn.Press();
        Assert.True(medal.TotalBonus.Host.ActiveSelf);
        Press(Key.Escape);
        Assert.False(medal.TotalBonus.Host.ActiveSelf);

        role.UserMoney = 1;
        Assert.False(Open<RedEnvelopePart>(UIDefine.eSendRedEnvelopPart).BtnGet.isEnabled);
        role.UserMoney = 50;
        UIManager.Close(UIDefine.eSendRedEnvelopPart);
        var envelopes = Open<RedEnvelopePart>(UIDefine.eSendRedEnvelopPart);
        var wish = envelopes.IptDesc;
        Step(2);
        Input.FeedPointer(Global.UICamera!.WorldToScreen(wish.Transform.Position).AsVector2());
        Step();
        foreach (var isDown in new[] { true, false })
        {
            Input.FeedButton(0, isDown);
            Step(2);
        }
        Assert.Equal((true, wish.Text), (wish.isSelected, wish.selectedText));
        envelopes.BtnGet.Press();
        Until(() => role.UserMoney == 48);
        UILabel? word = null;
        Until(() => (word = home.GetComponentsInChildren<UILabel>()
            .FirstOrDefault(static label => label.GetComponent<RichTextLinkText>()?.linkText.StartsWith("HongBao_",
                StringComparison.Ordinal) == true)) != null);
        UIEventCenter.Instance.Execute(EventType.Chat_HtmlLink, word!.Host, new List<GoodsData>());
        Until(() => role.UserMoney == 49);
        Assert.Empty(_problems);

        // The menu is hidden while a window is open.
        T Open<T>(UIDefine window) where T : class
        {
            Step(65); // a key that comes too soon was meant for something else
            if (WindowDock.AnyOpen) Press(Key.Escape);
            Until(AreThere);
            occasions.ButtonOf(window).Host.GetComponent<MenuButton>()!.Button.Press();
            return Wait<T>();
        }

        // Whether exactly the functions for the hero's level are shown.
        bool AreThere() => occasions.Host.GetComponentsInChildren<MenuButton>().Count(static button => button.Button.isEnabled) ==
            ConfigSystemOpen.GetSystemOpenVOList().Count(row => row.PosType == occasions.PosType && row.TimeParameters2 <= role.Level);
    }

    [Fact]
    public void Map_closes_when_the_hero_is_hit()
    {
        LogIn("anna");
        Press(Key.M);
        Step(5);
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        Input.FeedPointer(new(640, 360));
        Step();
        // A hit during auto-fight does not close the map, also after auto-fight has ended.
        (Global.Data.AutoFightData!.Fighting, Global.Data.AutoFightData.FightStartTicks) = (true, Global.GetCorrectLocalTime());
        Global.Data.GameScene!.Leader!.LastInjuredTicks = Global.GetCorrectLocalTime();
        // The server's clock may be set back a little meanwhile.
        while (Global.GetCorrectLocalTime() < Global.Data.GameScene.Leader.LastInjuredTicks + 200) Step();
        Step();
        Global.Data.AutoFightData.Fighting = false;
        Step();
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        Global.Data.GameScene.Leader.LastInjuredTicks = Global.GetCorrectLocalTime() + 1;
        Step();
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        // A click that was meant for the map does not reach the scene.
        Input.FeedButton(0, true);
        Step();
        Assert.Null(UIPointer.hoveredObject);
        Assert.False(UIPointer.isOverScene);
    }

    /// <summary>Regression: where monsters respawn quickly, the map closed at once, as if the key did nothing.</summary>
    [Fact]
    public void Map_opened_in_combat_stays_until_the_next_fight()
    {
        LogIn("anna");
        var leader = Global.Data.GameScene!.Leader!;
        leader.FightState = 1;
        Press(Key.M);
        Step(5);
        Strike();
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        leader.FightState = 0;
        Step();
        Strike();
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        // The map also closes when the hero dies.
        leader.FightState = 1;
        Press(Key.M);
        Step();
        leader.VLife = 0;
        Step();
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));

        void Strike()
        {
            leader.LastInjuredTicks = Global.GetCorrectLocalTime() + 1;
            Step();
        }
    }

    [Fact]
    public void Minimap_button_takes_the_click_above_the_map()
    {
        LogIn("anna");
        var map = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<Minimap>()!;
        var at = Global.UICamera!.WorldToScreen(map.MapBtn.Transform.Position);
        Assert.Same(map.MapBtn.Host, UIPointer.ObjectAt(new(at.X, at.Y)));
        at = Global.UICamera.WorldToScreen(map.ClickArea.Transform.Position);
        Assert.Same(map.ClickArea, UIPointer.ObjectAt(new(at.X, at.Y)));
    }

    /// <summary>Regression: a click on the name went to the ground behind it.</summary>
    [Fact]
    public void Click_on_a_name_on_the_map_opens_its_place()
    {
        const int Rowan = 201;
        LogIn("anna");
        Press(Key.M);
        var mark = Wait<MapPart>().GetObj().GetComponentsInChildren<MapMarker>()
            .First(static mark => mark.NamePlate.Exists() && mark.Place is { Kind: MapPlaceKind.Npc, ID: Rowan });
        var at = Global.UICamera!.WorldToScreen(mark.NamePlate!.Transform.Position);
        var under = UIPointer.ObjectAt(new(at.X, at.Y));
        Assert.Same(mark.NamePlate.Host, under);
        UIEventListener.Get(under!).onClick!(under!);
        Wait<MapPlacePart>();
    }

    /// <summary>Regression: the buttons of two markers overlap, and a click on either dot opened the same one.</summary>
    [Fact]
    public void Click_between_two_markers_chooses_the_nearer()
    {
        const int Rowan = 201;
        LogIn("anna");
        var people = Global.CurrentMapData!.CurrMapNpcs;
        var rowan = Global.CurrentMapData!.CurrMapNpcs[Rowan];
        var other = people.Values.First(static npc => npc.NpcID != Rowan && ConfigNPCs.GetNPCVOByID(npc.NpcID) is { MapShow: 1 });
        other.PosX = rowan.PosX + 60;
        other.PosY = rowan.PosY;
        Press(Key.M);
        var map = Wait<MapPart>().GetObj();
        Step(30);
        foreach (var id in new[] { Rowan, other.NpcID })
        {
            var mark = map.GetComponentsInChildren<MapMarker>().First(mark => mark.NamePlate.Exists()
                && mark.Place is { Kind: MapPlaceKind.Npc } place && place.ID == id);
            var at = Global.UICamera!.WorldToScreen(mark.Transform.Position);
            Input.FeedPointer(new(at.X, at.Y));
            Step(2);
            UIPointer.hoveredObject!.GetComponent<GButton>()!.Press();
            Assert.Equal(mark.Place.Name, Wait<MapPlacePart>().Title.text);
            UIManager.Close(UIDefine.eWorldNavigationInfoPart);
            Step(2);
        }
    }

    /// <summary>NPCs with a spear, an oar or a staff that is higher than their head.</summary>
    [Theory]
    [InlineData(205)]
    [InlineData(212)]
    [InlineData(215)]
    public void Preview_of_an_NPC_shows_his_whole_staff(int id)
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eWorldNavigationInfoPart, new MapPlace(MapPlaceKind.Npc, id, new Point(0, 0), "", ""),
            Vector3.Zero);
        var figure = Wait<MapPlacePart>().Model;
        Until(() => figure.Stage.Target != null);
        Step(60);
        var eye = World.FindAll<Camera>().Single(static camera => camera.Host.Name == "Portrait");
        foreach (var body in figure.Stage.Target!.GetComponentsInChildren<SkinnedMeshRenderer>())
        {
            var (low, high) = body.FindHeightRange();
            Assert.InRange(eye.WorldToScreen(figure.Stage.Transform.Position with { Y = high }).Y, 0, eye.PixelHeight);
            Assert.InRange(eye.WorldToScreen(figure.Stage.Transform.Position with { Y = low }).Y, 0, eye.PixelHeight);
        }
    }

    /// <summary>The server sends the NPCs shortly after the arrival.</summary>
    [Fact]
    public void Open_map_adds_NPCs_that_arrive_later()
    {
        const int Rowan = 201;
        LogIn("anna");
        var land = Global.CurrentMapData!;
        var rowan = Global.CurrentMapData!.CurrMapNpcs[Rowan];
        land.RemoveNPC(Rowan);
        Press(Key.M);
        var map = Wait<MapPart>().GetObj();
        Step(30);
        Assert.Equal(0, Named());
        land.AddNPC(rowan);
        Step(30);
        // On the map and in the list.
        Assert.Equal(2, Named());

        int Named() => map.GetComponentsInChildren<MapMarker>().Count(static mark => mark.Place is { Kind: MapPlaceKind.Npc, ID: Rowan });
    }

    [Fact]
    public void Open_map_unlocks_gates_at_a_new_level()
    {
        LogIn("anna");
        Press(Key.M);
        var map = Wait<MapPart>().GetObj();
        Step(30);
        Assert.True(IsAnyGateShut());
        Global.Data.roleData!.Level = 15;
        Step(30);
        Assert.False(IsAnyGateShut());

        bool IsAnyGateShut() => map.GetComponentsInChildren<MapMarker>()
            .Exists(static mark => mark.Place is { Kind: MapPlaceKind.Gate } gate && gate.Note.StartsWith("From level"));
    }

    /// <summary>As on the minimap. Regression: a click on the landscape around the map did nothing.</summary>
    [Fact]
    public void Click_beyond_the_map_leads_to_its_edge()
    {
        LogIn("anna");
        Press(Key.M);
        var view = Wait<MapPart>().GetObj().GetComponentInChildren<MapView>()!;
        Step(30);
        var corner = Global.UICamera!.WorldToScreen(view.Transform.TransformPoint(new(view.Width / 2 - 20, view.Height / 2 - 20, 0)));
        Input.FeedPointer(new(corner.X, corner.Y));
        Step(2);
        Assert.Same(view.ClickArea, UIPointer.hoveredObject);
        UIEventListener.Get(view.ClickArea).onClick!(view.ClickArea);
        Assert.NotNull(Global.Data.AutoRoadItemsList);
    }
}
