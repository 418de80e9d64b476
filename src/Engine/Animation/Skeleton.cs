using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>The pose of one model. Bones are plain numbers in arrays; only hang points and unbending parts are
/// objects of their own, which <see cref="BoneAnchor"/>s carry along.</summary>
public sealed class Skeleton : Behaviour
{
    /// <summary>One matrix a joint, from the mesh's rest space into the model's, ready for the shader.</summary>
    [NotSerialized] public Matrix4x4[] Palette = [];

    /// <summary>The number of a part of which nothing is seen, whatever moves it; -1 for none.</summary>
    [NotSerialized] public int HiddenBone = -1;

    /// <summary>How tall the largest of its meshes is, at rest: what looks small is decided for the whole body.</summary>
    internal float RestHeight;

    /// <summary>How much of its height at rest it has now: nothing is left of who has run flat or has vanished.</summary>
    internal float Uprightness => _restTopHeight > 0 ? Math.Clamp(FindTopHeight() / _restTopHeight, 0, 1) : 1;

    /// <summary>How most of it has moved since it was at rest, once it lies on its side: who strikes, walks or beats his wings stands. It goes with the
    /// second joint, for the first may stay on the ground.</summary>
    internal Matrix4x4 FallTransform => Palette.Length > 1 && MathF.Abs(Palette[1].M22) < 0.5f ? Palette[1] : Matrix4x4.Identity;

    /// <summary>Where the renderer put the palette, and when.</summary>
    internal int PaletteRow, PaletteGeneration = -1;

    /// <summary>Of what is smaller nothing is seen.</summary>
    private const float InvisibleScale = 0.1f;

    private readonly List<BoneAnchor> _anchors = [];
    private readonly List<Renderer> _renderers = [];
    private BonePose[] _local = [];
    private BonePose[] _model = [];
    private int _enabledInFrame;

    /// <summary>How high its highest joint stands at rest.</summary>
    private float _restTopHeight;

    [Serialized] private SkeletonRig? _rig;

    public SkeletonRig? Rig
    {
        get => _rig;
        set
        {
            _rig = value;
            Prepare();
        }
    }

    /// <summary>The place of every part under its parent; an animator writes it, <see cref="Apply"/> makes it count.</summary>
    public Span<BonePose> Pose => _local;

    /// <summary>Grows with every applied pose.</summary>
    public int Version { get; private set; }

    /// <summary>Nobody sees it: its pose need not be worked out.</summary>
    public bool IsOutOfSight
    {
        get
        {
            if (GameTime.Frame - _enabledInFrame < 3)
                return false;
            foreach (var renderer in _renderers)
                if (renderer.IsVisible || renderer is SkinnedMeshRenderer { AnimatesOffscreen: true })
                    return false;
            return _renderers.Count > 0;
        }
    }

    public void ResetPose() => _rig?.Rest.CopyTo(_local, 0);

    /// <summary>Works out the palette and moves the hang points.</summary>
    public void Apply()
    {
        if (_rig == null)
            return;
        var parents = _rig.Parents;
        for (var i = 0; i < _local.Length; i++)
        {
            ref var local = ref _local[i];
            ref var model = ref _model[i];
            if (parents[i] < 0)
            {
                model = local;
                continue;
            }
            ref var above = ref _model[parents[i]];
            model.Rotation = above.Rotation * local.Rotation;
            model.Position = above.Position + Vector3.Transform(local.Position * above.Scale, above.Rotation);
            model.Scale = i == HiddenBone ? 0 : above.Scale * local.Scale;
        }
        var joints = _rig.Joints;
        var bindings = _rig.Bindings;
        for (var i = 0; i < joints.Length; i++)
        {
            ref var bone = ref _model[joints[i]];
            var matrix = Matrix4x4.CreateFromQuaternion(bone.Rotation);
            if (bone.Scale != 1)
                matrix = Matrix4x4.CreateScale(bone.Scale) * matrix;
            matrix.Translation = bone.Position;
            Palette[i] = bindings[i] * matrix;
        }
        foreach (var anchor in _anchors)
            anchor.Follow(_model[anchor.Bone]);
        Version++;
    }

    protected internal override void OnCreated() => Prepare();

    protected internal override void OnEnabled()
    {
        _enabledInFrame = GameTime.Frame;
        _renderers.Clear();
        Host.GetComponentsInChildren(_renderers, includeInactive: true);
        RestHeight = 0;
        foreach (var renderer in _renderers)
            if (renderer is SkinnedMeshRenderer { Mesh: { } mesh })
                RestHeight = Math.Max(RestHeight, mesh.Bounds.Size.Y);
        _anchors.Clear();
        Host.GetComponentsInChildren(_anchors, includeInactive: true);
        _anchors.RemoveAll(anchor => anchor.Owner != this);
        Apply();
    }

    private void Prepare()
    {
        if (_rig == null || _local.Length == _rig.Names.Length)
            return;
        _local = [.. _rig.Rest];
        _model = [.. _rig.Rest];
        Palette = new Matrix4x4[_rig.Joints.Length];
        Apply();
        _restTopHeight = FindTopHeight();
    }

    /// <summary>What is taken into a hand goes up, and shrinks to nothing there.</summary>
    private float FindTopHeight()
    {
        var top = 0f;
        foreach (var joint in _rig?.Joints ?? [])
            if (_model[joint].Scale > InvisibleScale) top = Math.Max(top, _model[joint].Position.Y);
        return top;
    }
}

/// <summary>Keeps its object at a bone: a hang point, or a part of the model that does not bend.</summary>
public sealed class BoneAnchor : Component
{
    public Skeleton? Owner;
    public int Bone;

    internal void Follow(in BonePose pose) => Transform.SetLocal(pose.Position, pose.Rotation, new Vector3(pose.Scale));
}
