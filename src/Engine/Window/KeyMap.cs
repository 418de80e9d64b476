using SDL;
using static SDL.SDL_Scancode;

namespace Dawnmere.Engine;

/// <summary>Maps the system's keys to <see cref="Key"/>: letters by their label, so that other keyboard layouts work, all other keys by
/// their position.</summary>
internal static class KeyMap
{
    private static readonly Dictionary<SDL_Scancode, Key> ByScancode = new()
    {
        [SDL_SCANCODE_ESCAPE] = Key.Escape,
        [SDL_SCANCODE_RETURN] = Key.Enter,
        [SDL_SCANCODE_KP_ENTER] = Key.Enter,
        [SDL_SCANCODE_TAB] = Key.Tab,
        [SDL_SCANCODE_SPACE] = Key.Space,
        [SDL_SCANCODE_BACKSPACE] = Key.Backspace,
        [SDL_SCANCODE_DELETE] = Key.Delete,
        [SDL_SCANCODE_INSERT] = Key.Insert,
        [SDL_SCANCODE_HOME] = Key.Home,
        [SDL_SCANCODE_END] = Key.End,
        [SDL_SCANCODE_PAGEUP] = Key.PageUp,
        [SDL_SCANCODE_PAGEDOWN] = Key.PageDown,
        [SDL_SCANCODE_LEFT] = Key.Left,
        [SDL_SCANCODE_RIGHT] = Key.Right,
        [SDL_SCANCODE_UP] = Key.Up,
        [SDL_SCANCODE_DOWN] = Key.Down,
        [SDL_SCANCODE_LSHIFT] = Key.Shift,
        [SDL_SCANCODE_RSHIFT] = Key.Shift,
        [SDL_SCANCODE_LCTRL] = Key.Control,
        [SDL_SCANCODE_RCTRL] = Key.Control,
        [SDL_SCANCODE_LALT] = Key.Alt,
        [SDL_SCANCODE_RALT] = Key.Alt,
        [SDL_SCANCODE_LGUI] = Key.Command,
        [SDL_SCANCODE_RGUI] = Key.Command,
        [SDL_SCANCODE_MINUS] = Key.Minus,
        [SDL_SCANCODE_KP_MINUS] = Key.Minus,
        [SDL_SCANCODE_EQUALS] = Key.Equals,
        [SDL_SCANCODE_COMMA] = Key.Comma,
        [SDL_SCANCODE_PERIOD] = Key.Period,
        [SDL_SCANCODE_SLASH] = Key.Slash,
        [SDL_SCANCODE_GRAVE] = Key.Grave,
        [SDL_SCANCODE_LEFTBRACKET] = Key.LeftBracket,
        [SDL_SCANCODE_RIGHTBRACKET] = Key.RightBracket,
        [SDL_SCANCODE_AC_BACK] = Key.Back,
        [SDL_SCANCODE_APPLICATION] = Key.Back,
        [SDL_SCANCODE_0] = Key.Digit0,
        [SDL_SCANCODE_KP_0] = Key.Digit0,
    };

    public static Key Find(SDL_KeyboardEvent press)
    {
        var printed = (uint)press.key;
        if (printed is >= 'a' and <= 'z')
            return Key.A + (int)(printed - 'a');
        var place = press.scancode;
        return place switch
        {
            >= SDL_SCANCODE_A and <= SDL_SCANCODE_Z => Key.A + (place - SDL_SCANCODE_A),
            >= SDL_SCANCODE_1 and <= SDL_SCANCODE_9 => Key.Digit1 + (place - SDL_SCANCODE_1),
            >= SDL_SCANCODE_KP_1 and <= SDL_SCANCODE_KP_9 => Key.Digit1 + (place - SDL_SCANCODE_KP_1),
            >= SDL_SCANCODE_F1 and <= SDL_SCANCODE_F12 => Key.F1 + (place - SDL_SCANCODE_F1),
            _ => ByScancode.GetValueOrDefault(place),
        };
    }

    /// <summary>Returns the text that a key types. Used while no text box is active, because one may get the focus in the same frame and
    /// need the text.</summary>
    public static string TextOf(SDL_KeyboardEvent press) =>
        (uint)SDL3.SDL_GetKeyFromScancode(press.scancode, press.mod, false) is >= ' ' and not 127 and <= char.MaxValue and var sign
            ? ((char)sign).ToString() : "";
}
