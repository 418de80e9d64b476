using System.Numerics;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>An interface of 1280 x 720 units in a window of that size, with nothing on it yet.</summary>
public abstract class ControlStage : IDisposable
{
    protected ControlStage()
    {
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        Input.BeginFrame();
        Top = UIRoot.Create().Host;
        Step();
    }

    protected SceneObject Top { get; }

    public virtual void Dispose()
    {
        Input.ReleaseAll();
        World.Clear(survivorsToo: true);
    }

    protected static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            GameLoop.Step(1 / 60.0);
            Input.BeginFrame();
        }
    }

    protected static void Point(float x, float y)
    {
        Input.FeedPointer(new Vector2(640 + x, 360 + y));
        Step();
    }

    protected static void Press(bool down)
    {
        Input.FeedButton(0, down);
        Step();
    }

    protected static void Click(float x, float y)
    {
        Point(x, y);
        Press(true);
        Press(false);
    }

    protected static void Keys(params Key[] keys)
    {
        foreach (var key in keys)
            Input.FeedKey(key, true);
        Step();
        foreach (var key in keys)
            Input.FeedKey(key, false);
    }

    /// <summary>An object that the pointer meets, 100 units wide and high.</summary>
    protected SceneObject Place(float x = 0, float y = 0, string name = "control")
    {
        var thing = new SceneObject(name, Top);
        thing.Transform.LocalPosition = new Vector3(x, y, 0);
        thing.AddComponent(new BoxCollider { Size = new Vector3(100, 100, 0), IsTrigger = true });
        return thing;
    }

    protected static UILabel Label(SceneObject parent, string text = "") =>
        new SceneObject("label", parent).AddComponent(new UILabel { text = text, overflowMethod = UIOverflow.ResizeFreely });
}
