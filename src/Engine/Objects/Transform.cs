using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Position, rotation and scale of a scene object, and its place in the hierarchy. Left-handed, y up, +z forward.</summary>
public sealed class Transform : Component
{
    private Vector3 _position;
    private Quaternion _rotation = Quaternion.Identity;
    private Vector3 _scale = Vector3.One;
    private Matrix4x4 _toWorld = Matrix4x4.Identity;
    private Quaternion _worldRotation = Quaternion.Identity;
    private bool _isStale;

    internal List<Transform> ChildList { get; } = [];

    public Transform? Parent { get; private set; }

    /// <summary>The topmost transform, which may be this one.</summary>
    public Transform Root => Parent?.Root ?? this;

    public int ChildCount => ChildList.Count;

    /// <summary>Increases when this transform or a parent changes. After an increase, read <see cref="ToWorld"/>, or further changes of a
    /// parent may not count. Compare it to update cached values.</summary>
    public int Version { get; private set; }

    /// <summary>Increases when this object or one of its parents is moved to another parent.</summary>
    public int TreeVersion { get; private set; }

    public Vector3 LocalPosition
    {
        get => _position;
        set
        {
            if (_position == value)
                return;
            _position = value;
            MarkStale();
        }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set
        {
            value = OrIdentity(value);
            if (_rotation == value)
                return;
            _rotation = value;
            MarkStale();
        }
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set
        {
            if (_scale == value)
                return;
            _scale = value;
            MarkStale();
        }
    }

    /// <summary>In degrees about x, y and z, from 0 to 360. Positive x looks down.</summary>
    public Vector3 LocalEulerAngles { get => Angles.ToEuler(_rotation); set => LocalRotation = Angles.FromEuler(value); }

    public Vector3 EulerAngles { get => Angles.ToEuler(Rotation); set => Rotation = Angles.FromEuler(value); }

    public Vector3 Position
    {
        get => Parent == null ? _position : ToWorld.Translation;
        set => LocalPosition = Parent == null ? value : Parent.InverseTransformPoint(value);
    }

    public Quaternion Rotation
    {
        get
        {
            if (Parent == null)
                return _rotation;
            Refresh();
            return _worldRotation;
        }
        set => LocalRotation = Parent == null ? value : Quaternion.Inverse(Parent.Rotation) * value;
    }

    /// <summary>Product of all scales up to the root.</summary>
    public Vector3 WorldScale => Parent == null ? _scale : Parent.WorldScale * _scale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>Local to world space, for row vectors: point * matrix.</summary>
    public ref readonly Matrix4x4 ToWorld
    {
        get
        {
            Refresh();
            return ref _toWorld;
        }
    }

    public Matrix4x4 ToLocal => Matrix4x4.Invert(ToWorld, out var inverse) ? inverse : Matrix4x4.Identity;

    public Transform GetChild(int index) => ChildList[index];

    /// <summary>Moves the object to another parent, as its last child, or to the root with null. Has no effect if one of the two is
    /// destroyed, or if the parent is below this object.</summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (parent == Parent || IsDestroyed || parent != null && (parent.IsDestroyed || parent.IsBelow(this)))
            return;
        var position = Position;
        var rotation = Rotation;
        var scale = WorldScale;
        var wasActive = Host.ActiveInHierarchy;
        // An object taken out of a tree that survives scene changes survives them, too.
        Host.SurvivesSceneChange |= parent == null && Root.Host.SurvivesSceneChange;
        if (Parent == null)
            World.RemoveRoot(Host);
        else
            Parent.ChildList.Remove(this);
        Parent = parent;
        if (parent == null)
            World.AddRoot(Host);
        else
            parent.ChildList.Add(this);
        MarkStale(force: true);
        if (keepWorld)
        {
            Position = position;
            Rotation = rotation;
            var above = parent?.WorldScale ?? Vector3.One;
            LocalScale = new Vector3(Divide(scale.X, above.X), Divide(scale.Y, above.Y), Divide(scale.Z, above.Z));
        }
        LifeCycle.RefreshActive(Host, wasActive);

        static float Divide(float a, float b) => b == 0 ? a : a / b;
    }

    /// <summary>Whether this is `other` or one of its descendants.</summary>
    public bool IsBelow(Transform other)
    {
        for (var current = this; current != null; current = current.Parent)
            if (current == other)
                return true;
        return false;
    }

    /// <summary>Finds a child by its name, or a descendant by a path of names separated by slashes. Also finds inactive objects.</summary>
    public Transform? Find(string path)
    {
        var current = this;
        foreach (var part in path.Split('/'))
        {
            Transform? next = null;
            foreach (var child in current.ChildList)
                if (!child.IsDestroyed && child.Host.Name == part)
                {
                    next = child;
                    break;
                }
            if (next == null)
                return null;
            current = next;
        }
        return current;
    }

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, ToWorld);

    public Vector3 TransformDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 InverseTransformPoint(Vector3 world) => Vector3.Transform(world, ToLocal);

    public Vector3 InverseTransformDirection(Vector3 world) => Vector3.Transform(world, Quaternion.Inverse(Rotation));

    /// <summary>Rotates about the object's own axes, in degrees. Normalised, because rounding errors would otherwise distort objects that
    /// rotate for hours.</summary>
    public void Rotate(Vector3 euler) => LocalRotation = Quaternion.Normalize(_rotation * Angles.FromEuler(euler));

    public void LookAt(Vector3 point)
    {
        if (point != Position)
            Rotation = Angles.LookAlong(point - Position);
    }

    /// <summary>Sets all three values, and notifies the children only once.</summary>
    public void SetLocal(in Vector3 position, in Quaternion rotation, in Vector3 scale)
    {
        _position = position;
        _rotation = OrIdentity(rotation);
        _scale = scale;
        MarkStale();
    }

    /// <summary>Treats the zero quaternion, which some data contains, as no rotation.</summary>
    private static Quaternion OrIdentity(Quaternion rotation) => rotation.LengthSquared() < 1e-12f ? Quaternion.Identity : rotation;

    private void MarkStale(bool force = false)
    {
        Version++;
        if (force)
            TreeVersion++;
        if (_isStale && !force)
            return;
        _isStale = true;
        foreach (var child in ChildList)
            child.MarkStale(force);
    }

    private void Refresh()
    {
        if (!_isStale)
            return;
        _isStale = false;
        _toWorld = Matrix4x4.CreateFromQuaternion(_rotation);
        _toWorld.M11 *= _scale.X;
        _toWorld.M12 *= _scale.X;
        _toWorld.M13 *= _scale.X;
        _toWorld.M21 *= _scale.Y;
        _toWorld.M22 *= _scale.Y;
        _toWorld.M23 *= _scale.Y;
        _toWorld.M31 *= _scale.Z;
        _toWorld.M32 *= _scale.Z;
        _toWorld.M33 *= _scale.Z;
        _toWorld.Translation = _position;
        _worldRotation = _rotation;
        if (Parent == null)
            return;
        Parent.Refresh();
        _toWorld *= Parent._toWorld;
        _worldRotation = Parent.Parent == null ? Parent._rotation * _rotation : Parent._worldRotation * _rotation;
    }
}
