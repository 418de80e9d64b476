using System.Globalization;
using System.Text;

namespace Dawnmere.Game;

/// <summary>Images of which one is selected.</summary>
[SerializableRecord]
public sealed class QualityToggleGroup
{
    public List<UISprite?> sprites = [];

    [NotSerialized] public Action<int>? OnSelectionChanged;

    private readonly Dictionary<SceneObject, int> _toggleMap = [];
    private int _selectedIndex = -1;

    public int SelectedIndex
    {
        get => _selectedIndex;
        set
        {
            if (_selectedIndex == value)
                return;
            _selectedIndex = value;
            foreach (var (i, sprite) in sprites.Index())
                if (sprite.Exists()) sprite.spriteName = i == value ? "selectState_hover2" : "selectState_normal2";
        }
    }

    public void Initialize()
    {
        SelectedIndex = 0;
        _toggleMap.Clear();
        foreach (var (i, sprite) in sprites.Index())
        {
            if (!sprite.Exists())
                continue;
            _toggleMap[sprite.Host] = i;
            UIEventListener.Get(sprite.Host).onClick += Choose;
        }
    }

    private void Choose(SceneObject clicked)
    {
        if (!_toggleMap.TryGetValue(clicked, out var index) || index == _selectedIndex)
            return;
        SelectedIndex = index;
        OnSelectionChanged?.Invoke(index);
    }
}

/// <summary>Changes what is drawn while the player watches the frame rate. Can also fill the scene, to test how much a machine can
/// show.</summary>
public sealed class QualityControlGUI : UserControl
{
    private const int MaxPlayers = 40, MaxSkills = 20;
    private const int UnlimitedPlayers = 100;
    private const int PageCount = 3;
    private const int AveragedFrames = 80;
    private const string AllText = "All";

    public SceneObject controlRoot = null!, lightControlRoot = null!;
    public QualityToggleGroup lodGroup = new(), postEffectGroup = new(), waterDistortGroup = new(), particleGroup = new(),
        resolusionGroup = new();
    public UISlider visiblePlayerSlider = null!, visibleSkillSlider = null!;
    public UITextInput visiblePlayerInput = null!, visibleSkillInput = null!, characterCount = null!, effectCount = null!;
    public SceneObject buttonSwitch = null!, buttonAddCharacter = null!, buttonRemoveCharacter = null!, buttonAddEffect = null!,
        buttonFPSCounter = null!, buttonRole = null!, buttonUI = null!, buttonScene = null!, buttonHUD = null!, buttonWriteLog = null!;
    public UILabel fpsText = null!, fpsCounterText = null!;

    /// <summary>Characters that were added for a test. They stay when the tool is closed, and it can remove them later.</summary>
    public static readonly List<int> characterIDs = [];

    private readonly List<List<float>> _fpsRecords = [];
    private int _controlPanelIndex;
    private float _secFor80Frame = 2;
    private bool _isCounting;

    /// <summary>Result of the last recording. <see cref="mMaxFPS"/> and <see cref="mMinFPS"/> are its extremes.</summary>
    public float mAvgFPS { get; private set; }

    public float mMaxFPS { get; private set; }

    public float mMinFPS { get; private set; }

    public void OnVisiblePlayerSliderChanged() =>
        ApplySlider(visiblePlayerSlider, visiblePlayerInput, MaxPlayers, QdQualityManager.MaxVisiblePlayer, SetPlayerLimit);

    public void OnVisiblePlayerInputChanged() =>
        ApplyInput(visiblePlayerInput, visiblePlayerSlider, UnlimitedPlayers, MaxPlayers, QdQualityManager.MaxVisiblePlayer,
            SetPlayerLimit);

    public void OnVisibleSkillSliderChanged() =>
        ApplySlider(visibleSkillSlider, visibleSkillInput, MaxSkills, QdQualityManager.MaxSkillEffectCount, SetSkillLimit);

    public void OnVisibleSkillInputChanged() =>
        ApplyInput(visibleSkillInput, visibleSkillSlider, MaxSkills, MaxSkills, QdQualityManager.MaxSkillEffectCount, SetSkillLimit);

    /// <summary>Shows the page for the quality, then the page for the light, then none.</summary>
    public void ShowNextPage()
    {
        _controlPanelIndex = (_controlPanelIndex + 1) % PageCount;
        controlRoot.SetActive(_controlPanelIndex == 1);
        lightControlRoot.SetActive(_controlPanelIndex == 2);
    }

