using System.Numerics;
using System.Runtime.InteropServices;

namespace Dawnmere.Engine;

/// <summary>What makes way, so that a camera sees whom and what it is there for. Scenery that stands before them goes as a whole, softly. What is too
/// long, low or slim for that is cut open around them, and so are great bodies.</summary>
internal static class OcclusionFader
{
    /// <summary>In metres: how far around the subject things are cut open, and how near to it they may stand whole.</summary>
    private const float HoleRadius = 1.5f, SubjectMargin = 0.9f;

    /// <summary>In metres, at rest: who is neither so tall nor so long hides no more than somebody's legs. So are people and most beasts. A lamp is tall, but slim.</summary>
    private const float MinBodyHeight = 2.4f, MinBodyLength = 2.6f;

    /// <summary>In a blow a body bends over whom it strikes: its sides reach farther than at rest by this part of themselves for each metre.</summary>
    private const float PoseMargin = 0.25f;

    /// <summary>In metres: so far below the subject's middle is the ground that he stands on. Whoever hides him hides that first.</summary>
    private const float FeetDepth = 1.1f;

    /// <summary>In metres. Scenery goes as a whole if it is neither longer nor lower nor slimmer than this. A board to read or a scarecrow is low: whoever
    /// comes from behind must find it.</summary>
    private const float MaxFadedWidth = 16, MinFadedHeight = 2.55f, MinFadedDepth = 1;

    /// <summary>What is so low for its width, as the walls of a room are, hides little. A roof hides whoever is below.</summary>
    private const float MinHeightRatio = 0.5f;

    /// <summary>What has made way counts as so much greater: it does not flicker where it begins to hide somebody.</summary>
    private const float HidingHysteresis = 1.1f;

    /// <summary>Seconds from whole to gone, and for how long what is gone stays away after it hid somebody last: between the planks of a jetty one sees
    /// whoever moves below it now and then.</summary>
    private const float FadeTime = 0.35f, MinHiddenTime = 1;

    /// <summary>In metres, from where things may be seen in a close look: what reaches so far holds whom one looks at.</summary>
    private const float CloseUpDepth = 2;

    /// <summary>In metres: who stands so near to another one stands in him.</summary>
    private const float OverlapDistance = 0.7f;

    /// <summary>In metres: before a close look, what is longer is cut open if it is land, or if whom one looks at stands within it; else it goes wholly.</summary>
    private const float MaxWholeSize = 4;

    /// <summary>From the middle of a close look to each of its sides: so often it is tried what stands there.</summary>
    private const int RaysPerSide = 4;

    /// <summary>Where nothing may be seen in a close look: a box around it, and its sides.</summary>
    private static (Bounds Box, Frustum View) _foreground;

    /// <summary>Where the present camera must see something. The ways there end a little before what is there.</summary>
    private static readonly List<(Vector3 Way, Vector3 Inverse, float Length)> SightLines = [];

