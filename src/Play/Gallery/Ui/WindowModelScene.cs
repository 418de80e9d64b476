using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>The scene in which panels show whole characters: they stand at one of its places, on a soft shadow.</summary>
public sealed class WindowModelScene : WidgetScene
{
    private UIScenePivot _pivot;
    private double _next;

    public override string Name => "window models";

    public override void Update()
    {
        if (GameTime.Time < _next)
            return;
        _next = GameTime.Time + 2;
        _pivot = _pivot == UIScenePivot.Center ? UIScenePivot.Left : UIScenePivot.Center;
        UISceneManager.Instance!.Show(_pivot);
    }

    protected override void BuildContent()
    {
        Title("Models in windows  窗口模型");
        var scene = UISceneManager.Instance!;
        var model = Model.Read(File.ReadAllBytes(ContentPath("models", "characters", "woman.glb")), "woman")!;
        var figure = SceneObject.Instantiate(model.Prototype, scene.ModelRoot);
        figure.Transform.LocalEulerAngles = new Vector3(0, 180, 0);
        foreach (var part in figure.GetComponentsInChildren<Transform>(includeInactive: true))
            part.Host.Layer = scene.Host.Layer;
        figure.AddComponent(new ClipPlayer { Clips = [.. model.Clips] }).Play(model.Clips[0].Name);
    }
}
