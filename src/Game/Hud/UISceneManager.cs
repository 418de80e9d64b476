using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Position of the models. None and Right keep the current one.</summary>
public enum UIScenePivot { None, Center, Left, Right, Top, SwitchOcc }

/// <summary>A separate 3D scene behind the panels, with its own camera. Panels show whole characters in it.</summary>
public sealed class UISceneManager : Behaviour
{
    /// <summary>In narrower windows the camera shows the scene slightly from the side.</summary>
    private const float WideAspect = 14 / 9f;

    /// <summary>Scale of the models compared to the game world.</summary>
    private const float ModelScale = 10;

    public Camera? UISceneCamera;
    public SceneObject? UIShadowCaster;

    /// <summary>Each child is a visible model.</summary>
    public SceneObject? ModelRoot;
    public Light? UIRoleLight;

    [NotSerialized] public Vector3 CenterPosition, camNormalPos;
    [NotSerialized] public Quaternion CenterRotation = Quaternion.Identity, camNormalRot = Quaternion.Identity;
    [NotSerialized]
    public Vector3 LeftPosition = new(-5.5f, -25.1f, 17.4f), TopPosition = new(-5, -24.5f, 20),
        SwitchOccPos = new(0, -25.1f, 17.4f);
    [NotSerialized]
    public Quaternion LeftRotation = Quaternion.Identity, TopRotation = Quaternion.Identity,
        SwitchOccRotation = Quaternion.Identity;

    /// <summary>Null before <see cref="Create"/> and after <see cref="Close"/>.</summary>
    public static UISceneManager? Instance { get => field.OrNull(); private set; }

    /// <summary>Creates the scene, hidden and without models. It is drawn over the game world and below the panels.</summary>
    public static UISceneManager Create()
    {
        var layer = Layers.ByName("UIRole");
        var scene = new SceneObject("UI scene") { Layer = layer };
        var camera = new SceneObject("Camera", scene).AddComponent(new Camera
        { IsInterface = true, CullingMask = 1 << layer, Clear = ClearMode.Depth, Depth = 5, FieldOfView = 30, Far = 200 });
        camera.Transform.LocalPosition = new Vector3(0, -12.6f, -39.9f);
        camera.Transform.LocalEulerAngles = new Vector3(4.7f, 0, 0);
        var models = new SceneObject("Models", scene);
        models.Transform.LocalPosition = new Vector3(6, -25.1f, 17.4f);
        models.Transform.LocalScale = new Vector3(ModelScale);
        var shadow = new SceneObject("Shadow", scene);
        var manager = scene.AddComponent(new UISceneManager { UISceneCamera = camera, ModelRoot = models, UIShadowCaster = shadow });
        shadow.AddComponent<UIShadowCaster>();
        manager.SetVisible(false);
        return manager;
    }

    /// <summary>Shows the scene with its models at one of the positions. Hides nameplates and the joystick.</summary>
    public void Show(UIScenePivot pivot)
    {
        SetVisible(true);
        switch (pivot)
        {
            case UIScenePivot.Center:
                PlaceModels(CenterPosition, CenterRotation);
                break;
            case UIScenePivot.Left:
                PlaceModels(LeftPosition, LeftRotation);
                break;
            case UIScenePivot.Top:
                PlaceModels(TopPosition, TopRotation);
                break;
            case UIScenePivot.SwitchOcc:
                PlaceModels(SwitchOccPos, SwitchOccRotation);
                break;
        }
        Global.Joystick.OrNull()?.Host.SetActive(false);
        UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, false);
    }

    /// <summary>Hides the scene and destroys its models.</summary>
    public void Hide()
    {
        SetVisible(false);
        ClearModel();
        RestoreHud();
    }

    /// <summary>Returns the number of models. Destroyed ones count until the end of the frame.</summary>
    public int GetModel() => ModelRoot.OrNull()?.Transform.ChildCount ?? 0;

    public void ClearModel() => EngineUtils.DestoryAllChild(ModelRoot);

    public void Close()
    {
        Instance = null;
        RestoreHud();
    }

    public bool IsActivieScenenCamera() => UISceneCamera.Exists() && UISceneCamera.Host.ActiveSelf;

    /// <summary>Moves the camera for windows that are not wide.</summary>
    public void SetIpadCamera()
    {
        if (!UISceneCamera.Exists() || (float)Screen.WindowWidth / Screen.WindowHeight > WideAspect)
            return;
        UISceneCamera.Transform.LocalPosition = new Vector3(-7.8f, -12.6f, -39.9f);
        UISceneCamera.Transform.LocalEulerAngles = new Vector3(4.7f, 7.3f, 0.4f);
    }

    protected override void OnCreated()
    {
        Instance = this;
        Host.SurvivesSceneChange = true;
        if (UISceneCamera.Exists())
            (camNormalPos, camNormalRot) = (UISceneCamera.Transform.LocalPosition, UISceneCamera.Transform.LocalRotation);
        if (ModelRoot.Exists())
            (CenterPosition, CenterRotation) = (ModelRoot.Transform.LocalPosition, ModelRoot.Transform.LocalRotation);
    }

    private void SetVisible(bool isVisible)
    {
        EngineUtils.SetActive(UISceneCamera.OrNull()?.Host, isVisible);
        EngineUtils.SetActive(UIShadowCaster, isVisible);
    }

    private void PlaceModels(in Vector3 position, in Quaternion rotation)
    {
        if (ModelRoot.Exists())
            (ModelRoot.Transform.LocalPosition, ModelRoot.Transform.LocalRotation) = (position, rotation);
    }

    private static void RestoreHud()
    {
        UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, true);
        Global.Joystick.OrNull()?.Host.SetActive(true);
    }
}
