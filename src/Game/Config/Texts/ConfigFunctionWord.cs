namespace Dawnmere.Game;

/// <summary>Phrases of the chat that can be clicked, and the walks that some of them start.</summary>
public static class ConfigFunctionWord
{
    public const string GAME_CONFIG_FUNCTIONWORD = "Config/FunctionWord.xml";

    private const int NearEnough = 300; // centimetres

    public static readonly Dictionary<int, FunctionWordVO> FunWordDic = [];

    public static void PreCacheNodes() => XmlTable.Load(GAME_CONFIG_FUNCTIONWORD, Consts.GAME_RES_NAME, ParseXMLToVO);

    public static void ParseXMLToVO(string textContent, string xmlName, string resName) =>
        XmlTable.Fill<FunctionWordVO>(textContent, "Item", xmlName, resName, static row => FunWordDic[row.ID] = row);

    public static void InitFunWordVO()
    {
        if (FunWordDic.Count == 0)
            PreCacheNodes();
    }

    public static FunctionWordVO? GetFunWordVO(int id)
    {
        InitFunWordVO();
        return FunWordDic.GetValueOrDefault(id);
    }

    /// <summary>Sends the leader to the word's place; what it does there is remembered until it arrives.</summary>
    public static void CallFunWord(int id)
    {
        if (GetFunWordVO(id) is not { } word || Command.Read(word.CMD) is not { } command || Global.Data is not { } data)
            return;
        data.GameScene?.AutoFindRoad(command.Map, command.X, command.Y, 0, ExtActionTypes.EXACTION_TARGETUI, 0);
        data.AutoRoadTargetUICmd = word.LinkID + "|" + word.CMD;
    }

    /// <summary>Does at the end of a walk what was remembered, if the leader is there; tells whether it did.</summary>
    public static bool ExecCmd(string text)
    {
        var bar = text.IndexOf('|');
        if (bar < 0 || Global.Data is not { PlayGame: true, roleData: { } role } data || Command.Read(text[(bar + 1)..]) is not { } command)
            return false;
        if (role.MapCode != command.Map ||
            data.GameScene?.Leader is { } leader && !Global.InCircle(new Point(leader.cx, leader.cy), new Point(command.X, command.Y), NearEnough))
            return false;
        if (ConvertExt.SafeConvertToInt32(text[..bar]) is > 0 and var panel)
        {
            PlayZone.ShowUI_Proxy((SaverinUI)panel, false, -1, ShowUIOpenType.AccessNpcOpen);
            return true;
        }
        if (command.Id < 0)
            return false;
        Super.ShowNetWaiting();
        GameInstance.Game.Send((TCPGameServerCmds)command.Id, data.RoleID + ":" + command.Parameter);
        return true;
    }

    /// <summary>"MAP:1 POSX:500 POSY:600 CMDID:12 PARAM:..."</summary>
    private sealed record Command(int Map, int X, int Y, int Id, string Parameter)
    {
        public static Command? Read(string text) => text.Split(' ') is { Length: 5 } parts
            ? new Command(Number(parts[0], "MAP:"), Number(parts[1], "POSX:"), Number(parts[2], "POSY:"), Number(parts[3], "CMDID:"), parts[4].Replace("PARAM:", ""))
            : null;

        private static int Number(string part, string prefix) => ConvertExt.SafeConvertToInt32(part.Replace(prefix, ""));
    }
}
