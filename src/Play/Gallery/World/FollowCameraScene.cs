using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>The player's own view: a hero runs through the wood, the wheel brings the camera nearer, and now and then it looks a merchant in the face.</summary>
public sealed class FollowCameraScene : TerrainScene
{
    private const float Round = 16, Wide = 9;

    private PlayerCamera _camera = null!;
    private SceneObject _hero = null!, _merchant = null!;
    private double _start;

    public override string Name => "follow camera";

    protected override string Terrain => "forest";

    public override void Update()
    {
        var part = (GameTime.Time - _start) % Round;
        var turn = (float)(part / Round) * MathF.Tau;
        var (sin, cos) = MathF.SinCos(turn);
        var at = Center + new Vector3(sin, 0, cos) * Wide;
        _hero.Transform.Position = at with { Y = Physics.GroundHeight(at.X, at.Z, out var ground) ? ground : at.Y };
        _hero.Transform.LocalEulerAngles = new Vector3(0, turn * 180 / MathF.PI + 90, 0);
        if (part is > 5 and < 5.1)
            LookAtMerchant();
        else if (part is > 8 and < 8.1)
            _camera.ReleaseFocus();
    }

    public override void TryOut()
    {
        var before = Vector3.Distance(Camera.Transform.Position, _hero.Transform.Position);
        Input.FeedWheel(5);
        for (var i = 0; i < 60; i++)
        {
            GameLoop.Step(1 / 60.0);
            Input.BeginFrame();
        }
        if (Vector3.Distance(Camera.Transform.Position, _hero.Transform.Position) > before - 1)
            throw new InvalidOperationException("the wheel does not bring the camera nearer");
    }

    protected override void BuildContent()
    {
        _start = GameTime.Time;
        _hero = PlaceModel("characters/man", "M_D_Run", 0, Wide, 90);
        _hero.Tag = "Leader";
        _merchant = PlaceModel("villagers/grocer", "Stand", 0, 0, 200);
        _camera = new SceneObject("scene").AddComponent<PlayerCamera>();
        _camera.InitPlayerCamera();
        _camera.canZoom = true;
    }

    private void LookAtMerchant()
    {
        var face = _merchant.Transform.Position + new Vector3(0, 1.5f, 0);
        var eye = face + _merchant.Transform.Forward * 3 + new Vector3(0, 0.2f, 0);
        _camera.FocusOnTarget(eye, Angles.LookAlong(face - eye), 40, 60);
    }
}
