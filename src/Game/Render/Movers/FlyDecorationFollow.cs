using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The flying part of a skill's effect: an arrow, a ball of fire, a stone from the sky. It flies on an arc to where its
/// target stood when it left the hand, and then gives its effect back to the pool.</summary>
public sealed class FlyDecorationFollow : Behaviour
{
    /// <summary>What it trails, for the moment of a search.</summary>
    private static readonly List<ParticleSystem> FoundParticles = [];

    /// <summary>Metres a second over the ground.</summary>
    public float speed;

    /// <summary>Degrees that it rises at first.</summary>
    public float angle;

    /// <summary>Seconds that it stays hidden before it flies.</summary>
    public float delayTime;

    [NotSerialized] public GSprite? current, target;

    /// <summary>Where to without a target; zero for nowhere.</summary>
    [NotSerialized] public Vector3 targetPos;

    [NotSerialized] public int magicID;

    /// <summary>The root of the whole effect.</summary>
    [NotSerialized] public SceneObject? obj;

    /// <summary>The arc: its two ends, and the point toward which it rises.</summary>
    [NotSerialized] public Vector3 startPos, ctlPos, targetPosition;

    /// <summary>Seconds that the flight takes, and that it has taken.</summary>
    [NotSerialized] public float endTime, timeS;

    /// <summary>Where it was in its effect before it was sent off for the first time.</summary>
    [NotSerialized] public Vector3 initLocalPos;
    [NotSerialized] public Quaternion initRotation = Quaternion.Identity;
    [NotSerialized] public bool first = true;

    /// <summary>All that is seen of the effect.</summary>
    [NotSerialized] public Renderer[]? renders;

    private double _launchTime;
    private bool _isFlying;

    public static Vector3 GetBezier(Vector3 start, Vector3 ctl, Vector3 end, float t) =>
        (1 - t) * (1 - t) * start + 2 * t * (1 - t) * ctl + t * t * end;

    /// <summary>Sends it off, once the fields are set.</summary>
    public void OnManualEnable()
    {
        if (first)
            (first, initLocalPos, initRotation) = (false, Transform.LocalPosition, Transform.Rotation);
        startPos = Transform.Position;
        if (HitPoint is { } place)
            targetPosition = place;
        else if (targetPos != Vector3.Zero)
            targetPosition = targetPos;
        else
        {
            Release();
            return;
        }
        var far = new Vector2(targetPosition.X - startPos.X, targetPosition.Z - startPos.Z).Length();
        ctlPos = (startPos + targetPosition) / 2;
        ctlPos.Y = MathF.Tan(angle * MathF.PI / 180) * far * 0.5f + startPos.Y;
        // Without a speed it is there at once.
        endTime = speed > 0 ? far / speed : 0;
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
            // Who has fallen throws nothing any more.
            if (current is { Action: GActions.Death })
            {
                Release();
                return;
            }
            Launch();
        }
        // By the clock: counted by frames it would be there before its blow where a picture takes long.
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

    /// <summary>It flies from where its effect has come with whoever runs on, to where its target has run meanwhile, and nothing of it is left where he was.</summary>
    private void Launch()
    {
        var way = Transform.Position - startPos;
        var run = (HitPoint ?? targetPosition) - targetPosition;
        startPos = startPos + way;
        ctlPos = ctlPos + (way + run) / 2;
        targetPosition = targetPosition + run;
        if (way != Vector3.Zero)
        {
            Host.GetComponentsInChildren(FoundParticles);
            foreach (var particles in FoundParticles)
                if (!particles.IsLocal) particles.Clear();
            FoundParticles.Clear();
        }
        SetVisible(true);
    }

    /// <summary>The realm counts the blow itself where it was told of the cast, or the skill says when it lands: told again, it would count twice.</summary>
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
            OBDebug.LogError("特效未挂ManagedObject脚本 " + Host.Name);
            obj.SetActive(false);
        }
    }

    /// <summary>Arrows fly point first.</summary>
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
