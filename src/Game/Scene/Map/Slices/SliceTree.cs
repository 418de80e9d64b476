using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On the template "sliceArea" of a land that is too large to be there at once: its things, by squares of the ground.</summary>
public sealed class SliceTree : Component
{
    public List<SliceArea> sliceArea = [];

    /// <summary>Things that come wherever the leader is.</summary>
    public List<SliceTransform> slicePlants = [];
}

/// <summary>One square, and what stands on it.</summary>
[SerializableRecord]
public sealed class SliceArea
{
    public int x, y;
    public List<SliceTransform> datas = [];
}

public enum SliceType : byte
{
    /// <summary>A mesh with materials, or only a place for other things.</summary>
    SLICE_NONE = 0,

    /// <summary>A template that knows its own place.</summary>
    SLICE_PLANT = 1,

    /// <summary>A template that is put into a place.</summary>
    SLICE_PREVIEW = 2,
}

/// <summary>One thing of the land.</summary>
[SerializableRecord]
public sealed class SliceTransform
{
    public string name = "";
    public bool enable = true;
    public int layer;
    public SliceType sliceType;

    /// <summary>What it hangs on: another thing that comes with it, or else one that is there, by its path.</summary>
    public List<SliceTransform> parent = [];
    public string parentPath = "";

    public Vector3 localPosition, eulerAngles, localScale = Vector3.One;
    public string meshName = "", prefabName = "";
    public List<string> matNames = [];
    public bool shadowCastingMode = true;
}
