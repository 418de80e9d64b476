/*
 * Gives a test a fresh interface of its own and plays both the user and the clock for it. The
 * constructor empties the shared static world, sets the window and builds the root; Dispose clears
 * up again. The input helpers feed an event and then call Step, so a test can check the outcome
 * straight after the call.
 */
namespace Dawnmere.Widgets.Tests;

/// <summary>An interface of 1280 x 720 units in a window of that size, stepped by hand.</summary>
public abstract class Stage : IDisposable
{
    protected Stage()
    {
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        Input.BeginFrame();
        Input.FeedPointer(new Vector2(1, 1));
        Root = UIRoot.Create();
        Step();
    }

    protected UIRoot Root { get; }

    protected SceneObject Top => Root.Host;

    public void Dispose()
    {
        Input.ReleaseAll();
        World.Clear(survivorsToo: true);
    }

    protected static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            GameLoop.Step(1 / 60.0);
            // Comes after the loop has run, so that whatever a helper feeds next belongs to the
            // frame that the following Step plays.
            Input.BeginFrame();
        }
    }

    protected static T Add<T>(SceneObject parent, float x = 0, float y = 0, int width = 100, int height = 100, int depth = 0,
        string? name = null) where T : UIWidget, new()
    {
        var widget = new SceneObject(name ?? typeof(T).Name, parent).AddComponent(new T { depth = depth });
        widget.Resize(width, height);
        widget.Transform.LocalPosition = new Vector3(x, y, 0);
        return widget;
    }

    protected static UIPanel AddPanel(SceneObject parent, int depth, string name = "panel") =>
        new SceneObject(name, parent).AddComponent(new UIPanel { depth = depth });

    protected static UITexture AddPicture(SceneObject parent, Texture picture, int depth, string? name = null)
    {
        var widget = Add<UITexture>(parent, depth: depth, name: name);
        widget.mainTexture = picture;
        return widget;
    }

    /// <summary>Moves the pointer to a place of the interface, counted from its middle.</summary>
    protected static void Point(float x, float y)
    {
        // The middle of the window is 640, 360, so Point(-639, -359) is the constructor's resting
        // place 1, 1.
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

    protected static void Type(string text)
    {
        Input.FeedText(text);
        Step();
    }

    /// <summary>Presses keys one after another: "Shift+Left Left Home".</summary>
    protected static void Keys(string keys)
    {
        foreach (var stroke in keys.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var parts = stroke.Split('+').Select(Enum.Parse<Key>).ToArray();
            foreach (var key in parts)
                Input.FeedKey(key, true);
            // The keys of a stroke are held together for this one frame. Their release is fed
            // after it, so the release of the last stroke is played only by the caller's next
            // Step.
            Step();
            foreach (var key in parts)
                Input.FeedKey(key, false);
        }
    }
}
