namespace Dawnmere.Engine;

/// <summary>Something that cameras draw. Has materials and a bounding box.</summary>
public abstract class Renderer : Behaviour
{
    /// <summary>One for each sub-mesh. Changes affect all renderers that use the same material.</summary>
    public List<Material?> SharedMaterials = [];

    /// <summary>Drawing order among renderers of the same render queue.</summary>
    public int SortingOrder;

    /// <summary>Off for the ground, which would otherwise be drawn twice for no visible shadow.</summary>
    public bool CastsShadows = true;

    /// <summary>The first shared material.</summary>
    public Material? SharedMaterial
    {
        get => SharedMaterials.Count > 0 ? SharedMaterials[0].OrNull() : null;
        set
        {
            if (SharedMaterials.Count == 0)
                SharedMaterials.Add(value);
            else
                SharedMaterials[0] = value;
        }
    }

    /// <summary>The first material as a copy that belongs to this renderer. Reading it creates the copy.</summary>
    public Material? Material { get => GetOwnMaterial(0); set => SharedMaterial = value; }

    /// <summary>All materials as copies that belong to this renderer. Reading them creates the copies.</summary>
    public IReadOnlyList<Material?> Materials
    {
        get
        {
            for (var i = 0; i < SharedMaterials.Count; i++)
                GetOwnMaterial(i);
            return SharedMaterials;
        }
    }

    /// <summary>Values that override those of the materials, or null.</summary>
    [NotSerialized] public PropertyBlock? Properties;

    /// <summary>Bounding box in world space.</summary>
    public abstract Bounds WorldBounds { get; }

    /// <summary>Whether any camera saw it in the last frame.</summary>
    public bool IsVisible { get; internal set; }

    private readonly List<Material> _ownMaterials = [];

    static Renderer() => SceneRenderers.Initialize();

    /// <summary>Index in the list of all enabled renderers.</summary>
    internal int Index { get; set; }

    internal int SeenInFrame { get; set; }

    /// <summary>How much of it is shown, from 0 to 1, while it fades for the camera's subject. See <see cref="OcclusionFader"/>.</summary>
    internal float Presence { get; set; } = 1;

    internal int FadeUpdatedInFrame { get; set; } = -1;

    /// <summary>Game time until which it stays hidden.</summary>
    internal double HiddenUntil { get; set; }

    /// <summary>All parts of the same building, including this one. Null if it is not part of a building.</summary>
    internal List<Renderer>? Building { get; private set; }

    /// <summary>Bounding box when the shadow pass first checked this object. It counts as static scenery until its box changes.</summary>
    internal Bounds? FirstBounds { get; set; }

    internal bool HasMoved { get; set; }

    /// <summary>A rotating part of a building, such as the sails of a mill. It blocks the view only for a moment.</summary>
    internal bool IsRotating { get; private set; }

    /// <summary>Makes this a part of a building, so that the parts fade together.</summary>
    /// <param name="isRotating">It is a rotating part, such as the sails of a mill.</param>
    public void JoinBuilding(Renderer building, bool isRotating = false)
    {
        (Building = building.Building ??= [building]).Add(this);
        IsRotating = isRotating;
    }

    /// <summary>Bounding box for culling. At least as large as what is drawn.</summary>
    internal virtual Bounds ViewBounds => WorldBounds;

    /// <summary>Adds its sub-meshes to a camera's list. A replacement material, if given, is used for all of them.</summary>
    internal abstract void AddTo(DrawList list, Material? replacement, float distance);

    /// <summary>Writes transform and bones for the shaders. Returns the number of instances written.</summary>
    internal abstract int WriteInstances(StreamBuffer instances, StreamBuffer bones);

    private Material? GetOwnMaterial(int place)
    {
        if (place >= SharedMaterials.Count || SharedMaterials[place] is not { IsDestroyed: false } shared || _ownMaterials.Contains(shared))
            return place < SharedMaterials.Count ? SharedMaterials[place].OrNull() : null;
        // Drop copies of replaced materials, or a character who often changes clothes would collect them.
        _ownMaterials.RemoveAll(copy => !SharedMaterials.Contains(copy));
        var copy = new Material(shared);
        _ownMaterials.Add(copy);
        return SharedMaterials[place] = copy;
    }
}
