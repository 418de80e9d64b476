using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Models that stand between the widgets of a panel: they fade in, and turn when they are dragged.</summary>
public sealed class PanelModelScene : WidgetScene
{
    private static readonly string[] Figures = ["woman", "man"];

    private Modal3DShow _show = null!;
    private double _next;
    private int _turn;

    public override string Name => "panel models";

    public override void Update()
    {
        if (GameTime.Time < _next)
            return;
        _next = GameTime.Time + 5;
        _show.Add(Figure(Figures[_turn++ % Figures.Length]), keepTransform: true);
    }

    protected override void BuildContent()
    {
        Title("Models in panels  面板模型");
        _show = Place("Drag to turn  拖动旋转", 40).AddComponent<Modal3DShow>();
        // This one turns its model itself, and no further than to the sides.
        var other = Place("Only so far  有限旋转", 460);
        var show = other.AddComponent(new Modal3DShow { IsCanDrag = false });
        show.Add(Figure("man"), keepTransform: true);
        other.AddComponent(new SpinWithFinger { target = show.Target!.Transform, MinVal = 90, MaxVal = 270 });
    }

    private SceneObject Place(string title, float x)
    {
        var window = Sprite("window", Root, x, 76, 400, 600, -1).Host;
        Text(title, window, 20, 12, 18, Amber);
        Sprite("inset", window, 30, 60, 340, 500, 0);
        var place = new SceneObject("Model", window);
        place.Transform.LocalPosition = new Vector3(200, -520, -200);
        place.AddComponent(new BoxCollider { Center = new Vector3(0, 210, 0), Size = new Vector3(340, 500, 0), IsTrigger = true });
        return place;
    }

    private static SceneObject Figure(string name)
    {
        var model = Model.Read(File.ReadAllBytes(ContentPath("models", "characters", name + ".glb")), name)!;
        var figure = SceneObject.Instantiate(model.Prototype);
        (figure.Transform.LocalScale, figure.Transform.LocalEulerAngles) = (new Vector3(220), new Vector3(0, 180, 0));
        figure.AddComponent(new ClipPlayer { Clips = [.. model.Clips] }).Play(model.Clips[0].Name);
        return figure;
    }
}
