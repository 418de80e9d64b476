using Xunit;

namespace Dawnmere.Game.Tests.Hud;

/// <summary>The scene in which panels show whole characters.</summary>
public sealed class UISceneTests : IDisposable
{
    private readonly List<bool> _heard = [];
    private readonly Action<EventObject> _listen;
    private readonly UISceneManager _scene = UISceneManager.Create();
    private readonly SceneObject _models, _shadow;

    public UISceneTests()
    {
        _models = _scene.ModelRoot!;
        _shadow = _scene.UIShadowCaster!;
        Global.Joystick = new SceneObject("Joystick").AddComponent<UIJoystick>();
        _listen = what => _heard.Add(((DefaultEventObject)what).Read<bool>());
        UIEventCenter.Instance.RegisterObserver(EventType.UISceneManagerChanged, _listen);
    }

    public void Dispose()
    {
        UIEventCenter.Instance.UnRegisterObserver(EventType.UISceneManagerChanged, _listen);
        _scene.Close();
        Global.Joystick = null;
        Screen.SetWindowSize(1280, 720);
        World.Clear(survivorsToo: true);
    }

    [Fact]
    public void It_shows_models_at_a_place_and_gives_the_screen_back()
    {
        var joystick = Global.Joystick!.Host;
        var middle = _models.Transform.LocalPosition;
        Assert.Equal((false, false), (_scene.IsActivieScenenCamera(), _shadow.ActiveSelf));
        _scene.Show(UIScenePivot.Left);
        Assert.Equal((_scene.LeftPosition, true, true, false),
            (_models.Transform.LocalPosition, _scene.IsActivieScenenCamera(), _shadow.ActiveSelf, joystick.ActiveSelf));
        _scene.Show(UIScenePivot.Right);
        Assert.Equal(_scene.LeftPosition, _models.Transform.LocalPosition);
        _scene.Show(UIScenePivot.Center);
        Assert.Equal(middle, _models.Transform.LocalPosition);

        _ = new SceneObject("Woman", _models);
        _scene.Hide();
        Assert.Equal((0, false, false, true), (_scene.GetModel(), _scene.IsActivieScenenCamera(), _shadow.ActiveSelf, joystick.ActiveSelf));
        Assert.Equal([false, false, false, true], _heard);
        _scene.Close();
        Assert.Null(UISceneManager.Instance);
    }

    [Theory]
    [InlineData(1024, 768, true)]
    [InlineData(1120, 720, true)]
    [InlineData(1280, 720, false)]
    public void Its_camera_moves_for_windows_that_are_not_wide(int width, int height, bool moves)
    {
        Screen.SetWindowSize(width, height);
        _scene.SetIpadCamera();
        Assert.Equal(moves, _scene.UISceneCamera!.Transform.LocalPosition != _scene.camNormalPos);
    }
}
