using System.Numerics;
using System.Text.RegularExpressions;
using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Windows;
using KyAudio;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Contents and positions of windows.</summary>
public sealed class WindowTests(GamePackage package) : TownTestBase(package)
{
    [Fact]
    public void Model_preview_shows_the_last_requested_model()
    {
        var display = CreateDisplay();
        var other = CreateDisplay();
        UIHelper.LoadMonsterRes(display, 101, 1);
        Until(() => display.Target != null);
        // Model 107 is not loaded yet, but 101 is.
        UIHelper.LoadMonsterRes(display, 107, 1);
        UIHelper.LoadMonsterRes(display, 101, 1);
        UIHelper.LoadMonsterRes(other, 107, 1);
        Until(() => other.Target != null);
        Step(5);
        Assert.Equal("UI_Boss_Monster_101", display.Target!.Name);
        UIHelper.LoadMonsterRes(display, 107, 1);
        display.Clear();
        Step(5);
        Assert.Null(display.Target);

        static Modal3DShow CreateDisplay() => new SceneObject("display").AddComponent<Modal3DShow>();
    }

    [Fact]
    public void Emote_is_played_once()
    {
        LogIn("anna");
        var leader = Global.Data.GameScene!.Leader!;
        Assert.False(Emotes.TryPlayCommand("/w hello"));
        Assert.True(Emotes.TryPlayCommand("/Bow"));
        Step();
        Assert.True(BodyOf(leader)!.IsPlaying(leader.RoleSex == 0 ? "M_T_xingli" : "W_T_xingli"));
        Step(300);
        Assert.Equal(GActions.Stand, leader.Action);
    }

    [Fact]
    public void Nameplate_moves_its_title_and_hides_chests_at_death()
    {
        LogIn("cora");
        var hero = Global.Data.GameScene!.Leader!;
        var plate = (HUDRoleInfo)Nameplates.Instance!.Find(hero)!;
        plate.Display.ChengHaoEffect(new ShiZhuangVO(), 72);
        Until(() => GetTitleHeight() > 2);
        var oldHeight = GetTitleHeight();
        hero.RoleInfoDisplayPostion = hero.RoleInfoDisplayPostion + 2;
        hero.GangName = "Lamplighters";
        Until(() => plate.textHangHuiName!.text.Length > 0);
        Step();
        Assert.Equal(2.3f, GetTitleHeight() - oldHeight, 0.01f);
        plate.Display.RefreshDuoBaoBoxHead([new HeadBoxData { type = 1, count = 2 }]);
        var health = hero.VLife;
        hero.VLife = 0;
        Nameplates.Instance.UpdateAll();
        Assert.Null(plate.tempObject!.GetComponentInChildren<ActivityNameplate>());
        hero.VLife = health;

        float GetTitleHeight() => hero.CurrTrans!.Host.GetComponentsInChildren<ManagedObject>()
            .Where(one => one.Transform.Parent == hero.CurrTrans)
            .Select(static one => one.Transform.LocalPosition.Y).Append(0).Max();
    }

    [Fact]
    public void New_list_begins_at_the_top_after_scrolling()
    {
        const int Smith = 203, Recipes = 0, Potions = 1;
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eHeChengPart, Smith);
        var window = Wait<CraftingPart>();
        var view = window.RecipeRows.GetComponentInParent<UIScrollView>()!;
        window.TypeTabs[Recipes].Press();
        ScrollDown();
        Assert.False(IsFirstRowVisible());
        window.TypeTabs[Potions].Press();
        Step(2);
        Assert.True(IsFirstRowVisible());
        // A list that becomes shorter stays in view.
        window.TypeTabs[Recipes].Press();
        ScrollDown();
        window.RecipeRows.Show<DialogOption>(2);
        Step(2);
        Assert.True(IsFirstRowVisible());

        bool IsFirstRowVisible() => view.panel!.IsVisible(window.RecipeRows.Template.Transform.Position);

