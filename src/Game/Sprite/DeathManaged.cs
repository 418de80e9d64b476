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
    private const float Resting = 5;

    private static readonly List<DeathObject> deathList = [];
    private static readonly List<DeathBody> BodyList = [];

    /// <summary>Takes a body that lies so many seconds and moves down after some of them. Who was falling goes on falling.</summary>
    public static void Add(SceneObject body, float fallSpeed, float duration, float deathActionTime, bool sinks) =>
        deathList.Add(new DeathObject(body, GameTime.Time, duration, deathActionTime, sinks) { FallSpeed = fallSpeed });

    /// <summary>After some seconds something else lies where a great monster fell.</summary>
    public static void AddBody(int roleID, float duration, int direction) => BodyList.Add(new DeathBody(roleID, GameTime.Time + duration, direction));

    /// <summary>Nothing is to lie there any more. True when something was.</summary>
    public static bool ForgetBody(int roleID) => BodyList.FindIndex(body => body.RoleID == roleID) is >= 0 and var place && BodyList.Remove(BodyList[place]);

    /// <summary>Once a frame.</summary>
    public static void Update()
    {
        for (var i = deathList.Count - 1; i >= 0; i--)
        {
            var dead = deathList[i];
            var age = GameTime.Time - dead.Start;
            if (dead.Body.Exists() && age <= dead.Duration)
            {
                if (dead.Sinks && age > dead.RestsFor) MoveDown(dead);
                continue;
            }
            ManagedObject.RemoveObject(dead.Body);
            deathList.RemoveAt(i);
        }
        for (var i = BodyList.Count - 1; i >= 0; i--)
        {
            if (GameTime.Time <= BodyList[i].At)
                continue;
            var remains = BodyList[i];
            BodyList.RemoveAt(i);
            Appear(remains);
        }
    }

    /// <summary>The map goes, and all who lie on it.</summary>
    public static void Clear()
    {
        foreach (var dead in deathList) ManagedObject.RemoveObject(dead.Body);
        deathList.Clear();
        BodyList.Clear();
    }

    private static void MoveDown(DeathObject dead)
    {
        if (dead.FallSpeed != Resting) dead.FallSpeed -= Gravity * GameTime.Delta;
        dead.Body.Transform.Position += Vector3.UnitY * (GameTime.Delta * (dead.FallSpeed == Resting ? -speed : dead.FallSpeed));
    }

    private static void Appear(DeathBody remains)
    {
        if (Global.Data.FakeRoles.GetValueOrDefault(remains.RoleID) is { MyRoleDataMini: { } role } fake)
        {
            role.RoleDirection = remains.Direction;
            Global.Data.GameScene?.LoadFakeRole(fake, true);
        }
        else
            OBDebug.Log(" | fakeData | deathObject.RoleID  |" + remains.RoleID);
    }

    private sealed record DeathObject(SceneObject Body, double Start, float Duration, float RestsFor, bool Sinks)
    {
        public float FallSpeed { get; set; }
    }

    private sealed record DeathBody(int RoleID, double At, int Direction);
}
