using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>What stands over the scene, and what waits.</summary>
public sealed class HeadlineTests(GamePackage package) : TownTestBase(package)
{
    /// <summary>What villagers call after the hero came and went over the picture of the next land.</summary>
    [Fact]
    public void What_is_called_after_the_hero_is_read_in_the_next_land()
    {
        LogIn("bert");
        var lines = UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host;
        Super.HintMainText("step aside");
        Until(() => Reads("step aside"));
        Step(65);
        DamageInfoManager.Instance!.AddDmgInfo(Global.Data.GameScene!.Leader!.CurrTrans!.Position, 0, 7, 0, 0);
        Order("moveto 2 3050 3050");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Step();
        // There it would float over nobody.
        Assert.Empty(DamageInfoManager.Instance.Host.GetComponentsInChildren<DmgInfo>());
        Super.HintMainText("the cat knows");
        Until(() => Reads("the cat knows"));
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        // What he has read already stays behind.
        Assert.False(Reads("step aside"));

        bool Reads(string words) => lines.GetComponentsInChildren<UILabel>().Any(line => line.text == words);
    }

    /// <summary>The new level has the place above the hero: they stood below him, one in the other.</summary>
    [Fact]
    public void What_a_quest_pays_and_what_is_called_after_the_hero_are_both_read()
    {
        const string Call = "Grew needs a hand at the forge, and he pays well for it!";
        LogIn("bert");
        Until(static () => !BannerQueue.IsBusy);
        var gains = GainInfoManager.Instance!;
        var gold = new Color(1, 0.87f, 0.5f);
        gains.ShowText("Gold Coins +25", gold, gold, gains.InitPosition1);
        Super.HintMainText(Call);
        UIEventCenter.Instance.Execute(EventType.RoleLevelUpTemp);
        UILabel? called = null, paid = null;
        Until(() => (called = Find(UIRoot.list[0].Host, Call)) != null && (paid = Find(gains.Host, "Gold Coins +25")) != null);
        for (var i = 0; i < 60; i++)
        {
            Step();
            var line = PixelOf(called!);
            var coins = PixelOf(paid!);
            Assert.True(line.X + called!.printedSize.X / 2 < coins.X || Math.Abs(line.Y - coins.Y) > 24, $"frame {i}: {line} and {coins}");
        }

        static UILabel? Find(SceneObject among, string words) => among.GetComponentsInChildren<UILabel>().Find(label => label.text == words && label.IsActiveAndEnabled);
    }