    /// <summary>Writes all recordings to a file in the player's folder.</summary>
    public void WriteLog()
    {
        var file = Path.Combine(PathUtils.persistentDataPath, "FPSRecord.csv");
        File.WriteAllText(file, Report(_fpsRecords));
        Super.HintMainText(file);
    }

    internal static string Report(List<List<float>> runs)
    {
        var text = new StringBuilder();
        foreach (var (k, frames) in runs.Index())
        {
            Line($"Scene {k}");
            Line($"Avg FPS,{frames.Count / frames.Sum():G7}");
            Line($">=30fps,{Share(0.0334f):0.0%}");
            Line($">=25fps,{Share(0.04f):0.0%}");
            Line($">=20fps,{Share(0.05f):0.0%}");
            Line($"Max Frame Time, {frames.DefaultIfEmpty().Max() * 1000:N1}ms");
            foreach (var frame in frames)
                Line($"{frame:G7}");
            text.Append("\r\n\r\n");

            double Share(float limit) => frames.Count == 0 ? 0 : frames.Count(frame => frame < limit) / (double)frames.Count;
        }
        return text.ToString();

        void Line(FormattableString line) => text.Append(line.ToString(CultureInfo.InvariantCulture)).Append("\r\n");
    }

    public override void InitializeComponent()
    {
        base.InitializeComponent();
        var settings = QdQualityManager.Settings;
        BindNumber(lodGroup, settings.ShaderLOD, [300, 200, 150]);
        BindSwitch(waterDistortGroup, settings.WaterDistortEnable);
        BindSwitch(postEffectGroup, settings.PostEffectEnable);
        BindSwitch(particleGroup, settings.ParticleEnable);
        BindNumber(resolusionGroup, settings.MaxScreenHeight, [1080, 960, 720]);
        visiblePlayerInput.onSubmit.Add((Action)OnVisiblePlayerInputChanged);
        visibleSkillInput.onSubmit.Add((Action)OnVisibleSkillInputChanged);
        visiblePlayerSlider.onChange.Add((Action)OnVisiblePlayerSliderChanged);
        visibleSkillSlider.onChange.Add((Action)OnVisibleSkillSliderChanged);
        BindButtons();
        Show(visiblePlayerSlider, visiblePlayerInput, MaxPlayers, QdQualityManager.MaxVisiblePlayer);
        Show(visibleSkillSlider, visibleSkillInput, MaxSkills, QdQualityManager.MaxSkillEffectCount);
        characterCount.value = effectCount.value = "10";

        void BindSwitch(QualityToggleGroup group, bool[] levels) =>
            Bind(group, levels[GetQualityLevel()] ? 1 : 0, choice => levels[GetQualityLevel()] = choice > 0);

        void BindNumber(QualityToggleGroup group, int[] levels, int[] values) =>
            Bind(group, Array.IndexOf(values, levels[GetQualityLevel()]), choice =>
        {
            if (choice < values.Length) levels[GetQualityLevel()] = values[choice];
        });

        // Shows the current value in a group of buttons, and applies each choice at once.
        static void Bind(QualityToggleGroup group, int current, Action<int> choose)
        {
            group.Initialize();
            group.SelectedIndex = current;
            group.OnSelectionChanged = choice =>
            {
                choose(choice);
                QdQualityManager.ApplyCurrentSetting();
            };
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_isCounting) _fpsRecords[^1].Add(GameTime.Delta);
        _secFor80Frame = _secFor80Frame * (1 - 1f / AveragedFrames) + GameTime.Delta;
        fpsText.text = (AveragedFrames / _secFor80Frame).ToString(".00", CultureInfo.InvariantCulture);
    }

    // The quality can also change in the options while this tool is open.
    private static int GetQualityLevel() => (int)QdQualityManager.CurrentQuality;

    // Also store the limit in the settings of the quality level. Otherwise the next change of another setting would restore the old limit.
    private static void SetPlayerLimit(int count) =>
        QdQualityManager.MaxVisiblePlayer = QdQualityManager.Settings.MaxVisiblePlayer[GetQualityLevel()] = count;

    private static void SetSkillLimit(int count) =>
        QdQualityManager.MaxSkillEffectCount = QdQualityManager.Settings.MaxVisibleSkillEffect[GetQualityLevel()] = count;

    private static void Show(UISlider slider, UITextInput input, int maximum, int current)
    {
        input.value = current >= maximum ? AllText : current.ToString(CultureInfo.InvariantCulture);
        slider.value = Math.Min(1, current / (float)maximum);
    }

