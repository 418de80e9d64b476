using System.Numerics;
using System.Runtime.InteropServices;

namespace Dawnmere.Engine;

/// <summary>Keeps the camera's subject visible. Scenery in front of it fades out as a whole. Scenery that is too long, too low or too thin
/// for that gets a hole around the subject, and so do large bodies.</summary>
internal static class OcclusionFader
{
    /// <summary>Radius of the hole around the subject, in metres.</summary>
    private const float HoleRadius = 1.5f;

    /// <summary>In metres: objects closer to the subject than this are not affected.</summary>
    private const float SubjectMargin = 0.9f;

    /// <summary>In metres: a body that is below both of these sizes at rest, such as people and most monsters, blocks too little of the
    /// view to get a hole.</summary>
    private const float MinBodyHeight = 2.4f, MinBodyLength = 2.6f;

    /// <summary>Margin for attack poses, because a large body reaches farther to its sides than at rest. Its width and length grow by this
    /// fraction for each metre of half their size.</summary>
    private const float PoseMargin = 0.25f;

    /// <summary>In metres: distance from the subject's centre to the ground. A body in front of him covers his feet first.</summary>
    private const float FeetDepth = 1.1f;

    /// <summary>In metres: wider scenery does not fade but gets a hole.</summary>
    private const float MaxFadedWidth = 16;

    /// <summary>In metres: lower scenery does not fade, so that players still see signs and scarecrows from behind. Does not apply to roofs
    /// above the subject.</summary>
    private const float MinFadedHeight = 2.55f;

    /// <summary>In metres: thinner scenery blocks too little of the view to fade.</summary>
    private const float MinFadedDepth = 1;

    /// <summary>Minimum height as a fraction of the width. Lower scenery, such as the walls of a room, blocks little of the view. Does not
    /// apply to roofs above the subject.</summary>
    private const float MinHeightRatio = 0.5f;

    /// <summary>Objects that have begun to fade are treated as larger by this factor. Without it they would flicker at the limit.</summary>
    private const float BlockingHysteresis = 1.1f;

    /// <summary>Seconds from fully visible to hidden, and back.</summary>
    private const float FadeTime = 0.35f;

    /// <summary>How long a hidden object stays hidden after it last blocked the view, in seconds. Without this delay, gaps between planks
    /// would make it flicker.</summary>
    private const float MinHiddenTime = 1;

    /// <summary>In metres: in a close-up, an object that contains the point this far behind the clearance is taken to contain the character
    /// shown.</summary>
    private const float CloseUpDepth = 2;

    /// <summary>In metres: characters closer than this to the one shown in a close-up overlap him and are hidden.</summary>
    private const float OverlapDistance = 0.7f;

    /// <summary>In metres: in a close-up, longer objects are only hidden as a whole if they block the view. Terrain, very wide objects and
    /// those that contain the character shown are cut open instead.</summary>
    private const float MaxWholeSize = 4;

    /// <summary>In close-ups, number of test rays from the centre to each side of the view.</summary>
    private const int RaysPerSide = 4;

    /// <summary>In close-ups, the space that must be free: its bounding box and frustum.</summary>
    private static (Bounds Box, Frustum View) _foreground;

    /// <summary>Rays from the current camera to everything that must be visible. They end slightly before it.</summary>
    private static readonly List<(Vector3 Direction, Vector3 Inverse, float Length)> SightLines = [];

    /// <summary>Collects what this camera must show. Call it before the camera draws.</summary>
    public static void Begin(Camera camera)
    {
        SightLines.Clear();
        var rotation = camera.Transform.Rotation;
        var right = Vector3.Transform(Vector3.UnitX, rotation);
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        if (camera.Clearance > 0)
            AddCloseUpLines(camera, right, up);
        else if (camera.Subject is { } subject)
            AddSubjectLines(camera, subject, right, up);
    }

