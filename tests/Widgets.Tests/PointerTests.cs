using Xunit;

namespace Dawnmere.Widgets.Tests;

/// <summary>Tests which objects get pointer events, and when.</summary>
public sealed class PointerTests : WidgetTestBase
{
    private readonly List<string> _events = [];

    private SceneObject Target(string name, SceneObject parent, float x = 0, float y = 0, float z = 0, int depth = 0, int size = 100)
    {
        var widget = Add<UIWidget>(parent, x, y, size, size, depth, name);
        widget.Transform.LocalPosition = new Vector3(x, y, z);
        UITools.FitCollider(widget.Host);
        var listener = UIEventListener.Get(widget.Host);
        listener.onHover += (sceneObject, over) => _events.Add($"{sceneObject.Name} {(over ? "over" : "out")}");
        listener.onPress += (sceneObject, down) => _events.Add($"{sceneObject.Name} {(down ? "down" : "up")}");
        listener.onClick += sceneObject => _events.Add($"{sceneObject.Name} click");
        listener.onDragStart += sceneObject => _events.Add($"{sceneObject.Name} drag");
        listener.onDragEnd += sceneObject => _events.Add($"{sceneObject.Name} dropped");
        listener.onDrop += (sceneObject, what) => _events.Add($"{what.Name} onto {sceneObject.Name}");
        return widget.Host;
    }

    private string TakeEvents()
    {
        var all = string.Join(", ", _events);
        _events.Clear();
        return all;
    }

    /// <summary>Regression: the character ran to the place behind a button if the player moved the pointer and clicked within one
    /// frame.</summary>
    [Fact]
    public void Hovered_object_is_known_before_the_game_updates()
    {
        var button = Target("a", Top, -200);
        Step();
        SceneObject? seen = null;
        GameLoop.UpdateGame = () => seen = UIPointer.hoveredObject;
        try
        {
            Point(-200, 0);
        }
        finally
        {
            GameLoop.UpdateGame = null;
        }
        Assert.Same(button, seen);
    }

    /// <summary>The click must not reach the game world, even in slow frames or with quick clicks.</summary>
    [Fact]
    public void Click_that_closes_a_panel_never_reaches_the_game_world()
    {
        var shade = Target("shade", Top);
        UIEventListener.Get(shade).onClick += static sceneObject => sceneObject.SetActive(false);
        Step();
        var reached = 0;
        GameLoop.UpdateGame = () => reached += Input.IsButtonDown(0) && UIPointer.isOverScene ? 1 : 0;
        try
        {
            Point(0, 0);
            Input.FeedButton(0, true);
            Press(false);
            Assert.False(shade.ActiveSelf);
            Click(0, 0);
            Assert.Equal(0, reached);
            Click(40, 0);
            Assert.Equal(1, reached);
            // The pointer may move between the two clicks, and after them.
            shade.SetActive(true);
            Point(0, 0);
            Press(true);
            Point(20, 0);
            Press(false);
            Assert.False(shade.ActiveSelf);
            Click(35, 0);
            Assert.Equal(1, reached);
            // A click that closes a popup does not move the character.
            shade.SetActive(true);
            UIPointer.popup = shade;
            Click(300, 200);
            Assert.Equal(1, reached);
        }
        finally
        {
            GameLoop.UpdateGame = null;
        }
    }

    /// <summary>Regression: a double click on an item opened a question and closed it again, or took the focus from it. A double click on
    /// an NPC also clicked in his shop.</summary>
    [Theory]
    [InlineData(1 / 60.0, false)]
    [InlineData(0.5, false)] // a long frame while it opens
    [InlineData(1 / 60.0, true)]
    public void Second_click_does_not_hit_what_the_first_has_opened(double seconds, bool isBehind)
    {
        var shade = Target("shade", Top, size: 600, depth: 5);
        var line = Target("line", Top, 200, depth: 6);
        shade.SetActive(false);
        if (!isBehind) UIEventListener.Get(Target("goods", Top)).onClick += _ => Open();
        Step();
        GameLoop.UpdateGame = () =>
        {
            if (Input.IsButtonDown(0) && UIPointer.isOverScene) Open();
        };
        try
        {
            Click(0, 0);
            TakeEvents();
            Input.FeedButton(0, true);
            GameLoop.Step(seconds);
            Input.BeginFrame();
            Press(false);
            Assert.DoesNotContain("down", TakeEvents());
            Assert.Same(line, UIPointer.selectedObject);
            Step(30);
            Click(5, 0);
            Assert.Equal("shade down, shade up, shade click", TakeEvents());
        }
        finally
        {
            GameLoop.UpdateGame = null;
        }

        void Open()
        {
            shade.SetActive(true);
            UIPointer.selectedObject = line;
        }
    }

