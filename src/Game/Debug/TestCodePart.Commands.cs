using System.Globalization;

namespace Dawnmere.Game;

// What the rows do. Most send a GM command and close the panel.
public sealed partial class TestCodePart
{
    /// <summary>Runs the row whose button was pressed.</summary>
    /// <param name="str">Fields of the row.</param>
    public void AddOnClick(string[] str)
    {
        var key = int.Parse(str[1], CultureInfo.InvariantCulture);
        try
        {
            if (RunRow(key, GetText(key)))
                showMenu = false;
        }
        catch (ArgumentOutOfRangeException)
        {
            // A value is missing, so nothing was sent.
            showMenu = false;
        }
    }

    /// <summary>Runs a row.</summary>
    /// <returns>Whether the panel closes.</returns>
    private bool RunRow(int key, List<string> v)
    {
        if (FindValueCount(key) is { } count && v.Count != count)
            OBDebug.Log("错误编写" + key);
        if (FindGmCommand(key, v) is { } command)
            return SendCommand(command) && !StaysOpen(key);
        switch (key)
        {
            case 5: return BoostAttributes();
            case 12: return ShowTestPopup("信息提示弹窗测试");
            case 14: return ReportMemory();

            case 204: return GiveSuit(v[0]);
            case 205: return RaiseVip();
            case 206: return ShowAndLogError($"RoleId:{Role.RoleID}");
            case 207: return ShowAndLogError("RoleName:" + Role.RoleName);
            case 209: return ShowTestDamage();
            case 211: return CloneLeader();
            case 213: return ToggleFrameCounter();
            case 214: return SendTestRequest(v[0], v[1]);
            case 215: return !ClearTestRequestFields();
            case 216: return GiveFragments(ParseLeadingInt(v[0]));

            case 300: return !ChangeLanguage();
            case 301: return !LoseConnection();
            case 303: return !WriteVisibleCells();
            case 305: return !SwapResolution();
            case 307 or 311 or 312 or 313: return false;
            case 314: return TogglePing();
            case 315: return GiveItem(ParseLeadingInt(v[0]), 1);
            case 702: return SetTime(GetText(701), v);
            case 777: return SendWorldChat(TestGUIData.SetOrderStr = v[0]);

            case 402: return ShowHelp(key, v);
            case 403 or 412: return RunScriptRow(key, v);
            case 406: return SetLevel(v[0], v[1]);
            case 407: return v[0].Length == 0 || SendCommand($"-addexp {RoleName} {v[0]}");
            case 408: return RaiseLevelTo(ParseInt(v[0]));
            case 416: return (Context.IsAPPVerify = !Context.IsAPPVerify) || true;

            case 501: return !SelectNextMoneyType();
            case 502: return !GiveMoney(GetText(501));
            case 503: return !GiveGoods(v);
            case 511: return FindGoods(v[0]);
            case 512: return RequestMarketList(v);

            case 601: return SetBossBarrier(ParseLeadingInt(v[0]), v[1]);
            case 606: return ShowDecoration(ParseLeadingInt(v[0]));
            case 610: return TeleportLeader(ParseLeadingInt(v[0]), ParseLeadingInt(v[1]), ParseLeadingInt(v[2]));
            default: return IsEmptyRow(key);
        }
    }