    /// <summary>Looks what this camera must see. Only the follow camera has a subject.</summary>
    public static void Begin(Camera camera)
    {
        SightLines.Clear();
        var eye = camera.Transform.Position;
        var turn = camera.Transform.Rotation;
        var right = Vector3.Transform(Vector3.UnitX, turn);
        var up = Vector3.Transform(Vector3.UnitY, turn);
        if (camera.Clearance > 0)
        {
            var angle = camera.FieldOfView * MathF.PI / 180;
            var high = up * (camera.Clearance * MathF.Tan(angle / 2));
            var wide = right * (high.Length() * camera.Aspect);
            var there = eye + camera.Transform.Forward * camera.Clearance;
            _foreground = (new Bounds(eye, eye).With(there + high + wide).With(there + high - wide).With(there - high + wide).With(there - high - wide),
                new Frustum(camera.View * Matrix4x4.CreatePerspectiveFieldOfView(angle, camera.Aspect, camera.Near, camera.Clearance)));
            for (var x = -RaysPerSide; x <= RaysPerSide; x++)
                for (var y = -RaysPerSide; y <= RaysPerSide; y++)
                    AddWay(there + wide * x / RaysPerSide + high * y / RaysPerSide, 0);
            return;
        }
        if (camera.Subject is not { } subject)
            return;
        // From his hair to the ground before his feet.
        Add(subject - up * 0.2f, 0.7f, right, up * 1.3f);
        if (camera.OpponentSphere is (var middle, > 0 and var radius))
            Add(middle, radius * 0.45f, right, up);
        foreach (var (place, wide) in camera.KeptVisible)
        {
            Add(place, wide * 0.5f, Vector3.UnitX, Vector3.UnitZ);
            Add(place, wide * 0.9f, new Vector3(0.7f, 0, 0.7f), new Vector3(0.7f, 0, -0.7f));
        }

        void Add(Vector3 middle, float far, Vector3 across, Vector3 along)
        {
            foreach (var place in (ReadOnlySpan<Vector3>)[middle, middle + across * far, middle - across * far, middle + along * far, middle - along * far])
                AddWay(place, SubjectMargin);
        }

        void AddWay(Vector3 place, float spared)
        {
            var way = Vector3.Normalize(place - eye);
            SightLines.Add((way, Vector3.One / way, Vector3.Distance(place, eye) - spared));
        }
    }

    /// <summary>Whether this camera draws anything of it, and how it makes way then.</summary>
    public static bool UpdateFade(Camera camera, Renderer renderer, in Bounds box, out ShaderFeatures opening)
    {
        opening = ShaderFeatures.Nothing;
        if (IsBeforeCloseUp(camera, renderer, box))
            return false;
        var presence = UpdatePresence(camera, renderer);
        opening = presence < 1 ? ShaderFeatures.Fading : FadesAsWhole(camera, renderer, box) ? ShaderFeatures.Nothing : FindHoles(camera, renderer, box);
        return presence > 0;
    }

    /// <summary>How much is left of it. A building goes when any part of it hides what must be seen, and takes along what could stay: doors, flames.</summary>
    private static float UpdatePresence(Camera camera, Renderer renderer)
    {
        if (camera is not { Clearance: <= 0, Subject: not null } || renderer is SkinnedMeshRenderer)
            return 1;
        var first = renderer.Building?[0] ?? renderer;
        if (first.FadeUpdatedInFrame != GameTime.Frame)
        {
            var hides = Hides(camera, first);
            // Trees that he runs past, and a stone that falls on his foe, are never gone: they come back at once.
            if (hides && first.Presence == 0) first.HiddenUntil = GameTime.Time + MinHiddenTime;
            var goal = hides || first.HiddenUntil > GameTime.Time ? 0 : 1;
            var step = GameTime.Delta / FadeTime;
            // What comes into view is as it should be at once.
            first.Presence = first.FadeUpdatedInFrame < GameTime.Frame - 1 ? goal : first.Presence + Math.Clamp(goal - first.Presence, -step, step);
            first.FadeUpdatedInFrame = GameTime.Frame;
        }
        return renderer.Presence = first.Presence;
    }

    /// <summary>Whether it stands before what must be seen, or another part of its building does.</summary>
    private static bool Hides(Camera camera, Renderer first)
    {
        var growth = first.Presence < 1 ? HidingHysteresis : 1;
        if (first.Building is not { } parts)
            return Hides(camera, first, growth);
        foreach (var part in parts)
            if (part.IsOn && Hides(camera, part, growth))
                return true;
        return false;
    }

    private static bool Hides(Camera camera, Renderer part, float growth) =>
        part.ViewBounds is var box && FadesAsWhole(camera, part, box) && BlocksSight(camera.Transform.Position, (MeshRenderer)part, box, growth);

