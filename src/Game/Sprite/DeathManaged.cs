using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Bodies of dead sprites. They lie for a while, sink into the ground, and are released.</summary>
public static class DeathManaged
{
    /// <summary>Speed at which a body sinks, in m/s.</summary>
    public const float speed = 0.5f;

    /// <summary>In m/s².</summary>
    public const float Gravity = 10;

    /// <summary>Fall speed of a body that is not falling, and only sinks with <see cref="speed"/>.</summary>
    private const float NotFallingSpeed = 5;

    private static readonly List<DeathObject> _deathList = [];
    private static readonly List<DeathBody> BodyList = [];

    /// <summary>Takes over the body of a dead sprite. A body that was falling goes on falling.</summary>
    /// <param name="duration">Seconds until the body is released.</param>
    /// <param name="deathActionTime">Seconds until the body begins to move down.</param>
    /// <param name="next">Role id of the remains that replace the body. The body stays while they are being loaded.</param>
    public static void Add(SceneObject body, float fallSpeed, float duration, float deathActionTime, bool sinks, int next = 0) =>
        _deathList.Add(new DeathObject(body, GameTime.Time, duration, deathActionTime, sinks, next) { FallSpeed = fallSpeed });

    /// <summary>Places the remains of a boss on the map after some seconds.</summary>
    /// <param name="turn">Their exact rotation, because some players see how they replace the body.</param>
    public static void AddBody(int roleID, float duration, int direction, Quaternion? turn = null) =>
        BodyList.Add(new DeathBody(roleID, GameTime.Time + duration, direction, turn ?? Global.GetQuaternionByDir(direction)));

    /// <summary>Called once per frame.</summary>
    public static void Update()
    {
        BodyList.RemoveAll(static body => GameTime.Time > body.AppearsAt && TryCreateRemains(body));
        for (var i = _deathList.Count - 1; i >= 0; i--)
        {
            var deathObject = _deathList[i];
            var age = GameTime.Time - deathObject.Start;
            if (deathObject.Body.Exists()
                && (age <= deathObject.Duration
                || ObjectsManager.FindSprite(deathObject.RemainsID) is { MonsterLoader.LoadComplete: false }))
            {
                if (deathObject.Sinks && age > deathObject.DelayBeforeSinking) MoveDown(deathObject);
                continue;
            }
            ManagedObject.RemoveObject(deathObject.Body);
            _deathList.RemoveAt(i);
        }
    }

    /// <summary>Releases all bodies when the map changes.</summary>
    public static void Clear()
    {
        foreach (var deathObject in _deathList) ManagedObject.RemoveObject(deathObject.Body);
        _deathList.Clear();
        BodyList.Clear();
    }

    private static void MoveDown(DeathObject deathObject)
    {
        if (deathObject.FallSpeed != NotFallingSpeed) deathObject.FallSpeed -= Gravity * GameTime.Delta;
        deathObject.Body.Transform.Position += Vector3.UnitY * (GameTime.Delta * (deathObject.FallSpeed == NotFallingSpeed
            ? -speed : deathObject.FallSpeed));
    }

    /// <summary>Creates the sprite of the remains. Returns false as long as the server has not sent their data.</summary>
    private static bool TryCreateRemains(DeathBody remains)
    {
        if (Global.Data.FakeRoles.GetValueOrDefault(remains.RoleID) is not { MyRoleDataMini: { } role } fake)
            return false;
        role.RoleDirection = remains.Direction;
        if (ObjectsManager.FindSprite(remains.RoleID) == null
            && Global.Data.GameScene?.LoadFakeRole(fake, true) is { CurrTrans: { } place } body)
            place.Rotation = body.Rotation = remains.Rotation;
        return true;
    }

    private sealed record DeathObject(SceneObject Body, double Start, float Duration, float DelayBeforeSinking, bool Sinks, int RemainsID)
    {
        public float FallSpeed { get; set; }
    }

    private sealed record DeathBody(int RoleID, double AppearsAt, int Direction, Quaternion Rotation);
}
