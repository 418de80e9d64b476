namespace Dawnmere.Game;

/// <summary>Panel for game masters: rows with GM commands, and with changes on this machine. For other players it closes at once.</summary>
public sealed partial class TestCodePart : DefaultPanel
{
    public List<GButton> m_ListBtns = [];
    public List<SceneObject> m_ListPanl = [];
    public GButton m_BtnClose = null!;

    /// <summary>Template of a row. <see cref="m_Gbutton"/> and <see cref="m_TextBox"/> are the templates of its button and boxes.</summary>
    public SceneObject gameObject = null!;
    public GButton m_Gbutton = null!;
    public TextBox m_TextBox = null!;

    public SceneObject m_ListGame1_1 = null!, m_ListGame1_2 = null!, m_ListGame1_3 = null!, m_ListGame2_1 = null!, m_ListGame2_2 = null!,
        m_ListGame2_3 = null!;

    public GCheckBox m_ZhangAiCheck = null!, m_GeZiCheck = null!, m_MonsterTitleXY = null!, m_CeShiCheck = null!, m_TipCheck = null!,
        m_ShuXingCheck = null!;
    public List<TextBox> m_listShuXing = [];
    public TextBox m_GridX = null!, m_GridY = null!, m_LoadRoleID = null!, m_LoadMonsterID = null!, M_Materials = null!;
    public GButton m_IsYR = null!, ModelRole = null!, ModelMonster = null!, CPU_Check = null!, M_Profiler = null!,
        m_SceneHierarchy = null!, m_Quality = null!, m_Video = null!;
    public UILabel labelCpuCheck = null!, XIL_Label = null!;

    /// <summary>The page that is shown.</summary>
    [NotSerialized] public int m_IntPage;

    /// <summary>Whether the rows are shown in the player's language.</summary>
    public static bool SwitchLanguage = true;

    private bool _addList3Bool = true, _shuXingBool = true;
    private DispatcherTimer? _timer;

    /// <summary>Set to false to close the panel.</summary>
    public bool showMenu
    {
        get;
        set
        {
            field = value;
            if (!value) PlayZone.GlobalPlayZone?.CloseTestCodePartWindow();
        }
    } = true;

    private static RoleData Role => Global.Data.roleData!;

    private static string RoleName => Global.FormatRoleName(Role);

    public static string SwitchGetLang(string lan) => SwitchLanguage ? Global.GetLang(lan) : lan;

    /// <summary>Shows the current page.</summary>
    public void NowPosition()
    {
        foreach (var (i, button) in m_ListBtns.Index())
        {
            button.Pressed = i == m_IntPage;
            m_ListPanl[i].SetActive(i == m_IntPage);
        }
    }

    public void StartTimer()
    {
        StopTimer();
        _timer = new DispatcherTimer("TestCodePart_Timer") { Interval = TimeSpan.FromSeconds(0.1), Tick = Timer_Tick };
        _timer.Start();
    }

    public void StopTimer()
    {
        _timer?.Dispose();
        _timer = null;
    }

    public void Timer_Tick(object sender, EventArgs e)
    {
        UpdateKnownRows();
        _strTime = GetClockText();
        foreach (var (i, row) in _list1_3.Index())
            if (row.Split('|')[1] == ClockKey)
                _btnlist1_3[i].Text = _strTime;
    }

    /// <summary>Fills the table of the character's attributes when the server has sent them.</summary>
    public void AddLab3()
    {
        if (TestGUIData.Props_Titles.Count == 0 || TestGUIData.Props_VArray.Count == 0)
            return;
        _addList3Bool = false;
        var names = ExtPropIndexes.ExtPropIndexChineseNames;
        // The maximum of a range has no name of its own.
        var rows = Enumerable.Range(0, Math.Min(names.Length, TestGUIData.Props_VArray[0].Length))
            .Where(row => names[row].Length > 0).ToList();
        Fill(0, "来源", rows.Select(row => names[row]));
        foreach (var (i, (title, values)) in TestGUIData.Props_Titles.Zip(TestGUIData.Props_VArray).Take(m_listShuXing.Count - 1).Index())
            Fill(i + 1, title, rows.Select(row => FormatNumber(values, row)));

        static string FormatNumber(double[] values, int row) => row >= values.Length ? ""
            : ExtPropIndexes.IsRangeType(row) && row + 1 < values.Length && values[row + 1] != values[row]
                ? $"{Plain(values[row])} - {Plain(values[row + 1])}" : Plain(values[row]);

        static string Plain(double value) => value.ToString("0.#####", System.Globalization.CultureInfo.InvariantCulture);

        void Fill(int column, string head, IEnumerable<string> lines)
        {
            m_listShuXing[column].Text = SwitchGetLang(head) + Environment.NewLine
                + string.Concat(lines.Select(static line => line + Environment.NewLine));
            m_listShuXing[column].caret = 0; // shows the first lines
        }
    }

    public float CpuCheck()
    {
        var seconds = ProfilerUtils.CountDown();
        labelCpuCheck.text = seconds.ToString(System.Globalization.CultureInfo.InvariantCulture);
        return seconds;
    }

