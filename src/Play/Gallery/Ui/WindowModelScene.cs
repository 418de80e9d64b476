using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Game;

namespace Dawnmere.Play.Gallery;

/// <summary>The scene in which panels show whole characters: they stand at one of its places, on a soft shadow.</summary>
public sealed class WindowModelScene : WidgetScene
{
    /// <summary>Models are as many times as large there as in the world.</summary>
    private const float Enlarged = 10;

    private UIScenePivot _pivot;
    private double _next;

    public override string Name => "window models";

    public override void Step()
    {
        if (GameTime.Time < _next)
            return;
        _next = GameTime.Time + 2;
        _pivot = _pivot == UIScenePivot.Center ? UIScenePivot.Left : UIScenePivot.Center;
        UISceneManager.Instance!.Show(_pivot);
    }

    protected override void Fill()
    {
        Title("Models in windows  窗口模型");
        var layer = Layers.ByName("UIRole");
        var scene = new SceneObject("UI scene") { Layer = layer };
        var eye = new SceneObject("Camera", scene).AddComponent(new Camera
        { IsInterface = true, CullingMask = 1 << layer, Depth = 20, Clear = ClearMode.Depth, FieldOfView = 30, Far = 200 });
        eye.Transform.LocalPosition = new Vector3(0, -12.6f, -39.9f);
        eye.Transform.LocalEulerAngles = new Vector3(4.7f, 0, 0);
        var models = new SceneObject("Models", scene);
        models.Transform.LocalPosition = new Vector3(6, -25.1f, 17.4f);
        models.Transform.LocalScale = new Vector3(Enlarged);
        var shadow = new SceneObject("Shadow", scene);
        scene.AddComponent(new UISceneManager { UISceneCamera = eye, ModelRoot = models, UIShadowCaster = shadow });
        shadow.AddComponent<UIShadowCaster>();

        var model = Model.Read(File.ReadAllBytes(Path.Combine(ContentFolder(), "models", "characters", "woman.glb")), "woman")!;
        var figure = SceneObject.Instantiate(model.Prototype, models);
        figure.Transform.LocalEulerAngles = new Vector3(0, 180, 0);
        foreach (var part in figure.GetComponentsInChildren<Transform>(includeInactive: true))
            part.Host.Layer = layer;
        figure.AddComponent(new ClipPlayer { Clips = [.. model.Clips] }).Play(model.Clips[0].Name);
    }
}
