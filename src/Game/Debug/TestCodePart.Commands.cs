using System.Globalization;

namespace Dawnmere.Game;

// What the rows do. Most send an order to the server and shut the panel.
public sealed partial class TestCodePart
{
    /// <param name="str">The fields of the row whose button was pressed.</param>
    public void AddOnClick(string[] str)
    {
        var key = int.Parse(str[1], CultureInfo.InvariantCulture);
        try
        {
            if (Obey(key, GetText(key)))
                showMenu = false;
        }
        catch (ArgumentOutOfRangeException)
        {
            // A value is missing: nothing was sent.
            showMenu = false;
        }
    }

    /// <returns>Whether the panel shuts.</returns>
    private bool Obey(int key, List<string> v)
    {
        if (ExpectedValues(key) is { } count && v.Count != count)
            OBDebug.Log("错误编写" + key);
        if (LineOf(key, v) is { } line)
            return Order(line) && !StaysOpen(key);
        switch (key)
        {
            case 5: return Boost();
            case 12: return TryPopup("信息提示弹窗测试");
            case 14: return ReportMemory();

            case 204: return GiveSuit(v[0]);
            case 205: return RaiseVip();
            case 206: return Complain($"RoleId:{Role.RoleID}");
            case 207: return Complain("RoleName:" + Role.RoleName);
            case 209: return HurtLeader();
            case 211: return CloneLeader();
            case 213: return SwitchFrameCounter();
            case 214: return Ask(v[0], v[1]);
            case 215: return !ClearQuestion();
            case 216: return GiveFragments(Lead(v[0]));

            case 300: return !ChangeLanguage();
            case 301: return !LoseConnection();
            case 303: return !ScanView();
            case 305: return !SwapResolution();
            case 307 or 311 or 312 or 313: return false;
            case 314: return SwitchPing();
            case 315: return Give(Lead(v[0]), 1);
            case 702: return SetTime(GetText(701), v);
            case 777: return Say(TestGUIData.SetOrderStr = v[0]);

            case 402: return ShowHelp(key, v);
            case 403 or 412: return AskScripts(key, v);
            case 406: return SetLevel(v[0], v[1]);
            case 407: return v[0].Length == 0 || Order($"-addexp {RoleName} {v[0]}");
            case 408: return GrowTo(Int(v[0]));
            case 416: return (Context.IsAPPVerify = !Context.IsAPPVerify) || true;

            case 501: return !NextMoney();
            case 502: return !GiveMoney(GetText(501));
            case 503: return !GiveGoods(v);
            case 511: return FindGoods(v[0]);
            case 512: return AskMarket(v);

            case 601: return SetCurtain(Lead(v[0]), v[1]);
            case 606: return ShowDecoration(Lead(v[0]));
            case 610: return Jump(Lead(v[0]), Lead(v[1]), Lead(v[2]));
            default: return IsRow(key);
        }
    }

    /// <summary>The order that a row sends, if it does no more than that.</summary>
    private static string? LineOf(int key, List<string> v) => key switch
    {
        1 => "-version",
        2 => "-clearrolebag",
        3 => "-reloadall",
        6 => "-reloadph",
        7 => $"-addshenqi {Int(v[0])} {Int(v[1])}",
        9 => $"-addenai {Int(v[0])}",
        10 => $"-addaishen {Int(v[0])}",
        11 => $"-addshenli {Int(v[0])}",
        13 => $"-addskillum {Int(v[0])} {Int(v[1])}",
        15 => $"-config platformtype {Int(v[0])}",
        16 => $"-setworldlevel {Int(v[0])}",
        202 => $"-setwanmota {Int(v[0])}",
        208 => $"-entertaskfuben {Int(v[0])}",
        302 => "-marrytongguan",
        304 => $"-config buchangtime {Int(v[0])}-{Int(v[1])}-{Int(v[2])}",
        306 => $"-config jieristartday {Int(v[0])}-{Int(v[1])}-{Int(v[2])}",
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

    /// <summary>Whether the realm knows what a row asks it for.</summary>
    private bool IsKnown(int key) => key switch
    {
        5 => "-addattack",
        204 or 216 or 315 or 503 => "-additem",
        406 => "-setlev",
        407 or 408 => "-addexp",
        502 => "-modifyparams",
        702 => "-testproc",
        _ => LineOf(key, GetText(key)),
    } is not { } line || GmTools.CanOrder(line);

    /// <summary>Rows whose boxes somebody may have got wrong.</summary>
    private static int? ExpectedValues(int key) => key switch
    {
        401 or 402 or 403 or 404 or 407 or 408 or 410 or 411 or 412 or 506 or 507 or 511 or 604 or 605 or 606 or 777 => 1,
        405 or 601 or 603 or 611 or 612 => 2,
        610 or 702 => 3,
        512 => 5,
        503 => 7,
        _ => null,
    };

    /// <summary>These only shut the panel; a key that nobody knows does not even that.</summary>
    private static bool IsRow(int key) => key is 4 or 8 or 201 or 203 or 210 or 212 or 401 or 409 or 516 or 602 or 701;

    private static bool Order(string line)
    {
        PlayZone.Order(line);
        return true;
    }

    /// <summary>Says it to the whole realm, as the role.</summary>
    private static bool Say(string line)
    {
        GameInstance.Game.SpriteSendChat((int)ChatTypeIndexes.World, Role.RoleName, "", line, "", (int)ChatType.TextOrSymbol, -1);
        return true;
    }

    private static bool Complain(string line)
    {
        OBDebug.LogError(line);
        Super.HintMainText(line);
        return true;
    }

    private static int Int(string text) => Global.SafeConvertToInt32(text);

    private static int Lead(string text) => LibExt.SafeToInt32(text, 0);
}
