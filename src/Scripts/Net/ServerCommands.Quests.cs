using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Net;

// Start, progress and end of quests.
internal static partial class ServerCommands
{
    /// <summary>Types of quest goals: collecting items, and reaching a place.</summary>
    private const int CollectGoal = 2, LocationGoal = 11;

    private static void OnQuestAccepted(TaskData task)
    {
        if (Role.TaskDataList?.Count >= GData.MaxObjectsOfOneKind)
            return;
        (Role.TaskDataList ??= []).Add(task);
        KyAudioManager.Instance.PlaySound("ui_reward");
        RedDots.Refresh();
        // Side quests may be accepted without a dialog, so show the NPC's words here.
        if (ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is { TaskClass: not 0, AcceptTalk.Length: > 0 } row)
        {
            Super.HintMainText(AcceptText());
            ChatLog.AddSystemMessage(AcceptText);

            string AcceptText() => string.Format(Global.GetLang("{0}: {1}"), Global.GetLang(ConfigNPCs.GetNPCNameByID(row.SourceNPC)),
                Global.GetLang(row.AcceptTalk));
        }
        // Refresh the dialog that is open, because its NPC may have another quest.
        UIEventCenter.Instance.Execute(EventType.TaskBoxMiniRefresh);
    }

    private static void OnQuestProgress(int id, int first, int second)
    {
        if (Global.GetTaskDataByID(id) is not { } task)
            return;
        var isFirst = first > task.DoingTaskVal1;
        task.DoingTaskVal1 = first;
        task.DoingTaskVal2 = second;
        RedDots.Refresh();
        if (ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is not { TargetType1: not 0 } row)
            return;
        // Show the text of the goal that was reached, for example an inscription. The chat keeps it for players who missed it.
        var (goalType, goalText) = isFirst ? (row.TargetType1, row.PropsName1) : (row.TargetType2, row.PropsName2);
        if (goalType != CollectGoal && goalText.Length > 0 && Super.JugeTaskTargetComplete(row, isFirst ? 1 : 2, isFirst ? first : second))
        {
            if (goalType == LocationGoal) BannerQueue.ShowTextHere(BannerQueue.Rank.Story, Global.GetLang(goalText));
            else BannerQueue.ShowText(BannerQueue.Rank.Story, Global.GetLang(goalText));
            ChatLog.AddSystemMessage(() => Global.GetLang(goalText));
        }
        var quest = new Quest(row, task);
        if (quest.IsDone)
        {
            // End auto-fight if it was started for this quest, but not if the player has started it.
            if (Scene.AutoFight.TargetKind is >= 0 and var targetKind && (targetKind == row.TargetNPC1 || targetKind == row.TargetNPC2))
                Scene.AutoFight.StopAfterLoot();
            Super.HintMainText(string.Format(Global.GetLang("任务完成：{0}"), Global.GetLang(row.Title)));
            // Refresh the dialog that is open: team mates may have completed the quest while the player talks to its NPC.
            UIEventCenter.Instance.Execute(EventType.TaskBoxMiniRefresh);
        }
        else if (isFirst) QuestLog.ContinueWithSecondGoal(quest);
    }

    private static void OnQuestCompleted(SCCompTask completion)
    {
        if (completion.state != 0)
        {
            ShowError(completion.state);
            return;
        }
        Role.TaskDataList?.RemoveAll(task => task.DoingTaskID == completion.taskID);
        if (ConfigTasks.GetTaskXmlNodeByID(completion.taskID) is { TaskClass: 0 } row)
        {
            if (Role.CompletedMainTaskID <= 0) PlatSDKMgr.FirstTaskFinishedEvent();
            Role.CompletedMainTaskID = completion.taskID;
            Scene.UpdateGates();
            if (Super.FindNextTask((int)TaskClasses.Main) == null)
                BannerQueue.ShowText(BannerQueue.Rank.StoryEnd,
                    string.Format(Global.GetLang("湖回家了。\n谢谢你，{0}！"), TextSanitizer.ForLabel(Role.RoleName)));
            else if (ConfigTasks.GetTaskZhangJieVO(row.TaskZhangJieID) is { } chapter && chapter.EndTaskID == completion.taskID)
                BannerQueue.ShowText(BannerQueue.Rank.Story, string.Format(Global.GetLang("“{0}”完"), Global.GetLang(chapter.ZhangJieName)));
        }
        RedDots.Refresh();
        KyAudioManager.Instance.PlaySound("ui_reward");
        Scene.ServerCompeteTask(completion.roleID, completion.npcID, completion.taskID, completion.state);
        UIEventCenter.Instance.Execute(EventType.TaskBoxMiniRefresh);
    }
}
