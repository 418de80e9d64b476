using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>What one camera draws: found by layer and view, sorted by render queue, and drawn with as few calls as the
/// order allows. Neighbours that share mesh, sub-mesh and material become one call.</summary>
internal sealed class DrawList
{
    private const int InstanceRows = 4;
    private const int FirstTransparentQueue = 2500;

    private struct Item
    {
        public Renderer Renderer;
        public Mesh Mesh;
        public int SubMesh;
        public MaterialValues Material;
    }

    private struct Key
    {
        public ulong Queue, Order;
        public int Item;
    }

    /// <summary>Kept, because sorting by a comparer makes one anew each time.</summary>
    private static readonly Comparison<Key> ByKey = static (a, b) =>
        a.Queue != b.Queue ? a.Queue.CompareTo(b.Queue) : a.Order != b.Order ? a.Order.CompareTo(b.Order) : a.Item - b.Item;

    private static readonly StreamBuffer Instances = new(ShaderProgram.InstanceUnit);
    private static readonly StreamBuffer Bones = new(ShaderProgram.BoneUnit);

    private Item[] _items = new Item[256];
    private Key[] _keys = new Key[256];
    private int _count;

    public static void BeginFrame() => Bones.Clear();

    public void Draw(Camera camera, RenderTexture target)
    {
        Begin();
        Collect(camera);
        _keys.AsSpan(0, _count).Sort(ByKey);
        WriteInstances();
        RenderTargets.Use(target);
        if (camera.Clear != ClearMode.Nothing)
            Gpu.Clear(camera.Clear == ClearMode.Color ? camera.Background : null, depth: true);
        Lighting.ValuesFor(camera, target).Send();
        Execute();
    }

    /// <summary>Takes up one sub-mesh of a renderer.</summary>
    public void Add(Renderer renderer, Mesh mesh, int subMesh, Material material, float distance)
    {
        if (_count == _items.Length)
        {
            Array.Resize(ref _items, _count * 2);
            Array.Resize(ref _keys, _count * 2);
        }
        var values = material.Resolved;
        var queue = Math.Clamp(material.RenderQueue, 0, ushort.MaxValue);
        var order = Math.Clamp(renderer.SortingOrder, short.MinValue, short.MaxValue) - short.MinValue;
        // Floats above zero sort like whole numbers; what lies behind the eye counts as nearest.
        var near = BitConverter.SingleToUInt32Bits(Math.Max(0, distance));
        ref var key = ref _keys[_count];
        key.Item = _count;
        key.Queue = (ulong)queue << 48 | (ulong)order << 32;
        if (queue < FirstTransparentQueue)
        {
            key.Queue |= (uint)values.Content;
            key.Order = (ulong)((uint)mesh.Id << 8 | (uint)subMesh & 255) << 32 | near;
        }
        else
        {
            key.Queue |= uint.MaxValue - near;
            key.Order = (ulong)renderer.Id << 8 | (uint)subMesh & 255;
        }
        _items[_count++] = new Item { Renderer = renderer, Mesh = mesh, SubMesh = subMesh, Material = values };
    }

    private void Begin()
    {
        // Let go of what the last camera drew, or it would live on here.
        Array.Clear(_items, 0, _count);
        _count = 0;
        Instances.Clear();
    }

    private void Collect(Camera camera)
    {
        var view = camera.View;
        var frustum = new Frustum(view * camera.Projection);
        var replacement = camera.Override.OrNull();
        foreach (var renderer in SceneRenderers.Span)
        {
            if ((camera.CullingMask & 1 << renderer.Host.Layer) == 0)
                continue;
            var box = renderer.ViewBounds;
            if (!frustum.Sees(box))
            {
                RenderStats.Culled++;
                continue;
            }
            RenderStats.Visible++;
            renderer.SeenInFrame = GameTime.Frame;
            var distance = -Vector3.Transform(box.Center, view).Z;
            renderer.AddTo(this, replacement, distance);
        }
    }

    private void WriteInstances()
    {
        for (var i = 0; i < _count; i++)
            _items[_keys[i].Item].Renderer.WriteInstance(Instances.Add(InstanceRows), Bones);
        Bones.Send();
        Instances.Send();
    }

    private void Execute()
    {
        ulong material = 0;
        for (var first = 0; first < _count;)
        {
            ref var item = ref _items[_keys[first].Item];
            var end = first + 1;
            if (item.Renderer.Properties == null)
                while (end < _count && IsAlike(item, _items[_keys[end].Item]))
                    end++;
            var values = item.Material;
            var program = values.Program;
            program.Use();
            if (material != values.Content || item.Renderer.Properties != null)
            {
                RenderStats.StateChanges++;
                program.Apply(values, item.Renderer.Properties);
                material = item.Renderer.Properties == null ? values.Content : 0;
            }
            Gpu.UseState(values.State);
            program.SetFirstInstance(first);
            MeshBuffers.Prepare(item.Mesh).Draw(item.SubMesh, end - first);
            first = end;
        }
    }

    private static bool IsAlike(in Item a, in Item b) =>
        a.Mesh == b.Mesh && a.SubMesh == b.SubMesh && a.Material.Content == b.Material.Content && b.Renderer.Properties == null;
}
