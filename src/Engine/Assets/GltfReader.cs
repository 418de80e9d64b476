/*
 * Turns the bytes of a GLB file into a Model: a prototype object tree, its clips, and the meshes
 * and textures behind it. The constructor parses the file and lists the nodes of the default
 * scene, and Read then builds the objects and samples the animations. Files with a skin or an
 * animation become one skeleton, others a plain object tree, and both ways meet in FillRenderer.
 * The position of a node in the shared node list is its bone index, so that list must be complete
 * before Read runs. Meshes, materials and textures are cached by their source, so that nodes can
 * share them.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text.Json.Nodes;
using SharpGLTF.Schema2;
using SharpGLTF.Validation;

namespace Dawnmere.Engine;

/// <summary>Converts a glTF file to objects, meshes and clips. glTF is right-handed and has v = 0 at the top of a texture, so x changes its
/// sign and v is flipped.</summary>
internal sealed class GltfReader
{
    /// <summary>Limit for nested nodes, far more than a skeleton needs.</summary>
    private const int MaxNodeDepth = 200;

    /// <summary>In metres: triangles within the same step of this height keep their order, see <see cref="SortTopDown"/>.</summary>
    private const float HeightLayer = 0.25f;

    private readonly string _name;
    private readonly ModelRoot _file;
    private readonly Dictionary<SharpGLTF.Schema2.Mesh, Mesh> _meshes = [];
    private readonly Dictionary<SharpGLTF.Schema2.Material, Material> _materials = [];
    private readonly Dictionary<int, Texture2D> _textures = [];
    /// <summary>
    /// Depth-first, so a parent comes before its children. SkeletonRig.IsSameOrBelow relies on this
    /// order when it climbs from a bone while its index is larger than the ancestor's.
    /// </summary>
    private readonly List<Node> _nodes = [];

    public GltfReader(byte[] file, string name)
    {
        _name = name;
        // With validation skipped, the reader itself has to check what it relies on: AddNode
        // checks the nesting, and ReadMesh the vertex numbers of triangles.
        _file = ModelRoot.ParseGLB(file, new ReadSettings { Validation = ValidationMode.Skip });
        foreach (var node in _file.DefaultScene.VisualChildren)
            AddNode(node);
    }

    public Model Read()
    {
        var skin = _file.LogicalSkins.FirstOrDefault();
        // Animations without a skin also take the skeleton route, because clips move bones and
        // their tracks are made from the node list.
        var moves = skin != null || _file.LogicalAnimations.Count > 0;
        var root = new SceneObject(Path.GetFileNameWithoutExtension(_name), prototype: true);
        if (moves)
            AddAnimated(root, skin);
        else
            foreach (var node in _file.DefaultScene.VisualChildren)
                AddStatic(node, root);
        // Must come last: the mesh and texture caches are filled while the objects are built, and
        // the model receives what they hold at this moment.
        return new Model(_name, root, [.. _file.LogicalAnimations.Select(ReadClip)], [.. _meshes.Values, .. _textures.Values]);
    }

    private void AddNode(Node node, int depth = 0)
    {
        // A node that contains itself would recurse forever. A tree visits no node twice, so in a
        // file with 3 nodes a fourth visit proves a loop or a shared child. The depth limit
        // protects the stack in files with very many nodes.
        if (depth > MaxNodeDepth || _nodes.Count == _file.LogicalNodes.Count)
            throw new InvalidDataException($"\"{node.Name}\" lies too deep in other nodes, or in itself");
        _nodes.Add(node);
        foreach (var child in node.VisualChildren)
            AddNode(child, depth + 1);
    }

    /// <summary>Adds terrain and other static models: one object for each node.</summary>
    private void AddStatic(Node node, SceneObject parent)
    {
        // Recursion needs no depth check here, since the constructor has already walked the same
        // tree through AddNode.
        var sceneObject = new SceneObject(node.Name ?? "", prototype: true);
        sceneObject.Transform.SetParent(parent.Transform, keepWorld: false);
        var transform = node.LocalTransform.GetDecomposed();
        sceneObject.Transform.SetLocal(Mirror(transform.Translation), Mirror(transform.Rotation), transform.Scale);
        if (node.Mesh != null)
            sceneObject.AddComponent(FillRenderer(new MeshRenderer(), node.Mesh, null));
        foreach (var child in node.VisualChildren)
            AddStatic(child, sceneObject);
    }

    /// <summary>Adds an animated model: all nodes become bones of one skeleton. Only meshes and attachment points get objects of their
    /// own.</summary>
    private void AddAnimated(SceneObject root, Skin? skin)
    {
        var joints = skin == null ? [] : skin.Joints.ToArray();
        // Names, parents and rest poses run parallel to the node list. Joints and bindings instead
        // follow the order of the skin, which is what the bone numbers in the vertices refer to;
        // Joints translates those numbers to node indices.
        var rig = new SkeletonRig(
            Path.GetFileNameWithoutExtension(_name),
            [.. _nodes.Select(static node => node.Name ?? "")],
            [.. _nodes.Select(node => node.VisualParent == null ? -1 : _nodes.IndexOf(node.VisualParent))],
            [.. _nodes.Select(static node => ToPose(node.LocalTransform))],
            [.. joints.Select(joint => _nodes.IndexOf(joint))],
            skin == null ? [] : [.. skin.InverseBindMatrices.Select(Mirror)]);
        var skeleton = root.AddComponent(new Skeleton());
        skeleton.Rig = rig;
        for (var i = 0; i < _nodes.Count; i++)
        {
            var node = _nodes[i];
            // An attachment point is an empty leaf: no joint, no mesh, no children, but with a
            // parent. For example, an empty node below a hand bone gets an object, while the hand
            // itself stays a mere bone.
            var isHangPoint = !joints.Contains(node) && node.Mesh == null && !node.VisualChildren.Any() && node.VisualParent != null;
            if (node.Mesh == null && !isHangPoint)
                continue;
            var sceneObject = new SceneObject(node.Name ?? "", prototype: true);
            sceneObject.Transform.SetParent(root.Transform, keepWorld: false);
            // This mesh is one of several alternatives, and code shows it on demand.
            if (node.Extras?["hidden"] != null)
                sceneObject.SetActiveQuietly(false);
            // Objects hang directly below the root, not below their parent node, so an unskinned
            // one needs an anchor with its bone index. A skinned mesh gets its skeleton through
            // the renderer instead.
            if (node.Skin == null)
                sceneObject.AddComponent(new BoneAnchor { Owner = skeleton, Bone = i });
            if (node.Mesh != null)
                sceneObject.AddComponent(node.Skin == null
                    ? FillRenderer(new MeshRenderer(), node.Mesh, null)
                    : FillRenderer(new SkinnedMeshRenderer { Skeleton = skeleton }, node.Mesh, skin));
        }
    }

    private MeshRenderer FillRenderer(MeshRenderer renderer, SharpGLTF.Schema2.Mesh source, Skin? skin)
    {
        renderer.Mesh = ReadMesh(source, skin != null);
        // One material for each primitive, in the same order as the submeshes that ReadMesh adds,
        // so the two lists match by index.
        renderer.SharedMaterials = [.. source.Primitives.Select(primitive => ReadMaterial(primitive.Material, skin != null))];
        return renderer;
    }

    private Mesh ReadMesh(SharpGLTF.Schema2.Mesh source, bool skinned)
    {
        if (_meshes.TryGetValue(source, out var mesh))
            return mesh;
        _meshes[source] = mesh = new Mesh { Name = source.Name ?? _name };
        // Starts from an empty list, so that submesh numbers equal primitive numbers.
        mesh.SubMeshes.Clear();
        foreach (var primitive in source.Primitives)
        {
            // Primitives share one vertex list, but their indices count from 0. If earlier
            // primitives brought 100 vertices, index 5 of this one becomes 105.
            var first = mesh.Positions.Count;
            AddVertices(mesh, primitive, skinned);
            mesh.SubMeshes.Add(Triangles(primitive.GetTriangleIndices().SelectMany(static t => new[] { t.A, t.B, t.C })));
            // Models of characters include versions with fewer triangles over the same vertices.
            if (source.Primitives.Count == 1 && primitive.Extras?["lighter"] is JsonArray lists)
                foreach (var list in lists)
                {
                    // The list holds accessor numbers. These triangles pass through the same
                    // checks, mirroring and sorting as the full version.
                    var indices = _file.LogicalAccessors[(int)list!].AsIndicesArray();
                    mesh.LodTriangles.Add(Triangles(indices.Select(static vertex => (int)vertex)));
                }

            List<int> Triangles(IEnumerable<int> vertices)
            {
                List<int> triangles = [.. vertices.Select(vertex => first + vertex)];
                // The lower bound also catches huge unsigned indices, which turn negative in the
                // cast to int. This check has to precede the sorting, which looks up positions by
                // these numbers.
                if (triangles.Exists(vertex => vertex < first || vertex >= mesh.Positions.Count))
                    throw new InvalidDataException($"a triangle of \"{mesh.Name}\" has a vertex that does not exist");
                // Mirroring x reverses the winding order, so swap two vertices of each triangle.
                for (var i = 0; i + 2 < triangles.Count; i += 3)
                    (triangles[i + 1], triangles[i + 2]) = (triangles[i + 2], triangles[i + 1]);
                // Blended triangles keep the order of the file because their result depends on the
                // order of drawing. Skinned ones keep it too, as their heights change with the
                // pose.
                return skinned || primitive.Material?.Alpha == AlphaMode.BLEND ? triangles : SortTopDown(triangles, mesh.Positions);
            }
        }
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>
    /// Appends one primitive and keeps the lists parallel to Positions. Colors is either empty or
    /// full length after each call. If 100 uncoloured vertices precede 50 coloured ones, 100 white
    /// entries are inserted at the front; if the uncoloured part comes later, white is appended.
    /// </summary>
    private static void AddVertices(Mesh mesh, MeshPrimitive primitive, bool skinned)
    {
        var positions = primitive.GetVertexAccessor("POSITION").AsVector3Array();
        var normals = primitive.GetVertexAccessor("NORMAL")?.AsVector3Array();
        var uv = primitive.GetVertexAccessor("TEXCOORD_0")?.AsVector2Array();
        var lightUv = primitive.GetVertexAccessor("TEXCOORD_1")?.AsVector2Array();
        var colors = primitive.GetVertexAccessor("COLOR_0")?.AsColorArray();
        var bones = skinned ? primitive.GetVertexAccessor("JOINTS_0")?.AsVector4Array() : null;
        var weights = skinned ? primitive.GetVertexAccessor("WEIGHTS_0")?.AsVector4Array() : null;
        for (var i = 0; i < positions.Count; i++)
        {
            mesh.Positions.Add(Mirror(positions[i]));
            mesh.Normals.Add(normals == null ? Vector3.UnitY : Mirror(normals[i]));
            mesh.Uv.Add(uv == null ? Vector2.Zero : new Vector2(uv[i].X, 1 - uv[i].Y));
            if (lightUv != null)
            {
                // Earlier primitives may have had no light map coordinates. The first vertex that
                // has them fills the gap with zeros, including its own entry, which the next line
                // overwrites.
                while (mesh.Uv2.Count < mesh.Positions.Count)
                    mesh.Uv2.Add(default);
                mesh.Uv2[^1] = new Vector2(lightUv[i].X, 1 - lightUv[i].Y);
            }
            if (colors != null)
                mesh.Colors.Add(ToGamma(colors[i]).ToRgba32());
            if (bones == null || weights == null)
                continue;
            // One byte for each joint number, the first one lowest: joints 1, 2, 0, 0 give 1 + 2 *
            // 256 = 513.
            mesh.BoneIndices.Add((uint)bones[i].X | (uint)bones[i].Y << 8 | (uint)bones[i].Z << 16 | (uint)bones[i].W << 24);
            mesh.BoneWeights.Add(PackWeights(weights[i]));
        }
        // Parts without vertex colours get white, so that the colours of the other parts stay at their vertices.
        if (colors != null || mesh.Colors.Count > 0)
            while (mesh.Colors.Count < mesh.Positions.Count)
                mesh.Colors.Insert(colors == null ? mesh.Colors.Count : 0, uint.MaxValue);
    }

    /// <summary>Sorts triangles from top to bottom. The camera looks down, so the top drawn first hides pixels of the rest, which then cost
    /// nothing. Within a layer the order stays, because neighbouring triangles share vertices.</summary>
    private static List<int> SortTopDown(List<int> triangles, List<Vector3> positions)
    {
        var order = new long[triangles.Count / 3];
        for (var i = 0; i < order.Length; i++)
        {
            var height = (positions[triangles[i * 3]].Y + positions[triangles[i * 3 + 1]].Y + positions[triangles[i * 3 + 2]].Y) / 3;
            // The upper 32 bits hold the layer, negated so that higher triangles sort first; the
            // lower 32 hold the triangle number. Heights 1.0 and 0.9 both give layer -4 and come
            // before 0.7 with -3. The number breaks ties, which keeps the order within a layer
            // even though Array.Sort is not stable.
            order[i] = (long)MathF.Floor(-height / HeightLayer) << 32 | (uint)i;
        }
        Array.Sort(order);
        var sorted = new List<int>(triangles.Count);
        // The cast to uint drops the layer and leaves the triangle number, whose three vertices
        // are copied together.
        foreach (var triangle in order)
            sorted.AddRange(CollectionsMarshal.AsSpan(triangles).Slice((int)(uint)triangle * 3, 3));
        return sorted;
    }

    private Material? ReadMaterial(SharpGLTF.Schema2.Material? source, bool skinned)
    {
        const string characterShader = "Artist/NPCCharacter", sceneryShader = "Artist/Mobile Specular Standard";
        if (source == null)
            return new Material(skinned ? characterShader : sceneryShader);
        if (_materials.TryGetValue(source, out var material))
            return material;
        // The material's name in the file selects the water shader, unless the mesh is skinned.
        var staticShader = source.Name == "water" ? "Artist/Scene/Water" : sceneryShader;
        _materials[source] = material = new Material(skinned ? characterShader : staticShader) { Name = source.Name ?? "" };
        // Trees sway a little in the wind, grass bends more.
        if (source.Name is "leaves" or "grass")
        {
            material.SetFloat("_Sways", 1);
            material.SetFloat("_Softness", source.Name == "grass" ? 9 : 1);
        }
        if (source.FindChannel("BaseColor") is { } channel)
        {
            material.Color = ToGamma(channel.Color);
            if (ReadTexture(channel) is { } texture)
                material.MainTexture = texture;
        }
        // Runs after the shader is chosen, because it compares the queue that the material has by
        // then.
        SetTransparency(material, source);
        if (source.DoubleSided)
            material.SetFloat("_TwoSided", 1);
        return material;
    }

    private Texture2D? ReadTexture(MaterialChannel channel)
    {
        if (channel.Texture?.PrimaryImage is not { } image)
            return null;
        // Cached by image, so the wrap mode of the first channel that uses an image holds for
        // later ones too. An image that cannot be decoded is cached as well and not tried again.
        if (_textures.TryGetValue(image.LogicalIndex, out var texture))
            return texture;
        texture = Texture2D.Decode(image.Content.Content.Span, $"{_name}/{image.Name}") ?? Texture2D.Missing;
        texture.HasMipmaps = texture != Texture2D.Missing;
        texture.Wrap = channel.TextureSampler?.WrapS == TextureWrapMode.CLAMP_TO_EDGE ? TextureWrap.Clamp : TextureWrap.Repeat;
        return _textures[image.LogicalIndex] = texture;
    }

    private static void SetTransparency(Material material, SharpGLTF.Schema2.Material source)
    {
        if (source.Alpha == AlphaMode.MASK)
        {
            material.SetKeyword("_ALPHATEST_ON", true);
            material.SetFloat("_Cutoff", source.AlphaCutoff);
            material.RenderQueue = 2450;
        }
        // Water keeps its own queue, before all other transparent materials, so that glowing effects are drawn on top of it.
        else if (source.Alpha == AlphaMode.BLEND && material.RenderQueue < DrawList.FirstTransparentQueue)
        {
            material.SetKeyword("_ALPHABLEND_ON", true);
            material.SetBlend(Blend.Alpha);
            // Transparent surfaces write no depth, otherwise they would hide things behind them
            // that are drawn later.
            material.SetFloat("_ZWrite", 0);
            material.RenderQueue = 3000;
        }
    }

    private AnimationClip ReadClip(Animation source)
    {
        // Read once: the library computes the duration from all keys at every access.
        var length = source.Duration;
        // One sample more than there are intervals, so that both start and end are covered: at 30
        // samples a second, 1.5 seconds would give 46. Even a clip of length zero gets two.
        var frames = Math.Max(1, (int)MathF.Round(length * AnimationClip.SampleRate)) + 1;
        var tracks = new List<AnimationClip.Track>();
        foreach (var node in _nodes)
        {
            var rotations = source.FindRotationChannel(node)?.GetRotationSampler();
            var positions = source.FindTranslationChannel(node)?.GetTranslationSampler();
            var scales = source.FindScaleChannel(node)?.GetScaleSampler();
            if (rotations == null && positions == null && scales == null)
                continue;
            // Tracks name their bone instead of storing its index. A null array means that the
            // clip leaves this part of the pose alone. Scale is a single number, taken from x.
            tracks.Add(new AnimationClip.Track(node.Name ?? "",
                Sample(rotations, Quaternion.Slerp, static rotation => Mirror(Quaternion.Normalize(rotation))),
                Sample(positions, Vector3.Lerp, Mirror),
                Sample(scales, Vector3.Lerp, static scale => scale.X)));
        }
        return new AnimationClip(source.Name ?? "", length, loop: false, [.. tracks]);

        // Samples the keys in one pass, which is faster than the library's own curves.
        TValue[]? Sample<TKey, TValue>(IAnimationSampler<TKey>? curve, Func<TKey, TKey, float, TKey> blend, Func<TKey, TValue> convert)
            where TValue : struct, IEquatable<TValue>
        {
            if (curve == null)
                return null;
            var keys = curve.GetLinearKeys().ToArray();
            var isStepped = curve.InterpolationMode == AnimationInterpolationMode.STEP;
            var values = new TValue[frames];
            for (int i = 0, last = 0; i < frames; i++)
            {
                // Rounding can put the last frame beyond the end. At 30 samples a second, a clip
                // of 1.02 seconds has its last frame at 1.033, which is pulled back to 1.02.
                var time = Math.Min((float)i / AnimationClip.SampleRate, length);
                // Time never decreases from frame to frame, so the search continues from the
                // previous key instead of starting over.
                while (last + 1 < keys.Length && keys[last + 1].Key <= time)
                    last++;
                var (start, value) = keys[last];
                // Before the first key and after the last one the nearest value is held. The
                // divisor is above zero, because the loop stopped at a next key later than the
                // current time, which itself is later than the start.
                if (!isStepped && last + 1 < keys.Length && time > start)
                    value = blend(value, keys[last + 1].Value, (time - start) / (keys[last + 1].Key - start));
                values[i] = convert(value);
            }
            // A part that never changes shrinks to one value, so users of a track must accept
            // arrays of length 1 as well as one value for each frame.
            return Array.TrueForAll(values, value => value.Equals(values[0])) ? [values[0]] : values;
        }
    }

    private static BonePose ToPose(SharpGLTF.Transforms.AffineTransform transform)
    {
        var parts = transform.GetDecomposed();
        return new BonePose(Mirror(parts.Translation), Mirror(parts.Rotation), parts.Scale.X);
    }

    private static Vector3 Mirror(Vector3 v) => v with { X = -v.X };

    /// <summary>
    /// Mirroring x keeps turns about the x axis and reverses those about y and z: 90 degrees about
    /// y become -90.
    /// </summary>
    private static Quaternion Mirror(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);

    private static Matrix4x4 Mirror(Matrix4x4 m)
    {
        // The flip is its own inverse, so this undoes the mirroring, applies the matrix and
        // mirrors again. Rest poses and bindings must be mirrored alike, or skinned meshes would
        // be torn apart.
        var flip = Matrix4x4.CreateScale(-1, 1, 1);
        return flip * m * flip;
    }

    /// <summary>
    /// Colours in glTF are linear. A channel of 0.5 becomes about 0.73, while alpha stays as it is.
    /// </summary>
    private static Color ToGamma(Vector4 linear) =>
        new(MathF.Pow(linear.X, 1 / 2.2f), MathF.Pow(linear.Y, 1 / 2.2f), MathF.Pow(linear.Z, 1 / 2.2f), linear.W);

    /// <summary>Packs the weights into four bytes that add up to exactly 255, so that vertices do not drift off their bones.</summary>
    private static uint PackWeights(Vector4 weights)
    {
        var sum = weights.X + weights.Y + weights.Z + weights.W;
        // Without usable weights, the vertex follows its first bone completely.
        if (sum <= 0)
            return 255;
        weights *= 255 / sum;
        var y = (uint)(weights.Y + 0.5f);
        var z = (uint)(weights.Z + 0.5f);
        var w = (uint)(weights.W + 0.5f);
        // The first weight takes the remainder, which absorbs rounding: 0.5, 0.25, 0.25, 0 gives
        // 64 for y and z and 255 - 128 = 127 for x. Math.Min keeps the unsigned subtraction from
        // wrapping around.
        return 255 - Math.Min(255, y + z + w) | y << 8 | z << 16 | w << 24;
    }
}
