using System.Collections;

namespace Dawnmere.Game;

/// <summary>Scene for the login and the selection of characters: a gate, a turntable with six pillars, and a camera that flies between
/// them.</summary>
public sealed partial class RoleSceneMgr : Behaviour
{
    private const int PillarCount = StartCreater.MAX_CREATER;
    private const int StatueChild = 1, HeroChild = 2, CreateButtonChild = 3;

    private static readonly string[] HeroShots =
    [
        "zhanshi_ZS_M_ChuangJue", "zhanshi_ZS_W_ChuangJue", "zhanshi_FS_M_ChuangJue", "zhanshi_FS_W_ChuangJue", "zhanshi_DS_M_ChuangJue",
        "zhanshi_DS_W_ChuangJue",
    ];

    private static readonly string[] CameraFlags = ["kaishi", "guding", "tuijinjingtou", "layuanjingtou", .. HeroShots];

    private static RoleSceneMgr? _instance;

    private readonly List<AudioSource> _audioSources = [];

    public event Action<RoleSceneStatus, RoleSceneStatus>? OnPlayStart;

    public event Action<RoleSceneStatus, RoleSceneStatus>? OnPlayEnd;

    public event Action? OnInitEnd;

    /// <summary>Created at its first use.</summary>
    public static RoleSceneMgr Instance => _instance.Exists()
        ? _instance
        : _instance = new SceneObject("RoleSceneMgr") { SurvivesSceneChange = true }.AddComponent<RoleSceneMgr>();

    public SceneObject? SceneObj { get; private set; }

    public Transform? SceneTrans => SceneObj.OrNull()?.Transform;

    public Camera? SceneCamera { get; private set; }

    public CameraShotPlayer? SceneCameraAni { get; private set; }

    public Light? DirectionalLight { get; private set; }

    public SceneObject? BuildingRoot { get; private set; }

    public ClipPlayer? BuildingAni { get; private set; }

    public SceneObject? BuildingObj { get; private set; }

    public StartCreater? StartCreater { get; private set; }

    public SceneObject? DoorObj { get; private set; }

    public ClipPlayer? DoorAni { get; private set; }

    /// <summary>Whether the flat version of the scene is shown. Not all content has one.</summary>
    public bool Is2D { get; private set; }

    public RoleSceneStatus m_CurrStatus { get; private set; }

    public RoleSceneStatus m_PreStatus { get; private set; }

    private bool IsLoaded => SceneObj.Exists();

    /// <summary>Finds the parts of the scene after loading, and shows the current page in it.</summary>
    public void Init(bool isReload)
    {
        if (isReload) FindParts();
        InitBuilding(BuildingObj);
        StartTask(PlayStatusAni(m_PreStatus, m_CurrStatus));
        OnInitEnd?.Invoke();
    }

    /// <summary>Called when the scene was destroyed.</summary>
    public void Clear() => (SceneObj, StartCreater) = (null, null);

    public void ChangeStatus(RoleSceneStatus state)
    {
        m_PreStatus = m_CurrStatus;
        m_CurrStatus = state;
        StartTask(PlayStatusAni(m_PreStatus, state));
    }

    public void SetPillarIsShow(int index, bool isShow) => FindPillar(index)?.Host.SetActive(isShow);

    public void SetHeroIsShow(int index, bool isShow) => FindPart(index, StatueChild)?.SetActive(isShow);

    public void SetDissolveIsShow(int index, bool isShow)
    {
        if (FindPart(index, StatueChild) is not { } hero)
            return;
        if (hero.GetComponentInChildren<ClassPreview>(includeInactive: true) is { } statue) statue.IsAlive = isShow;
        foreach (var animator in hero.GetComponentsInChildren<Animator>(includeInactive: true)) animator.Enabled = isShow;
        foreach (var effect in hero.GetComponentsInChildren<ParticleSystem>(includeInactive: true)) effect.Host.SetActive(isShow);
    }

    public bool GetDissolveIsShow(int index) =>
        FindPart(index, StatueChild)?.GetComponentInChildren<Animator>(includeInactive: true)?.Enabled == true;

    public void SetCreateButtonIsShow(int index, bool isShow) => FindPart(index, CreateButtonChild)?.SetActive(isShow);

    public void SetCreatedRoleIsShow(int index, bool isShow) => FindPart(index, HeroChild)?.SetActive(isShow);

    /// <summary>Sets the name of a hero, on which his hair depends.</summary>
    public void SetCreatedRoleName(int index, string name) => FindCreatedRole(index)?.HeroName = name;

    /// <summary>Null if there is no hero.</summary>
    public string? GetCreatedRoleName(int index) => FindCreatedRole(index)?.HeroName;