    private static void AddCloseUpLines(Camera camera, Vector3 right, Vector3 up)
    {
        var eye = camera.Transform.Position;
        var angle = camera.FieldOfView * MathF.PI / 180;
        var top = up * (camera.Clearance * MathF.Tan(angle / 2));
        var side = right * (top.Length() * camera.Aspect);
        var centre = eye + camera.Transform.Forward * camera.Clearance;
        var box = new Bounds(eye, eye)
            .With(centre + top + side).With(centre + top - side).With(centre - top + side).With(centre - top - side);
        var projection = Matrix4x4.CreatePerspectiveFieldOfView(angle, camera.Aspect, camera.Near, camera.Clearance);
        _foreground = (box, new Frustum(camera.View * projection));
        for (var x = -RaysPerSide; x <= RaysPerSide; x++)
            for (var y = -RaysPerSide; y <= RaysPerSide; y++)
                AddLine(eye, centre + side * x / RaysPerSide + top * y / RaysPerSide, 0);
    }

    private static void AddSubjectLines(Camera camera, Vector3 subject, Vector3 right, Vector3 up)
    {
        var eye = camera.Transform.Position;
        // From the hair to the ground in front of the feet.
        AddCross(eye, subject - up * 0.2f, 0.7f, right, up * 1.3f);
        if (camera.OpponentSphere is (var middle, > 0 and var radius))
            AddCross(eye, middle, radius * 0.45f, right, up);
        foreach (var (position, reach) in camera.KeptVisible)
        {
            AddCross(eye, position, reach * 0.5f, Vector3.UnitX, Vector3.UnitZ);
            AddCross(eye, position, reach * 0.9f, new Vector3(0.7f, 0, 0.7f), new Vector3(0.7f, 0, -0.7f));
        }
    }

    /// <summary>Adds the lines of sight to a point and to four points around it.</summary>
    private static void AddCross(Vector3 eye, Vector3 middle, float distance, Vector3 across, Vector3 along)
    {
        AddLine(eye, middle, SubjectMargin);
        AddLine(eye, middle + across * distance, SubjectMargin);
        AddLine(eye, middle - across * distance, SubjectMargin);
        AddLine(eye, middle + along * distance, SubjectMargin);
        AddLine(eye, middle - along * distance, SubjectMargin);
    }

    private static void AddLine(Vector3 eye, Vector3 position, float margin)
    {
        var direction = Vector3.Normalize(position - eye);
        SightLines.Add((direction, Vector3.One / direction, Vector3.Distance(position, eye) - margin));
    }

    /// <summary>Updates how far an object has faded for this camera. Returns false if nothing of it is drawn. `opening` says which shader
    /// features it needs.</summary>
    public static bool UpdateFade(Camera camera, Renderer renderer, in Bounds box, out ShaderFeatures opening)
    {
        opening = ShaderFeatures.Nothing;
        if (IsBeforeCloseUp(camera, renderer, box))
            return false;
        var presence = UpdatePresence(camera, renderer);
        if (presence < 1)
            opening = ShaderFeatures.Fading;
        else if (!FadesAsWhole(camera, renderer, box))
            opening = FindHoles(camera, renderer, box);
        return presence > 0;
    }

    /// <summary>Updates and returns how much of an object is shown, from 0 to 1. If a part of a building blocks the view, the whole
    /// building fades, with parts that would not fade alone, such as doors.</summary>
    private static float UpdatePresence(Camera camera, Renderer renderer)
    {
        if (camera is not { Clearance: <= 0, Subject: not null } || renderer is SkinnedMeshRenderer)
            return 1;
        var first = renderer.Building?[0] ?? renderer;
        if (first.FadeUpdatedInFrame != GameTime.Frame)
        {
            var blocksView = BlocksView(camera, first);
            // Only objects that were fully hidden stay hidden for a while. Trees that the subject runs past come back at once.
            if (blocksView && first.Presence == 0) first.HiddenUntil = GameTime.Time + MinHiddenTime;
            var goal = blocksView || first.HiddenUntil > GameTime.Time ? 0 : 1;
            var step = GameTime.Delta / FadeTime;
            // An object that comes into view starts with its final value.
            var comesIntoView = first.FadeUpdatedInFrame < GameTime.Frame - 1;
            first.Presence = comesIntoView ? goal : first.Presence + Math.Clamp(goal - first.Presence, -step, step);
            first.FadeUpdatedInFrame = GameTime.Frame;
        }
        return renderer.Presence = first.Presence;
    }

