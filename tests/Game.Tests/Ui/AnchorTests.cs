using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>An interface laid out for 1280 x 720 in windows of other sizes.</summary>
public sealed class AnchorTests : IDisposable
{
    private readonly SceneObject _root;
    private readonly MyAnchorCamera _view;

    public AnchorTests()
    {
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        _root = UIRoot.Create().Host;
        Global.UICamera = _root.GetComponentInChildren<Camera>();
        _view = Global.UICamera!.Host.AddComponent(new MyAnchorCamera
        { Model = MyAnchorCamera.AnchorModel.Width, isToolkitHierarchy = true, suitableUI_width = 1280, suitableUI_height = 720 });
    }

    public void Dispose()
    {
        Global.UICamera = null;
        MyUIAnchor.NotchOffset = default;
        NotchScreenSolution.Instance.ClearListener();
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
    }

    [Theory]
    [InlineData(MyAnchorCamera.AnchorModel.Auto, 1280, 2340, 1080, 1.828125f)]
    [InlineData(MyAnchorCamera.AnchorModel.Auto, 1280, 1280, 1024, 1024 / 720f)]
    [InlineData(MyAnchorCamera.AnchorModel.Auto, 0, 2340, 1080, 1)]
    [InlineData(MyAnchorCamera.AnchorModel.Tall, 1280, 2340, 1080, 1.5f)]
    [InlineData(MyAnchorCamera.AnchorModel.Width, 1280, 2340, 1080, 1.5f)]
    [InlineData(MyAnchorCamera.AnchorModel.Width, 1280, 1024, 768, 0.8f)]
    public void The_scale_follows_the_window(MyAnchorCamera.AnchorModel model, int design, int width, int height, float scale)
    {
        _view.Model = model;
        _view.suitableUI_width = design;
        Screen.SetWindowSize(width, height);
        GameLoop.Step(0.1);
        Assert.Equal(scale, _view.resolutionScale, 0.0001f);
        // One unit of the interface covers that many pixels.
        var left = _view.cam!.WorldToScreen(_root.Transform.Position);
        var right = _view.cam.WorldToScreen(_root.Transform.TransformPoint(new Vector3(100, 0, -9000)));
        Assert.Equal((width / 2f, height / 2f), (left.X, left.Y));
        Assert.Equal(scale * 100, right.X - left.X, 0.05f);
    }

