using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Layout of an interface designed for 1280 x 720 units in windows of other sizes.</summary>
public sealed class AnchorTests : IDisposable
{
    private readonly SceneObject _root;
    private readonly MyAnchorCamera _anchorCamera;

    public AnchorTests()
    {
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        _root = UIRoot.Create().Host;
        Global.UICamera = _root.GetComponentInChildren<Camera>();
        _anchorCamera = Global.UICamera!.Host.AddComponent(new MyAnchorCamera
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
    public void Scale_follows_the_window_size(MyAnchorCamera.AnchorModel model, int design, int width, int height, float scale)
    {
        _anchorCamera.Model = model;
        _anchorCamera.suitableUI_width = design;
        Screen.SetWindowSize(width, height);
        GameLoop.Step(0.1);
        Assert.Equal(scale, _anchorCamera.resolutionScale, 0.0001f);
        // The scale is the number of pixels per interface unit.
        var left = _anchorCamera.cam!.WorldToScreen(_root.Transform.Position);
        var right = _anchorCamera.cam.WorldToScreen(_root.Transform.TransformPoint(new Vector3(100, 0, -9000)));
        Assert.Equal((width / 2f, height / 2f), (left.X, left.Y));
        Assert.Equal(scale * 100, right.X - left.X, 0.05f);
    }

    /// <summary>For aspect ratios from 4:3 to 21:9: an element keeps its offset from its corner or edge.</summary>
    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 720)]
    [InlineData(1920, 1200)]
    [InlineData(2560, 1080)]
    public void Anchored_element_keeps_its_edge_when_the_window_is_resized(int width, int height)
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
            var pixel = _anchorCamera.cam!.WorldToScreen(anchor.Transform.Position);
            Assert.Equal(corner.X * width + 10 * _anchorCamera.resolutionScale, pixel.X, 0.1f);
            Assert.Equal(corner.Y * height - 5 * _anchorCamera.resolutionScale, pixel.Y, 0.1f);
        }
    }

    [Fact]
    public void Notch_moves_anchored_elements_inwards()
    {
        Screen.SetWindowSize(2340, 1080);
        var element = new SceneObject("Element", _root).AddComponent(new MyUIAnchor { anchor = MyUIAnchor.Anchor.MiddleLeft });
        var fixedElement = new SceneObject("Element",
            _root).AddComponent(new MyUIAnchor { anchor = MyUIAnchor.Anchor.MiddleLeft, IgnoreNotch = true });
        GameLoop.Step(0.1);
        Assert.Equal(-780, element.Transform.LocalPosition.X);
        MyUIAnchor.NotchOffset = new Vector4(40, 0, 0, 0);
        NotchScreenSolution.Instance.Init();
        NotchScreenSolution.Instance.Update();
        Assert.Equal((-740, -780), (element.Transform.LocalPosition.X, fixedElement.Transform.LocalPosition.X));
    }

    [Fact]
    public void Background_fills_a_resized_window()
    {
        var background = new SceneObject("Back", _root).AddComponent(new MyBKAnchor { anchor = MyBKAnchor.BKAnchor.Anchor_x_y });
        background.Host.Layer = _root.Layer;
        var image = new SceneObject("Picture", _root).AddComponent(new UIWidget());
        image.Resize(1280, 720);
        image.Host.AddComponent(new ResetSizeByUI { isNoScaleIfPad = false });
        GameLoop.Step(0.1);
        Assert.Equal((1290, 730), (image.width, image.height));
        foreach (var (width, height) in new[] { (2560, 1080), (1024, 768) })
        {
            Screen.SetWindowSize(width, height);
            GameLoop.Step(0.1);
            Assert.Equal(width, background.Transform.LocalScale.X * 1280 * _anchorCamera.resolutionScale, 0.01f);
            Assert.Equal(height, background.Transform.LocalScale.Y * 720 * _anchorCamera.resolutionScale, 0.01f);
            Assert.InRange(image.width * _anchorCamera.resolutionScale, width, width * 1.4f);
            Assert.InRange(image.height * _anchorCamera.resolutionScale, height, height * 1.4f);
        }
    }

    [Fact]
    public void Notch_offset_is_found_by_any_device_name_of_a_row()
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
    public void Anchors_are_updated_after_the_tween_of_their_window()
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
