using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Makes a few copies of something around itself, which soon are gone again.</summary>
public sealed class Spawner : Behaviour
{
    public SceneObject? ObjectSpawn;

    /// <summary>Seconds between two of them.</summary>
    public float SpawnRate;

    public float LifeTimeObject = 1;

    /// <summary>So many in all.</summary>
    public int LimitObject = 3;

    /// <summary>How far from its middle they may come to be.</summary>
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
        (copy.Transform.Position, copy.Transform.Rotation) = (Transform.Position + chance * PositionRandomSize + PositionOffset, Transform.Rotation);
        copy.AddComponent(new DelayDestroy { delayTime = LifeTimeObject });
    }
}
