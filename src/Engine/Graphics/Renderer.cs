namespace Dawnmere.Engine;

/// <summary>Something that cameras draw: materials, a box around it, and whether a camera sees it.</summary>
public abstract class Renderer : Behaviour
{
    /// <summary>One for each sub-mesh, shared with other renderers.</summary>
    public List<Material?> SharedMaterials = [];

    /// <summary>Order among neighbours of one render queue.</summary>
    public int SortingOrder;

    /// <summary>Ground needs none: it saves drawing it twice.</summary>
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

    /// <summary>The first material as this renderer's own copy, made at the first reading.</summary>
    public Material? Material { get => GetOwnMaterial(0); set => SharedMaterial = value; }

    /// <summary>All materials as this renderer's own copies.</summary>
    public IReadOnlyList<Material?> Materials
    {
        get
        {
            for (var i = 0; i < SharedMaterials.Count; i++)
                GetOwnMaterial(i);
            return SharedMaterials;
        }
    }

    /// <summary>Values that count before the material's, or null.</summary>
    [NotSerialized] public PropertyBlock? Properties;

    /// <summary>The box around it in the world.</summary>
    public abstract Bounds WorldBounds { get; }

    /// <summary>Whether any camera saw it in the last frame.</summary>
    public bool IsVisible { get; internal set; }

    private readonly List<Material> _ownMaterials = [];

    static Renderer() => SceneRenderers.Initialize();

    /// <summary>Its number in the list of all renderers that are on.</summary>
    internal int Index { get; set; }

    internal int SeenInFrame { get; set; }

    /// <summary>How much of it is left, from 0 to 1, while it makes way; when that was decided last.</summary>
    internal float Presence { get; set; } = 1;

    internal int FadeUpdatedInFrame { get; set; } = -1;

    /// <summary>Game time at which it may come back.</summary>
    internal double HiddenUntil { get; set; }

    /// <summary>All that is one building, itself too; null for what stands alone.</summary>
    internal List<Renderer>? Building { get; private set; }

    /// <summary>Where the light found it first; it counts as scenery until it is seen elsewhere.</summary>
    internal Bounds? FirstBounds { get; set; }

    internal bool HasMoved { get; set; }

    /// <summary>It turns on its building, and is past whom it hides in a moment.</summary>
    internal bool IsRotating { get; private set; }

    /// <summary>From now on it is a part of a building: what belongs together makes way together.</summary>
    /// <param name="turns">The sails of a mill.</param>
    public void JoinBuilding(Renderer building, bool turns = false)
    {
        (Building = building.Building ??= [building]).Add(this);
        IsRotating = turns;
    }

    /// <summary>What cameras look for: never smaller than what is drawn.</summary>
    internal virtual Bounds ViewBounds => WorldBounds;

    /// <summary>Puts its parts into a camera's list, all with the replacement if there is one.</summary>
    internal abstract void AddTo(DrawList list, Material? replacement, float distance);

    /// <summary>Says to the shaders where it stands and which bones bend it; returns how many instances it wrote.</summary>
    internal abstract int WriteInstances(StreamBuffer instances, StreamBuffer bones);

    private Material? GetOwnMaterial(int place)
    {
        if (place >= SharedMaterials.Count || SharedMaterials[place] is not { IsDestroyed: false } shared || _ownMaterials.Contains(shared))
            return place < SharedMaterials.Count ? SharedMaterials[place].OrNull() : null;
        // Who changes clothes often leaves his old ones behind.
        _ownMaterials.RemoveAll(copy => !SharedMaterials.Contains(copy));
        var copy = new Material(shared);
        _ownMaterials.Add(copy);
        return SharedMaterials[place] = copy;
    }
}
