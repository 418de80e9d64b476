using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Everything that one camera draws: culled, sorted by render queue, and batched. Neighbours with the same mesh, sub-mesh and
/// material share a draw call.</summary>
internal sealed class DrawList
{
    /// <summary>Rows of instance data for shaders: three for the transform, and one with the first bone row (or the kind of instance) and
    /// the presence.</summary>
    public const int InstanceRows = 4;

    internal const int FirstTransparentQueue = 2500;

    /// <summary>Added to the sorting order of characters, so that they are drawn after the decals on the ground beneath them.</summary>
    private const int CharacterOrder = 3;

    /// <summary>With more skinned meshes than this, a machine without a graphics card draws them with less detail. Hair and clothes count
    /// separately.</summary>
    private const int CrowdSize = 40;

    private struct Item
    {
        public Renderer Renderer;
        public Mesh Mesh;
        public int SubMesh;
        public ResolvedMaterial Material;
        public ShaderFeatures Features;
        public int First, Instances;
    }

    private struct Key
    {
        public ulong Queue, Order;
        public int Item;
    }

    /// <summary>Cached, because a sort with a lambda would allocate a comparer each time.</summary>
    private static readonly Comparison<Key> ByKey = static (a, b) =>
        a.Queue != b.Queue ? a.Queue.CompareTo(b.Queue) : a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Item - b.Item;

    private static readonly StreamBuffer Instances = new(ShaderProgram.InstanceUnit);
    private static readonly StreamBuffer Bones = new(ShaderProgram.BoneUnit);

    private Item[] _items = new Item[256];
    private Key[] _keys = new Key[256];
    private int _count;
    private ShaderFeatures _holeFeatures;

    /// <summary>Pixels covered by one metre at a distance of one metre. Chooses the level of detail. 0 for passes that need only outlines,
    /// such as shadows.</summary>
    public float PixelsPerMetre { get; private set; }

    /// <summary>Names of the objects drawn last, in drawing order. For tests.</summary>
    public IEnumerable<string> DrawnNames() => _keys.Take(_count).Select(key => _items[key.Item].Renderer.Name);

    public static void BeginFrame() => Bones.Clear();

    public void Draw(Camera camera, RenderTexture target)
    {
        Begin();
        // Orthographic cameras draw small pictures such as portraits and icons, which need every detail.
        PixelsPerMetre = camera.Orthographic ? float.MaxValue : camera.Projection.M22 * target.Height / 2;
        // Without a graphics card, characters in a crowd get the level of detail of characters farther away.
        if (!Gpu.HasGraphicsCard && camera.VisibleSkinnedMeshes > CrowdSize)
            PixelsPerMetre *= (float)CrowdSize / camera.VisibleSkinnedMeshes;
        Collect(camera);
        _keys.AsSpan(0, _count).Sort(ByKey);
        SortOpaqueNearestFirst();
        WriteInstances();
        Framebuffers.Use(target);
        // Below the horizon the sky has the colour of the fog, so a plain clear is enough.
        var seesSky = camera.Clear == ClearMode.Sky && Atmosphere.Sky.A > 0 && Rendering.IsSkyInView(camera);
        if (camera.Clear != ClearMode.Nothing)
            Gpu.Clear(camera.Clear == ClearMode.Color ? camera.Background :
                camera.Clear == ClearMode.Sky && !seesSky ? Atmosphere.FogColor : null, depth: true);
        Lighting.UniformsFor(camera, target).Send();
        Shadows.Bind();
        // The sky is drawn after opaque objects, so it only costs the pixels that are left.
        var opaque = 0;
        while (opaque < _count && _keys[opaque].Queue >> 48 < FirstTransparentQueue)
            opaque++;
        DrawRange(0, opaque, handOverAt: opaque / 2);
        if (seesSky)
            Rendering.DrawSky();
        DrawRange(opaque, _count);
    }

    /// <summary>Draws depth only, for shadow maps: the objects in this list, then `shape` at each of `places`.</summary>
    public void DrawDepth(in Matrix4x4 light, Material depthOnly, Mesh shape, ReadOnlySpan<Matrix4x4> places)
    {
        new FrameUniforms { ViewProjection = light }.Send();
        if (_count > 0)
        {
            _keys.AsSpan(0, _count).Sort(ByKey);
            WriteInstances();
            DrawRange(0, _count);
        }
        if (places.Length == 0)
            return;
        Instances.Clear();
        foreach (ref readonly var place in places)
            MeshRenderer.Write(Instances, place, -1);
        Instances.Send();
        var values = depthOnly.Resolved;
        values.Program.Use();
        values.Program.Apply(values, null);
        Gpu.UseState(values.State);
        values.Program.SetFirstInstance(0);
        MeshBuffers.Prepare(shape).Draw(0, places.Length);
    }