    private static void ApplySlider(UISlider slider, UITextInput input, int maximum, int current, Action<int> set)
    {
        var count = (int)(slider.value * maximum);
        if (count == Math.Min(current, maximum))
            return;
        set(count);
        input.value = count == maximum ? AllText : count.ToString(CultureInfo.InvariantCulture);
    }

    private static void ApplyInput(UITextInput input, UISlider slider, int all, int maximum, int current, Action<int> set)
    {
        var count = input.value == AllText ? all : int.TryParse(input.value, CultureInfo.InvariantCulture, out var typed) ? typed : current;
        if (count == current)
            return;
        set(count);
        slider.value = count / (float)maximum;
    }

    private void BindButtons()
    {
        BindClick(buttonSwitch, ShowNextPage);
        BindClick(buttonAddCharacter, AddTestRoles);
        BindClick(buttonRemoveCharacter, () =>
        {
            foreach (var id in characterIDs) Global.Data.GameScene?.ServerRoleLeave(id);
            characterIDs.Clear();
        });
        BindClick(buttonAddEffect, () =>
        {
            if (!int.TryParse(effectCount.value, CultureInfo.InvariantCulture, out var count))
                return;
            var effects = GmTools.GetOrCreate<testEffect>("Test Decoration");
            effects.maxCount = count;
            effects.magicCodes = [.. ConfigDecoration.GetDecorationVODict()
                .Where(static row => row.Value.ResName.Length > 0).Select(static row => row.Key)];
        });
        BindClick(buttonFPSCounter, ToggleFrameRecording);
        BindClick(buttonRole, static () =>
        {
            for (var all = ObjectsManager.GetSpriteEnumerator(); all.MoveNext();)
                ToggleActive(all.Current.Value.The3DGameObject);
        });
        BindClick(buttonUI, static () => HideInfoManager.Instance.ShowUI_Proxy());
        BindClick(buttonScene, static () => ToggleActive(World.Find("/scene", includeInactive: true)));
        BindClick(buttonHUD, static () => HideInfoManager.Instance.ShowHUD());
        BindClick(buttonWriteLog, WriteLog);

        static void BindClick(SceneObject button, Action clicked)
        {
            if (button.GetComponent<GButton>() is { } known) known.OnClick = _ => clicked();
            else UIEventListener.Get(button).onClick += _ => clicked();
        }

        static void ToggleActive(SceneObject? sceneObject)
        {
            if (sceneObject.Exists()) sceneObject.SetActive(!sceneObject.ActiveSelf);
        }
    }

    private void ToggleFrameRecording()
    {
        _isCounting = !_isCounting;
        fpsCounterText.text = _isCounting ? "Stop" : "Start";
        if (_isCounting)
            _fpsRecords.Add(new List<float>(4096));
        else if (_fpsRecords[^1] is { Count: > 0 } frames)
        {
            mAvgFPS = frames.Count / frames.Sum();
            mMaxFPS = 1 / frames.Min();
            mMinFPS = 1 / frames.Max();
        }
    }

    /// <summary>Adds characters of all occupations around the leader. Only this machine shows them.</summary>
    private void AddTestRoles()
    {
        if (!int.TryParse(characterCount.value, CultureInfo.InvariantCulture, out var count)
            || Global.Data.GameScene?.GetLeader() is not { } leader)
            return;
        var random = Random.Shared;
        for (var i = 0; i < count; i++)
        {
            var role = Global.Data.roleData!.Clone();
            characterIDs.Add(role.RoleID = Global.GetMyTimer() + i);
            role.Occupation = random.Next(3);
            role.RoleSex = random.Next(2);
            role.GoodsDataList = [.. ConfigGoods.GoodsXmlNodeDict.Values
                .Where(goods => Global.IsEquip(goods.ID) && GoodVO.IsMatchOccupation(goods, role.Occupation))
                .GroupBy(static goods => goods.Categoriy).Select(kind => Worn(random.GetItems(kind.ToArray(), 1)[0].ID))];
            role.TaoZhuangIDs = Global.Data.roleData!.TaoZhuangIDs;
            role.PosX = (int)leader.Coordinate.X + random.Next(-8, 9) * 100 + 50;
            role.PosY = (int)leader.Coordinate.Y + random.Next(-7, 8) * 100 + 50;
            role.RoleDirection = random.Next(8);
            Global.Data.OtherRoles[role.RoleID] = role;
            Global.Data.GameScene.ToLoadOtherRole(role, role.PosX, role.PosY, role.RoleDirection, 0);
        }

        GoodsData Worn(int goods) => new() { GoodsID = goods, Using = 1, Forge_level = random.Next(14, 16) };
    }
}
