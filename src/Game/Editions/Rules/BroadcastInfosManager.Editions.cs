/*
 * Posts the text of a message id to the system chat, skipping id 0 and empty texts.
 */
namespace ZaVidaRideva.GameEngine.Logic;

public static partial class BroadcastInfosManager
{
    public static void AddSystemMsg(int id)
    {
        if (id != 0 && GetTextLink(id) is { Length: > 0 } text)
            UIEventCenter.Instance.Execute(EventType.ChatBox_SendGoodURL, null, ChatTypeIndexes.System, text);
    }
}
