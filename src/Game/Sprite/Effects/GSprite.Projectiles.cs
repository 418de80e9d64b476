using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Projectiles of the sprite.</remarks>
public partial class GSprite
{
    // In m: how far a projectile without a target flies, the shortest flight, and the height from which a projectile counts as falling from
    // the sky.
    private const float DefaultFlightDistance = 5, MinFlightDistance = 2, FallingHeight = 4;

    /// <summary>Starts the projectile of a loaded effect, if it has one.</summary>
    public void FxLoadComplete(FxResLoaderData data, SceneObject? effect)
    {
        if (effect?.GetComponentInChildren<FlyDecorationFollow>(includeInactive: true) is not { } flight)
            return;
        // The special attack of a monster hits its telegraph, even if the target has left it.
        var isForGround = IsMonster && ConfigMagicInfos.GetMaigcInfoVOByCode(data.magicID) is { MagicScripts.Length: > 0 };
        flight.current = this;
        flight.obj = effect;
        flight.magicID = data.magicID;
        flight.target = isForGround ? null : AttackingSprite;
        // Set the destination even if there is a target, because the target may be out of sight. Otherwise the projectile would fly to its
        // previous destination.
        flight.targetPos = IsLeader && EnemyTarget == default ? effect.Transform.Position + effect.Transform.Forward * DefaultFlightDistance
            : FindFlightTarget(flight.Transform.Position, isForGround ? 0 : MinFlightDistance);
        flight.OnManualEnable();
        if (!data.parent.Exists()) effect.GetOrAddComponent<FxFollowCaster>().Begin(this, null, flight.delayTime);
        // What falls from the sky must land exactly at the time of the hit, however far it falls. It lands where it was aimed, even if the
        // target has moved or died.
        if (flight.startPos.Y - flight.targetPosition.Y > FallingHeight
            && ConfigMagicInfos.GetMaigcInfoVOByCode(data.magicID) is { DamageDelay: var delay }
            && delay * 0.001f > flight.delayTime)
        {
            flight.endTime = delay * 0.001f - flight.delayTime;
            flight.current = null;
            flight.target = null;
        }
    }

    /// <param name="start">Where the flight begins. A destination too close to it is moved farther away.</param>
    private Vector3 FindFlightTarget(Vector3 start, float minDistance)
    {
        var own = CurrTrans?.Position ?? Vector3.Zero;
        var place = new Vector3(EnemyTarget.X * 0.01f, own.Y, EnemyTarget.Y * 0.01f);
        var direction = place - own;
        return direction != Vector3.Zero && Vector3.Distance(start, place) < minDistance
            ? place + Vector3.Normalize(direction) * minDistance : place;
    }

    private FxResLoaderData CreateProjectileRequest(DecorationVO row)
    {
        var data = CreateRequest(row);
        if (row.HangPos == HangOnRoot)
        {
            data.parent = CurrTrans;
            return data;
        }
        data.localPosition = AttackOrigin;
        if (row.HangPos != HangUnrotated)
            data.localRotation = IsMonster ? MonsterAttackEffect
                : IsLeader && AttackingSprite?.CurrTrans is { } target
                ? RotationToward(CurrTrans!.Position, target.Position, Quaternion.Identity) : Rotation;
        return data;
    }

    internal static Quaternion RotationToward(Vector3 from, Vector3 to, Quaternion fallback)
    {
        var direction = to - from;
        return direction is { X: 0, Z: 0 } ? fallback : Angles.FromEuler(0, MathF.Atan2(direction.X, direction.Z) * 180 / MathF.PI, 0);
    }
}