    /// <summary>Every shape from 4:3 to 21:9: the element keeps its distance in pixels from the same corner.</summary>
    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 720)]
    [InlineData(1920, 1200)]
    [InlineData(2560, 1080)]
    public void Elements_stay_at_their_edges_when_the_window_changes(int width, int height)
    {
        var anchors = new List<(MyUIAnchor Anchor, Vector2 Corner)>();
        foreach (var (anchor, x, y) in new[]
        {
            (MyUIAnchor.Anchor.TopLeftCorner, 0f, 1f), (MyUIAnchor.Anchor.Upper, 0.5f, 1), (MyUIAnchor.Anchor.TopRightCorner, 1, 1),
            (MyUIAnchor.Anchor.MiddleLeft, 0, 0.5f), (MyUIAnchor.Anchor.MiddleCenter, 0.5f, 0.5f), (MyUIAnchor.Anchor.MiddleRight, 1, 0.5f),
            (MyUIAnchor.Anchor.LowerLeftCorner, 0, 0), (MyUIAnchor.Anchor.Lower, 0.5f, 0), (MyUIAnchor.Anchor.LowerRightCorner, 1, 0),
        })
            anchors.Add((new SceneObject("Element", _root).AddComponent(new MyUIAnchor { anchor = anchor, offset = new Vector2(10, -5) }),
                new Vector2(x, y)));
        GameLoop.Step(0.1);
        Screen.SetWindowSize(width, height);
        GameLoop.Step(0.1);
        foreach (var (anchor, corner) in anchors)
        {
            var pixel = _view.cam!.WorldToScreen(anchor.Transform.Position);
            Assert.Equal(corner.X * width + 10 * _view.resolutionScale, pixel.X, 0.1f);
            Assert.Equal(corner.Y * height - 5 * _view.resolutionScale, pixel.Y, 0.1f);
        }
    }

    [Fact]
    public void A_notch_moves_elements_inwards()
    {
        Screen.SetWindowSize(2340, 1080);
        var element = new SceneObject("Element", _root).AddComponent(new MyUIAnchor { anchor = MyUIAnchor.Anchor.MiddleLeft });
        var stubborn = new SceneObject("Element",
            _root).AddComponent(new MyUIAnchor { anchor = MyUIAnchor.Anchor.MiddleLeft, IgnoreNotch = true });
        GameLoop.Step(0.1);
        Assert.Equal(-780, element.Transform.LocalPosition.X);
        MyUIAnchor.NotchOffset = new Vector4(40, 0, 0, 0);
        NotchScreenSolution.Instance.Init();
        NotchScreenSolution.Instance.Update();
        Assert.Equal((-740, -780), (element.Transform.LocalPosition.X, stubborn.Transform.LocalPosition.X));
    }

    [Fact]
    public void Backgrounds_fill_the_window()
    {
        var back = new SceneObject("Back", _root).AddComponent(new MyBKAnchor { anchor = MyBKAnchor.BKAnchor.Anchor_x_y });
        back.Host.Layer = _root.Layer;
        var picture = new SceneObject("Picture", _root).AddComponent(new UIWidget());
        picture.Resize(1280, 720);
        picture.Host.AddComponent(new ResetSizeByUI { isNoScaleIfPad = false });
        GameLoop.Step(0.1);
        Assert.Equal((1290, 730), (picture.width, picture.height));
        foreach (var (width, height) in new[] { (2560, 1080), (1024, 768) })
        {
            Screen.SetWindowSize(width, height);
            GameLoop.Step(0.1);
            Assert.Equal(width, back.Transform.LocalScale.X * 1280 * _view.resolutionScale, 0.01f);
            Assert.Equal(height, back.Transform.LocalScale.Y * 720 * _view.resolutionScale, 0.01f);
            Assert.InRange(picture.width * _view.resolutionScale, width, width * 1.4f);
            Assert.InRange(picture.height * _view.resolutionScale, height, height * 1.4f);
        }
    }

    [Fact]
    public void Devices_are_known_by_a_part_of_their_row()
    {
        var folders = new GameFolders();
        try
        {
            GameFolders.Download(NotchScreenSolution.ScreenSolutionPath.TrimStart('/'),
                "<File Value=\"A1|B2\" OffSet=\"40px\"><Group><File Value=\"C3\"/></Group></File>"u8.ToArray());
            NotchScreenSolution.Instance.Init();
            Assert.Equal((40, 0), (NotchScreenSolution.Instance.SpecialAndroidModel("B2")?.offsetVal,
                NotchScreenSolution.Instance.SpecialAndroidModel("C3")?.offsetVal));
            Assert.Null(NotchScreenSolution.Instance.SpecialAndroidModel("b2") ?? NotchScreenSolution.Instance.SpecialAndroidModel(""));
        }
        finally
        {
            folders.Dispose();
            NotchScreenSolution.Instance.Init();
        }
    }

    [Fact]
    public void What_hangs_on_a_window_begins_anew_after_its_tween()
    {
        var tween = TweenScale.Begin(_root, 0.1f, Vector3.One);
        var child = new SceneObject("Child", new SceneObject("Window", _root));
        child.AddComponent<RefreshPanel>();
        var element = new SceneObject("Element", child).AddComponent(new MyUIAnchor { anchor = MyUIAnchor.Anchor.Upper });
        GameLoop.Step(0.05);
        element.Transform.LocalPosition = Vector3.Zero;
        GameLoop.Step(0.2);
        Assert.Equal((false, 360), (tween.Enabled, element.Transform.LocalPosition.Y));
    }
}
