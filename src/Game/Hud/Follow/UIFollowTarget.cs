using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The kind of character that a UI element follows. It decides how the head height is measured.</summary>
public enum GspriteDisplay { Role, NPC, Monster }

/// <summary>Keeps a UI element above the head of a character on the map.</summary>
public sealed class UIFollowTarget : ManualUpdateBehaviour
{
    private const float DefaultHeadHeight = 2.2f;
    private const float MaxHeadHeight = 3.2f;
    private const float MinModelHeight = 0.1f;
    private const float HiddenZ = 1e6f;

    private Vector3? _head;

    public Transform? target;
    public Camera? gameCamera, uiCamera;

    /// <summary>Gap between the head and the element, as a part of the screen height.</summary>
    public float pixelOffetPercentage = 0.02f;
    public GspriteDisplay type;

    /// <summary>Position of the head relative to the character's feet. Measured once.</summary>
    public Vector3 HangPointLocalPosition => _head ??= GetHeadHangPoint();

    public Vector3 GetHeadHangPoint() => new(0, target.Exists() ? MeasureHeadHeight(target, type) : 0, 0);

    /// <summary>Measures the head again after the model has changed.</summary>
    public void RefreshHangPoint() => _head = null;

    public override void ManualUpdate()
    {
        if (target.Exists())
            PlaceOnScreen(Transform, target.Position + HangPointLocalPosition, gameCamera.OrNull() ?? Global.MainCamera.OrNull(),
            uiCamera.OrNull() ?? Global.UICamera.OrNull(), pixelOffetPercentage);
    }

    /// <summary>Moves a UI element to the screen position of a place in the world.</summary>
    /// <param name="above">Extra height, as a part of the screen height.</param>
    internal static void PlaceOnScreen(Transform element, Vector3 position, Camera? camera, Camera? screen, float above)
    {
        if (!camera.Exists() || !screen.Exists())
            return;
        var point = camera.WorldToScreen(position);
        element.Position = screen.ScreenToWorld(new Vector3(point.X, point.Y + Screen.WindowHeight * above, 0));
        // Hide elements whose place is behind the camera.
        element.LocalPosition = element.LocalPosition with { Z = point.Z > 0 ? 0 : HiddenZ };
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
