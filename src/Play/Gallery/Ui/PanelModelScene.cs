using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>3D models in panels. They fade in and rotate when the player drags them.</summary>
public sealed class PanelModelScene : WidgetScene
{
    private static readonly string[] Models = ["woman", "man"];

    private Modal3DShow _preview = null!;
    private double _nextModel;
    private int _modelCount;

    public override string Name => "panel models";

    public override void Update()
    {
        if (GameTime.Time < _nextModel)
            return;
        _nextModel = GameTime.Time + 5;
        _preview.Add(LoadModel(Models[_modelCount++ % Models.Length]), keepTransform: true);
    }

    protected override void BuildContent()
    {
        AddTitle("Models in panels  面板模型");
        _preview = AddModelWindow("Drag to turn  拖动旋转", 40).AddComponent<Modal3DShow>();
        // The second model is rotated by another component, which limits the angle.
        var other = AddModelWindow("Only so far  有限旋转", 460);
        var show = other.AddComponent(new Modal3DShow { IsCanDrag = false });
        show.Add(LoadModel("man"), keepTransform: true);
        other.AddComponent(new SpinWithFinger { target = show.Target!.Transform, MinVal = 90, MaxVal = 270 });
    }

    private SceneObject AddModelWindow(string title, float x)
    {
        var window = AddSprite("window", Root, x, 76, 400, 600, -1).Host;
        AddText(title, window, 20, 12, 18, Amber);
        AddSprite("inset", window, 30, 60, 340, 500, 0);
        var place = new SceneObject("Model", window);
        place.Transform.LocalPosition = new Vector3(200, -520, -200);
        place.AddComponent(new BoxCollider { Center = new Vector3(0, 210, 0), Size = new Vector3(340, 500, 0), IsTrigger = true });
        return place;
    }

    private static SceneObject LoadModel(string name)
    {
        var model = Model.Read(File.ReadAllBytes(ContentPath("models", "characters", name + ".glb")), name)!;
        var figure = SceneObject.Instantiate(model.Prototype);
        figure.Transform.LocalScale = new Vector3(220);
        figure.Transform.LocalEulerAngles = new Vector3(0, 180, 0);
        figure.AddComponent(new ClipPlayer { Clips = [.. model.Clips] }).Play(model.Clips[0].Name);
        return figure;
    }
}
