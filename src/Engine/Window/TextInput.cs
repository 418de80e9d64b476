using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Typing text, with an input method where the player uses one. A text box starts it when it gets the focus;
/// what is typed then arrives in <see cref="Input.ReadKeyPress"/> and <see cref="Input.Composition"/>.</summary>
public static class TextInput
{
    public static bool IsActive { get; private set; }

    /// <summary>The window sets this when it opens; it is called with whether typing goes on, and with the caret.</summary>
    internal static Action<bool, Vector2, float>? System { get; set; }

    /// <summary>The caret's lower end in pixels of the window from the bottom left, and its height: the input method opens
    /// its list of words beside it. Call it again when the caret moves.</summary>
    public static void Start(Vector2 caret, float height)
    {
        IsActive = true;
        System?.Invoke(true, caret, height);
    }

    public static void Stop()
    {
        if (!IsActive)
            return;
        IsActive = false;
        Input.FeedComposition("");
        System?.Invoke(false, default, 0);
    }
}
