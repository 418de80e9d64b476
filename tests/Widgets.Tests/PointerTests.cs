using Xunit;

namespace Dawnmere.Widgets.Tests;

/// <summary>Who hears of the pointer, and when.</summary>
public sealed class PointerTests : Stage
{
    private readonly List<string> _heard = [];

    private SceneObject Target(string name, SceneObject parent, float x = 0, float y = 0, float z = 0, int depth = 0, int size = 100)
    {
        var widget = Add<UIWidget>(parent, x, y, size, size, depth, name);
        widget.Transform.LocalPosition = new Vector3(x, y, z);
        UITools.FitCollider(widget.Host);
        var listener = UIEventListener.Get(widget.Host);
        listener.onHover += (thing, over) => _heard.Add($"{thing.Name} {(over ? "over" : "out")}");
        listener.onPress += (thing, down) => _heard.Add($"{thing.Name} {(down ? "down" : "up")}");
        listener.onClick += thing => _heard.Add($"{thing.Name} click");
        listener.onDragStart += thing => _heard.Add($"{thing.Name} drag");
        listener.onDragEnd += thing => _heard.Add($"{thing.Name} dropped");
        listener.onDrop += (thing, what) => _heard.Add($"{what.Name} onto {thing.Name}");
        return widget.Host;
    }

    private string Heard()
    {
        var all = string.Join(", ", _heard);
        _heard.Clear();
        return all;
    }

    /// <summary>A quick hand moves and clicks at once; the hero must not run to what lies behind the button.</summary>
    [Fact]
    public void The_game_knows_at_once_what_is_under_the_pointer()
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

    /// <summary>However slow the frames are, and however fast the hand.</summary>
    [Fact]
    public void What_closes_by_a_click_has_the_whole_click()
    {
        var shade = Target("shade", Top);
        UIEventListener.Get(shade).onClick += static thing => thing.SetActive(false);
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
            // The hand slips on with the first of the two, and after it.
            shade.SetActive(true);
            Point(0, 0);
            Press(true);
            Point(20, 0);
            Press(false);
            Assert.False(shade.ActiveSelf);
            Click(35, 0);
            Assert.Equal(1, reached);
            // A click beside what it closes is no wish to go there.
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

    /// <summary>A double click on goods asked how many, and then closed the question or took its keys; one on a villager opened his shop.</summary>
    [Theory]
    [InlineData(1 / 60.0, false)]
    [InlineData(0.5, false)] // it opens slowly
    [InlineData(1 / 60.0, true)]
    public void The_second_of_two_quick_clicks_means_nothing_that_the_first_has_opened(double seconds, bool isBehind)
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
            Heard();
            Input.FeedButton(0, true);
            GameLoop.Step(seconds);
            Input.BeginFrame();
            Press(false);
            Assert.DoesNotContain("down", Heard());
            Assert.Same(line, UIPointer.selectedObject);
            Step(30);
            Click(5, 0);
            Assert.Equal("shade down, shade up, shade click", Heard());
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

    /// <summary>Three clicks in a hurry: only what the last one has changed is shut to the next.</summary>
    [Fact]
    public void Who_goes_on_from_a_button_to_the_ground_clicks_there_as_often_as_he_likes()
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

    /// <summary>"|" is a frame, a number where the pointer goes.</summary>
    [Theory]
    [InlineData("down|up,down|up", "a down, a up, a click, a down, a up, a click")]
    [InlineData("down,up,down,up", "a down, a up, a click, a down, a up, a click")]
    [InlineData("down,up,down,up,down,up,down,up,down", "a down, a up, a click, a down")] // one click waits, not three
    [InlineData("down|-90,up,90,down|up", "a down, a out, a drag, a up, a dropped, b over, b down, b up, b click")]
    public void Who_clicks_faster_than_the_frames_has_clicked_each_time(string hand, string expected)
    {
        Target("a", Top, -200);
        Target("b", Top, 100);
        Step();
        Point(-200, 0);
        Heard();
        foreach (var frame in hand.Split('|'))
        {
            foreach (var deed in frame.Split(','))
                if (int.TryParse(deed, out var x)) Input.FeedPointer(new Vector2(640 + x, 360));
                else Input.FeedButton(0, deed == "down");
            Step();
        }
        Step(4);
        Assert.Equal(expected, Heard());
    }

    /// <summary>The map closes with the first blow: the click that was meant for it must not send the hero into the fight.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void What_goes_by_itself_has_the_click_that_was_on_its_way(bool byKey, int expected)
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
    public void A_piece_takes_the_pointer_on_all_that_it_shows()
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

    /// <summary>A row that only has a label lies on its page; the page's window, which holds other targets, does not lie on them.</summary>
    [Fact]
    public void An_object_without_a_widget_is_as_high_as_what_it_holds()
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
    public void A_click_is_a_press_and_release_on_one_object()
    {
        Target("a", Top, -200);
        Target("b", Top, 200);
        Step();
        Click(-200, 0);
        Assert.Equal("a over, a down, a up, a click", Heard());
        Point(-200, 0);
        Press(true);
        Point(200, 0);
        Press(false);
        Assert.Equal("a down, a out, b over, a drag, a up, a dropped, a onto b", Heard());
        Click(0, 300);
        Assert.Equal("b out", Heard());
        Assert.Null(UIPointer.selectedObject);
    }

    /// <summary>A hand in haste is still on its way when it presses.</summary>
    [Theory]
    [InlineData(false, 20, 1)]
    [InlineData(false, 45, 0)] // that was more than haste
    [InlineData(true, 20, 0)]  // the map moves
    public void A_hand_that_slips_on_a_button_has_clicked(bool isMovable, int way, int expected)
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
    [InlineData(0, 0, 0, 0, 0, 0, "b")]     // alike: the one further down the tree
    [InlineData(-300, 0, 0, 0, 0, 1, "b")]  // the one that is drawn later, however near the other is
    [InlineData(0, 0, 5, 0, 0, 0, "a")]     // the higher widget
    [InlineData(0, 5, 0, 0, 9, 4, "a")]     // the higher panel, whatever its widgets
    public void The_topmost_object_takes_the_pointer(float z, int panel, int depth, float otherZ, int otherDepth, int otherPanel, string hit)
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
    public void What_a_panel_clips_away_cannot_be_touched()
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
    public void An_image_button_shows_its_state_and_takes_no_clicks_while_disabled()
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
    public void Of_a_group_of_toggles_one_is_ticked()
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
        // The pointer says before what a click does: the ticked one stays as it is.
        Assert.False(UIPointer.takesClick);
        Point(200, 0);
        Assert.True(UIPointer.takesClick);
        toggles[2].isReceiveClick = false;
        Assert.False(UIPointer.takesClick);
        Click(200, 0);
        Assert.False(toggles[2].value);
    }

    [Fact]
    public void A_slider_follows_the_pointer_and_its_fill_the_value()
    {
        var bar = Add<UITexture>(Top, width: 200, height: 20);
        var fill = Add<UITexture>(bar.Host, width: 200, height: 20, depth: 1);
        UITools.FitCollider(bar.Host);
        var slider = bar.Host.AddComponent(new UISlider { backgroundWidget = bar, foregroundWidget = fill });
        // Empty from its first picture on.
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
