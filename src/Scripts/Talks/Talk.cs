using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.Talks;

/// <summary>Leads from a click on a villager to the right window.</summary>
internal static class Talk
{
    private static readonly UIDefine[] Windows = [UIDefine.eNPCDialogPart, UIDefine.eNPCDoingTaskPart, UIDefine.eNPCSalePart, UIDefine.ePortableBag, UIDefine.eHeChengPart];

    public static bool IsOpen => Array.Exists(Windows, UIManager.Instance.UIIsOpen);

    /// <summary>A single quest opens its page at once.</summary>
    public static void Begin(int villager)
    {
        // An open window would stay with its own villager.
        End();
        var role = Global.Data.roleData!;
        // The server may know that a quest has sent the hero here.
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_CLICKON, new CS_ClickOn { RoleId = role.RoleID, MapCode = role.MapCode, NpcId = villager }, inWorld: true);
        UIManager.Instance.OpenUI(QuestBook.Of(villager).Count == 1 ? UIDefine.eNPCDoingTaskPart : UIDefine.eNPCDialogPart, villager);
    }

    public static void End()
    {
        foreach (var window in Windows) UIManager.Close(window);
    }
}
