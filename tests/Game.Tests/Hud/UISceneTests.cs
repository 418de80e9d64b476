using Xunit;

namespace Dawnmere.Game.Tests.Hud;

/// <summary>The scene in which panels show character models.</summary>
public sealed class UISceneTests : IDisposable
{
    private readonly List<bool> _events = [];
    private readonly Action<EventObject> _listener;
    private readonly UISceneManager _scene = UISceneManager.Create();
    private readonly SceneObject _models, _shadow;

    public UISceneTests()
    {
        _models = _scene.ModelRoot!;
        _shadow = _scene.UIShadowCaster!;
        Global.Joystick = new SceneObject("Joystick").AddComponent<UIJoystick>();
        _listener = args => _events.Add(((DefaultEventObject)args).Read<bool>());
        UIEventCenter.Instance.RegisterObserver(EventType.UISceneManagerChanged, _listener);
    }

    public void Dispose()
    {
        UIEventCenter.Instance.UnRegisterObserver(EventType.UISceneManagerChanged, _listener);
        _scene.Close();
        Global.Joystick = null;
        Screen.SetWindowSize(1280, 720);
        World.Clear(survivorsToo: true);
    }

    [Fact]
    public void Scene_shows_models_at_a_position_and_restores_the_screen()
    {
        var joystick = Global.Joystick!.Host;
        var center = _models.Transform.LocalPosition;
        Assert.Equal((false, false), (_scene.IsActivieScenenCamera(), _shadow.ActiveSelf));
        _scene.Show(UIScenePivot.Left);
        Assert.Equal((_scene.LeftPosition, true, true, false),
            (_models.Transform.LocalPosition, _scene.IsActivieScenenCamera(), _shadow.ActiveSelf, joystick.ActiveSelf));
        _scene.Show(UIScenePivot.Right);
        Assert.Equal(_scene.LeftPosition, _models.Transform.LocalPosition);
        _scene.Show(UIScenePivot.Center);
        Assert.Equal(center, _models.Transform.LocalPosition);

        _ = new SceneObject("Woman", _models);
        _scene.Hide();
        Assert.Equal((0, false, false, true), (_scene.GetModel(), _scene.IsActivieScenenCamera(), _shadow.ActiveSelf, joystick.ActiveSelf));
        Assert.Equal([false, false, false, true], _events);
        _scene.Close();
        Assert.Null(UISceneManager.Instance);
    }

    [Theory]
    [InlineData(1024, 768, true)]
    [InlineData(1120, 720, true)]
    [InlineData(1280, 720, false)]
    public void Camera_moves_in_narrow_windows(int width, int height, bool isMoved)
    {
        Screen.SetWindowSize(width, height);
        _scene.SetIpadCamera();
        Assert.Equal(isMoved, _scene.UISceneCamera!.Transform.LocalPosition != _scene.camNormalPos);
    }
}