    /// <summary>Whether it is left out because it stands between a close look and whom it is meant for. A thing or a building of which only a part stands
    /// there goes too: what was left of it would float in the air.</summary>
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
        if (renderer is SkinnedMeshRenderer || !IsLongForCloseUp(box))
            return !camera.IsBeyondClearance(renderer.Host.Layer, box.Center);
        if (!renderer.CastsShadows || !IsShortEnoughToFade(box) || !ReachesForeground(box))
            return false;
        var eye = camera.Transform.Position;
        if (box.Contains(eye + camera.Transform.Forward * (camera.Clearance + CloseUpDepth)))
            return false;
        return renderer is not MeshRenderer thing || BlocksSight(eye, thing, box, 1);
    }

    /// <summary>Somebody else is where he is whom one looks at: two bodies in one place look like neither.</summary>
    private static bool OverlapsCloseUpTarget(Camera camera, Renderer renderer)
    {
        if (renderer.Host.Layer != Layers.Sprites || camera.CloseUpTarget is not { } face || !face.Exists())
            return false;
        var other = renderer.Transform.Root;
        if (other == face.Root)
            return false;
        var way = other.Position - face.Position;
        return way.X * way.X + way.Z * way.Z < OverlapDistance * OverlapDistance;
    }

    private static bool ReachesForeground(in Bounds box)
    {
        var min = Vector3.Max(box.Min, _foreground.Box.Min);
        var max = Vector3.Min(box.Max, _foreground.Box.Max);
        return min.X <= max.X && min.Y <= max.Y && min.Z <= max.Z && _foreground.View.Sees(new Bounds(min, max));
    }

    /// <summary>Whom it can hide from the camera: its subject, the opponent, or both. Bodies make way for the subject alone.</summary>
    private static ShaderFeatures FindHoles(Camera camera, Renderer renderer, in Bounds box)
    {
        var eye = camera.Transform.Position;
        if (renderer is SkinnedMeshRenderer body)
            return camera.Subject is { } hero && body.Host.Layer != Layers.Leader && Hides(eye, hero - Vector3.UnitY * FeetDepth, body) ? ShaderFeatures.Opening : 0;
        // What somebody holds is as slim as he: half a staff, or a sword without its blade, shows no more of whom he strikes.
        if (renderer.Host.Layer is Layers.Sprites or Layers.Leader)
            return 0;
        // Before a close look the ground stays, unless it rises there.
        var hidesSubject = camera.Clearance > 0 ? IsLongForCloseUp(box) && IsNear(camera, box) && (renderer.CastsShadows || box.Max.Y > eye.Y)
            : camera.Subject is { } subject && CanHide(camera, subject, HoleRadius, box);
        return (hidesSubject ? ShaderFeatures.Opening : 0) | (camera.OpponentSphere is (var middle, > 0 and var radius) && CanHide(camera, middle, radius, box)
            ? ShaderFeatures.OpponentOpening : 0);
    }

    /// <summary>The hole through which the subject is seen, as shaders read it.</summary>
    public static Vector4 SubjectHole(Camera camera, in Matrix4x4 view, RenderTexture target) =>
        camera.Clearance > 0 ? new Vector4(0, 0, DepthOf(camera, camera.Clearance), 0) : camera.Subject is { } subject ? ComputeHole(camera, subject, HoleRadius, view, target) : default;

    /// <summary>Up to which depth great bodies are cut open there: to his middle, for a body can swallow him.</summary>
    public static float BodyHoleDepth(Camera camera, in Matrix4x4 view) =>
        camera.Subject is { } subject && Vector3.Transform(subject, view) is { Z: < -SubjectMargin - 1 } at ? DepthOf(camera, -at.Z) : 0;

    public static Vector4 OpponentHole(Camera camera, in Matrix4x4 view, RenderTexture target) =>
        camera.OpponentSphere is (var middle, > 0 and var radius) ? ComputeHole(camera, middle, radius, view, target) : default;

    /// <summary>Ground, grass and water throw no shadow and hide nobody. What turns is cut open: with each sail that passed him a mill went and came back.</summary>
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

    /// <summary>Whether any of its triangles does: the box around a house with a porch is half empty.</summary>
    private static bool BlocksSight(Vector3 eye, MeshRenderer thing, in Bounds box, float growth)
    {
        var reach = box.Size * (growth / 2);
        var back = default(Matrix4x4);
        var around = new Bounds(box.Center - reach, box.Center + reach);
        foreach (var (way, inverse, length) in SightLines)
        {
            if (!around.IntersectsRay(eye, inverse, length))
                continue;
            if (back == default)
                Matrix4x4.Invert(thing.MeshTransform.ToWorld, out back);
            var middle = thing.Mesh!.Bounds.Center;
            var far = 1f;
            var from = middle + (Vector3.Transform(eye, back) - middle) / growth;
            if (thing.Mesh.Bvh.Hits(new Ray(from, Vector3.TransformNormal(way * length, back) / growth), ref far, out _))
                return true;
        }
        return false;
    }

    private static bool IsShortEnoughToFade(in Bounds box) => box.Size is var size && Math.Max(size.X, size.Z) < MaxFadedWidth;

    private static bool IsLongForCloseUp(in Bounds box) => Math.Max(box.Size.Y, Math.Max(box.Size.X, box.Size.Z)) > MaxWholeSize;

    /// <summary>In the corners of the picture things are farther away than they are deep.</summary>
    private static bool IsNear(Camera camera, in Bounds box) =>
        camera.Transform.Position is var eye && Vector3.DistanceSquared(eye, Vector3.Clamp(eye, box.Min, box.Max)) < camera.Clearance * camera.Clearance * 2;

    private static float DepthOf(Camera camera, float distance)
    {
        var at = Vector4.Transform(new Vector3(0, 0, -distance), camera.Projection);
        return (at.Z / at.W + 1) / 2;
    }

    /// <summary>A great body stands before that place or upon it, or has fallen there. Measured at rest, and laid down with who has fallen: the box around
    /// somebody who turns or strikes is far larger than he.</summary>
    private static bool Hides(Vector3 eye, Vector3 place, SkinnedMeshRenderer body)
    {
        var rest = body.Mesh!.Bounds;
        var scale = MathF.Cbrt(body.MeshTransform.ToWorld.GetDeterminant());
        var size = rest.Size * scale;
        if (size.Y <= MinBodyHeight && Math.Max(size.X, size.Z) <= MinBodyLength || Math.Max(size.X, size.Z) < MinFadedDepth)
            return false;
        var reach = rest.Size / 2 * (Vector3.One + new Vector3(size.X, 0, size.Z) / 2 * PoseMargin);
        Matrix4x4.Invert((body.Skeleton.OrNull()?.FallTransform ?? Matrix4x4.Identity) * body.MeshTransform.ToWorld, out var back);
        var from = Vector3.Transform(eye, back);
        var way = Vector3.Transform(place, back) - from;
        return new Bounds(rest.Center - reach, rest.Center + reach).IntersectsRay(from, Vector3.One / Vector3.Normalize(way), way.Length());
    }

    private static bool CanHide(Camera camera, Vector3 whom, float radius, in Bounds box)
    {
        var eye = camera.Transform.Position;
        var way = whom - eye;
        var far = way.Length() - SubjectMargin;
        // Grass and the ground around him hide nobody: they keep the faster shader.
        if (far <= 0 || eye.Y > whom.Y && box.Max.Y < whom.Y)
            return false;
        var reach = new Vector3(radius);
        return new Bounds(box.Min - reach, box.Max + reach).IntersectsRay(eye, Vector3.One / Vector3.Normalize(way), far);
    }

    private static Vector4 ComputeHole(Camera camera, Vector3 whom, float radius, in Matrix4x4 view, RenderTexture target)
    {
        if (Vector3.Transform(whom, view) is not { Z: < -SubjectMargin - 1 } at)
            return default;
        var lens = camera.Projection;
        var middle = Vector4.Transform(at, lens);
        var before = Vector4.Transform(at with { Z = at.Z + SubjectMargin }, lens);
        var pixels = target.Height / 2f * lens.M22 / -at.Z;
        return new Vector4((middle.X / middle.W + 1) / 2 * target.Width, (middle.Y / middle.W + 1) / 2 * target.Height,
            (before.Z / before.W + 1) / 2, 1 / (radius * pixels));
    }
}
