using System.Numerics;

namespace Dawnmere.Game;

public enum eOrientationMode
{
    NODE,    // like the marker
    TANGENT, // facing the next marker
}

public enum eWrapMode { ONCE, LOOP }

/// <summary>Moves its object along markers. The markers are the children of another object, in the order of their names.</summary>
public sealed class FxSplineController : Behaviour
{
    public SceneObject? SplineRoot;

    /// <summary>Duration of the whole path in seconds.</summary>
    public float Duration = 10;

    public eOrientationMode OrientationMode;
    public eWrapMode WrapMode;

    public bool AutoStart = true;

    /// <summary>Whether the path returns to its first marker.</summary>
    public bool AutoClose = true;

    /// <summary>Whether to hide the markers.</summary>
    public bool HideOnExecute = true;

    private Transform[] _markers = [];

    /// <summary>Returns the markers in their order, or null without a root object.</summary>
    public Transform[]? GetTransforms() => SplineRoot.Exists()
        ? [.. SplineRoot.GetComponentsInChildren<Transform>().Where(marker => marker.Host != SplineRoot)
            .OrderBy(static marker => marker.Host.Name, StringComparer.InvariantCulture)]
        : null;

    public void SetupSplineInterpolator(FxSplineInterpolator interpolator, Transform[] markers)
    {
        interpolator.Reset();
        var step = Duration / Math.Max(1, markers.Length - (AutoClose ? 0 : 1));
        for (var i = 0; i < markers.Length; i++)
            interpolator.AddPoint(markers[i].Position, GetRotation(markers, i), step * i, Vector2.UnitY);
        if (AutoClose)
            interpolator.SetAutoCloseMode(Duration);
    }

    public void FollowSpline()
    {
        if (_markers.Length == 0 || GetComponent<FxSplineInterpolator>() is not { } interpolator)
            return;
        // A single marker is a position and not a path.
        if (_markers is [var only])
        {
            interpolator.Transform.Position = only.Position;
            return;
        }
        SetupSplineInterpolator(interpolator, _markers);
        interpolator.StartInterpolation(null, rotations: true, (int)WrapMode);
    }

    public void DisableTransforms() => SplineRoot.OrNull()?.SetActive(false);

    protected override void OnStarted()
    {
        _markers = GetTransforms() ?? [];
        if (HideOnExecute)
            DisableTransforms();
        if (AutoStart)
            FollowSpline();
    }

    private Quaternion GetRotation(Transform[] markers, int i)
    {
        var marker = markers[i];
        if (OrientationMode == eOrientationMode.NODE || i == markers.Length - 1 && !AutoClose)
            return marker.Rotation;
        return Angles.LookAlong(markers[(i + 1) % markers.Length].Position - marker.Position, marker.Up);
    }
}
