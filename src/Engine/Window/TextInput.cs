using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Text input, also by input methods (IME). A text box starts it when it gets the focus. The text arrives in
/// <see cref="Input.ReadKeyPress"/> and <see cref="Input.Composition"/>.</summary>
public static class TextInput
{
    public static bool IsActive { get; private set; }

    /// <summary>Set by the window. Called with whether text input is active, the position of the caret and its height.</summary>
    internal static Action<bool, Vector2, float>? System { get; set; }

    /// <summary>Starts text input, or moves the input method's list of words to the caret.</summary>
    /// <param name="caret">Lower end of the caret, in pixels from the bottom left of the window.</param>
    /// <param name="height">Height of the caret in pixels.</param>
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