    /// <summary>Puts the model where the leader is, and shows the names of its shaders.</summary>
    public void LoadComplete(string bundleID, SceneObject? model)
    {
        if (!model.Exists())
            return;
        GmTools.AddObject(model);
        if (Global.FindSprite("Leader")?.The3DGameObject is { } leader)
        {
            model.Transform.LocalPosition = leader.Transform.LocalPosition;
            model.Transform.LocalRotation = leader.Transform.LocalRotation;
            model.Transform.LocalScale = System.Numerics.Vector3.One;
        }
        var skin = model.GetComponentInChildren<SkinnedMeshRenderer>(includeInactive: true);
        M_Materials.Text = $"layer | {model.Layer}|"
            + string.Concat((skin?.Materials ?? []).Select(static material => $"{material?.Shader?.Name}|"));
    }

    public override void OnExit()
    {
        base.OnExit();
        StopTimer();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        if (!GmTools.IsGameMaster)
        {
            showMenu = false;
            return;
        }
        NowPosition();
        foreach (var (i, button) in m_ListBtns.Index())
            button.OnClick = _ =>
            {
                m_IntPage = i;
                NowPosition();
            };
        PlayZone.SendGmCommand("-showprops " + RoleName);
        PlayZone.SendGmCommand(GmProtocol.ListRequest);
        BindChecks();
        StartTimer();
        m_BtnClose.OnClick = static _ => PlayZone.GlobalPlayZone?.CloseTestCodePartWindow();
        Init();
        SetAdd2(m_ListGame1_1, _list1_1, _btnlist1_1);
        SetAdd2(m_ListGame1_2, _list1_2, _btnlist1_2);
        SetAdd2(m_ListGame1_3, _list1_3, _btnlist1_3);
        SetAdd2(m_ListGame2_1, _list2_1, _btnlist2_1);
        SetAdd2(m_ListGame2_2, _list2_2, _btnlist2_2);
        SetAdd2(m_ListGame2_3, _list2_3, _btnlist2_3);
        BindTools();
        XIL_Label.text = "XIL = " + false;
    }

    private void BindChecks()
    {
        Bind(m_ZhangAiCheck, TestGUIData.ShowZuDang, static on => TestGUIData.ShowZuDang = on);
        Bind(m_CeShiCheck, Global.g_bIsYaoQingCeShi, static on => Global.g_bIsYaoQingCeShi = on);
        Bind(m_TipCheck, Global.g_bIsTipsShowCuiHuiBtn, static on => Global.g_bIsTipsShowCuiHuiBtn = on);
        Bind(m_MonsterTitleXY, TestGUIData.ShuaXinMonsterXY, static on => TestGUIData.ShuaXinMonsterXY = on);
        Bind(m_GeZiCheck, m_GeZiCheck.Check, static on =>
        {
            TestGUIData.ShowZhouWei = on;
            if (!on) PlayZone.ClearCellMarks();
        });
        Bind(m_ShuXingCheck, m_ShuXingCheck.Check, _ => ShowValues());

        static void Bind(GCheckBox box, bool value, Action<bool> changed)
        {
            box.Check = value;
            box.CheckChanged = (_, _) => changed(box.Check);
        }
    }

    private void ShowValues()
    {
        if (_addList3Bool)
        {
            AddLab3();
            return;
        }
        _shuXingBool = !_shuXingBool;
        foreach (var column in m_listShuXing)
            column.Host.SetActive(_shuXingBool);
    }

    private void BindTools()
    {
        m_IsYR.OnClick = _ =>
        {
            if (!int.TryParse(m_GridX.Text, out var x) || !int.TryParse(m_GridY.Text, out var y))
                return;
            if (!SaverinUtils.CanMove(null, x, y))
            {
                var blockingNames = ObjectsManager.SpriteList.Values.Where(sprite => GScene.CellOf(sprite.Coordinate) == new Point(x, y))
                    .Select(static sprite => sprite.ShowName).ToList();
                Super.HintMainText(string.Join(", ", blockingNames.Prepend(Global.GetLang("这里不能走"))));
                foreach (var name in blockingNames) OBDebug.Log("不可以行走 | name  | " + name);
                return;
            }
            Super.HintMainText(Global.GetLang("这里可以走"));
            OBDebug.Log("可以行走");
            Global.Data.AutoRoadItemsList = Global.FindAutoRoadItems(Role.MapCode, new Point(x * 100, y * 100));
        };
        ModelRole.OnClick = _ => Load("Equip", m_LoadRoleID);
        ModelMonster.OnClick = _ => Load("Monster", m_LoadMonsterID);
        CPU_Check.OnClick = _ => CpuCheck();
        M_Profiler.OnClick = static _ => ProfilerUtils.BeginRecord();
        m_SceneHierarchy.OnClick = static _ =>
        {
            GmTools.GetOrCreate<Matrix.GameHierarchy>("DataObject").Enabled = true;
        };

        m_Quality.OnClick = _ => ToggleTool(nameof(QualityControlGUI));
        m_Video.OnClick = _ => ToggleTool("VideoCameras");

        void ToggleTool(string tool)
        {
            showMenu = false;
            GmToolWindow.Toggle(tool);
        }

        void Load(string folder, TextBox name)
        {
            var bundle = QdResourceManager.GetBundleID(folder, name.Text);
            QdResourceManager.Instance.GameObjectInstantiate(bundle, LoadComplete, CacheType.CacheLongRelease, CacheType.CacheAutoRelease);
        }
    }
}
