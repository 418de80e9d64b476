using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What it sends off.</remarks>
public partial class GSprite
{
    // Metres. What nobody has aimed flies ahead; what hardly has a way goes on a little.
    private const float Ahead = 5, Least = 2, Sky = 4;

    /// <summary>Sends off what flies in a loaded effect, if anything does.</summary>
    public void FxLoadComplete(FxResLoaderData data, SceneObject? effect)
    {
        if (effect?.GetComponentInChildren<FlyDecorationFollow>(includeInactive: true) is not { } flight)
            return;
        // What a monster does beside its blows strikes the ground that glows, whoever has stepped out of it.
        var isForGround = IsMonster && ConfigMagicInfos.GetMaigcInfoVOByCode(data.magicID) is { MagicScripts.Length: > 0 };
        flight.current = this;
        flight.obj = effect;
        flight.magicID = data.magicID;
        flight.target = isForGround ? null : AttackingSprite;
        // Also with a target: it may be out of sight by now, and the flight would go where its last one went.
        flight.targetPos = IsLeader && EnemyTarget == default ? effect.Transform.Position + effect.Transform.Forward * Ahead
            : AimedPlace(flight.Transform.Position, isForGround ? 0 : Least);
        flight.OnManualEnable();
        if (!data.parent.Exists()) effect.GetOrAddComponent<FxFollowCaster>().Begin(this, null, flight.delayTime);
        // What falls from the sky is down when its blow lands: by its speed alone it was there before, or after, as far as it had to go. It strikes where
        // it was aimed, whoever has run on or fallen.
        if (flight.startPos.Y - flight.targetPosition.Y > Sky && ConfigMagicInfos.GetMaigcInfoVOByCode(data.magicID) is { DamageDelay: var moment }
            && moment * 0.001f > flight.delayTime)
            (flight.endTime, flight.current, flight.target) = (moment * 0.001f - flight.delayTime, null, null);
    }

    /// <param name="start">What falls from the sky comes down on the very place, however near that is.</param>
    private Vector3 AimedPlace(Vector3 start, float least)
    {
        var own = CurrTrans?.Position ?? Vector3.Zero;
        var place = new Vector3(EnemyTarget.X * 0.01f, own.Y, EnemyTarget.Y * 0.01f);
        var way = place - own;
        return way != Vector3.Zero && Vector3.Distance(start, place) < least ? place + Vector3.Normalize(way) * least : place;
    }

    private FxResLoaderData Flying(DecorationVO row)
    {
        var data = Ask(row);
        if (row.HangPos == Following)
        {
            data.parent = CurrTrans;
            return data;
        }
        data.localPosition = PlaceOfBlow;
        if (row.HangPos != WithoutATurn)
            data.localRotation = IsMonster ? MonsterAttackEffect
                : IsLeader && AttackingSprite?.CurrTrans is { } target ? RotationToward(CurrTrans!.Position, target.Position, Quaternion.Identity) : Rotation;
        return data;
    }

    internal static Quaternion RotationToward(Vector3 from, Vector3 to, Quaternion otherwise)
    {
        var way = to - from;
        return way is { X: 0, Z: 0 } ? otherwise : Angles.FromEuler(0, MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, 0);
    }
}
