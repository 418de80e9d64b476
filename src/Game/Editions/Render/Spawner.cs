using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Creates a few short-lived copies of a template around itself.</summary>
public sealed class Spawner : Behaviour
{
    public SceneObject? ObjectSpawn;

    /// <summary>In seconds; interval between two copies.</summary>
    public float SpawnRate;

    public float LifeTimeObject = 1;

    /// <summary>Total number of copies.</summary>
    public int LimitObject = 3;

    /// <summary>Maximum distance from its centre, on each axis.</summary>
    public Vector3 PositionRandomSize;

    public Vector3 PositionOffset;

    private double _last;
    private int _made;

    protected override void OnStarted() => _last = GameTime.Time;

    protected override void OnUpdate()
    {
        if (GameTime.Time <= _last + SpawnRate)
            return;
        _last = GameTime.Time;
        if (_made >= LimitObject || SpawnManager.Instantiate(ObjectSpawn) is not { } copy)
            return;
        _made++;
        var chance = new Vector3(Random.Shared.NextSingle(), Random.Shared.NextSingle(), Random.Shared.NextSingle()) * 2 - Vector3.One;
        (copy.Transform.Position, copy.Transform.Rotation) = (Transform.Position + chance * PositionRandomSize + PositionOffset,
            Transform.Rotation);
        copy.AddComponent(new DelayDestroy { delayTime = LifeTimeObject });
    }
}