    /// <summary>Returns the command of a row that only sends one command, or null.</summary>
    private static string? FindGmCommand(int key, List<string> v) => key switch
    {
        1 => "-version",
        2 => "-clearrolebag",
        3 => "-reloadall",
        6 => "-reloadph",
        7 => $"-addshenqi {ParseInt(v[0])} {ParseInt(v[1])}",
        9 => $"-addenai {ParseInt(v[0])}",
        10 => $"-addaishen {ParseInt(v[0])}",
        11 => $"-addshenli {ParseInt(v[0])}",
        13 => $"-addskillum {ParseInt(v[0])} {ParseInt(v[1])}",
        15 => $"-config platformtype {ParseInt(v[0])}",
        16 => $"-setworldlevel {ParseInt(v[0])}",
        202 => $"-setwanmota {ParseInt(v[0])}",
        208 => $"-entertaskfuben {ParseInt(v[0])}",
        302 => "-marrytongguan",
        304 => $"-config buchangtime {ParseInt(v[0])}-{ParseInt(v[1])}-{ParseInt(v[2])}",
        306 => $"-config jieristartday {ParseInt(v[0])}-{ParseInt(v[1])}-{ParseInt(v[2])}",
        404 => $"-setviplev {RoleName} {v[0]}",
        405 => $"-summon {v[0]} {v[1]}",
        410 => $"-quest {RoleName} {v[0]}",
        411 => $"-follow {v[0]}",
        413 => $"-setwingsuitstar {v[0]} {v[1]}",
        414 => $"-config kaifutime {v[0]}-{v[1]}-{v[2]}",
        415 => $"-config hefutime {v[0]}-{v[1]}-{v[2]}",
        504 => $"-addmoney {RoleName} {v[0]}",
        505 => "-updatebanggoods 10000 10000 10000 10000 10000 10000 1000000",
        506 => $"-adddj {RoleName} {v[0]}",
        507 => $"-addgold {RoleName} {v[0]}",
        508 => $"-monroledamage 1 {RoleName}",
        509 => $"-nomonroledamage 1 {RoleName}",
        510 or 609 => "-showmapinfo",
        513 => "-setfireking",
        514 => $"-pkking {Role.RoleID}",
        603 => $"-setproperty {v[0]} {v[1]}",
        604 => "-buyyueka",
        605 => "-warn test500 1",
        611 => $"-setpkv {RoleName} {v[0]} {v[1]}",
        612 => $"-setfbnum {RoleName} {v[0]} {v[1]}",
        613 => $"-mengzhan 2 {Role.HangHuiID} {v[0]}",
        614 => $"-mengzhan 3 {Role.HangHuiID} {v[0]}",
        615 => "-mengzhan 4",
        616 => "-mengzhan 6",
        617 => $"-mengzhan 5 {Role.HangHuiID}",
        _ => null,
    };

    private static bool StaysOpen(int key) => key is 9 or 10 or 11 or 13 or 414 or 504 or 506 or 507;

    /// <summary>Whether the server supports what a row needs.</summary>
    private bool IsRowAvailable(int key) => key switch
    {
        5 => "-addattack",
        204 or 216 or 315 or 503 => "-additem",
        406 => "-setlev",
        407 or 408 => "-addexp",
        502 => "-modifyparams",
        702 => "-testproc",
        _ => FindGmCommand(key, GetText(key)),
    } is not { } command || GmTools.IsCommandKnown(command);

    /// <summary>Returns how many values a row needs, to detect mistakes in its text. Null if that is not checked.</summary>
    private static int? FindValueCount(int key) => key switch
    {
        401 or 402 or 403 or 404 or 407 or 408 or 410 or 411 or 412 or 506 or 507 or 511 or 604 or 605 or 606 or 777 => 1,
        405 or 601 or 603 or 611 or 612 => 2,
        610 or 702 => 3,
        512 => 5,
        503 => 7,
        _ => null,
    };

    /// <summary>Whether a row only closes the panel. An unknown row leaves it open.</summary>
    private static bool IsEmptyRow(int key) => key is 4 or 8 or 201 or 203 or 210 or 212 or 401 or 409 or 516 or 602 or 701;

    private static bool SendCommand(string command)
    {
        PlayZone.SendGmCommand(command);
        return true;
    }

    /// <summary>Sends a line to the world chat, as the character.</summary>
    private static bool SendWorldChat(string command)
    {
        GameInstance.Game.SpriteSendChat((int)ChatTypeIndexes.World, Role.RoleName, "", command, "", (int)ChatType.TextOrSymbol, -1);
        return true;
    }

    private static bool ShowAndLogError(string command)
    {
        OBDebug.LogError(command);
        Super.HintMainText(command);
        return true;
    }

    private static int ParseInt(string text) => Global.SafeConvertToInt32(text);

    private static int ParseLeadingInt(string text) => LibExt.SafeToInt32(text, 0);
}
