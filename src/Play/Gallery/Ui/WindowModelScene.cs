/*
 * Puts a character into the 3D scene of UISceneManager and moves it between the centre and the
 * left every two seconds. BuildContent copies the model below ModelRoot, and Update flips _pivot
 * and passes it to Show. Both need the manager's Instance to exist.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>The 3D scene behind panels, with a character that switches between two positions.</summary>
public sealed class WindowModelScene : WidgetScene
{
    private UIScenePivot _pivot;
    private double _nextSwitch;

    public override string Name => "window models";

    public override void Update()
    {
        if (GameTime.Time < _nextSwitch)
            return;
        _nextSwitch = GameTime.Time + 2;
        _pivot = _pivot == UIScenePivot.Center ? UIScenePivot.Left : UIScenePivot.Center;
        UISceneManager.Instance!.Show(_pivot);
    }

    protected override void BuildContent()
    {
        AddTitle("Models in windows  窗口模型");
        var scene = UISceneManager.Instance!;
        var model = Model.Read(File.ReadAllBytes(ContentPath("models", "characters", "woman.glb")), "woman")!;
        var figure = SceneObject.Instantiate(model.Prototype, scene.ModelRoot);
        figure.Transform.LocalEulerAngles = new Vector3(0, 180, 0);
        // The layer is set on each object by itself, so the loop covers the whole figure, inactive
        // parts included.
        foreach (var part in figure.GetComponentsInChildren<Transform>(includeInactive: true))
            part.Host.Layer = scene.Host.Layer;
        // The model must have at least one clip, or the index fails.
        figure.AddComponent(new ClipPlayer { Clips = [.. model.Clips] }).Play(model.Clips[0].Name);
    }
}
