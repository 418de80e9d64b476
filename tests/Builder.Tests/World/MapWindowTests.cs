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
        var activityMenu = home.GetComponentsInChildren<Menu>(includeInactive: true).Single(static row => row.PosType == 2);
        // Without another player the button to give away diamonds is hidden.
        Global.Data.OtherRoles[99] = new RoleData { RoleID = 99, RoleName = "Mira" };
        Until(AreFunctionsShown);
        // A key does not open a window that is still locked.
        Press(Key.K);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eSkillPart));
        foreach (var command in new[] { "setlev {0} 4", "addmoney {0} 500", "adddj {0} 50", "additem {0} 5003 650 1" })
            GameInstance.Game.SpriteSendChat(1, role.RoleName, "", "-" + string.Format(command, role.RoleName), "", 0, 0);
        Until(() => role is { Level: 4, UserMoney: 50, Money1: 500 }
            && Global.GetRoleCommonUseParamsValue(RoleCommonUseIntParamsIndexs.ShengWang) == 650 && AreFunctionsShown());
        Until(static () => ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.XunZhang)!.IsActive);

        var gifts = Open<GiftPart>(UIDefine.eSevenDayActivity);
        // The gifts for the day and for the level arrive in two messages.
        Until(() => gifts.GetObj().GetComponentsInChildren<GiftRow>().Count(static row => row.ClaimableGlow.ActiveSelf) == 2);
        gifts.ClaimAllBtn.Press();
        Until(() => !gifts.ClaimAllBtn.isEnabled);

        var wheel = Open<WheelPart>(UIDefine.eChouJiangPart);
        wheel.SpinBtn.Press();
        var highlight = wheel.Wheel.SelectEffect!;
        var pointer = wheel.Wheel.LookAtEffect!;
        Until(() =>
        {
            // With eight prizes the highlighted one is at most 1/16 of a turn from the pointer.
            Assert.True(!highlight.Host.ActiveSelf
                || Vector3.Dot(Vector3.Normalize(highlight.LocalPosition),
                Vector3.Transform(Vector3.UnitY, pointer.LocalRotation)) > 0.92f);
            return wheel.WonText.text.Length > 0;
        });
        Assert.Equal(450, role.Money1);
        Assert.True(wheel.SpinBtn.isEnabled && UIManager.Instance.UIIsOpen(UIDefine.eGetGoodsHintPart));
        // The prize is already in the bag, but nothing shows it until the wheel stops.
        UIManager.Instance.OpenUI(UIDefine.eBackPack);
        var bag = Wait<BagPart>();
        Step(20);
        var shownItems = GetShownItems();
        var oldCount = CountItems();
        wheel.SpinBtn.Press();
        Until(() => CountItems() > oldCount);
        Step(20);
        Assert.Equal((shownItems, ""), (GetShownItems(), wheel.WonText.text));
        Until(() => wheel.WonText.text.Length > 0);
        Step(20);
        Assert.NotEqual(shownItems, GetShownItems());
        UIManager.Close(UIDefine.eBackPack);

        int CountItems() => role.GoodsDataList!.Sum(static item => item.GCount);
        string GetShownItems() => string.Join(' ', bag.Slots.Host.GetComponentsInChildren<GoodsSlot>()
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
        // The progress text shows the new value.
        Until(() => medal.Medal.progressPercent.text == "10%");
        Assert.False(medal.UpgradeBtn.isEnabled);
        Until(static () => !ActivityTipManager_Main.GetActivityTipItem((int)ActivityTipTypes.XunZhang)!.IsActive);
        Step(65); // A new panel ignores keys at first.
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
        var messageInput = envelopes.IptDesc;
        Step(2);
        Input.FeedPointer(Global.UICamera!.WorldToScreen(messageInput.Transform.Position).AsVector2());
        Step();
        foreach (var isDown in new[] { true, false })
        {
            Input.FeedButton(0, isDown);
            Step(2);
        }
        Assert.Equal((true, messageInput.Text), (messageInput.isSelected, messageInput.selectedText));
        envelopes.BtnGet.Press();
        Until(() => role.UserMoney == 48);
        UILabel? link = null;
        Until(() => (link = home.GetComponentsInChildren<UILabel>()
            .FirstOrDefault(static label => label.GetComponent<RichTextLinkText>()?.linkText.StartsWith("HongBao_",
                StringComparison.Ordinal) == true)) != null);
        UIEventCenter.Instance.Execute(EventType.Chat_HtmlLink, link!.Host, new List<GoodsData>());
        Until(() => role.UserMoney == 49);
        Assert.Empty(_problems);

        // The menu is hidden while a window is open.
        T Open<T>(UIDefine window) where T : class
        {
            Step(65); // A new panel ignores keys at first.
            if (WindowDock.AnyOpen) Press(Key.Escape);
            Until(AreFunctionsShown);
            activityMenu.ButtonOf(window).Host.GetComponent<MenuButton>()!.Button.Press();
            return Wait<T>();
        }

        // Whether exactly the functions for the hero's level are shown.
        bool AreFunctionsShown() =>
            activityMenu.Host.GetComponentsInChildren<MenuButton>().Count(static button => button.Button.isEnabled) ==
            ConfigSystemOpen.GetSystemOpenVOList().Count(row => row.PosType == activityMenu.PosType && row.TimeParameters2 <= role.Level);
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
        HitHero();
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        leader.FightState = 0;
        Step();
        HitHero();
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));
        // The map also closes when the hero dies.
        leader.FightState = 1;
        Press(Key.M);
        Step();
        leader.VLife = 0;
        Step();
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eWorldNavigationPart));

        void HitHero()
        {
            leader.LastInjuredTicks = Global.GetCorrectLocalTime() + 1;
            Step();
        }
    }

    [Fact]
    public void Minimap_button_takes_the_click_above_the_map()
    {
        LogIn("anna");
        var minimap = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<Minimap>()!;
        var pixel = Global.UICamera!.WorldToScreen(minimap.MapBtn.Transform.Position);
        Assert.Same(minimap.MapBtn.Host, UIPointer.ObjectAt(new(pixel.X, pixel.Y)));
        pixel = Global.UICamera.WorldToScreen(minimap.ClickArea.Transform.Position);
        Assert.Same(minimap.ClickArea, UIPointer.ObjectAt(new(pixel.X, pixel.Y)));
    }

    /// <summary>Regression: a click on the name went to the ground behind it.</summary>
    [Fact]
    public void Click_on_a_name_on_the_map_opens_its_place()
    {
        const int Rowan = 201;
        LogIn("anna");
        Press(Key.M);
        var marker = Wait<MapPart>().GetObj().GetComponentsInChildren<MapMarker>()
            .First(static marker => marker.NamePlate.Exists() && marker.Place is { Kind: MapPlaceKind.Npc, ID: Rowan });
        var pixel = Global.UICamera!.WorldToScreen(marker.NamePlate!.Transform.Position);
        var target = UIPointer.ObjectAt(new(pixel.X, pixel.Y));
        Assert.Same(marker.NamePlate.Host, target);
        UIEventListener.Get(target!).onClick!(target!);
        Wait<MapPlacePart>();
    }

    /// <summary>Regression: the buttons of two markers overlap, and a click on either dot opened the same one.</summary>
    [Fact]
    public void Click_between_two_markers_chooses_the_nearer()
    {
        const int Rowan = 201;
        LogIn("anna");
        var npcs = Global.CurrentMapData!.CurrMapNpcs;
        var rowan = Global.CurrentMapData!.CurrMapNpcs[Rowan];
        var other = npcs.Values.First(static npc => npc.NpcID != Rowan && ConfigNPCs.GetNPCVOByID(npc.NpcID) is { MapShow: 1 });
        other.PosX = rowan.PosX + 60;
        other.PosY = rowan.PosY;
        Press(Key.M);
        var map = Wait<MapPart>().GetObj();
        Step(30);
        foreach (var id in new[] { Rowan, other.NpcID })
        {
            var marker = map.GetComponentsInChildren<MapMarker>().First(marker => marker.NamePlate.Exists()
                && marker.Place is { Kind: MapPlaceKind.Npc } place && place.ID == id);
            var pixel = Global.UICamera!.WorldToScreen(marker.Transform.Position);
            Input.FeedPointer(new(pixel.X, pixel.Y));
            Step(2);
            UIPointer.hoveredObject!.GetComponent<GButton>()!.Press();
            Assert.Equal(marker.Place.Name, Wait<MapPlacePart>().Title.text);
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
        var preview = Wait<MapPlacePart>().Model;
        Until(() => preview.Stage.Target != null);
        Step(60);
        var camera = World.FindAll<Camera>().Single(static camera => camera.Host.Name == "Portrait");
        foreach (var body in preview.Stage.Target!.GetComponentsInChildren<SkinnedMeshRenderer>())
        {
            var (low, high) = body.FindHeightRange();
            Assert.InRange(camera.WorldToScreen(preview.Stage.Transform.Position with { Y = high }).Y, 0, camera.PixelHeight);
            Assert.InRange(camera.WorldToScreen(preview.Stage.Transform.Position with { Y = low }).Y, 0, camera.PixelHeight);
        }
    }

    /// <summary>The server sends the NPCs shortly after the arrival.</summary>
    [Fact]
    public void Open_map_adds_NPCs_that_arrive_later()
    {
        const int Rowan = 201;
        LogIn("anna");
        var mapData = Global.CurrentMapData!;
        var rowan = Global.CurrentMapData!.CurrMapNpcs[Rowan];
        mapData.RemoveNPC(Rowan);
        Press(Key.M);
        var map = Wait<MapPart>().GetObj();
        Step(30);
        Assert.Equal(0, CountMarkers());
        mapData.AddNPC(rowan);
        Step(30);
        // On the map and in the list.
        Assert.Equal(2, CountMarkers());

        int CountMarkers() => map.GetComponentsInChildren<MapMarker>().Count(static marker => marker.Place is
        {
            Kind: MapPlaceKind.Npc,
            ID: Rowan
        });
    }

    [Fact]
    public void Open_map_unlocks_gates_at_a_new_level()
    {
        LogIn("anna");
        Press(Key.M);
        var map = Wait<MapPart>().GetObj();
        Step(30);
        Assert.True(IsAnyGateLocked());
        Global.Data.roleData!.Level = 15;
        Step(30);
        Assert.False(IsAnyGateLocked());

        bool IsAnyGateLocked() => map.GetComponentsInChildren<MapMarker>()
            .Exists(static marker => marker.Place is { Kind: MapPlaceKind.Gate } gate && gate.Note.StartsWith("From level"));
    }

    /// <summary>A click works as on the minimap. Regression: on the landscape around the map it did nothing.</summary>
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
