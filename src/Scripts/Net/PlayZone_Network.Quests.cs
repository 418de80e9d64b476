using Dawnmere.Scripts.Guides;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Talks;

namespace Hotfix.Net;

// Quests that begin, go on and end.
public static partial class PlayZone_Network
{
    private static void HearOfQuests()
    {
        On(TCPGameServerCmds.CMD_SPR_CAIJI_START, static e => HearOfWork(e, Gathering.Start));
        On(TCPGameServerCmds.CMD_SPR_CAIJI_FINISH, static e => HearOfWork(e, static _ => QuestBook.GoOnGathering()));
        On<TaskData>(TCPGameServerCmds.CMD_SPR_NEWTASK, static task =>
        {
            (Role.TaskDataList ??= []).Add(task);
            KyAudioManager.Instance.PlaySound("ui_reward");
            RedDots.Look();
            // Who has taken a quest from somebody is done talking.
            Talk.End();
        });
        On(TCPGameServerCmds.CMD_SPR_MODTASK, static e =>
        {
            if (e.SVFields is not { Length: >= 4 } fields || Global.GetTaskDataByID(Global.SafeConvertToInt32(fields[1])) is not { } task)
                return;
            (task.DoingTaskVal1, task.DoingTaskVal2) = (Global.SafeConvertToInt32(fields[2]), Global.SafeConvertToInt32(fields[3]));
            RedDots.Look();
            if (ConfigTasks.GetTaskXmlNodeByID(task.DoingTaskID) is not { TargetType1: not 0 } row)
                return;
            var quest = new Quest(row, task);
            if (quest.IsDone)
            {
                // What the hero fought for is done.
                Scene.CancelAutoFight(0, true);
                Super.HintMainText(string.Format(Global.GetLang("任务完成：{0}"), Global.GetLang(row.Title)));
            }
            else QuestBook.GoOnFighting(quest);
        });
        On<SCCompTask>(TCPGameServerCmds.CMD_SPR_COMPTASK, static done =>
        {
            if (done.state != 0)
            {
                Refuse(done.state);
                return;
            }
            Role.TaskDataList?.RemoveAll(task => task.DoingTaskID == done.taskID);
            if (ConfigTasks.GetTaskXmlNodeByID(done.taskID) is { TaskClass: 0 })
            {
                if (Role.CompletedMainTaskID <= 0) PlatSDKMgr.FirstTaskFinishedEvent();
                Role.CompletedMainTaskID = done.taskID;
            }
            RedDots.Look();
            KyAudioManager.Instance.PlaySound("ui_reward");
            Scene.ServerCompeteTask(done.roleID, done.npcID, done.taskID, done.state);
            UIEventCenter.Instance.Execute(EventType.TaskBoxMiniRefresh);
        });
    }

    private static void HearOfWork(SVSocketConnectEventArgs e, Action<int> agreed)
    {
        if (e.SVFields is not { Length: >= 3 } fields)
            return;
        if (Global.SafeConvertToInt32(fields[2]) is not 0 and var reason) Refuse(reason);
        else agreed(Global.SafeConvertToInt32(fields[1]));
    }
}
