using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What a thing of the interface follows; it decides how high the head is.</summary>
public enum GspriteDisplay { Role, NPC, Monster }

/// <summary>Keeps a thing of the interface over the head of something on the map.</summary>
public sealed class UIFollowTarget : ManualUpdateBehaviour
{
    private const float DefaultHeadHeight = 2.2f;
    private const float MaxHeadHeight = 3.2f;
    private const float MinModelHeight = 0.1f;
    private const float HiddenZ = 1e6f;

    private Vector3? _head;

    public Transform? target;
    public Camera? gameCamera, uiCamera;

    /// <summary>Room between the head and the thing, as a part of the height of the screen.</summary>
    public float pixelOffetPercentage = 0.02f;
    public GspriteDisplay type;

    /// <summary>From the target's feet; measured once.</summary>
    public Vector3 HangPointLocalPosition => _head ??= GetHeadHangPoint();

    public Vector3 GetHeadHangPoint() => new(0, target.Exists() ? MeasureHeadHeight(target, type) : 0, 0);

    /// <summary>The model has changed: it is measured again.</summary>
    public void RefreshHangPoint() => _head = null;

    public override void ManualUpdate()
    {
        if (target.Exists())
            PlaceOnScreen(Transform, target.Position + HangPointLocalPosition, gameCamera.OrNull() ?? Global.MainCamera.OrNull(),
            uiCamera.OrNull() ?? Global.UICamera.OrNull(), pixelOffetPercentage);
    }

    /// <summary>Puts a thing of the interface where a place of the world is seen, and that part of the screen's height above it.</summary>
    internal static void PlaceOnScreen(Transform thing, Vector3 place, Camera? eye, Camera? screen, float above)
    {
        if (!eye.Exists() || !screen.Exists())
            return;
        var at = eye.WorldToScreen(place);
        thing.Position = screen.ScreenToWorld(new Vector3(at.X, at.Y + Screen.WindowHeight * above, 0));
        // What lies behind the camera is not seen.
        thing.LocalPosition = thing.LocalPosition with { Z = at.Z > 0 ? 0 : HiddenZ };
    }

    internal static float MeasureHeadHeight(Transform target, GspriteDisplay type)
    {
        if (type != GspriteDisplay.NPC)
            return DefaultHeadHeight;
        var top = 0f;
        foreach (var renderer in target.Host.GetComponentsInChildren<Renderer>())
            top = Math.Max(top, renderer.WorldBounds.Max.Y - target.Position.Y);
        if (top < MinModelHeight && target.Host.GetComponentInChildren<BoxCollider>() is { } box) top = box.Size.Y;
        return Math.Clamp(top, 0, MaxHeadHeight);
    }
}
