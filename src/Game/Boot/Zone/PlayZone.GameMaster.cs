using System.Numerics;

namespace Dawnmere.Game;

// Keys and marks for game masters. The server decides who is one. For other players they do nothing.
public partial class PlayZone
{
    private const int MaxAttackBoost = int.MaxValue, MaxDefenceBoost = 500_000, BoostStep = 20_000;
    private const int HitAttribute = 18, MaxAttackAttribute = 8, MaxDefenceAttribute = 4;
    private const int CubesTimerSlot = 20, TeleportTimerSlot = 4;
    private const int NewPlayerMap = 6090;
    private const float LongPressTime = 0.5f, BlockedCellsInterval = 0.5f, FreeCellsInterval = 2;

    private static readonly Key[] TestKeys = [Key.F3, Key.F4, Key.F5, Key.F6, Key.F7, Key.F8];

    /// <summary>Potions, antidotes, and a scroll to return home.</summary>
    private static readonly int[] TestItems = [1005, 1006, 1008, 30801201];

    private static readonly double[] _lastUseTimes = new double[25];

    /// <summary>Marks above cells by "x_y". <see cref="ItemRoad"/> contains the cells of a path that the scripts have marked.</summary>
    public static readonly Dictionary<string, SceneObject> Dic = [];
    public static readonly List<string> ItemRoad = [];

    private const string MonsterPositionLine = "Monster's place";

    private double _menuKeyDownTime;
    private bool _showMenu;

    /// <summary>Set it to open the panel in the next frame, like a press of F1.</summary>
    public bool TestKeyPush;

    private static string GmRoleName => Global.FormatRoleName(Global.Data.roleData!);

    /// <summary>Sends a GM command. The server checks whether the player may use it.</summary>
    public static void SendGmCommand(string command) =>
        GameInstance.Game.SpriteSendChat(0, "", "", command, "", (int)ChatType.TextOrSymbol, -1);

    /// <summary>Sends a GM command if this server supports it.</summary>
    internal static void SendGmCommandIfKnown(string command)
    {
        if (GmTools.IsCommandKnown(command)) SendGmCommand(command);
    }

    public void OpenTestCodePartWindow() => UIManager.Instance.OpenUI(UIDefine.TestCodePart);

    public void CloseTestCodePartWindow() => UIManager.Instance.CloseUIById((int)UIDefine.TestCodePart);

    public static void GMGetGoodsByID(int goodsID, int count, int bind, int goodsLevel, int appLev, int luck, int excellence) =>
        SendGmCommand($"-additem {GmRoleName} {goodsID} {count} {bind} {goodsLevel} {appLev} {luck} {excellence}");

    /// <summary>Lets the scripts run a row of the panel.</summary>
    public static void TestCodePartJieKou(int key, List<string>? values) => PlayZoneFacade.TryRow?.Invoke(key, values ?? []);

    /// <summary>Opens the panel or shows its next page. After the last page it closes.</summary>
    public void NewOnF1()
    {
        if (UIManager.Instance.GetIPanelByUIDefine(UIDefine.TestCodePart) is TestCodePart panel)
        {
            panel.m_IntPage++;
            panel.NowPosition();
            if (panel.m_IntPage >= panel.m_ListBtns.Count) CloseTestCodePartWindow();
            return;
        }
        TestGUIData.GoodsID = HotfixManager.Instance.InvokeStatic("Hotfix.Scripts.Tips.GGoodTips", "GetLastGoodsID")?.ToString() ?? "0";
        OpenTestCodePartWindow();
    }

    public void OnTestKey(Key key)
    {
        switch (key)
        {
            case Key.F3 when Input.IsDown(Key.F3):
                SendGmCommandIfKnown("-testdata 0 2 3");
                break;
            case Key.F4 when TryPassCooldown(TeleportTimerSlot, 1):
                Teleport();
                break;
            case Key.F5 when TryPassCooldown(5, 1):
                BoostAttributes();
                break;
            case Key.F6 when TryPassCooldown(3, 1):
                foreach (var order in new[] { "-addyl {0}", "-adddj {0}", "-addmoney {0}", "-addgold {0}", "-modifyparams {0} 5" })
                    SendGmCommandIfKnown(string.Format(order, GmRoleName) + " 99999999");
                break;
            case Key.F7 when TryPassCooldown(3, 1):
                ResetAttributes();
                break;
            case Key.F8 when TryPassCooldown(7, 1):
                foreach (var goods in TestItems) GMGetGoodsByID(goods, 80, 0, 0, 0, 0, 0);
                break;
        }
    }

