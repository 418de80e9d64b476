using System.Globalization;
using System.Numerics;

namespace Dawnmere.Game;

// Rows that change something on this machine, or that send several GM commands.
public sealed partial class TestCodePart
{
    private const int GuildMoney = 7;
    private const int MaxVipLevel = 12;
    private const int WorldChatCommand = 10010;
    private const int ViewSampleStep = 30;
    private const double LargeExperience = 1_000_000_000;

    /// <summary>Kinds of money that can be given. <see cref="moneyTypeIndexes"/> has their numbers on the server; the last kind has its own
    /// command.</summary>
    [NotSerialized]
    public readonly string[] moneyTypeNames =
        Array.ConvertAll<string, string>(["成就", "积分", "熔炼值", "军功", "声望", "声望等级", "再造点", "行会贡献"], SwitchGetLang);
    public static readonly int[] moneyTypeIndexes = [0, 1, 5, 11, 18, 19, 27];

    private static readonly int[] FragmentIds = [4010];

    /// <summary>Index of the selected currency in <see cref="moneyTypeNames"/>.</summary>
    [NotSerialized] public int t_paramIndex;

    private static bool BoostAttributes()
    {
        PlayZone.BoostAttributes();
        return true;
    }

    private static bool ShowTestPopup(string text)
    {
        GGameInfocs.AddGameInfoMessage(GameInfoTypeIndexes.Normal, ShowGameInfoTypes.OnlyErr, Global.GetLang(text), 0, -1, -1, 0, 10000);
        return true;
    }

    private static bool ReportMemory()
    {
        MemoryReport.Write();
        return true;
    }

    private static bool GiveSuit(string suit)
    {
        var occupation = ViceOccUtils.GetRoleOcc();
        if (suit == "1004" && occupation is 1 or 2 or 3)
            suit = $"{occupation + 1}004";
        foreach (var row in Global.GetGameResXml("TaoZhuangZhanShi")?.Elements() ?? [])
            if (row.GetAttributeStr("ID") == suit && ParseLeadingInt(row.GetAttributeStr("Occupation")) == occupation)
                foreach (var item in row.GetAttributeStr("Goods").Split('|')) GiveItem(ParseLeadingInt(item), 1);
        return true;
    }

    private static bool RaiseVip()
    {
        Role.VIPLevel = Role.VIPLevel < MaxVipLevel ? Role.VIPLevel + 1 : 0;
        Role.IsVIP = Role.VIPLevel > 0 ? 1 : 0;
        Super.HintMainText(Global.GetLang("客户端虚拟VIP等级+1 = ") + Role.VIPLevel);
        return true;
    }

    private static bool ShowTestDamage()
    {
        Global.Data.GameScene?.OnLeaderInjured(0, 127, 888, 0);
        return true;
    }

    private static bool CloneLeader()
    {
        PlayZone.AddRole();
        return true;
    }

    private static bool ToggleFrameCounter()
    {
        DebugLine.ToggleLine("Frames", 1, static () => $"{1 / GameTime.SmoothDelta:0} FPS");
        return true;
    }

    private static bool TogglePing()
    {
        Global.OpenPing = DebugLine.ToggleLine("Ping", 2, static () => $"{TimeManager.RoundTripTime.TotalMilliseconds:0} ms");
        return true;
    }

    private static bool SendTestRequest(string question, string command)
    {
        TestGUIData.CMD_Info1 = question;
        TestGUIData.CMD_Info2 = command;
        if (ParseInt(command) == WorldChatCommand)
            return SendWorldChat(question);
        GameInstance.Game.Test_QueryCMDINFOS(question, ParseInt(command));
        return true;
    }

    private bool ClearTestRequestFields()
    {
        foreach (var (key, text) in _textData)
            if (key == 214) text.Text = "";
        TestGUIData.CMD_Info1 = "";
        TestGUIData.CMD_Info2 = "";
        return true;
    }

    private static bool GiveItem(int goods, int count)
    {
        PlayZone.GMGetGoodsByID(goods, count, 0, 0, 0, 0, 0);
        return true;
    }