        void ScrollDown()
        {
            Step(2);
            Input.FeedPointer(Global.UICamera!.WorldToScreen(window.RecipeRows.Template.Transform.Position).AsVector2());
            for (var notch = 0; notch < 20; notch++)
            {
                Input.FeedWheel(-1);
                Step(2);
            }
            Step(60);
        }
    }

    [Fact]
    public void Dungeon_result_names_only_undelivered_items()
    {
        const int dungeon = 7, item = 3034;
        LogIn("bert");
        DungeonResultPart.LastResult = new FuBenTongGuanData { GoodsIDList = [item] };
        UIManager.Instance.OpenUI(UIDefine.CommonFuBenBattleResult, dungeon, true);
        var window = Wait<DungeonResultPart>();
        Assert.Equal([true, false], window.Goods.Where(static slot => slot.Row != null)
            .Select(slot => window.UndeliveredGoods.text.Contains(Global.GetLang(slot.Row!.Title), StringComparison.Ordinal)));
        // If the hero leaves the dungeon, the panel opens again on the next map until the player closes it.
        SendGmCommand("moveto 2 3850 4450");
        Until(() => UIManager.Instance.TryGetUI<DungeonResultPart>(out var next) && next != window);
        Assert.Equal(2, Global.Data.GameScene!.MapCode);
        Step(60);
        Wait<DungeonResultPart>().DoneBtn.Press();
        SendGmCommand("moveto 1 2650 2750");
        Until(static () => Global.Data.GameScene!.MapCode == 1 && !UIManager.Instance.HidesMessages);
        Step(60);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.CommonFuBenBattleResult));
    }

    /// <summary>Regression: the letters moved the hero.</summary>
    [Fact]
    public void Text_typed_during_the_login_goes_to_the_chat()
    {
        LogIn("anna");
        ReturnToCharacterList("anna").EnterGameBtn.Press();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Press(Key.Enter);
        Input.FeedText("was");
        Until(static () => Global.Data.PlayGame && !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Step(2);
        Assert.Equal("was", UITextInput.selection?.value);
    }

    /// <summary>The sound is muffled only under a window that fills the screen.</summary>
    [Fact]
    public void New_window_closes_the_one_in_its_place()
    {
        LogIn("anna");
        foreach (var (key, expected) in new (Key, UIDefine[])[]
        {
            (Key.C, [UIDefine.eCharactor]),
            (Key.B, [UIDefine.eCharactor, UIDefine.eBackPack]),
            (Key.M, [UIDefine.eWorldNavigationPart]),
            (Key.C, [UIDefine.eCharactor]),
            (Key.C, []),
        })
        {
            Press(key);
            Assert.Equal(expected, new[] { UIDefine.eCharactor, UIDefine.eBackPack, UIDefine.eWorldNavigationPart }
                .Where(UIManager.Instance.UIIsOpen));
            Step();
            Assert.Equal(expected.Contains(UIDefine.eWorldNavigationPart), KyAudioManager.Instance.AudioMixer.UIWindowOpen);
        }
    }

    /// <summary>Regression: the second click closed the window that the first one had opened.</summary>
    [Fact]
    public void Double_click_on_a_menu_button_toggles_the_window_once()
    {
        LogIn("anna");
        Input.FeedPointer(ToPixel(Wait<HomeUIPart>().Host.GetComponentsInChildren<Menu>().First(static menu => menu.Has(UIDefine.eBackPack))
            .ButtonOf(UIDefine.eBackPack).GetComponent<MenuButton>()!));
        foreach (var isOpen in new[] { true, false })
        {
            Step(65);
            for (var i = 0; i < 4; i++)
            {
                Input.FeedButton(0, i % 2 == 0);
                Step(3);
            }
            Assert.Equal(isOpen, UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
        }
        // Regression: if the key undid the first click, the second one was ignored.
        Step(65);
        foreach (var isHeld in new[] { true, false, true, false })
        {
            Input.FeedButton(0, isHeld);
            Step();
            if (isHeld) continue;
            Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
            Press(Key.B);
        }
    }

    /// <summary>The bag stays if the player had opened it before, or has opened the character window beside it.</summary>
    [Theory]
    [InlineData(Key.None, Key.None, false)]
    [InlineData(Key.B, Key.None, true)]
    [InlineData(Key.None, Key.C, true)]
    [InlineData(Key.None, Key.Escape, false)]
    public void Bag_opened_by_a_shop_closes_with_it_unless_needed(Key openingKey, Key closingKey, bool staysOpen)
    {
        LogIn("anna");
        if (openingKey != Key.None) Press(openingKey);
        UIManager.Instance.OpenUI(UIDefine.eNPCSalePart, 203);
        Wait<ShopPart>();
        Wait<BagPart>();
        Step(65); // A new panel ignores keys at first.
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
        if (closingKey != Key.None) Press(closingKey);
        else UIManager.Close(UIDefine.eNPCSalePart);
        Step(5);
        Assert.Equal((false, staysOpen),
            (UIManager.Instance.UIIsOpen(UIDefine.eNPCSalePart), UIManager.Instance.UIIsOpen(UIDefine.eBackPack)));
        // Escape leads back to the dialog.
        Assert.Equal(closingKey == Key.Escape, UIManager.Instance.UIIsOpen(UIDefine.eNPCDialogPart));
    }

    [Theory]
    [InlineData(UIDefine.eHeChengPart, 203)]
    [InlineData(UIDefine.ePortableBag, 206)]
    [InlineData(UIDefine.eSkillPart, 207)]
    public void Escape_leads_back_to_the_dialog_in_which_a_window_was_opened(UIDefine window, int npc)
    {
        LogIn("anna");
        QuestLog.VisitNpc(npc);
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eNPCDialogPart));
        UIManager.Instance.OpenUI(window, npc, 0);
        Until(() => UIManager.Instance.UIIsOpen(window) && !UIManager.Instance.UIIsOpen(UIDefine.eNPCDialogPart));
        Step(65); // A new panel ignores keys at first.
        Press(Key.Escape);
        Step(5);
        Assert.Equal((false, true), (UIManager.Instance.UIIsOpen(window), UIManager.Instance.UIIsOpen(UIDefine.eNPCDialogPart)));
    }

    [Fact]
    public void Combat_settings_are_saved()
    {
        LogIn("anna");
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, 1);
        var options = Wait<SystemSettingPart>();
        Assert.True(options.Pages[1].ActiveSelf);
        var wasOn = Global.Data.AutoFightData!.DontAttackBigBoss;
        options.SpareBosses.OnClick();
        options.LifeShare.value = 0.4f;
        UIManager.Close(UIDefine.eSystemSettingPart);
        Global.SVLoadAutoFightSettings();
        Assert.Equal((!wasOn, 40), (Global.Data.AutoFightData.DontAttackBigBoss, Global.Data.AutoFightData.LifeLessThanX));
    }

    [Fact]
    public void Chat_link_opens_only_unlocked_functions()
    {
        const int Pet = 40000, Wheel = 900227, War = 3500;
        LogIn("anna");
        Assert.True(GongnengYugaoMgr.IsGongNengOpened(GongNengIDs.ZuoQi) && GongnengYugaoMgr.IsGongNengOpened(Pet)
            && GongnengYugaoMgr.IsGongNengOpened(Wheel, out _, out _) == false);
        Assert.False(GongnengYugaoMgr.IsGongNengOpened(War) || Global.CanUseGoodsByOcc(OccType.Magician, hint: false));
        Global.Data.roleData!.Level = 3;
        Assert.True(GongnengYugaoMgr.IsGongNengOpened(Wheel));
        foreach (var (link, isOpened) in new[] { (15, true), (112, true), (290, false), (312, true), (710, false) })
        {
            ClickLink($"OpenUI_{link}");
            Assert.Equal((isOpened, !isOpened), (UIManager.Instance.UIIsOpen((UIDefine)link), Super.goodsHintDict.Count == 1));
            UIManager.Close((UIDefine)link);
        }
        // One message is enough for a map with a higher level.
        ClickLink("Map_6|4000|4000_End");
        Assert.Contains("15", Assert.Single(Super.goodsHintDict).Key);
        // A link into a dungeon stops at its gate.
        Global.Data.roleData.Level = 6;
        ClickLink("Map_7|3000|3000_End");
        Assert.Equal(ArrivalAction.StopAtGate, Global.Data.AutoTravel.ArrivalAction);
        // A dead hero is told that he has fallen, not that there is no route.
        Global.Data.roleData.LifeV = 0;
        ClickLink("Map_1|3250|2650_End");
        Assert.Contains(Global.GetLang("你倒下了。"), Assert.Single(Super.goodsHintDict).Key);

        static void ClickLink(string link)
        {
            Super.goodsHintDict.Clear();
            var linkObject = new SceneObject("word");
            linkObject.AddComponent(new RichTextLinkText()).linkText = link;
            ChatLinks.OnLinkClicked(DefaultEventObject.Create(linkObject, new List<GoodsData>()));
        }
    }

    [Fact]
    public void Buff_tooltip_shows_name_and_description_of_its_row()
    {
        LogIn("anna");
        foreach (var row in ConfigBuffer.Instance.ListBufferVOCfg!)
        {
            Global.Data.roleData!.BufferDataList = [new BufferData { BufferID = row.ID, StartTime = Global.GetCorrectLocalTime(),
                BufferSecs = 30, BufferVal = 20 }];
            UIManager.Instance.OpenUI(UIDefine.eBuffMiniAttribPart, row.ID);
            var tooltip = Wait<GBuffTips>();
            Assert.Equal((Global.GetLang(row.Name), Global.GetLang(row.Desc)), (tooltip.txtTitle.Text, tooltip.txtResult.Text));
            UIManager.Instance.CloseUIById(UIDefine.eBuffMiniAttribPart);
            Step(3);
        }
    }

    /// <summary>The player sees the icon and its tooltip next to each other.</summary>
    [Fact]
    public void Buff_icon_and_tooltip_show_the_same_time()
    {
        const int WarCry = 1;
        LogIn("anna");
        var buff = new BufferData { BufferID = WarCry, StartTime = Global.GetCorrectLocalTime(), BufferSecs = 30 };
        Global.Data.roleData!.BufferDataList = [buff];
        BuffIcon? icon = null;
        Until(() => (icon = World.FindAll<BuffIcon>().FirstOrDefault(static one => one.BuffID == WarCry)) != null);
        Input.FeedPointer(Global.UICamera!.WorldToScreen(icon!.Icon.Transform.Position).AsVector2());
        var tooltip = Wait<GBuffTips>();
        for (var i = 0; i < 4; i++)
        {
            buff.StartTime -= 2300;
            Step(10);
            Assert.Equal(icon.TimeText.text.TrimEnd('s'), Regex.Matches(tooltip.txtShengyuTime.Text, "[0-9]+")[^1].Value);
        }
        // Icons and tooltip disappear when the hero dies.
        Global.Data.GameScene!.Leader!.VLife = 0;
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eBuffMiniAttribPart));
    }
}
