using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Chat;

/// <summary>What happens when a word of the chat is clicked. What it leads to is checked again here.</summary>
internal static class ChatLinks
{
    public static void OnLinkClicked(EventObject e)
    {
        if (e is not DefaultEventObject { Param: [SceneObject word, List<GoodsData> goods, ..] } || word.GetComponent<RichTextLinkText>()?.linkText is not { Length: > 0 } link)
            return;
        var mark = link.IndexOf('_');
        if (mark < 0)
            return;
        var kind = link[..mark];
        var about = link[(mark + 1)..];
        switch (kind)
        {
            case "Role":
                ChatInput.StartPrivateChat(about);
                break;
            case "Face" when ChatSymbolConfig.Singleton.ChatSymbolDict.TryGetValue((uint)Number(about), out var face):
                ChatInput.FocusAndInsert(face.ShowName);
                break;
            case "Accept" or "Refuse":
                TeamState.Answer(Number(about), kind == "Accept");
                break;
            case "Greet":
                Emotes.Play(about);
                break;
            case "Goods" when goods.Find(item => $"{item.Id}" == about) is { } shown:
                ChatGoodsTooltip.Current?.Show(shown);
                break;
            case "Map" or "Transfer" when about.Split('|', '_') is [var map, var x, var y, ..]:
                WalkTo(Number(map), Number(x), Number(y));
                break;
            case "HongBao":
                if (!UIPointer.isDoubleClick) GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_HONGBAODEATILS, $"{Global.Data.roleData!.RoleID}:{Number(about)}", inWorld: true);
                break;
            case "TargetUI" when Number(about) == EventSubscriptions.EveningLightLink && !MoBaiKaoHuoLogic.Instance.IsOpen():
                // The line that tells of it stays when it has gone out.
                Super.HintMainText(Global.GetLang("晚上六点到十一点，喷泉边的灯会教你东西。"));
                break;
            case "TargetUI":
                TravelTo(ConfigFunctionWord.MapOf(Number(about)), () => ConfigFunctionWord.CallFunWord(Number(about)));
                break;
            case "OpenUI":
                PlayZone.ShowUI_Proxy((SaverinUI)Number(about), false, -1, ShowUIOpenType.UIForceOpen);
                break;
            default:
                Super.HintMainText(Global.GetLang("暂未开启"));
                break;
        }

        static int Number(string text) => ConvertExt.SafeConvertToInt32(text);
    }

    /// <summary>The fallen read the chat, too, but go nowhere.</summary>
    private static void TravelTo(int map, Action way)
    {
        if (Global.Data.roleData is { LifeV: <= 0 }) Super.HintMainText(Global.GetLang("你倒下了。"));
        else DungeonStatePart.TravelTo(map, way);
    }

    private static void WalkTo(int map, int x, int y)
    {
        if (Global.Data.GameScene is not { } scene || ConfigSettings.GetSettingMapVOByCode(map) == null)
            return;
        TravelTo(map, () =>
        {
            // A visit to a dungeon counts: he says at its gate that he wants it.
            if (map != scene.MapCode && ConfigFuBen.GetFuBenVOByMapCode(map) is { } dungeon && ConfigSettings.VerfyEnterMap(map, false)) MapPlace.WalkToDungeonGate(dungeon);
            else if (scene.AutoFindRoad(map, new Point(x, y), ArrivalAction.None)) scene.ProcessAutoFindRoad();
            // For whom a land is too high hears of its level instead.
            else if (ConfigSettings.VerfyEnterMap(map, false)) Super.HintMainText(Global.GetLang("走不到那里。"));
        });
    }
}