    private static bool GiveFragments(int count) => FragmentIds.All(goods => GiveItem(goods, count));

    private static bool ChangeLanguage()
    {
        SwitchLanguage = !SwitchLanguage;
        PlayZone.GlobalPlayZone?.CloseTestCodePartWindow();
        PlayZone.GlobalPlayZone?.OpenTestCodePartWindow();
        return true;
    }

    private static bool LoseConnection()
    {
        GameInstance.Game.PingTimeOut();
        return true;
    }

    /// <summary>Writes the cells that the player can see to a file, as offsets from the leader.</summary>
    private static bool WriteVisibleCells()
    {
        if (!Global.MainCamera.Exists())
            return true;
        var centre = LeaderInfo.LeaderPos;
        var seen = new HashSet<(int X, int Y)>();
        for (var x = 0; x < Screen.Width; x += ViewSampleStep)
            for (var y = 0; y < Screen.Height; y += ViewSampleStep)
                if (Physics.Raycast(Global.MainCamera.ScreenRay(new Vector2(x, y)), float.MaxValue, -1, out var hit))
                    seen.Add(((int)hit.Point.X - (int)centre.X, (int)hit.Point.Z - (int)centre.Z));
        var list = string.Concat(seen.OrderBy(static step => Math.Abs(step.X) + Math.Abs(step.Y))
            .Select(static step => $"{{{step.X},{step.Y}}},"));
        OBDebug.Log(list);
        // The list is too long for the screen.
        var file = Path.Combine(PathUtils.persistentDataPath, "CellsInView.txt");
        File.WriteAllText(file, list);
        Super.HintMainText(file);
        return true;
    }

    private static bool SwapResolution()
    {
        var width = Screen.Width;
        var height = Screen.Height;
        Screen.SetResolution(TestGUIData.ScreenWidth, TestGUIData.ScreenHeight);
        TestGUIData.ScreenWidth = width;
        TestGUIData.ScreenHeight = height;
        return true;
    }

    private static bool SetTime(List<string> day, List<string> time)
    {
        if (day.Count != 3) OBDebug.Log("错误编写701");
        TestGUIData.SetTimeYear = day[0];
        TestGUIData.SetTimeMonth = day[1];
        TestGUIData.SetTimeDay = day[2];
        TestGUIData.SetTimeHour = time[0];
        TestGUIData.SetTimeMinute = time[1];
        TestGUIData.SetTimeSecond = time[2];
        var parts = Array.ConvertAll<string, string>([.. day, .. time], static part => part.Length == 0 ? "0" : part);
        return SendWorldChat($"-testproc 1000 {parts[0]}-{parts[1]}-{parts[2]} {parts[3]}:{parts[4]}:{parts[5]}");
    }

    private static bool ShowHelp(int key, List<string> values)
    {
        SystemHelpMgr.ActiveHelpID = ParseLeadingInt(values[0]);
        SystemHelpMgr.ShowHint(SystemHelpMgr.ActiveHelpID);
        return RunScriptRow(key, values);
    }

    private static bool RunScriptRow(int key, List<string> values)
    {
        PlayZone.TestCodePartJieKou(key, values);
        return true;
    }

    private static bool SetLevel(string rebirths, string level)
    {
        if (level.Trim().Length > 0) SendCommand($"-setlev {RoleName} {level} {rebirths}");
        if (rebirths.Trim().Length > 0) PlayZone.SendGmCommandIfKnown($"-setzhuansheng {rebirths}");
        return true;
    }

    /// <summary>Adds the experience that the character needs for a level. One command covers several levels, but ends with each level that
    /// needs more than <see cref="LargeExperience"/>.</summary>
    private static bool RaiseLevelTo(int level)
    {
        var needs = Global.Data.LevelUpExperienceList ?? [];
        var sum = 0.0;
        var factor = Global.Data.LevelUpExpProportionList?.GetValueOrDefault(Role.ChangeLifeCount, 1) ?? 1;
        var end = Math.Min(level, needs.Length);
        for (var at = Role.Level; at < end; at++)
        {
            var need = needs[at] * factor;
            sum += at == Role.Level ? need - Role.Experience : need;
            if (at + 1 != end && need <= LargeExperience)
                continue;
            SendCommand($"-addexp {RoleName} {(long)sum}");
            sum = 0;
        }
        return true;
    }

