using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What a thing of the interface follows; it decides how high the head is.</summary>
public enum GspriteDisplay { Role, NPC, Monster }

/// <summary>Keeps a thing of the interface over the head of something on the map.</summary>
public sealed class UIFollowTarget : ManualUpdateBehaviour
{
    private const float UsualHead = 2.2f, HighestHead = 3.2f, Flat = 0.1f;

    private Vector3? _head;

    public Transform? target;
    public Camera? gameCamera, uiCamera;

    /// <summary>Room between the head and the thing, as a part of the height of the screen.</summary>
    public float pixelOffetPercentage = 0.02f;
    public GspriteDisplay type;

    /// <summary>From the target's feet; measured once.</summary>
    public Vector3 HangPointLocalPosition => _head ??= GetHeadHangPoint();

    public Vector3 GetHeadHangPoint() => new(0, target.Exists() ? HeightOf(target, type) : 0, 0);

    /// <summary>The model has changed: it is measured again.</summary>
    public void RefreshHangPoint() => _head = null;

    public override void ManualUpdate()
    {
        var (eye, screen) = (gameCamera.OrNull() ?? Global.MainCamera.OrNull(), uiCamera.OrNull() ?? Global.UICamera.OrNull());
        if (!target.Exists() || eye == null || screen == null)
            return;
        var at = eye.WorldToScreen(target.Position + HangPointLocalPosition);
        Transform.Position = screen.ScreenToWorld(new Vector3(at.X, at.Y + Screen.WindowHeight * pixelOffetPercentage, 0));
        Transform.LocalPosition = Transform.LocalPosition with { Z = 0 };
    }

    internal static float HeightOf(Transform target, GspriteDisplay type)
    {
        if (type != GspriteDisplay.NPC)
            return UsualHead;
        var top = 0f;
        foreach (var renderer in target.Host.GetComponentsInChildren<Renderer>()) top = Math.Max(top, renderer.WorldBounds.Max.Y - target.Position.Y);
        if (top < Flat && target.Host.GetComponentInChildren<BoxCollider>() is { } box) top = box.Size.Y;
        return Math.Clamp(top, 0, HighestHead);
    }
}