    /// <summary>Whether the object, or another part of its building, blocks the view of what must be visible.</summary>
    private static bool BlocksView(Camera camera, Renderer first)
    {
        var growth = first.Presence < 1 ? BlockingHysteresis : 1;
        if (first.Building is not { } parts)
            return BlocksView(camera, first, growth);
        foreach (var part in parts)
            if (part.IsOn && BlocksView(camera, part, growth))
                return true;
        return false;
    }

    private static bool BlocksView(Camera camera, Renderer part, float growth) =>
        part.ViewBounds is var box && FadesAsWhole(camera, part, box)
            && IntersectsSightLine(camera.Transform.Position, (MeshRenderer)part, box, growth);

    /// <summary>Whether an object is left out because it is in front of a close-up. Whole buildings are left out, because the remaining
    /// parts would float in the air.</summary>
    public static bool IsBeforeCloseUp(Camera camera, Renderer renderer, in Bounds box)
    {
        if (camera.Clearance <= 0)
            return false;
        if (IsPartBeforeCloseUp(camera, renderer, box))
            return true;
        foreach (var part in CollectionsMarshal.AsSpan(renderer.Building))
            if (part is MeshRenderer { IsOn: true } && part != renderer && IsPartBeforeCloseUp(camera, part, part.ViewBounds))
                return true;
        return false;
    }

    private static bool IsPartBeforeCloseUp(Camera camera, Renderer renderer, in Bounds box)
    {
        if (OverlapsCloseUpTarget(camera, renderer))
            return true;
        if (renderer is SkinnedMeshRenderer || !IsTooLongToHide(box))
            return !camera.IsBeyondClearance(renderer.Host.Layer, box.Center);
        if (!renderer.CastsShadows || !IsShortEnoughToFade(box) || !ReachesForeground(box))
            return false;
        var eye = camera.Transform.Position;
        if (box.Contains(eye + camera.Transform.Forward * (camera.Clearance + CloseUpDepth)))
            return false;
        return renderer is not MeshRenderer scenery || IntersectsSightLine(eye, scenery, box, 1);
    }

    /// <summary>Whether another character stands where the one shown in the close-up is.</summary>
    private static bool OverlapsCloseUpTarget(Camera camera, Renderer renderer)
    {
        if (renderer.Host.Layer != Layers.Sprites || camera.CloseUpTarget is not { } face || !face.Exists())
            return false;
        var other = renderer.Transform.Root;
        if (other == face.Root)
            return false;
        var direction = other.Position - face.Position;
        return direction.X * direction.X + direction.Z * direction.Z < OverlapDistance * OverlapDistance;
    }

    private static bool ReachesForeground(in Bounds box)
    {
        var min = Vector3.Max(box.Min, _foreground.Box.Min);
        var max = Vector3.Min(box.Max, _foreground.Box.Max);
        return min.X <= max.X && min.Y <= max.Y && min.Z <= max.Z && _foreground.View.Intersects(new Bounds(min, max));
    }