    private bool SelectNextMoneyType()
    {
        t_paramIndex = (t_paramIndex + 1) % moneyTypeNames.Length;
        _btnlist2_2[0].Text = moneyTypeNames[t_paramIndex];
        return true;
    }

    private bool GiveMoney(List<string> amount)
    {
        if (amount.Count != 1) OBDebug.Log("错误编写502");
        return SendCommand(t_paramIndex == GuildMoney
            ? $"-addzhangong {amount[0]} 0 {amount[0]}"
            : $"-modifyparams {RoleName} {moneyTypeIndexes[t_paramIndex]} {amount[0]}");
    }

    private static bool GiveGoods(List<string> v)
    {
        TestGUIData.GoodsID = v[0];
        TestGUIData.GoodsCount = v[1];
        TestGUIData.GoodsBind = v[2];
        TestGUIData.GoodsLevel = v[3];
        TestGUIData.GoodsAppLev = v[4];
        TestGUIData.GoodsLuck = v[5];
        TestGUIData.GoodsExcelence = v[6];
        PlayZone.GMGetGoodsByID(ParseLeadingInt(v[0]), ParseLeadingInt(v[1]), ParseLeadingInt(v[2]), ParseLeadingInt(v[3]),
            ParseLeadingInt(v[4]), ParseLeadingInt(v[5]), ParseLeadingInt(v[6]));
        return true;
    }

    private static bool FindGoods(string title)
    {
        var begin = System.Diagnostics.Stopwatch.GetTimestamp();
        var found = ConfigGoods.GoodsXmlNodeDict.Where(row => row.Value.Title.Contains(title, StringComparison.Ordinal)
            || Global.GetLang(row.Value.Title).Contains(title, StringComparison.OrdinalIgnoreCase)).Select(static row => row.Key).ToList();
        var milliseconds = (long)System.Diagnostics.Stopwatch.GetElapsedTime(begin).TotalMilliseconds;
        var answer = $"{string.Concat(found.Select(static id => id + ","))}    {found.Count}    {milliseconds}";
        EngineLog.Info(answer);
        Super.HintMainText(answer);
        return true;
    }

    private static bool RequestMarketList(List<string> v)
    {
        TestGUIData.SaleType = v[0];
        TestGUIData.SaleID = v[1];
        TestGUIData.SaleMoney = v[2];
        TestGUIData.SaleColor = v[3];
        TestGUIData.SaleDesc = v[4];
        GameInstance.Game.SpriteMarketGoodsList2_ForTest(3, string.Join('$', v) + "$", 0, 4);
        return true;
    }

    private static bool SetBossBarrier(int id, string state)
    {
        if (!int.TryParse(state, out var show))
            return true;
        if (id < 0) Global.Data.GameScene?.SetGuangMuStateAll(show);
        else Global.Data.GameScene?.SetGuangMuState(id, show, -1);
        return true;
    }

    private static bool ShowDecoration(int code)
    {
        var position = LeaderInfo.LeaderPos;
        Global.GetDecoration(code, new Point((int)(position.X * 100), (int)(position.Z * 100)));
        return true;
    }

    /// <summary>Moves the leader within the map, on this machine only: the server moves him back when it notices. To reach another map, it
    /// sends a GM command.</summary>
    private static bool TeleportLeader(int map, int x, int y)
    {
        if (map != Role.MapCode)
            return SendCommand($"-moveto {map} {x} {y}");
        if (Global.FindSprite("Leader") is { } leader && Global.CurrentMapData is { } land)
            leader.Coordinate = new Point(Math.Clamp(x, 0, land.MapWidth - 1), Math.Clamp(y, 0, land.MapHeight - 1));
        return true;
    }
}