    /// <summary>Only the object changed by the last click is protected from the next one.</summary>
    [Fact]
    public void Quick_clicks_on_the_game_world_after_a_button_all_count()
    {
        Target("a", Top);
        Step();
        var reached = 0;
        GameLoop.UpdateGame = () => reached += Input.IsButtonDown(0) && UIPointer.isOverScene ? 1 : 0;
        try
        {
            Click(0, 0);
            Click(200, 0);
            Click(200, 0);
            Assert.Equal(2, reached);
        }
        finally
        {
            GameLoop.UpdateGame = null;
        }
    }

    /// <summary>"|" separates frames, and a number moves the pointer.</summary>
    [Theory]
    [InlineData("down|up,down|up", "a down, a up, a click, a down, a up, a click")]
    [InlineData("down,up,down,up", "a down, a up, a click, a down, a up, a click")]
    [InlineData("down,up,down,up,down,up,down,up,down", "a down, a up, a click, a down")] // only the last press waits for the next frame
    [InlineData("down|-90,up,90,down|up", "a down, a out, a drag, a up, a dropped, b over, b down, b up, b click")]
    public void Clicks_faster_than_the_frame_rate_all_count(string frames, string expected)
    {
        Target("a", Top, -200);
        Target("b", Top, 100);
        Step();
        Point(-200, 0);
        TakeEvents();
        foreach (var frame in frames.Split('|'))
        {
            foreach (var deed in frame.Split(','))
                if (int.TryParse(deed, out var x)) Input.FeedPointer(new Vector2(640 + x, 360));
                else Input.FeedButton(0, deed == "down");
            Step();
        }
        Step(4);
        Assert.Equal(expected, TakeEvents());
    }

    /// <summary>The map closes when the player is attacked. A click meant for it must not send the character into the fight.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void Click_just_after_a_panel_closed_by_itself_is_ignored(bool byKey, int expected)
    {
        var map = Target("map", Top, size: 400);
        Point(0, 0);
        var reached = 0;
        GameLoop.UpdateGame = () =>
        {
            map.SetActive(false);
            reached += Input.IsButtonDown(0) && UIPointer.isOverScene ? 1 : 0;
        };
        try
        {
            if (byKey) Keys(Key.M);
            else Step();
            Click(90, 0);
            Assert.Equal(expected, reached);
            Step(30);
            Click(90, 0);
            Assert.Equal(expected + 1, reached);
        }
        finally
        {
            GameLoop.UpdateGame = null;
        }
    }

    [Fact]
    public void Click_blocker_gets_the_pointer_where_it_is_visible()
    {
        var piece = new SceneObject("piece", Top);
        piece.AddComponent(new ClickBlocker());
        AddPicture(piece, new Texture2D(1, 1), 0).Transform.LocalPosition = new Vector3(-200, 0, 0);
        Add<UIWidget>(piece, 200);
        Step();
        Point(-200, 0);
        Assert.Same(piece, UIPointer.hoveredObject);
        Point(200, 0);
        Assert.Null(UIPointer.hoveredObject);
    }

    /// <summary>A row that only has a label is in front of its page. The window around the page, which contains other clickable objects, is
    /// not.</summary>
    [Fact]
    public void Object_without_a_widget_has_the_depth_of_its_highest_child()
    {
        var window = new SceneObject("window", Top);
        window.AddComponent(new BoxCollider { Size = new Vector3(400, 400, 0), IsTrigger = true });
        Add<UILabel>(window, 0, 180, 100, 30, 9);
        Target("page", new SceneObject("frame", window), size: 300, depth: 2);
        var row = new SceneObject("row", window);
        row.AddComponent(new BoxCollider { Size = new Vector3(100, 30, 0), IsTrigger = true });
        Add<UILabel>(row, 0, 0, 100, 30, 5);
        Step();
        Point(0, 0);
        Assert.Same(row, UIPointer.hoveredObject);
        Point(0, 100);
        Assert.Equal("page", UIPointer.hoveredObject?.Name);
    }

    [Fact]
    public void Press_and_release_on_one_object_is_a_click()
    {
        Target("a", Top, -200);
        Target("b", Top, 200);
        Step();
        Click(-200, 0);
        Assert.Equal("a over, a down, a up, a click", TakeEvents());
        Point(-200, 0);
        Press(true);
        Point(200, 0);
        Press(false);
        Assert.Equal("a down, a out, b over, a drag, a up, a dropped, a onto b", TakeEvents());
        Click(0, 300);
        Assert.Equal("b out", TakeEvents());
        Assert.Null(UIPointer.selectedObject);
    }

