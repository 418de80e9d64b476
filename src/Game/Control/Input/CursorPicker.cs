using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Mouse cursors. Their images are named like "cursor_arrow".</summary>
public enum CursorKind { Arrow, Hand, Attack, Talk, Take, Text, Forbidden }

/// <summary>Sets the mouse cursor that shows what a click would do: on the interface by the hovered element, on the map by
/// <see cref="GScene.HoverCursor"/>.</summary>
public static class CursorPicker
{
    private const string Folder = "Pointers/";

    /// <summary>Seconds between two checks while the mouse does not move.</summary>
    private const double CheckInterval = 0.1;

    private static readonly Dictionary<CursorKind, CursorImage> Images = [];

    private static Vector2 _lastPosition;
    private static double _nextCheck;

    /// <summary>The cursor for the current mouse position. The dimmed background behind a window gets the arrow, although a click on it
    /// closes the window.</summary>
    public static CursorKind Current => UIPointer.hoveredObject is not { } hovered ? Global.Data.GameScene?.HoverCursor ?? LoginCursor
        : hovered.GetComponent<UITextInput>() != null ? CursorKind.Text
        : UIPointer.takesClick && hovered.GetComponent<UIColor>() == null ? CursorKind.Hand : CursorKind.Arrow;

    /// <summary>Cursor on the character selection screen, where characters can be clicked.</summary>
    private static CursorKind LoginCursor =>
        RoleSceneMgr.Instance.StartCreater is { IsClickable: true } ? CursorKind.Hand : CursorKind.Arrow;

    /// <summary>Called once per frame. The cursor does not change while the left button is held.</summary>
    internal static void Update()
    {
        if (Window.Current is not { } window || Input.IsButtonHeld(0)
            || Input.PointerPosition == _lastPosition && GameTime.RealTime < _nextCheck)
            return;
        _lastPosition = Input.PointerPosition;
        _nextCheck = GameTime.RealTime + CheckInterval;
        window.Cursor = FindImage(Current);
    }

    private static CursorImage? FindImage(CursorKind kind)
    {
        if (Images.TryGetValue(kind, out var known))
            return known;
        var name = "cursor_" + kind.ToString().ToLowerInvariant();
        if (Resources.Load<TextAsset>(Folder + "atlas") is not { } list || Resources.Load<Texture2D>(Folder + name) is not { } picture)
            return null;
        var row = XElement.Parse(list.Text).ElementsList("Sprite").First(row => row.GetAttributeStr("Name") == name);
        return Images[kind] = new CursorImage(picture, row.GetAttributeInt("TipX", 0), row.GetAttributeInt("TipY", 0));
    }
}
