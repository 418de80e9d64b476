using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>The current pose of a model. Bones are array entries, not objects. Only attachment points and rigid parts are objects, moved by
/// <see cref="BoneAnchor"/>.</summary>
public sealed class Skeleton : Behaviour
{
    /// <summary>Skinning matrix of each joint: from the mesh in its rest pose to model space.</summary>
    [NotSerialized] public Matrix4x4[] Palette = [];

    /// <summary>Index of a part that is hidden whatever the animation does, or -1.</summary>
    [NotSerialized] public int HiddenBone = -1;

    /// <summary>Height of the tallest mesh at rest. Smaller meshes of the body, such as hair, get more detail because of it.</summary>
    internal float RestHeight;

    /// <summary>Current height as a fraction of the height at rest, from 0 to 1.</summary>
    internal float Uprightness => _restTopHeight > 0 ? Math.Clamp(FindTopHeight() / _restTopHeight, 0, 1) : 1;

    /// <summary>Transform of the body from its rest pose if it has fallen over, else the identity. Taken from the second joint, because the
    /// first may stay on the ground.</summary>
    internal Matrix4x4 FallTransform => Palette.Length > 1 && MathF.Abs(Palette[1].M22) < 0.5f ? Palette[1] : Matrix4x4.Identity;

    /// <summary>First row of the palette in the GPU's bone buffer, and the buffer generation it belongs to.</summary>
    internal int PaletteRow, PaletteGeneration = -1;

    /// <summary>Joints scaled below this are invisible.</summary>
    private const float InvisibleScale = 0.1f;

    private readonly List<BoneAnchor> _anchors = [];
    private readonly List<Renderer> _renderers = [];
    private BonePose[] _local = [];
    private BonePose[] _model = [];
    private int _enabledInFrame;

    /// <summary>Height of the highest joint at rest.</summary>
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

    /// <summary>Each bone relative to its parent. An animator writes it; <see cref="Apply"/> makes it take effect.</summary>
    public Span<BonePose> Pose => _local;

    /// <summary>Increases with every applied pose.</summary>
    public int Version { get; private set; }

    /// <summary>Whether no camera sees any of its meshes, so that its pose need not be updated.</summary>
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

    /// <summary>Computes the skinning matrices and moves the attachment points.</summary>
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

    /// <summary>Returns the height of the highest visible joint. Joints that are shrunk to nothing do not count, because some of them move
    /// up while they disappear.</summary>
    private float FindTopHeight()
    {
        var top = 0f;
        foreach (var joint in _rig?.Joints ?? [])
            if (_model[joint].Scale > InvisibleScale) top = Math.Max(top, _model[joint].Position.Y);
        return top;
    }
}

/// <summary>Keeps its object at a bone: an attachment point, or a rigid part of the model.</summary>
public sealed class BoneAnchor : Component
{
    public Skeleton? Owner;
    public int Bone;

    internal void Follow(in BonePose pose) => Transform.SetLocal(pose.Position, pose.Rotation, new Vector3(pose.Scale));
}
