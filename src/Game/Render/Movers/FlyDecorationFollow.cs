using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Projectile of a skill, such as an arrow or fireball. It flies in an arc to the target's position at launch and then returns its
/// effect to the pool.</summary>
public sealed class FlyDecorationFollow : Behaviour
{
    /// <summary>Reused list for particle searches.</summary>
    private static readonly List<ParticleSystem> FoundParticles = [];

    /// <summary>Horizontal speed in m/s.</summary>
    public float speed;

    /// <summary>Initial upward angle in degrees.</summary>
    public float angle;

    /// <summary>Seconds before the launch. The projectile is hidden until then.</summary>
    public float delayTime;

    [NotSerialized] public GSprite? current, target;

    /// <summary>Destination if there is no target. Zero for none.</summary>
    [NotSerialized] public Vector3 targetPos;

    [NotSerialized] public int magicID;

    /// <summary>Root of the whole effect.</summary>
    [NotSerialized] public SceneObject? obj;

    /// <summary>The flight path: start, control point of the curve, and end.</summary>
    [NotSerialized] public Vector3 startPos, ctlPos, targetPosition;

    /// <summary>Flight duration, and the time since the launch, in seconds.</summary>
    [NotSerialized] public float endTime, timeS;

    /// <summary>Original position in the effect, before the first launch.</summary>
    [NotSerialized] public Vector3 initLocalPos;
    [NotSerialized] public Quaternion initRotation = Quaternion.Identity;
    [NotSerialized] public bool first = true;

    /// <summary>All renderers of the effect.</summary>
    [NotSerialized] public Renderer[]? renders;

    private double _launchTime;
    private bool _isFlying;

    public static Vector3 GetBezier(Vector3 start, Vector3 ctl, Vector3 end, float t) =>
        (1 - t) * (1 - t) * start + 2 * t * (1 - t) * ctl + t * t * end;

    /// <summary>Prepares the flight. Call it after setting the fields.</summary>
    public void OnManualEnable()
    {
        if (first)
            (first, initLocalPos, initRotation) = (false, Transform.LocalPosition, Transform.Rotation);
        startPos = Transform.Position;
        if (HitPoint is { } position)
            targetPosition = position;
        else if (targetPos != Vector3.Zero)
            targetPosition = targetPos;
        else
        {
            Release();
            return;
        }
        var distance = new Vector2(targetPosition.X - startPos.X, targetPosition.Z - startPos.Z).Length();
        ctlPos = (startPos + targetPosition) / 2;
        ctlPos.Y = MathF.Tan(angle * MathF.PI / 180) * distance * 0.5f + startPos.Y;
        // Without a speed the projectile arrives at once.
        endTime = speed > 0 ? distance / speed : 0;
        timeS = 0;
        _launchTime = GameTime.Time + delayTime;
        _isFlying = true;
        renders ??= [.. (obj ?? Host).GetComponentsInChildren<Renderer>(includeInactive: true)];
        SetVisible(delayTime <= 0);
        FaceTowards(GetBezier(startPos, ctlPos, targetPosition, 0.05f));
    }

    protected override void OnUpdate()
    {
        if (!_isFlying || GameTime.Time < _launchTime)
            return;
        if (timeS == 0)
        {
            // A character who has died does not launch projectiles.
            if (current is { Action: GActions.Death })
            {
                Release();
                return;
            }
            Launch();
        }
        // Use the clock, because adding up frame times would let the projectile arrive before its hit on slow machines.
        timeS = (float)(GameTime.Time - _launchTime);
        var share = endTime > 0 ? timeS / endTime : 1;
        if (share < 1)
        {
            var next = GetBezier(startPos, ctlPos, targetPosition, share);
            FaceTowards(next + (next - Transform.Position));
            Transform.Position = next;
            return;
        }
        Transform.Position = targetPosition;
        ReportHit();
        Release();
    }

    protected override void OnDisabled()
    {
        _isFlying = false;
        if (!first)
            (Transform.LocalPosition, Transform.Rotation) = (initLocalPos, initRotation);
    }

    private Vector3? HitPoint =>
        target?.CurrTrans is { } body ? (EngineUtils.FindChildInHierarchy(body, "mingzhong") ?? body).Position : null;

    /// <summary>Launches the projectile. The effect may have moved with a running attacker and the target may have moved as well, so the
    /// flight path is shifted. Particles from before the launch are removed.</summary>
    private void Launch()
    {
        var delta = Transform.Position - startPos;
        var run = (HitPoint ?? targetPosition) - targetPosition;
        startPos = startPos + delta;
        ctlPos = ctlPos + (delta + run) / 2;
        targetPosition = targetPosition + run;
        if (delta != Vector3.Zero)
        {
            Host.GetComponentsInChildren(FoundParticles);
            foreach (var particles in FoundParticles)
                if (!particles.IsLocal) particles.Clear();
            FoundParticles.Clear();
        }
        SetVisible(true);
    }

    /// <summary>Reports the hit to the server, unless the server computes it on its own. Otherwise it would count twice.</summary>
    private void ReportHit()
    {
        if (current is not { SpriteType: GSpriteTypes.Leader }
            || ConfigMagicInfos.GetMaigcInfoVOByCode(magicID) is { DamageDelay: > 0 } or { DamageStyle: 0 })
            return;
        if (target != null)
            Global.DoInjure(current, target, current.EnemyTarget, magicID);
        else
            Global.DoInjure(current, null, new Point((int)targetPosition.X * 100, (int)targetPosition.Z * 100), magicID);
    }

    private void Release()
    {
        _isFlying = false;
        if (!first)
            Transform.LocalPosition = initLocalPos;
        if (!obj.Exists())
            return;
        if (obj.GetComponent<ManagedObject>() is { } managed)
            managed.Release();
        else
        {
            OBDebug.LogError($"Flying effect {Host.Name} cannot be released: it has no ManagedObject");
            obj.SetActive(false);
        }
    }

    /// <summary>Turns the projectile in flight direction.</summary>
    private void FaceTowards(Vector3 ahead)
    {
        if (ahead != Transform.Position)
            Transform.LookAt(ahead);
    }

    private void SetVisible(bool on)
    {
        foreach (var renderer in renders!)
            if (renderer.Exists())
                renderer.Enabled = on;
    }
}