    /// <summary>Raises attack, defence and hit. Each further call multiplies the attack by four and the defence by two, up to a
    /// limit.</summary>
    internal static void BoostAttributes()
    {
        if (TestGUIData.AddAttribCount == 0)
            (TestGUIData.RealAttrib[0], TestGUIData.RealAttrib[1], TestGUIData.RealAttrib[2]) =
                ((long)GetCurrentRoleProp_temp(MaxAttackAttribute, true), (long)GetCurrentRoleProp_temp(MaxDefenceAttribute, true),
                    (long)GetCurrentRoleProp_temp(HitAttribute, true));
        var times = ++TestGUIData.AddAttribCount;
        SendGmCommandIfKnown($"-addattack {GmRoleName} {(long)Math.Min(MaxAttackBoost + 1f, MathF.Pow(4, times) * BoostStep)}");
        SendGmCommandIfKnown($"-adddefense {GmRoleName} {(long)Math.Min((float)MaxDefenceBoost, MathF.Pow(2, times) * BoostStep)}");
        SendGmCommandIfKnown($"-testdata 0 {HitAttribute} {MaxDefenceBoost}");
    }

    internal static void ClearCellMarks()
    {
        foreach (var mark in Dic.Values)
            EngineObject.Destroy(mark);
        Dic.Clear();
        ItemRoad.Clear();
        TestGUIData.ZhouWeiPoints.Clear();
    }

    /// <summary>Adds a copy of the leader that only this machine shows.</summary>
    public static void AddRole()
    {
        var copy = Global.Data.roleData!.Clone();
        copy.RoleID = Global.GetMyTimer();
        copy.PosX += Random.Shared.Next(-600, 600);
        copy.PosY += Random.Shared.Next(-350, 350);
        Global.Data.OtherRoles[copy.RoleID] = copy;
        Global.Data.GameScene?.ToLoadOtherRole(copy, copy.PosX, copy.PosY, copy.RoleDirection, 0);
    }

    private void UpdateGmTools()
    {
        if (!GmTools.IsGameMaster)
        {
            GmTools.Clear();
            return;
        }
        if (TestGUIData.ShowZuDang) RefreshZuDangCube();
        else ClearZuDangCube();
        if (TestGUIData.ShuaXinMonsterXY) RefreshMonsterTitleXY();
        else EngineObject.Destroy(GmTools.Find<DebugLine>(MonsterPositionLine)?.Host);
        if (TestGUIData.ShowZhouWei) RefreshZhouWeiCube();
        if (!HandleMenuKey()) HandleGmKeys();
    }

    /// <summary>A short press of the back key teleports, like F4. A long press does nothing and disables the next press.</summary>
    /// <returns>Whether the key was used.</returns>
    private bool HandleMenuKey()
    {
        if (Input.IsDown(Key.Back))
        {
            if (_menuKeyDownTime == 0) _menuKeyDownTime = GameTime.Time;
            return true;
        }
        if (!Input.IsUp(Key.Back))
            return false;
        if (_menuKeyDownTime == 0)
            return true;
        var holdTime = GameTime.Time - _menuKeyDownTime;
        _menuKeyDownTime = 0;
        if (_showMenu) _showMenu = false;
        else if (holdTime > LongPressTime) _showMenu = true;
        else OnTestKey(Key.F4);
        return true;
    }

    private void HandleGmKeys()
    {
        if (TestKeyPush || Input.IsHeld(Key.F1))
        {
            TestKeyPush = false;
            if (TryPassCooldown(0, 0.2)) NewOnF1();
        }
        else if (Input.IsDown(Key.F2))
        {
            if (!TryPassCooldown(0, 0.2))
                return;
            if (UIManager.Instance.GetIPanelByUIDefine(UIDefine.GMCommand) != null) UIManager.Instance.CloseUIById((int)UIDefine.GMCommand);
            else UIManager.Instance.OpenUI(UIDefine.GMCommand);
        }
        else if (Array.Find(TestKeys, Input.IsHeld) is not Key.None and var key)
            OnTestKey(key);
        else if (Input.IsHeld(Key.F10))
        {
            if (TryPassCooldown(10, 0.3)) SendGmCommand("-recover " + GmRoleName);
        }
        else if (Input.IsHeld(Key.F11) && TryPassCooldown(11, 0.2))
            scene.SetGuangMuStateAll(0);
    }

    private static bool TryPassCooldown(int slot, double gate)
    {
        if (GameTime.Time - _lastUseTimes[slot] < gate)
            return false;
        _lastUseTimes[slot] = GameTime.Time;
        return true;
    }

    private static void Teleport()
    {
        var data = Global.Data;
        var map = Global.Data.roleData!.MapCode;
        Super.HintMainText("MapCode = " + map);
        if (Global.GetMapType(map) != 0 || Global.CurrentSceneUIClass is SceneUIClasses.NewPlayerMap or SceneUIClasses.PKKing)
            return;
        if (data.AutoRoadItemsList is [.., var last])
            SendGmCommand($"-moveto {last.MapID} {last.ToPos.X} {last.ToPos.Y}");
        else if (map == NewPlayerMap)
        {
            data.ChuanSongGo = true;
            var task = Super.GData.LeadInfo;
            SendGmCommand($"-moveto {task.MapCode} {(int)task.TaskTargetPos.X * 100} {(int)task.TaskTargetPos.Z * 100}");
        }
        UIManager.Instance.CloseUIById((int)UIDefine.eWorldNavigationInfoPart);
        UIManager.Instance.CloseUIById((int)UIDefine.eWorldNavigationPart);
    }

