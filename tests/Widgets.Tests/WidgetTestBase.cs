namespace Dawnmere.Widgets.Tests;

/// <summary>Base of widget tests: an empty interface of 1280 x 720 units.</summary>
public abstract class WidgetTestBase : UITestBase
{
    protected WidgetTestBase()
    {
        Input.FeedPointer(new Vector2(1, 1));
        Root = UIRoot.Create();
        // Wait until the protection against double clicks, which the previous test may have triggered, is over.
        Step(30);
    }

    protected UIRoot Root { get; }

    protected SceneObject Top => Root.Host;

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

    protected static UITexture AddPicture(SceneObject parent, Texture texture, int depth, string? name = null)
    {
        var widget = Add<UITexture>(parent, depth: depth, name: name);
        widget.mainTexture = texture;
        return widget;
    }

    protected static void Type(string text)
    {
        Input.FeedText(text);
        Step();
    }

    /// <summary>Presses keys one after another, for example "Shift+Left Left Home".</summary>
    protected static void Keys(string keys)
    {
        foreach (var stroke in keys.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            Keys([.. stroke.Split('+').Select(Enum.Parse<Key>)]);
    }
}
