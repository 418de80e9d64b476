using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What a click will do, as the pointer shows it. The pictures have the same names.</summary>
public enum CursorKind { Arrow, Hand, Attack, Talk, Take, Text, Forbidden }

/// <summary>Lets the pointer show what a click will do where it is: on the interface here, on the map as <see cref="GScene.HoverCursor"/> says.</summary>
public static class CursorPicker
{
    private const string Folder = "Pointers/";

    /// <summary>Seconds between two looks under a pointer that rests.</summary>
    private const double CheckInterval = 0.1;

    private static readonly Dictionary<CursorKind, CursorImage> Images = [];

    private static Vector2 _lastPosition;
    private static double _nextCheck;

    /// <summary>A click on what dims the scene closes a window, but nobody goes there for that.</summary>
    public static CursorKind Current => UIPointer.hoveredObject is not { } thing ? Global.Data.GameScene?.HoverCursor ?? LoginCursor
        : thing.GetComponent<UITextInput>() != null ? CursorKind.Text
        : UIPointer.takesClick && thing.GetComponent<UIColor>() == null ? CursorKind.Hand : CursorKind.Arrow;

    /// <summary>Where heroes are chosen and made, who stands there comes when he is clicked.</summary>
    private static CursorKind LoginCursor => RoleSceneMgr.Instance.StartCreater is { TakesClick: true } ? CursorKind.Hand : CursorKind.Arrow;

    /// <summary>Once a frame. What is held, with a button or a finger, goes on wherever it is pulled.</summary>
    internal static void Update()
    {
        if (Window.Current is not { } window || Input.IsButtonHeld(0) || Input.PointerPosition == _lastPosition && GameTime.RealTime < _nextCheck)
            return;
        _lastPosition = Input.PointerPosition;
        _nextCheck = GameTime.RealTime + CheckInterval;
        window.Pointer = FindImage(Current);
    }

    private static CursorImage? FindImage(CursorKind sign)
    {
        if (Images.TryGetValue(sign, out var known))
            return known;
        var name = "cursor_" + sign.ToString().ToLowerInvariant();
        if (Resources.Load<TextAsset>(Folder + "atlas") is not { } list || Resources.Load<Texture2D>(Folder + name) is not { } picture)
            return null;
        var row = XElement.Parse(list.Text).ElementsList("Sprite").First(row => row.GetAttributeStr("Name") == name);
        return Images[sign] = new CursorImage(picture, row.GetAttributeInt("TipX", 0), row.GetAttributeInt("TipY", 0));
    }
}