    private static void ResetAttributes()
    {
        if (TestGUIData.AddAttribCount < 1)
            return;
        TestGUIData.AddAttribCount = 0;
        SendGmCommandIfKnown($"-addattack {GmRoleName} 0");
        SendGmCommandIfKnown($"-adddefense {GmRoleName} 0");
        SendGmCommandIfKnown($"-testdata 0 {HitAttribute} 0");
        Array.Clear(TestGUIData.RealAttrib);
    }

    /// <summary>Shows a cube above each cell around the leader that he cannot enter.</summary>
    public static void RefreshZuDangCube()
    {
        if (GameTime.Time - _lastUseTimes[CubesTimerSlot] <= BlockedCellsInterval)
            return;
        _lastUseTimes[CubesTimerSlot] = GameTime.Time;
        try
        {
            foreach (var (x, y, key) in GetCellsAround())
            {
                var isFree = SaverinUtils.CanMove(Global.Data.GameScene?.GetLeader(), x, y);
                if (!TestGUIData.ZuDangPoints.TryGetValue(key, out var mark))
                    TestGUIData.ZuDangPoints[key] = mark = new TestGUIData.ZuDangData(isFree, CreateCellMark(x, y));
                if (mark.Obj.Exists()) mark.Obj.SetActive(!isFree);
            }
        }
        catch (Exception error)
        {
            OBDebug.LogError("TestCode | RefreshZuDangCube | 报错 ", error.Message);
        }
    }

    public static void ClearZuDangCube()
    {
        foreach (var mark in TestGUIData.ZuDangPoints.Values)
            EngineObject.Destroy(mark.Obj);
        TestGUIData.ZuDangPoints.Clear();
    }

    /// <summary>Shows a cube with its position above each cell around the leader that he can enter.</summary>
    public static void RefreshZhouWeiCube()
    {
        if (GameTime.Time - _lastUseTimes[CubesTimerSlot] <= FreeCellsInterval)
            return;
        _lastUseTimes[CubesTimerSlot] = GameTime.Time;
        foreach (var (x, y, key) in GetCellsAround())
        {
            var isFree = SaverinUtils.CanMove(Global.Data.GameScene?.GetLeader(), x, y);
            if (!TestGUIData.ZhouWeiPoints.TryAdd(key, isFree) || !isFree)
                continue;
            if (CreateCellMark(x, y) is not { } cube)
            {
                OBDebug.Log("加载失败");
                continue;
            }
            cube.Name = $"{x}_{y}";
            if (cube.GetComponentInChildren<BatchesText>() is { } number) number.text = $"({x},{y})";
            if (!Dic.TryAdd(cube.Name, cube)) OBDebug.LogError("报错 | " + cube.Name);
        }
    }

    /// <summary>Shows the position of the monster that the leader attacks.</summary>
    public static void RefreshMonsterTitleXY()
    {
        if (Global.Data.GameScene?.AttackingSprite is not { } monster || Global.Data.GameScene.GetLeader() == null)
            return;
        var name = Global.Data.SystemMonsters.GetValueOrDefault(monster.RoleID)?.RoleName is { Length: > 0 } own ? own
            : ConfigMonsters.GetMonsterXmlNodeByID(monster.ExtensionID)?.SName ?? "未知";
        GmTools.GetOrCreate<DebugLine>(MonsterPositionLine).Text =
            $"{monster.RoleID}-->{Global.GetLang(name)} : x_{monster.cx} y_{monster.cy}";
    }

    private static IEnumerable<(int X, int Y, int Key)> GetCellsAround()
    {
        var x = (int)LeaderInfo.LeaderPos.X;
        var y = (int)LeaderInfo.LeaderPos.Z;
        var steps = TestGUIData.ClientViewGridArray;
        for (var i = 0; i < steps.Length; i += 2)
            yield return (x + steps[i], y + steps[i + 1], y + steps[i + 1] + ((x + steps[i]) << 16));
    }

    private static SceneObject? CreateCellMark(int x, int y, string mark = "Test/TestCude")
    {
        if (SpawnManager.Instantiate(Resources.Load<SceneObject>(mark)) is not { } cube)
            return null;
        cube.Transform.LocalPosition = new Vector3(x + 0.5f, LeaderInfo.LeaderPos.Y + 1, y + 0.5f);
        return GmTools.AddObject(cube);
    }
}