    public void SetCreatedRoleIsPlay(int index, bool isPlay)
    {
        foreach (var animator in FindPart(index, HeroChild)?.GetComponentsInChildren<Animator>(includeInactive: true) ?? [])
            animator.Enabled = isPlay;
    }

    public string GetRoleCameraAniParam(int index) => HeroShots[index];

    public void InitCameraAni()
    {
        foreach (var flag in CameraFlags) SceneCameraAni.OrNull()?.SetBool(flag, false);
        BuildingAni.OrNull()?.Stop();
    }

    /// <summary>Shows a new hero from near, and hides the pillars behind him.</summary>
    public void PlayCreateRoleCamearAni(int index, bool isPlay)
    {
        ShowOnlyFront(index);
        if (SceneCameraAni is not { } camera)
            return;
        camera.Enabled = true;
        camera.SetBool(GetRoleCameraAniParam(index), isPlay);
    }

    /// <summary>Hides all pillars except the one in front and its two neighbours.</summary>
    public void ShowOnlyFront(int index)
    {
        for (var i = 2; i <= 4; i++) SetPillarIsShow((index + i) % PillarCount, false);
    }

    public void SetAudioMute(bool isMute)
    {
        foreach (var source in _audioSources) source.Volume = isMute ? 0 : 1;
        if (isMute)
            KyAudioManager.Instance.PlayBackgroundSound("");
        else if (m_CurrStatus is RoleSceneStatus.Login or RoleSceneStatus.Select or RoleSceneStatus.Create)
            KyAudioManager.Instance.PlayBackgroundSound(m_CurrStatus == RoleSceneStatus.Login ? "LoginBGM" : "creatrolebgm");
    }

    public void InitBuilding(SceneObject? building)
    {
        _audioSources.Clear();
        if (!building.Exists())
            return;
        StartCreater = building.GetOrAddComponent<StartCreater>();
        StartCreater.Camera = SceneCamera;
        StartCreater.creaters = [.. Enumerable.Range(0, PillarCount).Select(building.Transform.GetChild)];
        for (var i = 0; i < PillarCount; i++)
        {
            SetPillarIsShow(i, false);
            SetHeroIsShow(i, false);
        }
        building.GetComponentsInChildren(_audioSources, includeInactive: true);
        if (SceneCamera?.GetComponent<AudioSource>() is { } cameraSource) _audioSources.Add(cameraSource);
        StartCreater.Reset(PillarCount);
        SetAudioMute(SystemSettingData.CloseLoginBGMusic);
    }

    private void FindParts()
    {
        SceneObj = SceneObject.Find("scene");
        Is2D = false;
        if (SceneObj?.Transform is { } root && root.Find("2D") is { } flat && root.Find("3D") is { } deep)
        {
            Is2D = ConfigSystemParam.GetSystemParamIntByName("MaJiaResourceOpen") == 0;
            flat.Host.SetActive(Is2D);
            deep.Host.SetActive(!Is2D);
            SceneObj = (Is2D ? flat : deep).Host;
        }
        if (SceneTrans is not { } scene)
            return;
        SceneCamera = scene.Find("Main Camera")?.GetComponent<Camera>();
        SceneCamera?.Transform.SetParent(scene.Parent);
        if (SceneCamera != null) SceneCamera.Depth = 1;
        SceneCameraAni = SceneCamera?.GetComponent<CameraShotPlayer>();
        Global.MainCamera = SceneCamera;
        DirectionalLight = SceneObject.FindWithTag("MainLight")?.GetComponent<Light>();
        if (DirectionalLight != null && QdQualityManager.DeviceLevel == KyDeviceLevel.Low) DirectionalLight.CastsShadows = false;
        BuildingRoot = scene.Find("chuangjue")?.Host;
        BuildingObj = scene.Find("chuangjue/building")?.Host;
        BuildingAni = BuildingRoot?.GetComponent<ClipPlayer>();
        DoorObj = scene.Find("model/3_damen_001")?.Host;
        DoorAni = DoorObj?.GetComponentInChildren<ClipPlayer>();
    }

    private ClassPreview? FindCreatedRole(int index) =>
        FindPart(index, HeroChild)?.GetComponentInChildren<ClassPreview>(includeInactive: true);

    private Transform? FindPillar(int index) =>
        IsLoaded && StartCreater.Exists() && (uint)index < (uint)StartCreater.creaters.Length ? StartCreater.creaters[index] : null;

    private SceneObject? FindPart(int pillar, int part) =>
        FindPillar(pillar) is { } place && part < place.ChildCount ? place.GetChild(part).Host : null;
}
