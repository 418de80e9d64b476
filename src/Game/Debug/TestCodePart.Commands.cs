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
        switch (key)
        {
            case 1: return Order("-version");
            case 2: return Order("-clearrolebag");
            case 3: return Order("-reloadall");
            case 5: return Boost();
            case 6: return Order("-reloadph");
            case 7: return Order($"-addshenqi {Int(v[0])} {Int(v[1])}");
            case 9: return !Order($"-addenai {Int(v[0])}");
            case 10: return !Order($"-addaishen {Int(v[0])}");
            case 11: return !Order($"-addshenli {Int(v[0])}");
            case 12: return TryPopup("信息提示弹窗测试");
            case 13: return !Order($"-addskillum {Int(v[0])} {Int(v[1])}");
            case 14: return ReportMemory();
            case 15: return Order($"-config platformtype {Int(v[0])}");
            case 16: return Order($"-setworldlevel {Int(v[0])}");

            case 202: return Order($"-setwanmota {Int(v[0])}");
            case 204: return GiveSuit(v[0]);
            case 205: return RaiseVip();
            case 206: return Complain($"RoleId:{Role.RoleID}");
            case 207: return Complain("RoleName:" + Role.RoleName);
            case 208: return Order($"-entertaskfuben {Int(v[0])}");
            case 209: return HurtLeader();
            case 211: return CloneLeader();
            case 213: return SwitchFrameCounter();
            case 214: return Ask(v[0], v[1]);
            case 215: return !ClearQuestion();
            case 216: return GiveFragments(Lead(v[0]));

            case 300: return !ChangeLanguage();
            case 301: return !LoseConnection();
            case 302: return Order("-marrytongguan");
            case 303: return !ScanView();
            case 304: return Order($"-config buchangtime {Int(v[0])}-{Int(v[1])}-{Int(v[2])}");
            case 305: return !SwapResolution();
            case 306: return Order($"-config jieristartday {Int(v[0])}-{Int(v[1])}-{Int(v[2])}");
            case 307 or 311 or 312 or 313: return false;
            case 314: return SwitchPing();
            case 315: return Give(Lead(v[0]), 1);
            case 702: return SetTime(GetText(701), v);
            case 777: return Say(TestGUIData.SetOrderStr = v[0]);

            case 402: return ShowHelp(key, v);
            case 403 or 412: return AskScripts(key, v);
            case 404: return Order($"-setviplev {RoleName} {v[0]}");
            case 405: return Order($"-summon {v[0]} {v[1]}");
            case 406: return SetLevel(v[0], v[1]);
            case 407: return v[0].Length == 0 || Order($"-addexp {RoleName} {v[0]}");
            case 408: return GrowTo(Int(v[0]));
            case 410: return Order($"-setmaintask {RoleName} {v[0]}");
            case 411: return Order($"-follow {v[0]}");
            case 413: return Order($"-setwingsuitstar {v[0]} {v[1]}");
            case 414: return !Order($"-config kaifutime {v[0]}-{v[1]}-{v[2]}");
            case 415: return Order($"-config hefutime {v[0]}-{v[1]}-{v[2]}");
            case 416: return (Context.IsAPPVerify = !Context.IsAPPVerify) || true;

            case 501: return !NextMoney();
            case 502: return !GiveMoney(GetText(501));
            case 503: return !GiveGoods(v);
            case 504: return !Order($"-addmoney {RoleName} {v[0]}");
            case 505: return Order("-updatebanggoods 10000 10000 10000 10000 10000 10000 1000000");
            case 506: return !Order($"-adddj {RoleName} {v[0]}");
            case 507: return !Order($"-addgold {RoleName} {v[0]}");
            case 508: return Order($"-monroledamage 1 {RoleName}");
            case 509: return Order($"-nomonroledamage 1 {RoleName}");
            case 510 or 609: return Order("-showmapinfo");
            case 511: return FindGoods(v[0]);
            case 512: return AskMarket(v);
            case 513: return Order("-setfireking");
            case 514: return Order($"-pkking {Role.RoleID}");

            case 601: return SetCurtain(Lead(v[0]), v[1]);
            case 603: return Order($"-setproperty {v[0]} {v[1]}");
            case 604: return Order("-buyyueka");
            case 605: return Order("-warn test500 1");
            case 606: return ShowDecoration(Lead(v[0]));
            case 610: return Jump(Lead(v[0]), Lead(v[1]), Lead(v[2]));
            case 611: return Order($"-setpkv {RoleName} {v[0]} {v[1]}");
            case 612: return Order($"-setfbnum {RoleName} {v[0]} {v[1]}");
            case 613: return Order($"-mengzhan 2 {Role.HangHuiID} {v[0]}");
            case 614: return Order($"-mengzhan 3 {Role.HangHuiID} {v[0]}");
            case 615: return Order("-mengzhan 4");
            case 616: return Order("-mengzhan 6");
            case 617: return Order($"-mengzhan 5 {Role.HangHuiID}");
            default: return IsRow(key);
        }
    }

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
        return true;
    }

    private static int Int(string text) => Global.SafeConvertToInt32(text);

    private static int Lead(string text) => LibExt.SafeToInt32(text, 0);
}
