using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Net;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Texts over the scene: banners, messages and hints.</summary>
public sealed class ScreenMessageTests(GamePackage package) : TownTestBase(package)
{
    /// <summary>Regression: messages appeared and disappeared behind the loading screen.</summary>
    [Fact]
    public void Message_during_a_map_change_appears_on_the_next_map()
    {
        LogIn("bert");
        var lines = UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host;
        Super.HintMainText("step aside");
        Until(() => IsTextShown("step aside"));
        Step(65);
        DamageInfoManager.Instance!.AddDmgInfo(Global.Data.GameScene!.Leader!.CurrTrans!.Position, 0, 7, 0, 0);
        SendGmCommand("moveto 2 3050 3050");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Step();
        // Damage numbers of the old map would float in the air.
        Assert.Empty(DamageInfoManager.Instance.Host.GetComponentsInChildren<DmgInfo>());
        Super.HintMainText("the cat knows");
        Until(() => IsTextShown("the cat knows"));
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        // Messages that were read do not appear again.
        Assert.False(IsTextShown("step aside"));

        bool IsTextShown(string text) => lines.GetComponentsInChildren<UILabel>().Any(line => line.text == text);
    }

    /// <summary>Regression: the banner for a new level took the place above the hero, and both texts overlapped below him.</summary>
    [Fact]
    public void Rewards_and_messages_do_not_overlap()
    {
        const string Message = "Grew needs a hand at the forge, and he pays well for it!";
        LogIn("bert");
        Until(static () => !BannerQueue.IsBusy);
        var rewards = GainInfoManager.Instance!;
        var color = new Color(1, 0.87f, 0.5f);
        rewards.ShowText("Gold Coins +25", color, color, rewards.InitPosition1);
        Super.HintMainText(Message);
        UIEventCenter.Instance.Execute(EventType.RoleLevelUpTemp);
        UILabel? message = null, reward = null;
        Until(() => (message = Find(UIRoot.list[0].Host, Message)) != null && (reward = Find(rewards.Host, "Gold Coins +25")) != null);
        for (var i = 0; i < 60; i++)
        {
            Step();
            var line = ToPixel(message!);
            var rewardPixel = ToPixel(reward!);
            Assert.True(line.X + message!.printedSize.X / 2 < rewardPixel.X
                || Math.Abs(line.Y - rewardPixel.Y) > 24, $"frame {i}: {line} and {rewardPixel}");
        }

        static UILabel? Find(SceneObject parent, string text) =>
            parent.GetComponentsInChildren<UILabel>().Find(label => label.text == text && label.IsActiveAndEnabled);
    }

    /// <summary>The hero walks to loot when he gets a share of other coins, and a teammate takes it first.</summary>
    [Fact]
    public void Share_of_coins_is_shown_although_a_teammate_takes_the_next_ones()
    {
        const int loot = 9, coins = 5001, teammate = 7;
        LogIn("bert");
        var leader = Global.Data.GameScene!.Leader!;
        Receive(TCPGameServerCmds.CMD_SPR_NEWGOODSPACK, new NewGoodsPackData
        {
            ownerRoleID = teammate,
            autoID = loot,
            mapCode = Global.Data.GameScene.MapCode,
            toX = leader.cx + 1000,
            toY = leader.cy,
            goodsID = coins,
            productTicks = Global.GetCorrectLocalTime()
        });
        Global.Data.PickAutoID = loot;
        var share = new SCPropertyChange { RoleID = leader.RoleID, MoneyType = 1, Value = Global.Data.roleData!.Money1 + 25 };
        Receive(TCPGameServerCmds.CMD_SPR_PROPERTY_CHANGE, share);
        Receive(TCPGameServerCmds.CMD_SPR_DELGOODSPACK, $"{loot}:{teammate}");
        Until(static () => GainInfoManager.Instance!.Host.GetComponentsInChildren<UILabel>()
            .Exists(static label => label is { text: "Gold Coins +25", IsActiveAndEnabled: true }));

        static void Receive(TCPGameServerCmds command, object body) =>
            ServerCommands.Table.Single(row => row.Number == command).Dispatch(new SVSocketConnectEventArgs
            {
                objectData = body,
                SVFields = (body as string)?.Split(':')
            });
    }

    /// <summary>Regression: for one frame the target frame was that of the old map.</summary>
    [Fact]
    public void Target_frame_is_hidden_in_the_first_frame_of_a_new_map()
    {
        LogIn("bert");
        var targetFrame = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFrame>()!;
        Global.Data.GameScene!.SelectedSprite = ObjectsManager.SpriteList.Values
            .First(static sprite => sprite.SpriteType == GSpriteTypes.NPC);
        Until(() => targetFrame.Panel.ActiveSelf);
        SendGmCommand("moveto 2 3000 3050");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.False(targetFrame.Panel.ActiveSelf);
    }

    /// <summary>Regression: the text came one frame after its panel.</summary>
    [Fact]
    public void First_frame_of_a_dungeon_shows_its_goal()
    {
        LogIn("bert");
        SendGmCommand("moveto 7 2250 1350");
        DungeonStatePart? state = null;
        Until(() => UIManager.Instance.TryGetUI(out state));
        Assert.Equal("Defeat all to open the light wall", state!.GoalText.text);
    }