    /// <summary>Adds one sub-mesh of a renderer.</summary>
    public void Add(Renderer renderer, Mesh mesh, int subMesh, Material material, float distance)
    {
        if (_count == _items.Length)
        {
            Array.Resize(ref _items, _count * 2);
            Array.Resize(ref _keys, _count * 2);
        }
        var values = material.Resolved;
        var queue = Math.Clamp(material.RenderQueue, 0, ushort.MaxValue);
        var layer = queue < FirstTransparentQueue && renderer.Host.Layer is Layers.Sprites or Layers.Leader ? CharacterOrder : 0;
        var order = Math.Clamp(renderer.SortingOrder + layer, short.MinValue, short.MaxValue) - short.MinValue;
        // Non-negative floats sort like their bits. Objects behind the camera count as nearest.
        var near = BitConverter.SingleToUInt32Bits(Math.Max(0, distance));
        ref var key = ref _keys[_count];
        key.Item = _count;
        key.Queue = (ulong)queue << 48 | (ulong)order << 32;
        if (queue < FirstTransparentQueue)
        {
            // The upper half of the hash, because similar colours hardly change the lower half.
            key.Queue |= (uint)(values.ContentHash >> 32);
            key.Order = (ulong)((uint)mesh.Id << 8 | (uint)subMesh & 255) << 32 | near;
        }
        else
        {
            key.Queue |= uint.MaxValue - near;
            key.Order = (ulong)renderer.Id << 8 | (uint)subMesh & 255;
        }
        _items[_count++] = new Item
        {
            Renderer = renderer,
            Mesh = mesh,
            SubMesh = subMesh,
            Material = values,
            Features = FeaturesOf(renderer) & values.Program.SupportedFeatures,
        };
    }

    private ShaderFeatures FeaturesOf(Renderer renderer) => (renderer is SkinnedMeshRenderer ? ShaderFeatures.Bones : 0) | _holeFeatures;

    /// <summary>Draws everything added since <see cref="Begin"/> or the last call, in the order in which it was added.</summary>
    public void DrawInOrder()
    {
        if (_count == 0)
            return;
        WriteInstances();
        DrawRange(0, _count);
        Begin();
    }

    public void Begin()
    {
        // Clear the references, or meshes and materials of the last camera would stay in memory.
        Array.Clear(_items, 0, _count);
        _count = 0;
        PixelsPerMetre = 0;
        _holeFeatures = 0;
        Instances.Clear();
    }

    private void Collect(Camera camera)
    {
        var view = camera.View;
        var frustum = new Frustum(view * camera.Projection);
        var replacement = camera.Override.OrNull();
        var projectors = replacement == null && !camera.IsInterface ? Projector.UpdateAll() : [];
        camera.VisibleSkinnedMeshes = 0;
        foreach (var renderer in SceneRenderers.Span)
        {
            if ((camera.CullingMask & 1 << renderer.Host.Layer) == 0)
                continue;
            // A replacement material is only for opaque objects: transparent ones have no definite shape.
            if (replacement != null && renderer.SharedMaterial is not { RenderQueue: < FirstTransparentQueue })
                continue;
            var box = renderer.ViewBounds;
            if (!frustum.Intersects(box) || !OcclusionFader.UpdateFade(camera, renderer, box, out _holeFeatures))
            {
                RenderStats.Culled++;
                continue;
            }
            RenderStats.Visible++;
            renderer.SeenInFrame = GameTime.Frame;
            if (renderer is SkinnedMeshRenderer)
                camera.VisibleSkinnedMeshes++;
            var distance = -Vector3.Transform(box.Center, view).Z;
            renderer.AddTo(this, replacement, distance);
            foreach (var projector in projectors)
                projector.AddTo(this, renderer, box, distance);
        }
    }

    /// <summary>Sorts opaque objects from near to far, so that near ones hide pixels of those behind, which then cost nothing. Objects with
    /// the same mesh and material stay together, at the position of the nearest.</summary>
    private void SortOpaqueNearestFirst()
    {
        var opaque = 0;
        while (opaque < _count && _keys[opaque].Queue >> 48 < FirstTransparentQueue)
        {
            var first = opaque;
            var queue = _keys[opaque].Queue;
            var order = _keys[opaque].Order;
            for (; opaque < _count && _keys[opaque] is var next && next.Queue == queue && next.Order >> 32 == order >> 32; opaque++)
                (_keys[opaque].Queue, _keys[opaque].Order) = (queue >> 32 << 32 | (uint)order, (ulong)first << 32 | (uint)next.Order);
        }
        _keys.AsSpan(0, opaque).Sort(ByKey);
    }

    private void WriteInstances()
    {
        for (var i = 0; i < _count; i++)
        {
            ref var item = ref _items[_keys[i].Item];
            item.First = Instances.Count / InstanceRows;
            item.Instances = item.Renderer.WriteInstances(Instances, Bones);
        }
        Bones.Send();
        Instances.Send();
    }

    private void DrawRange(int from, int to, int handOverAt = 0)
    {
        ulong material = 0;
        for (var first = from; first < to;)
        {
            ref var item = ref _items[_keys[first].Item];
            var end = first + 1;
            var instances = item.Instances;
            if (item.Renderer.Properties == null)
                for (; end < to && _items[_keys[end].Item] is var next && CanBatch(item, next); end++)
                    instances += next.Instances;
            var values = item.Material;
            if (values.IsGrab)
            {
                if (!Rendering.IsGlobalKeyword("_DISABLE_GRAB"))
                    Rendering.Grab();
                material = 0;
                first = end;
                continue;
            }
            var program = values.Program;
            if (program.Use(item.Features) | material != values.ContentHash || item.Renderer.Properties != null)
            {
                RenderStats.StateChanges++;
                program.Apply(values, item.Renderer.Properties);
                material = item.Renderer.Properties == null ? values.ContentHash : 0;
            }
            Gpu.UseState(values.State);
            program.SetFirstInstance(item.First);
            MeshBuffers.Prepare(item.Mesh).Draw(item.SubMesh, instances);
            if (first < handOverAt && end >= handOverAt)
                Gpu.Flush();
            first = end;
        }
    }

    private static bool CanBatch(in Item a, in Item b) =>
        a.Mesh == b.Mesh && a.SubMesh == b.SubMesh && a.Features == b.Features && a.Material.ContentHash == b.Material.ContentHash
            && b.Renderer.Properties == null;
}
