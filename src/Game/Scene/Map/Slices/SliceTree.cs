using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Objects of a map that is too large to be loaded at once, by squares. It belongs to the template "sliceArea".</summary>
public sealed class SliceTree : Component
{
    public List<SliceArea> sliceArea = [];

    /// <summary>Objects that are loaded wherever the leader is.</summary>
    public List<SliceTransform> slicePlants = [];
}

/// <summary>One square with its objects.</summary>
[SerializableRecord]
public sealed class SliceArea
{
    public int x, y;
    public List<SliceTransform> datas = [];
}

public enum SliceType : byte
{
    /// <summary>A mesh with materials, or only a parent for other objects.</summary>
    SLICE_NONE = 0,

    /// <summary>A template that contains its own position.</summary>
    SLICE_PLANT = 1,

    /// <summary>A template that is placed by this record.</summary>
    SLICE_PREVIEW = 2,
}

/// <summary>One scenery object.</summary>
[SerializableRecord]
public sealed class SliceTransform
{
    public string name = "";
    public bool enable = true;
    public int layer;
    public SliceType sliceType;

    /// <summary>The parent: a record that is created together with this one, or an existing object by its path.</summary>
    public List<SliceTransform> parent = [];
    public string parentPath = "";

    public Vector3 localPosition, eulerAngles, localScale = Vector3.One;
    public string meshName = "", prefabName = "";
    public List<string> matNames = [];
    public bool shadowCastingMode = true;
}
