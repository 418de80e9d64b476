using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What a click will do, as the pointer shows it. The pictures have the same names.</summary>
public enum CursorKind { Arrow, Hand, Attack, Talk, Take, Text, Forbidden }

/// <summary>Lets the pointer show what a click will do where it is: on the interface here, on the map as <see cref="GScene.Sign"/> says.</summary>
public static class CursorPicker
{
    private const string Folder = "Pointers/";

    /// <summary>Seconds between two looks under a pointer that rests.</summary>
    private const double Span = 0.1;

    private static readonly Dictionary<CursorKind, CursorImage> Pictures = [];

    private static Vector2 _last;
    private static double _nextLook;

    /// <summary>A click on what dims the scene closes a window, but nobody goes there for that.</summary>
    public static CursorKind Now => UIPointer.hoveredObject is not { } thing ? Global.Data.GameScene?.Sign ?? BeforeTown
        : thing.GetComponent<UITextInput>() != null ? CursorKind.Text
        : UIPointer.takesClick && thing.GetComponent<UIColor>() == null ? CursorKind.Hand : CursorKind.Arrow;

    /// <summary>Where heroes are chosen and made, who stands there comes when he is clicked.</summary>
    private static CursorKind BeforeTown => RoleSceneMgr.Instance.StartCreater is { TakesClick: true } ? CursorKind.Hand : CursorKind.Arrow;

    /// <summary>Once a frame. What is held, with a button or a finger, goes on wherever it is pulled.</summary>
    internal static void Show()
    {
        if (Window.Current is not { } window || Input.IsButtonHeld(0) || Input.PointerPosition == _last && GameTime.RealTime < _nextLook)
            return;
        _last = Input.PointerPosition;
        _nextLook = GameTime.RealTime + Span;
        window.Pointer = PictureOf(Now);
    }

    private static CursorImage? PictureOf(CursorKind sign)
    {
        if (Pictures.TryGetValue(sign, out var known))
            return known;
        var name = "cursor_" + sign.ToString().ToLowerInvariant();
        if (Resources.Load<TextAsset>(Folder + "atlas") is not { } list || Resources.Load<Texture2D>(Folder + name) is not { } picture)
            return null;
        var row = XElement.Parse(list.Text).ElementsList("Sprite").First(row => row.GetAttributeStr("Name") == name);
        return Pictures[sign] = new CursorImage(picture, row.GetAttributeInt("TipX", 0), row.GetAttributeInt("TipY", 0));
    }
}