    /// <summary>A player in a hurry moves the pointer while he presses the button.</summary>
    [Theory]
    [InlineData(false, 20, 1)]
    [InlineData(false, 45, 0)] // too far for a click
    [InlineData(true, 20, 0)]  // the object was dragged instead
    public void Small_movement_on_a_button_still_counts_as_a_click(bool isMovable, int way, int expected)
    {
        var clicks = 0;
        var listener = UIEventListener.Get(Target("a", Top));
        listener.onClick = _ => clicks++;
        if (isMovable) listener.onDrag = static (_, _) => { };
        Step();
        Point(0, 0);
        Press(true);
        Point(way, 0);
        Press(false);
        Assert.Equal(expected, clicks);
    }

    [Theory]
    [InlineData(0, 0, 0, 0, 0, 0, "b")]     // equal depth: the one deeper in the hierarchy
    [InlineData(-300, 0, 0, 0, 0, 1, "b")]  // the one drawn later, whatever the distance to the camera
    [InlineData(0, 0, 5, 0, 0, 0, "a")]     // the widget with the higher depth
    [InlineData(0, 5, 0, 0, 9, 4, "a")]     // the panel with the higher depth, whatever its widgets
    public void Topmost_object_gets_the_pointer(float z, int panel, int depth, float otherZ, int otherDepth, int otherPanel, string hit)
    {
        var one = AddPanel(Top, panel);
        var two = otherPanel == panel ? one : AddPanel(Top, otherPanel);
        Target("a", one.Host, 0, 0, z, depth);
        var inner = new SceneObject("level", two.Host);
        Target("b", inner, 0, 0, otherZ, otherDepth);
        Step();
        Point(0, 0);
        Assert.Equal(hit, UIPointer.hoveredObject?.Name);
    }

    [Fact]
    public void Clipped_part_of_an_object_gets_no_pointer_events()
    {
        var panel = AddPanel(Top, 5);
        panel.clipping = UIClipping.SoftEdges;
        panel.baseClipRegion = new Vector4(0, 0, 50, 50);
        Target("a", panel.Host);
        Step();
        Point(40, 0);
        Assert.Null(UIPointer.hoveredObject);
        Point(20, 0);
        Assert.Equal("a", UIPointer.hoveredObject?.Name);
    }

    [Fact]
    public void Image_button_shows_its_state_and_ignores_clicks_while_disabled()
    {
        var sprite = Add<UISprite>(Top);
        UITools.FitCollider(sprite.Host);
        var button = sprite.Host.AddComponent(new UIImageButton
        { normalSprite = "normal", hoverSprite = "hover", pressedSprite = "pressed", disabledSprite = "disabled" });
        var clicks = 0;
        UIEventListener.Get(sprite.Host).onClick += _ => clicks++;
        var seen = new List<string>();
        button.OnStatusChanged += (_, _) => seen.Add(sprite.spriteName);
        Step();
        Click(0, 0);
        button.isEnabled = false;
        Step();
        Click(0, 0);
        Assert.Equal(["hover", "pressed", "hover", "disabled"], seen);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Only_one_toggle_of_a_group_is_on()
    {
        var toggles = Enumerable.Range(0, 3).Select(i =>
        {
            var widget = Add<UIWidget>(Top, i * 200 - 200);
            UITools.FitCollider(widget.Host);
            return widget.Host.AddComponent(new UIToggle { group = 7 });
        }).ToArray();
        Step();
        var changes = 0;
        toggles[0].onChange.Add(new TemplateCall(() => changes++));
        Click(-200, 0);
        Click(0, 0);
        Click(0, 0);
        Assert.Equal([false, true, false], toggles.Select(toggle => toggle.value));
        Assert.Equal(2, changes);
        // The pointer shows in advance whether a click has an effect. It has none on a toggle that is on.
        Assert.False(UIPointer.takesClick);
        Point(200, 0);
        Assert.True(UIPointer.takesClick);
        toggles[2].isReceiveClick = false;
        Assert.False(UIPointer.takesClick);
        Click(200, 0);
        Assert.False(toggles[2].value);
    }

    [Fact]
    public void Slider_follows_the_pointer()
    {
        var bar = Add<UITexture>(Top, width: 200, height: 20);
        var fill = Add<UITexture>(bar.Host, width: 200, height: 20, depth: 1);
        UITools.FitCollider(bar.Host);
        var slider = bar.Host.AddComponent(new UISlider { backgroundWidget = bar, foregroundWidget = fill });
        // The bar must be empty from the first frame on.
        Assert.True(fill.offScreen);
        Step();
        Click(50, 0);
        Assert.Equal(0.75f, slider.value, 0.01f);
        Assert.Equal(50, fill.drawingDimensions.Z, 1f);
        Point(0, 0);
        Press(true);
        Point(-300, 200);
        Press(false);
        Assert.Equal(0, slider.value);
        slider.value = 1.5f;
        Assert.Equal(100, fill.drawingDimensions.Z, 0.01f);
    }
}
