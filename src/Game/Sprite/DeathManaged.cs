using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The bodies of the dead: they lie for a while, sink into the ground and are used again.</summary>
public static class DeathManaged
{
    /// <summary>Metres a second in which a body sinks.</summary>
    public const float speed = 0.5f;

    /// <summary>Metres a second, each second.</summary>
    public const float Gravity = 10;

    /// <summary>The speed of those who have not begun to fall.</summary>
    private const float NotFallingSpeed = 5;

    private static readonly List<DeathObject> _deathList = [];
    private static readonly List<DeathBody> BodyList = [];

    /// <summary>Takes a body that lies so many seconds and moves down after some of them. Who was falling goes on falling.</summary>
    /// <param name="next">Who lies there afterwards: it stays until his body has come.</param>
    public static void Add(SceneObject body, float fallSpeed, float duration, float deathActionTime, bool sinks, int next = 0) =>
        _deathList.Add(new DeathObject(body, GameTime.Time, duration, deathActionTime, sinks, next) { FallSpeed = fallSpeed });

    /// <summary>After some seconds something else lies where a great monster fell.</summary>
    /// <param name="turn">Exactly how it lies, for those who see one take the place of the other.</param>
    public static void AddBody(int roleID, float duration, int direction, Quaternion? turn = null) =>
        BodyList.Add(new DeathBody(roleID, GameTime.Time + duration, direction, turn ?? Global.GetQuaternionByDir(direction)));

    /// <summary>Once a frame.</summary>
    public static void Update()
    {
        BodyList.RemoveAll(static remains => GameTime.Time > remains.AppearsAt && TryCreateRemains(remains));
        for (var i = _deathList.Count - 1; i >= 0; i--)
        {
            var dead = _deathList[i];
            var age = GameTime.Time - dead.Start;
            if (dead.Body.Exists() && (age <= dead.Duration || ObjectsManager.FindSprite(dead.RemainsID) is { MonsterLoader.LoadComplete: false }))
            {
                if (dead.Sinks && age > dead.DelayBeforeSinking) MoveDown(dead);
                continue;
            }
            ManagedObject.RemoveObject(dead.Body);
            _deathList.RemoveAt(i);
        }
    }

    /// <summary>The map goes, and all who lie on it.</summary>
    public static void Clear()
    {
        foreach (var dead in _deathList) ManagedObject.RemoveObject(dead.Body);
        _deathList.Clear();
        BodyList.Clear();
    }

    private static void MoveDown(DeathObject dead)
    {
        if (dead.FallSpeed != NotFallingSpeed) dead.FallSpeed -= Gravity * GameTime.Delta;
        dead.Body.Transform.Position += Vector3.UnitY * (GameTime.Delta * (dead.FallSpeed == NotFallingSpeed ? -speed : dead.FallSpeed));
    }

    /// <summary>Whoever has run off sees them when he is back and hears of them again.</summary>
    private static bool TryCreateRemains(DeathBody remains)
    {
        if (Global.Data.FakeRoles.GetValueOrDefault(remains.RoleID) is not { MyRoleDataMini: { } role } fake)
            return false;
        role.RoleDirection = remains.Direction;
        if (ObjectsManager.FindSprite(remains.RoleID) == null && Global.Data.GameScene?.LoadFakeRole(fake, true) is { CurrTrans: { } place } body)
            place.Rotation = body.Rotation = remains.Rotation;
        return true;
    }

    private sealed record DeathObject(SceneObject Body, double Start, float Duration, float DelayBeforeSinking, bool Sinks, int RemainsID)
    {
        public float FallSpeed { get; set; }
    }

    private sealed record DeathBody(int RoleID, double AppearsAt, int Direction, Quaternion Rotation);
}
