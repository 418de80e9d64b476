/*
 * Moves a hero in a circle through a forest to exercise PlayerCamera. BuildContent tags the hero,
 * then creates and initialises the camera component. Update derives place and heading from the
 * time since then and switches the focus on and off once a lap. TryOut turns the wheel, steps the
 * game loop and throws if the camera came no nearer.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>The camera that follows the hero through the forest. It focuses on an NPC for three seconds of each lap.</summary>
public sealed class FollowCameraScene : TerrainScene
{
    private const float LapDuration = 16;
    private const float LapRadius = 9;

    private PlayerCamera _camera = null!;
    private SceneObject _hero = null!, _merchant = null!;
    private double _start;

    public override string Name => "follow camera";

    protected override string Terrain => "forest";

    public override void Update()
    {
        var time = (GameTime.Time - _start) % LapDuration;
        var turn = (float)(time / LapDuration) * MathF.Tau;
        var (sin, cos) = MathF.SinCos(turn);
        _hero.Transform.Position = OnGround(Center + new Vector3(sin, 0, cos) * LapRadius);
        // At turn 0 the hero stands on the +Z side while sin grows, so it moves towards +X; the
        // added 90 degrees make it face that way.
        _hero.Transform.LocalEulerAngles = new Vector3(0, turn * 180 / MathF.PI + 90, 0);
        // A short window, because no frame is sure to hit 5 seconds exactly. At 60 frames a second
        // about six fall inside, and each repeats the call.
        if (time is > 5 and < 5.1)
            LookAtMerchant();
        else if (time is > 8 and < 8.1)
            _camera.ReleaseFocus();
    }

    public override void TryOut()
    {
        var before = Vector3.Distance(Camera.Transform.Position, _hero.Transform.Position);
        Input.FeedWheel(5);
        // Gives the camera one simulated second to move; after that the distance has to have
        // shrunk by at least 1.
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
        _hero = PlaceModel("characters/man", "M_D_Run", 0, LapRadius, 90);
        _hero.Tag = "Leader";
        _merchant = PlaceModel("villagers/grocer", "Stand", 0, 0, 200);
        _camera = new SceneObject("scene").AddComponent<PlayerCamera>();
        _camera.InitPlayerCamera();
        _camera.canZoom = true;
    }

    private void LookAtMerchant()
    {
        var face = _merchant.Transform.Position + new Vector3(0, 1.5f, 0);
        // Three units in front of the face and slightly above it, so the view back to the face
        // tilts a little downwards.
        var eye = face + _merchant.Transform.Forward * 3 + new Vector3(0, 0.2f, 0);
        _camera.FocusOnTarget(eye, Angles.LookAlong(face - eye), 40, 60);
    }
}
