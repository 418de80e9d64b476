using System.Diagnostics;
using System.Numerics;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Npcs;
using Xunit;
using Goal = Dawnmere.Realms.World.Goal;

namespace Dawnmere.Builder.Tests;

/// <summary>Dialogs with NPCs, and the camera during them.</summary>
public sealed class DialogTests(GamePackage package) : EncounterTestBase(package)
{
    [Fact]
    public void Double_click_hands_in_a_quest_without_accepting_the_next()
    {
        const int rowan = 201, bella = 202, firstQuest = 1001, nextQuest = 1002;
        LogIn("bert");
        SendGmCommand("moveto 1 3250 3750");
        NpcDialog.Open(rowan);
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eNPCDoingTaskPart));
        Step(40);
        GetPage().AnswerBtn.Press();
        Until(static () => Global.GetTaskDataByID(firstQuest) != null);
        SendGmCommand("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Leader!.cx < 2700);
        NpcDialog.Open(bella);
        Until(static () => QuestLog.QuestsAt(bella).Count == 1);
        NpcDialog.Open(bella);
        Step(40);
        GetPage().AnswerBtn.Press();
        // The second click must be ignored even if the server's answer takes longer than a double click.
        GameLoop.Step(1);
        for (var begin = Stopwatch.StartNew(); GetPage().AnswerBtn.Text != Global.GetLang("接受"); GameLoop.Step(0.00001))
            Assert.True(begin.Elapsed < TimeSpan.FromMinutes(1), "the next page does not come");
        GetPage().AnswerBtn.Press();
        Step(60);
        Assert.Null(Global.GetTaskDataByID(nextQuest));
        GetPage().AnswerBtn.Press();
        Until(static () => Global.GetTaskDataByID(nextQuest) != null);

        static NPCDoingTaskPart GetPage() => (NPCDoingTaskPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eNPCDoingTaskPart)!;
    }

    /// <summary>John gives the next main quest and takes back a side quest. A page ignores the key press that has opened it.</summary>
    [Fact]
    public void Interaction_key_goes_through_all_quests_of_an_NPC()
    {
        const int john = 208, nextQuest = 1026, sideQuest = 1106;
        LogIn("bert");
        SendGmCommand($"quest {Global.Data.RoleName} {nextQuest}");
        SendGmCommand("moveto 2 3550 1650");
        Until(static () => Global.GetTaskDataByID(sideQuest) is { DoingTaskVal1: > 0 });
        SendGmCommand("moveto 2 4050 4350");
        Until(static () => Global.Data.GameScene!.Targets.InteractionTarget?.ExtensionID == john);
        Press(Key.F);
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eNPCDialogPart));
        Press(Key.F);
        Press(Key.F);
        Step(20);
        Assert.Null(Global.GetTaskDataByID(nextQuest));
        Step(40);
        Press(Key.F);
        Until(static () => Global.GetTaskDataByID(nextQuest) != null);
        Press(Key.F);
        Step(60);
        Assert.NotNull(Global.GetTaskDataByID(sideQuest));
        Press(Key.F);
        // Wait until the server's answer has closed the page. Pressing the key once more must not open it again.
        Until(static () => !NpcDialog.IsOpen);
        Press(Key.F);
        Step(5);
        Assert.False(NpcDialog.IsOpen);
        Until(static () => Global.GetTaskDataByID(sideQuest) == null);
    }

    /// <summary>Regression: the dialog did not change when a quest was completed or unlocked while it was open.</summary>
    [Theory]
    [InlineData(TCPGameServerCmds.CMD_SPR_MODTASK, "1011:99:0")]
    [InlineData(TCPGameServerCmds.CMD_SPR_EXPCHANGE, "0:4:100")]
    public void Open_dialog_follows_quest_progress_and_levels(TCPGameServerCmds command, string fields)
    {
        const int john = 208, boarQuest = 1011;
        LogIn("anna");
        var role = Global.Data.roleData!;
        role.Level = 3;
        if (command == TCPGameServerCmds.CMD_SPR_MODTASK) role.TaskDataList = [new TaskData { DoingTaskID = boarQuest }];
        else (role.TaskDataList, role.CompletedMainTaskID) = ([], boarQuest);
        UIManager.Instance.OpenUI(UIDefine.eNPCDialogPart, john);
        var dialog = Wait<NPCDialogPart>();
        NotificationCenter.Instance.Execute((int)command,
            new SVSocketConnectEventArgs { SVFields = [$"{role.RoleID}", .. fields.Split(':')] });
        dialog.OnConfirm();
        Wait<NPCDoingTaskPart>();
    }

    /// <summary>Regression: players press Space to go on in a dialog. The hero attacked, and the camera jumped back to the scene.</summary>
    [Fact]
    public void Space_does_not_attack_during_a_dialog()
    {
        const int rowan = 201;
        LogIn("bert");
        NpcDialog.Open(rowan);
        Step(30);
        Press(Key.Space);
        Assert.True(NpcDialog.IsOpen);
        Assert.Equal(GActions.Stand, Global.Data.GameScene!.Leader!.Action);
        NpcDialog.Close();
        Press(Key.Space);
        Assert.Equal(GActions.Magic, Global.Data.GameScene.Leader.Action);
    }

    /// <summary>Regression: the hero's head was visible under the NPC's hat.</summary>
    [Fact]
    public void Hero_who_arrives_inside_an_NPC_is_moved_aside()
    {
        const int john = 208;
        LogIn("bert");
        SendGmCommand("moveto 2 4350 4650");
        Until(static () => GetDistance() is >= 69 and < 100);

        static double GetDistance() => Global.Data.GameScene is { Leader: { } leader }
            && ObjectsManager.FindSpriteByExtensionID(john) is { } npc
            ? Global.GetTwoPointDistance(leader.Coordinate, npc.Coordinate)
            : -1;
    }

    /// <summary>Regression: the camera moves after the first click, so that the second one hit the ground or another NPC and ended the
    /// dialog.</summary>
    [Fact]
    public void Double_click_on_an_NPC_does_not_end_the_dialog()
    {
        const int bella = 202;
        LogIn("bert");
        SendGmCommand("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Leader!.cx < 2700 && ObjectsManager.FindSpriteByExtensionID(bella)?.BodyObject != null);
        Step(30);
        Click(Left, ObjectsManager.FindSpriteByExtensionID(bella)!);
        Assert.True(NpcDialog.IsOpen);
        Step(12);
        Input.FeedPointer(new Vector2(Screen.Width * 0.6f, Screen.Height * 0.3f));
        Input.FeedButton(Left, true);
        Step();
        Input.FeedButton(Left, false);
        Step(30);
        Assert.True(NpcDialog.IsOpen);
    }

    [Fact]
    public void Camera_focuses_an_NPC_that_is_loaded_after_the_dialog_begins()
    {
        const int vero = 210;
        LogIn("bert");
        SendGmCommand("moveto 3 1400 5500");
        Until(static () => Global.Data.GameScene is { MapCode: 3, Leader: not null });
        if (!NpcDialog.IsOpen) NpcDialog.Open(vero);
        Until(static () => ObjectsManager.FindSpriteByExtensionID(vero)?.CurrTrans != null);
        Step(200);
        Assert.True(NpcDialog.IsOpen);
        Assert.InRange(Vector3.Distance(Global.MainCamera!.Transform.Position,
            ObjectsManager.FindSpriteByExtensionID(vero)!.CurrTrans!.Position), 4, 7.5f);
    }

    [Fact]
    public void Camera_focuses_the_NPC_and_returns_after_the_dialog()
    {
        const int apothecary = 204, bella = 202;
        LogIn("bert");
        SendGmCommand("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Leader!.cx < 2700 && FindTransform(apothecary) != null && FindTransform(bella) != null);
        var normalDistance = DistanceTo(apothecary);
        var npcRotation = FindTransform(bella)!.Rotation;
        foreach (var (npcID, frames) in new[] { (apothecary, 120), (bella, 150), (apothecary, 20), (bella, 150) })
        {
            NpcDialog.Open(npcID);
            Step(frames);
            if (frames < 100)
                continue;
            Assert.InRange(DistanceTo(npcID), 4, 7.5f);
            Assert.InRange(Angles.Between(FindTransform(npcID)!.Forward,
                Global.MainCamera!.Transform.Position - FindTransform(npcID)!.Position),
                0, 40);
        }
        var leader = Global.Data.GameScene!.Leader!;
        // The ground beside the NPC's face reaches to the horizon: a click there only ends the dialog.
        var position = leader.Coordinate;
        Global.Data.GameScene.HandleAS3MouseDownEvent(new Vector2(Screen.Width * 0.95f, Screen.Height * 0.2f));
        Step(30);
        Assert.Equal((false, position), (NpcDialog.IsOpen, leader.Coordinate));
        NpcDialog.Open(apothecary);
        Step(150);
        // Walking away ends the dialog, so that the player sees where he goes.
        Assert.True(Global.Data.GameScene.LinearMove(leader, new Point(leader.cx, leader.cy + 200), GActions.Run));
        Step(150);
        Assert.False(NpcDialog.IsOpen);
        Assert.Equal(normalDistance, DistanceTo(apothecary), 2f);
        NpcDialog.Open(bella);
        Step(150);
        Assert.InRange(DistanceTo(bella), 4, 7.5f);
        // An attack on a hero with little health also ends the dialog.
        foreach (var (share, isOpen) in new[] { (0.6, true), (0.4, false) })
        {
            leader.VLife = leader.VLifeMax * share;
            leader.LastInjuredTicks = Global.GetCorrectLocalTime() + 1;
            Step(30);
            Assert.Equal(isOpen, NpcDialog.IsOpen);
        }
        Step(150);
        Assert.Equal(normalDistance, DistanceTo(apothecary), 1f);
        Assert.Equal(npcRotation, FindTransform(bella)!.Rotation);

        static Transform? FindTransform(int npcID) => ObjectsManager.FindSpriteByExtensionID(npcID)?.CurrTrans;

        static float DistanceTo(int npcID) => Vector3.Distance(Global.MainCamera!.Transform.Position, FindTransform(npcID)!.Position);
    }

    [Fact]
    public void Dialog_and_route_hint_name_the_latest_NPC()
    {
        LogIn("anna");
        foreach (var npcID in new[] { 201, 202 })
        {
            var name = Global.GetLang(ConfigNPCs.GetNPCNameByID(npcID));
            PlayZoneFacade.LeftButtonClickOnSprite!(this, new SpriteNotifyEventArgs { ShowDlg = true, ExtensionID = npcID });
            Assert.Equal(name,
                UIManager.Instance.AllPanels.OfType<NpcWindow>().Single().GetObj().GetComponentInChildren<NpcHeader>()!.NpcName.text);
            Global.Data.TargetNpcID = npcID;
            Global.Data.GameScene!.AutoFindRoad(1, Global.GetNPCPointByID(1, npcID), 150, ExtActionTypes.EXTACTION_NPCDLG, 0);
            Assert.Contains(name, ((RouteHintPart)UIManager.Instance.GetIPanelByUIDefine(UIDefine.eAutoFindRoadHint)!).GoalText.text);
        }
        UIManager.Instance.OpenUI(UIDefine.Die);
        Press(Key.B);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eBackPack));
    }

    [Theory]
    [InlineData(Key.Enter, "yes")]
    [InlineData(Key.Escape, "no")]
    [InlineData(null, "no")]
    public void Question_is_answered_exactly_once(Key? key, string expected)
    {
        List<string> answers = [];
        UIMessageBoxMgr.ShowMessageBoxToVipRecycleTips("1", "2", "3", "4", "5", () => answers.Add("yes"), () => answers.Add("no"));
        var question = Wait<RecyclePart>();
        Assert.Equal(("1", "2\n3\n4\n5"), (question.Title.text, question.Message.text));
        Step(65);
        if (key is { } pressed) Press(pressed);
        else UIManager.Close(UIDefine.VipRecycleTips);
        question.OkBtn.Press();
        Step(30);
        Assert.Equal([expected], answers);
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.VipRecycleTips));
    }

    /// <summary>The interaction key ends auto-fight, as a click does. Regression: auto-fight went on beside the dialog and interrupted the
    /// gathering.</summary>
    [Fact]
    public void Dialog_or_gathering_ends_auto_fight()
    {
        const int Bella = 202, Herb = 501, HerbQuest = 1006;
        LogIn("bert");
        Global.Data.roleData!.TaskDataList = [new TaskData { DoingTaskID = HerbQuest }];
        SendGmCommand("moveto 1 2650 3350");
        foreach (var targetID in new[] { Bella, Herb })
        {
            // Nine, because some of the herbs are out of reach.
            if (targetID == Herb) SendGmCommand($"summon {Herb} 9");
            Until(() => Global.Data.GameScene!.Targets.InteractionTarget?.ExtensionID == targetID);
            Global.Data.GameScene!.StartAutoFight(-1, true);
            Until(Global.IsAutoFighting);
            Press(Key.F);
            // The hero may have to walk a step first.
            Until(() => (NpcDialog.IsOpen, Gathering.IsBusy) == (targetID == Bella, targetID == Herb));
            Assert.False(Global.IsAutoFighting());
            NpcDialog.Close();
        }
    }

    /// <summary>Auto-fight continues after an evasion, but not if the player starts a dialog meanwhile. Regression: the hero fought beside
    /// the open dialog.</summary>
    [Fact]
    public void Dialog_after_an_evasion_keeps_auto_fight_off()
    {
        const int Bella = 202, Slime = 101;
        LogIn("bert");
        var scene = Global.Data.GameScene!;
        SendGmCommand("moveto 1 2650 3350");
        Until(() => scene.Targets.InteractionTarget?.ExtensionID == Bella);
        SendGmCommand($"summon {Slime} 1");
        scene.StartAutoFight(-1, true);
        Until(() => Global.IsAutoFighting() && scene.SelectedSprite is { VLife: > 0 });
        Input.FeedKey(Key.W, true);
        Step(8);
        Press(Key.F);
        Input.FeedKey(Key.W, false);
        Until(static () => NpcDialog.IsOpen);
        for (var i = 0; i < 90; i++)
        {
            Step();
            Assert.False(Global.IsAutoFighting());
        }
    }

    [Fact]
    public void Interaction_key_is_ignored_while_panels_are_hidden()
    {
        const int Bella = 202;
        LogIn("bert");
        SendGmCommand("moveto 1 2650 3350");
        Until(static () => Global.Data.GameScene!.Targets.InteractionTarget?.ExtensionID == Bella);
        foreach (var isHidden in new[] { true, false })
        {
            UIManager.Instance.Suppression.Set(this, SuppressedParts.Panels, isHidden);
            Step(2);
            Press(Key.F);
            Step(60);
            Assert.Equal(!isHidden, NpcDialog.IsOpen);
        }
    }

    [Fact]
    public void Dialog_at_the_end_of_a_route_waits_for_open_options()
    {
        const int bella = 202;
        LogIn("bert");
        SendGmCommand("moveto 1 2650 2750");
        Until(static () => Global.Data.GameScene!.Leader!.cy < 2800);
        Global.Data.GameScene!.AutoFindRoad(1, Global.GetNPCPointByID(1, bella), ArrivalAction.TalkTo(bella));
        Until(static () => Global.Data.GameScene!.Leader!.Action == GActions.Run);
        UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        Until(static () => Global.Data.GameScene!.Leader!.Action != GActions.Run);
        Step(60);
        Assert.False(NpcDialog.IsOpen);
        UIManager.Close(UIDefine.eSystemSettingPart);
        Until(static () => NpcDialog.IsOpen);
    }
}