    /// <summary>For one picture the name of whoever had been chosen before the gate stood there, and with it the old land's.</summary>
    [Fact]
    public void The_first_picture_of_a_land_shows_nothing_of_the_last_one()
    {
        LogIn("bert");
        var face = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)!.GetObj().GetComponentInChildren<TargetFrame>()!;
        Global.Data.GameScene!.SelectedSprite = ObjectsManager.SpriteList.Values.First(static sprite => sprite.SpriteType == GSpriteTypes.NPC);
        Until(() => face.Panel.ActiveSelf);
        Order("moveto 2 3000 3050");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap));
        Assert.False(face.Panel.ActiveSelf);
    }

    /// <summary>The line came one picture later than its panel.</summary>
    [Fact]
    public void The_first_picture_of_a_dungeon_says_what_is_to_do_there()
    {
        LogIn("bert");
        Order("moveto 7 2250 1350");
        DungeonStatePart? state = null;
        Until(() => UIManager.Instance.TryGetUI(out state));
        Assert.Equal("Defeat all to open the light wall", state!.GoalText.text);
    }

    /// <summary>The window lay over the lower edge of the line.</summary>
    [Fact]
    public void What_is_said_after_his_fall_stands_above_the_question_where_he_wakes()
    {
        LogIn("anna");
        Global.Data.GameScene!.Leader!.VLife = 0;
        UIManager.Instance.OpenUI(UIDefine.Die);
        var window = Wait<RevivePart>().Content.GetComponentsInChildren<UISprite>().First(static sprite => sprite.spriteName == "modal");
        Super.HintMainText("Mira has fallen.");
        UISprite? line = null;
        Until(() => (line = UIRoot.list[0].Host.GetComponentInChildren<Toasts>()!.Host.GetComponentInChildren<UISprite>()) is { alpha: 1 });
        Assert.InRange(PixelOf(window).Y + window.height / 2f, 0, PixelOf(line!).Y - line!.height / 2f);
    }

    [Fact]
    public void The_sheet_of_the_evening_light_waits_while_a_window_or_the_options_are_open_or_the_player_is_away()
    {
        LogIn("anna");
        Global.Data.roleData!.CompletedMainTaskID = 1001;
        Press(Key.C);
        Wait<HeroPart>();
        Step(2);
        UIManager.Instance.OpenUI(UIDefine.eMoBaiKaoHuo, 100.0);
        BonfirePart? light = null;
        Until(() => UIManager.Instance.TryGetUI(out light));
        Assert.False(light!.Info.Host.ActiveInHierarchy);
        Step(11 * 60);
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart, 1);
        WindowDock.CloseAll();
        Step(2);
        Assert.False(light.Info.Host.ActiveInHierarchy || light.LampBtn.Host.ActiveInHierarchy);
        UIManager.Close(UIDefine.eSystemSettingPart);
        // Nobody is there to read it.
        UIManager.Instance.OpenUI(UIDefine.eLowPowerPart);
        Wait<IdlePart>();
        Step(11 * 60);
        Assert.False(light.Info.Host.ActiveInHierarchy || light.LampBtn.Host.ActiveInHierarchy);
        UIManager.Close(UIDefine.eLowPowerPart);
        Step(2);
        Assert.True(light.Info.Host.ActiveInHierarchy);
        // Half of what he finds was covered by it.
        BannerQueue.ShowText(BannerQueue.Rank.Story, "Found");
        Step(2);
        Assert.False(light.Info.Host.ActiveInHierarchy);
        Step(6 * 60);
        Assert.True(light.Info.Host.ActiveInHierarchy);
        Step(11 * 60);
        Assert.False(light.Info.Host.ActiveInHierarchy);

        // Another evening. Who clicks the sign while it waits wants to read it now, not never.
        UIManager.Close(UIDefine.eMoBaiKaoHuo);
        LocalStorage.SetInt($"EveningLight_{Global.Data.RoleID}", 0);
        BannerQueue.ShowText(BannerQueue.Rank.Story, "Found");
        UIManager.Instance.OpenUI(UIDefine.eMoBaiKaoHuo, 100.0);
        Until(() => UIManager.Instance.TryGetUI(out light));
        Step(2);
        Assert.False(light!.Info.Host.ActiveInHierarchy);
        light.LampBtn.Press();
        Step(2);
        Assert.True(light.Info.Host.ActiveInHierarchy);
    }

    /// <summary>Both have the same place: one was read through the other. And a hero who runs up to a great foe begins to fight within its film.</summary>
    [Fact]
    public void What_the_player_is_told_above_a_window_hides_for_a_while_where_he_goes()
    {
        LogIn("anna");
        UIManager.Instance.Suppression.Suppress(this, UI.SuppressedParts.Cutscene);
        UIManager.Instance.OpenUI(UIDefine.eAutoFindRoadHint);
        var way = Wait<RouteHintPart>();
        Step();
        Assert.False(way.Content.ActiveSelf);
        UIManager.Instance.Suppression.Release(this);
        Press(Key.B);
        Wait<BagPart>();
        Step(30);
        Assert.True(way.Content.ActiveSelf);
        Super.HintMainText("Your life is full.");
        Step(30);
        Assert.False(way.Content.ActiveSelf);
        Step(200);
        Assert.True(way.Content.ActiveSelf);
    }

    /// <summary>"Go there" closes its window. For one picture the word of the way stood where it makes room for windows, and jumped down from there.</summary>
    [Fact]
    public void Where_he_goes_is_told_in_its_place_from_the_first_picture()
    {
        LogIn("anna");
        Press(Key.L);
        var window = Wait<QuestPart>();
        Until(() => window.GoBtn.isEnabled);
        RouteHintPart? way = null;
        Input.FeedKey(Key.Enter, true);
        Until(() => UIManager.Instance.TryGetUI(out way));
        Input.FeedKey(Key.Enter, false);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eTaskPart));
        Assert.InRange(PixelOf(way!.GoalText).Y / Screen.WindowHeight, 0, 0.4);
    }
}
