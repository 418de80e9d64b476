using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Npcs;

namespace Dawnmere.Scripts.Net;

// Quests that begin, go on and end.
internal static partial class Commands
{
    /// <summary>Kinds of goals: what is to be brought, and a place to go to. All but the first may say what there is to see once they are reached.</summary>
    private const int CollectGoal = 2, LocationGoal = 11;

    private static void OnQuestAccepted(TaskData task)
    {
        (Role.TaskDataList ??= []).Add(task);
        KyAudioManager.Instance.PlaySound("ui_reward");
        RedDots.Refresh();
        // What comes by itself nobody has told him yet.
        if (ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is { TaskClass: not 0, AcceptTalk.Length: > 0 } row)
        {
            Super.HintMainText(Words());
            ChatLog.AddSystemMessage(Words);

            string Words() => string.Format(Global.GetLang("{0}: {1}"), Global.GetLang(ConfigNPCs.GetNPCNameByID(row.SourceNPC)), Global.GetLang(row.AcceptTalk));
        }
        // Whoever has given it may have more to say.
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
        // What there is to read where he was sent, or to see in the last foe, also if more is to be done there. Who looked away finds it in the chat.
        var (kind, found) = isFirst ? (row.TargetType1, row.PropsName1) : (row.TargetType2, row.PropsName2);
        if (kind != CollectGoal && found.Length > 0 && Super.JugeTaskTargetComplete(row, isFirst ? 1 : 2, isFirst ? first : second))
        {
            if (kind == LocationGoal) BannerQueue.ShowTextHere(BannerQueue.Rank.Story, Global.GetLang(found));
            else BannerQueue.ShowText(BannerQueue.Rank.Story, Global.GetLang(found));
            ChatLog.AddSystemMessage(() => Global.GetLang(found));
        }
        var quest = new Quest(row, task);
        if (quest.IsDone)
        {
            // What the hero fought for is done. Whom the player has told to fight by himself goes on.
            if (Scene.AutoFight.TargetKind is >= 0 and var foe && (foe == row.TargetNPC1 || foe == row.TargetNPC2)) Scene.AutoFight.StopAfterLoot();
            Super.HintMainText(string.Format(Global.GetLang("任务完成：{0}"), Global.GetLang(row.Title)));
            // Friends may have done it while he speaks with whoever waits for it.
            UIEventCenter.Instance.Execute(EventType.TaskBoxMiniRefresh);
        }
        else if (isFirst) QuestLog.ContinueWithSecondGoal(quest);
    }

    private static void OnQuestCompleted(SCCompTask done)
    {
        if (done.state != 0)
        {
            ShowError(done.state);
            return;
        }
        Role.TaskDataList?.RemoveAll(task => task.DoingTaskID == done.taskID);
        if (ConfigTasks.GetTaskXmlNodeByID(done.taskID) is { TaskClass: 0 } row)
        {
            if (Role.CompletedMainTaskID <= 0) PlatSDKMgr.FirstTaskFinishedEvent();
            Role.CompletedMainTaskID = done.taskID;
            Scene.UpdateGates();
            if (Super.FindNextTask((int)TaskClasses.Main) == null)
                BannerQueue.ShowText(BannerQueue.Rank.StoryEnd, string.Format(Global.GetLang("湖回家了。\n谢谢你，{0}！"), TextSanitizer.ForLabel(Role.RoleName)));
            else if (ConfigTasks.GetTaskZhangJieVO(row.TaskZhangJieID) is { } chapter && chapter.EndTaskID == done.taskID)
                BannerQueue.ShowText(BannerQueue.Rank.Story, string.Format(Global.GetLang("“{0}”完"), Global.GetLang(chapter.ZhangJieName)));
        }
        RedDots.Refresh();
        KyAudioManager.Instance.PlaySound("ui_reward");
        Scene.ServerCompeteTask(done.roleID, done.npcID, done.taskID, done.state);
        UIEventCenter.Instance.Execute(EventType.TaskBoxMiniRefresh);
    }
}