    /// <summary>Returns which characters show through a hole: the camera's subject, his opponent, or both. Bodies only get one for the
    /// subject.</summary>
    private static ShaderFeatures FindHoles(Camera camera, Renderer renderer, in Bounds box)
    {
        var eye = camera.Transform.Position;
        if (renderer is SkinnedMeshRenderer body)
        {
            var blocksFeet = camera.Subject is { } position && body.Host.Layer != Layers.Leader
                && BlocksView(eye, position - Vector3.UnitY * FeetDepth, body);
            return blocksFeet ? ShaderFeatures.Opening : ShaderFeatures.Nothing;
        }
        // Held items such as a staff are too thin to block the view of a character, and a hole would only cut them.
        if (renderer.Host.Layer is Layers.Sprites or Layers.Leader)
            return ShaderFeatures.Nothing;
        // In a close-up, the ground gets no hole unless it rises in front of the camera.
        var blocksSubject = camera.Clearance > 0
            ? IsTooLongToHide(box) && IsNear(camera, box) && (renderer.CastsShadows || box.Max.Y > eye.Y)
            : camera.Subject is { } subject && CanBlockView(camera, subject, HoleRadius, box);
        var blocksOpponent = camera.OpponentSphere is (var middle, > 0 and var radius) && CanBlockView(camera, middle, radius, box);
        return (blocksSubject ? ShaderFeatures.Opening : 0) | (blocksOpponent ? ShaderFeatures.OpponentOpening : 0);
    }

    /// <summary>The hole for the camera's subject, in the form of <see cref="FrameUniforms.Opening"/>.</summary>
    public static Vector4 SubjectHole(Camera camera, in Matrix4x4 view, RenderTexture target)
    {
        if (camera.Clearance > 0)
            return new Vector4(0, 0, DepthOf(camera, camera.Clearance), 0);
        return camera.Subject is { } subject ? ComputeHole(camera, subject, HoleRadius, view, target) : default;
    }

    /// <summary>The depth up to which large bodies are cut open: that of the subject's centre, because a body may surround him.</summary>
    public static float BodyHoleDepth(Camera camera, in Matrix4x4 view) =>
        camera.Subject is { } subject && Vector3.Transform(subject, view) is { Z: < -SubjectMargin - 1 } at ? DepthOf(camera, -at.Z) : 0;

    public static Vector4 OpponentHole(Camera camera, in Matrix4x4 view, RenderTexture target) =>
        camera.OpponentSphere is (var middle, > 0 and var radius) ? ComputeHole(camera, middle, radius, view, target) : default;

    /// <summary>Whether an object fades as a whole. Ground, grass and water cast no shadows and block no view. Rotating parts get a hole
    /// instead, or a windmill would fade in and out with each sail.</summary>
    private static bool FadesAsWhole(Camera camera, Renderer renderer, in Bounds box)
    {
        if (camera is not { Clearance: <= 0, Subject: { } subject } || renderer.Host.Layer is Layers.Sprites or Layers.Leader)
            return false;
        if (renderer is SkinnedMeshRenderer or not MeshRenderer { IsRotating: false, CastsShadows: true })
            return false;
        var size = box.Size;
        var wide = Math.Max(size.X, size.Z);
        var slim = Math.Min(size.X, size.Z);
        var isTall = size.Y > Math.Max(MinFadedHeight, wide * MinHeightRatio);
        return wide < MaxFadedWidth && slim > MinFadedDepth && (isTall || box.Min.Y > subject.Y);
    }

    /// <summary>Tests the triangles and not only the bounding box, because the box around a house with a porch is half empty.</summary>
    private static bool IntersectsSightLine(Vector3 eye, MeshRenderer renderer, in Bounds box, float growth)
    {
        var reach = box.Size * (growth / 2);
        var back = default(Matrix4x4);
        var around = new Bounds(box.Center - reach, box.Center + reach);
        foreach (var (direction, inverse, length) in SightLines)
        {
            if (!around.IntersectsRay(eye, inverse, length))
                continue;
            if (back == default)
                Matrix4x4.Invert(renderer.MeshTransform.ToWorld, out back);
            var middle = renderer.Mesh!.Bounds.Center;
            var far = 1f;
            var from = middle + (Vector3.Transform(eye, back) - middle) / growth;
            if (renderer.Mesh.Bvh.Hits(new Ray(from, Vector3.TransformNormal(direction * length, back) / growth), ref far, out _))
                return true;
        }
        return false;
    }

