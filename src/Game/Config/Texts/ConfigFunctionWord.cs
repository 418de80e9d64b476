namespace Dawnmere.Game;

/// <summary>Clickable phrases in chat messages. Some of them start auto-travel to a place.</summary>
public static class ConfigFunctionWord
{
    private const int ArrivalRange = 300; // centimetres

    private static readonly Table<FunctionWordVO> Words = new();

    public static FunctionWordVO? GetFunWordVO(int id) => Words.Find(id);

    /// <summary>Returns the map that the phrase leads to, or 0 if it leads nowhere.</summary>
    public static int MapOf(int id) => GetFunWordVO(id) is { } word ? Command.Read(word.CMD, minParts: 3)?.Map ?? 0 : 0;

    /// <summary>Starts auto-travel to the phrase's place, where its command is executed.</summary>
    public static void CallFunWord(int id)
    {
        if (GetFunWordVO(id) is not { } word || Command.Read(word.CMD, minParts: 3) is not { } command || Global.Data is not { } data)
            return;
        data.GameScene?.AutoFindRoad(command.Map, new Point(command.X, command.Y),
            new ArrivalAction(ExtActionTypes.EXACTION_TARGETUI, Command: word.LinkID + "|" + word.CMD));
    }

    /// <summary>Executes the command of a phrase after auto-travel. Returns false if the player is not at the place.</summary>
    public static bool ExecCmd(string text)
    {
        var bar = text.IndexOf('|');
        if (bar < 0 || Global.Data is not { PlayGame: true, roleData: { } role } data
            || Command.Read(text[(bar + 1)..], minParts: 5) is not { } command)
            return false;
        if (role.MapCode != command.Map ||
            data.GameScene?.Leader is { } leader
                && !Global.InCircle(new Point(leader.cx, leader.cy), new Point(command.X, command.Y), ArrivalRange))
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

    /// <summary>A parsed command: "MAP:1 POSX:500 POSY:600 CMDID:12 PARAM:...". Auto-travel needs the first three parts, execution all
    /// five.</summary>
    private sealed record Command(int Map, int X, int Y, int Id, string Parameter)
    {
        public static Command? Read(string text, int minParts)
        {
            // The last part may contain spaces.
            var parts = text.Split(' ', 5);
            return parts.Length >= minParts
                ? new Command(Number(0, "MAP:"), Number(1, "POSX:"), Number(2, "POSY:"), Number(3, "CMDID:"), Part(4, "PARAM:"))
                : null;

            string Part(int index, string name) => parts.ElementAtOrDefault(index)?.Replace(name, "") ?? "";

            int Number(int index, string name) => ConvertExt.SafeConvertToInt32(Part(index, name));
        }
    }
}
