using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Chat;

/// <summary>Handles clicks on links in the chat. The content of a link may come from another player, so it is checked here.</summary>
internal static class ChatLinks
{
    public static void OnLinkClicked(EventObject e)
    {
        if (e is not DefaultEventObject { Param: [SceneObject linkObject, List<GoodsData> goods, ..] })
            return;
        if (linkObject.GetComponent<RichTextLinkText>()?.linkText?.Split('_', 2) is [var type, var value]) Open(type, value, goods);
    }

    /// <summary>Runs the action of a link.</summary>
    /// <param name="goods">The items that the message links to.</param>
    private static void Open(string type, string value, List<GoodsData> goods)
    {
        switch (type)
        {
            case "Role":
                ChatInput.StartPrivateChat(value);
                break;
            case "Face" when ChatSymbolConfig.Singleton.ChatSymbolDict.TryGetValue((uint)Number(value), out var emoji):
                ChatInput.FocusAndInsert(emoji.ShowName);
                break;
            case "Accept" or "Refuse":
                TeamState.Answer(Number(value), type == "Accept");
                break;
            case "Greet":
                Emotes.Play(value);
                break;
            case "Goods" when goods.Find(item => $"{item.Id}" == value) is { } shown:
                ChatGoodsTooltip.Current?.Show(shown);
                break;
            case "Map" or "Transfer" when value.Split('|', '_') is [var map, var x, var y, ..]:
                WalkTo(Number(map), Number(x), Number(y));
                break;
            case "HongBao":
                if (!UIPointer.isDoubleClick)
                    GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_HONGBAODEATILS, $"{Global.Data.roleData!.RoleID}:{Number(value)}",
                        inWorld: true);
                break;
            case "TargetUI" when Number(value) == EventSubscriptions.EveningLightLink && !MoBaiKaoHuoLogic.Instance.IsOpen():
                // The link stays in the chat after the event has ended. Tell the player when it takes place.
                Super.HintMainText(Global.GetLang("晚上六点到十一点，喷泉边的灯会教你东西。"));
                break;
            case "TargetUI":
                TravelTo(ConfigFunctionWord.MapOf(Number(value)), () => ConfigFunctionWord.CallFunWord(Number(value)));
                break;
            case "OpenUI":
                PlayZone.ShowUI_Proxy((SaverinUI)Number(value), false, -1, ShowUIOpenType.UIForceOpen);
                break;
            default:
                Super.HintMainText(Global.GetLang("暂未开启"));
                break;
        }

        static int Number(string text) => ConvertExt.SafeConvertToInt32(text);
    }

    /// <summary>Starts auto-travel, unless the hero is dead.</summary>
    private static void TravelTo(int map, Action startTravel)
    {
        if (Global.Data.roleData is { LifeV: <= 0 }) Super.HintMainText(Global.GetLang("你倒下了。"));
        else DungeonStatePart.TravelTo(map, startTravel);
    }

    private static void WalkTo(int map, int x, int y)
    {
        if (Global.Data.GameScene is not { } scene || ConfigSettings.GetSettingMapVOByCode(map) == null)
            return;
        TravelTo(map, () =>
        {
            // Entering a dungeon uses up an entry, so the hero stops at its gate and the player decides.
            if (map != scene.MapCode && ConfigFuBen.GetFuBenVOByMapCode(map) is { } dungeon && ConfigSettings.VerfyEnterMap(map, false))
                MapPlace.WalkToDungeonGate(dungeon);
            else if (scene.AutoFindRoad(map, new Point(x, y), ArrivalAction.None)) scene.ProcessAutoFindRoad();
            // If the hero's level is too low, AutoFindRoad has already told the player.
            else if (ConfigSettings.VerfyEnterMap(map, false)) Super.HintMainText(Global.GetLang("走不到那里。"));
        });
    }
}