    /// <summary>Regression: the window covered the lower edge of the message.</summary>
    [Fact]
    public void Messages_after_death_stand_above_the_revive_panel()
    {
        LogIn("anna");
        Global.Data.GameScene!.Leader!.VLife = 0;
        UIManager.Instance.OpenUI(UIDefine.Die);
        var window = Wait<RevivePart>().Content.GetComponentsInChildren<UISprite>().First(static sprite => sprite.spriteName == "modal");
        Super.HintMainText("Mira has fallen.");
        UISprite? line = null;
        Until(() => (line = UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host.GetComponentInChildren<UISprite>()) is { alpha: 1 });
        Assert.InRange(ToPixel(window).Y + window.height / 2f, 0, ToPixel(line!).Y - line!.height / 2f);
    }

    [Fact]
    public void Evening_light_panel_waits_until_the_player_can_read_it()
    {
        LogIn("anna");
        Global.Data.roleData!.CompletedMainTaskID = 1001;
        Press(Key.C);
        Wait<HeroPart>();
        Step(2);
        UIManager.Instance.OpenUI(UIDefine.eMoBaiKaoHuo, 100.0);
        EveningLightPart? lightPanel = null;
        Until(() => UIManager.Instance.TryGetUI(out lightPanel));
        Assert.False(lightPanel!.Info.Host.ActiveInHierarchy);
        Step(11 * 60);
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, 1);
        WindowDock.CloseAll();
        Step(2);
        Assert.False(lightPanel.Info.Host.ActiveInHierarchy || lightPanel.LampBtn.Host.ActiveInHierarchy);
        UIManager.Close(UIDefine.eSystemSettingPart);
        // The player is away and cannot read it.
        UIManager.Instance.OpenUI(UIDefine.eLowPowerPart);
        Wait<IdlePart>();
        Step(11 * 60);
        Assert.False(lightPanel.Info.Host.ActiveInHierarchy || lightPanel.LampBtn.Host.ActiveInHierarchy);
        UIManager.Close(UIDefine.eLowPowerPart);
        Step(2);
        Assert.True(lightPanel.Info.Host.ActiveInHierarchy);
        // Regression: the panel covered half of the banner.
        BannerQueue.ShowText(BannerQueue.Rank.Story, "Found");
        Step(2);
        Assert.False(lightPanel.Info.Host.ActiveInHierarchy);
        Step(6 * 60);
        Assert.True(lightPanel.Info.Host.ActiveInHierarchy);
        Step(11 * 60);
        Assert.False(lightPanel.Info.Host.ActiveInHierarchy);

        // On the next evening the panel waits for a banner. A click on the lamp opens it at once.
        UIManager.Close(UIDefine.eMoBaiKaoHuo);
        LocalStorage.SetInt($"EveningLight_{Global.Data.RoleID}", 0);
        BannerQueue.ShowText(BannerQueue.Rank.Story, "Found");
        UIManager.Instance.OpenUI(UIDefine.eMoBaiKaoHuo, 100.0);
        Until(() => UIManager.Instance.TryGetUI(out lightPanel));
        Step(2);
        Assert.False(lightPanel!.Info.Host.ActiveInHierarchy);
        lightPanel.LampBtn.Press();
        Step(2);
        Assert.True(lightPanel.Info.Host.ActiveInHierarchy);
    }

    /// <summary>Regression: the hint was in the same place as messages, and visible over a cutscene that begins during
    /// auto-travel.</summary>
    [Fact]
    public void Route_hint_makes_room_for_messages_and_cutscenes()
    {
        LogIn("anna");
        UIManager.Instance.Suppression.Suppress(this, UI.SuppressedParts.Cutscene);
        UIManager.Instance.OpenUI(UIDefine.eAutoFindRoadHint);
        var routeHint = Wait<RouteHintPart>();
        Step();
        Assert.False(routeHint.Content.ActiveSelf);
        UIManager.Instance.Suppression.Release(this);
        Press(Key.B);
        Wait<BagPart>();
        Step(30);
        Assert.True(routeHint.Content.ActiveSelf);
        Super.HintMainText("Your life is full.");
        Step(30);
        Assert.False(routeHint.Content.ActiveSelf);
        Step(200);
        Assert.True(routeHint.Content.ActiveSelf);
    }

    /// <summary>Regression: the quest window closes with "Go there", and for one frame the hint was still at the position above
    /// windows.</summary>
    [Fact]
    public void Route_hint_appears_in_its_place_in_the_first_frame()
    {
        LogIn("anna");
        Press(Key.L);
        var window = Wait<QuestPart>();
        Until(() => window.GoBtn.isEnabled);
        RouteHintPart? routeHint = null;
        Input.FeedKey(Key.Enter, true);
        Until(() => UIManager.Instance.TryGetUI(out routeHint));
        Input.FeedKey(Key.Enter, false);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eTaskPart));
        Assert.InRange(ToPixel(routeHint!.GoalText).Y / Screen.WindowHeight, 0, 0.4);
    }
}