    private static bool IsShortEnoughToFade(in Bounds box) => box.Size is var size && Math.Max(size.X, size.Z) < MaxFadedWidth;

    private static bool IsTooLongToHide(in Bounds box) => Math.Max(box.Size.Y, Math.Max(box.Size.X, box.Size.Z)) > MaxWholeSize;

    /// <summary>Whether an object is closer than 1.4 times the clearance. The corners of the view are farther away than its
    /// centre.</summary>
    private static bool IsNear(Camera camera, in Bounds box)
    {
        var eye = camera.Transform.Position;
        var nearest = Vector3.Clamp(eye, box.Min, box.Max);
        return Vector3.DistanceSquared(eye, nearest) < camera.Clearance * camera.Clearance * 2;
    }

    private static float DepthOf(Camera camera, float distance)
    {
        var at = Vector4.Transform(new Vector3(0, 0, -distance), camera.Projection);
        return (at.Z / at.W + 1) / 2;
    }

    /// <summary>Whether a large body stands in front of a place, on it, or has fallen there. Uses the bounds at rest, because those of a
    /// body that turns or attacks are far larger.</summary>
    private static bool BlocksView(Vector3 eye, Vector3 position, SkinnedMeshRenderer body)
    {
        var rest = body.Mesh!.Bounds;
        var scale = MathF.Cbrt(body.MeshTransform.ToWorld.GetDeterminant());
        var size = rest.Size * scale;
        var length = Math.Max(size.X, size.Z);
        var isSmall = size.Y <= MinBodyHeight && length <= MinBodyLength;
        if (isSmall || length < MinFadedDepth)
            return false;
        var reach = rest.Size / 2 * (Vector3.One + new Vector3(size.X, 0, size.Z) / 2 * PoseMargin);
        var box = new Bounds(rest.Center - reach, rest.Center + reach);
        var fall = body.Skeleton.OrNull()?.FallTransform ?? Matrix4x4.Identity;
        Matrix4x4.Invert(fall * body.MeshTransform.ToWorld, out var inverse);
        var from = Vector3.Transform(eye, inverse);
        var offset = Vector3.Transform(position, inverse) - from;
        return box.IntersectsRay(from, Vector3.One / Vector3.Normalize(offset), offset.Length());
    }

    private static bool CanBlockView(Camera camera, Vector3 point, float radius, in Bounds box)
    {
        var eye = camera.Transform.Position;
        var direction = point - eye;
        var far = direction.Length() - SubjectMargin;
        // Grass and ground around the subject block no view, and keep the faster shader.
        if (far <= 0 || eye.Y > point.Y && box.Max.Y < point.Y)
            return false;
        var reach = new Vector3(radius);
        return new Bounds(box.Min - reach, box.Max + reach).IntersectsRay(eye, Vector3.One / Vector3.Normalize(direction), far);
    }

    private static Vector4 ComputeHole(Camera camera, Vector3 point, float radius, in Matrix4x4 view, RenderTexture target)
    {
        if (Vector3.Transform(point, view) is not { Z: < -SubjectMargin - 1 } at)
            return default;
        var lens = camera.Projection;
        var middle = Vector4.Transform(at, lens);
        var before = Vector4.Transform(at with { Z = at.Z + SubjectMargin }, lens);
        var pixels = target.Height / 2f * lens.M22 / -at.Z;
        return new Vector4((middle.X / middle.W + 1) / 2 * target.Width, (middle.Y / middle.W + 1) / 2 * target.Height,
            (before.Z / before.W + 1) / 2, 1 / (radius * pixels));
    }
}
