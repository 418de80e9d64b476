/*
 * Checks controls that imitate a display list: their events, children, sizes, lifetime and images.
 * Events come from simulated pointer moves and presses on an object with a collider, while the
 * other tests call the controls directly. Several tests depend on who destroys what, so they
 * compare Exists() after removal, and they use DestroyNow where the effect must show before the
 * next step.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

public sealed class DisplayListTests : ControlTestBase
{
    /// <summary>
    /// Records the calls in order. The first entry also tells whether Container was already the
    /// control itself when it was initialized.
    /// </summary>
    private sealed class Page : UserControl
    {
        public readonly List<string> Calls = [];

        public override void InitializeComponent() => Calls.Add("initialized " + (Container == this));

        public override void OnClose() => Calls.Add("closed");
    }

    [Theory]
    [InlineData("ROLL_OVER", "in")]
    [InlineData("ROLL_OUT", "out")]
    [InlineData("mouseDown", "down")]
    [InlineData("mouseUp", "up")]
    [InlineData("click", "click")]
    [InlineData("doubleClick", "")]
    [InlineData(null, "")]
    public void Listener_receives_only_its_event(string? name, string expected)
    {
        var control = AddClickable().AddComponent<SpriteSL>();
        var now = "";
        var received = new List<string>();
        // An event counts only if its target is the host and its Text is "mouseUp", which holds
        // for every event name here. Otherwise "wrong" is recorded instead of the current step.
        control.addEventListener(name, e => received.Add(e.target == control.Host && e.Text == "mouseUp" ? now : "wrong"));
        // Put in front of the control's own handler, because a click comes during the release,
        // when now is still "up". Delegates run in order, so now is "click" before the listener
        // reads it.
        UIEventListener.Get(control.Host).onClick = (Action<SceneObject>)(_ => now = "click") + UIEventListener.Get(control.Host).onClick;
        now = "in";
        Point(0, 0);
        now = "down";
        Press(true);
        now = "up";
        Press(false);
        now = "out";
        Point(300, 300);
        Assert.Equal(expected, string.Join(' ', received));
        // Clearing one name of a pair also silences the other: a ROLL_OVER listener is removed
        // through ROLL_OUT, and mouseDown through mouseUp.
        control.clearEventListener(name switch { "ROLL_OVER" => "ROLL_OUT", "mouseDown" => "mouseUp", _ => name });
        Click(0, 0);
        Point(300, 300);
        Assert.Equal(expected, string.Join(' ', received));
    }

    [Fact]
    public void Children_are_the_child_objects()
    {
        var control = new SceneObject("list", Top).AddComponent<SpriteSL>();
        var children = Enumerable.Range(0, 3).Select(i => new SceneObject("child" + i)).ToArray();
        children[1].Transform.LocalPosition = new Vector3(5, 6, 7);
        foreach (var child in children)
            control.Children.Add(child);
        // Neither null nor the control passed to AddNoUpdate is counted, so Count stays 3.
        control.Add((SceneObject?)null);
        control.AddNoUpdate(AddClickable().AddComponent<UserControl>());
        Assert.Equal((3, new Vector3(5, 6, 7), Top.Layer), (control.Count, children[1].Transform.LocalPosition, children[1].Layer));
        // An unknown name gives null, but an index past the end gives the first child. Only an
        // empty list makes getChildAt throw, as checked below.
        Assert.Equal((children[1], null, children[0]), (control.FindName("child1"), control.FindName("child9"), control.getChildAt(5)));
        // The flag decides about destruction: child1 is taken out alive, while the child at index
        // 0 is destroyed. Clear destroys what is left.
        control.Remove(children[1], false);
        control.RemoveAt(0, true);
        Assert.Equal((1, false, true), (control.Length, children[0].Exists(), children[1].Exists()));
        control.Clear();
        Assert.Equal((0, false), (control.Count, children[2].Exists()));
        Assert.ThrowsAny<ArgumentException>(() => control.getChildAt(0));

        // Clearing the control must also work after it and its children were destroyed.
        control.Add(new SceneObject("late"));
        EngineObject.Destroy(control.Host);
        control.Clear();
    }

    [Fact]
    public void Control_without_a_size_has_the_size_of_its_widgets()
    {
        var control = new SceneObject("control", Top).AddComponent<SpriteSL>();
        // An unset Width is NaN, while ActualWidth falls back to the widgets below, of which there
        // are none yet.
        Assert.Equal((double.NaN, 0), (control.Width, control.ActualWidth));
        new SceneObject("widget", control.Host).AddComponent<UITexture>().Resize(80, 30);
        Assert.Equal((80, 30), (control.ActualWidth, control.ActualHeight));
        control.Width = 120;
        control.Z = 10;
        control.X = 4;
        // The set width wins over the widget's 80, but the height still comes from the widget. Z
        // reads back with its sign changed, X does not.
        Assert.Equal((120, 30, -10, 4), (control.ActualWidth, control.ActualHeight, control.Z, control.X));
    }

    [Fact]
    public void User_control_is_initialized_once_and_closed_when_destroyed()
    {
        var screen = new SceneObject("screen", Top).AddComponent<Page>();
        // Destroy on the control only runs OnClose and keeps the object. Destroying the host runs
        // it again, hence "closed" twice.
        screen.Destroy();
        Assert.True(screen.Exists());
        EngineObject.DestroyNow(screen.Host);
        Assert.Equal(["initialized True", "closed", "closed"], screen.Calls);
    }

    [Fact]
    public void Bitmap_takes_the_size_of_its_texture()
    {
        var texture = new Texture2D(128, 32);
        var other = new Texture2D(4, 4);
        var widget = new SceneObject("bitmap", Top).AddComponent<UITexture>();
        var bitmap = widget.Host.AddComponent<Bitmap>();
        bitmap.bitmapData = new BitmapData(texture);
        // The texture size goes into the scale of the transform, not only into Size.
        Assert.Equal((new Vector3(128, 32, 0), new Vector2(128, 32)), (widget.Transform.LocalScale, bitmap.Size));
        // A new target takes the texture away from the old widget and resets Size.
        bitmap.target = Top;
        Assert.Equal((null, Vector2.Zero), (widget.mainTexture, bitmap.Size));

        var image = widget.Host.AddComponent<ImageAS3>();
        var failures = 0;
        image.ImageDownloadedErr = _ => failures++;
        image.Width = 64.9;
        image.Source = new ImageBrush { ImageSource = new BitmapData(other) };
        image.SetTexture(other, default);
        image.SetTexture(null, default);
        // The width 64.9 is cut to 64. The null texture counts as one failed download and leaves
        // the previous texture in place.
        Assert.Equal((64, 1, (Texture?)other), (widget.width, failures, (Texture?)image.Source));
        EngineObject.DestroyNow(image);
        // The widget lets go of the texture, but the texture itself survives the image.
        Assert.Equal((null, true), (widget.mainTexture, other.Exists()));
    }
}
