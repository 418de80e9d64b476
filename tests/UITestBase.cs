using System.Numerics;
using Dawnmere.Engine;

namespace Dawnmere;

/// <summary>Base of interface tests: a window of 1280 x 720 pixels without graphics, and methods that point, click and type.</summary>
public abstract class UITestBase : IDisposable
{
    protected UITestBase()
    {
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        Input.BeginFrame();
        // Wait, so that the first click does not count as the second click of a previous test.
        GameLoop.Step(1);
    }

    public virtual void Dispose()
    {
        Input.ReleaseAll();
        World.Clear(survivorsToo: true);
        // Clicks still count for an object that has disappeared from under the pointer. The first frame notices that it is gone, and the
        // second one is long enough to end this grace time before the next test.
        Input.BeginFrame();
        GameLoop.Step(1);
        GameLoop.Step(1);
    }

    protected static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            GameLoop.Step(1 / 60.0);
            Input.BeginFrame();
        }
    }

    /// <summary>Moves the pointer to a position in pixels from the centre of the window.</summary>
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

    /// <summary>Presses keys together and releases them.</summary>
    protected static void Keys(params Key[] keys)
    {
        foreach (var key in keys)
            Input.FeedKey(key, true);
        Step();
        foreach (var key in keys)
            Input.FeedKey(key, false);
    }
}
