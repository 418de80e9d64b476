namespace Dawnmere.Scripts.Home;

/// <summary>The one table of keys that play, each with its name on the buttons.</summary>
internal static class KeyBindings
{
    private static readonly Dictionary<Key, (Action Deed, bool AlsoFallen)> Bindings = [];

    /// <param name="alsoFallen">Needs no hero on his feet.</param>
    /// <exception cref="InvalidOperationException">The key does something else already.</exception>
    public static void Add(Key key, Action action, bool alsoFallen = false)
    {
        if (!Bindings.TryAdd(key, (action, alsoFallen))) throw new InvalidOperationException($"the key {key} is taken");
    }

    public static void Clear() => Bindings.Clear();

    /// <summary>Not while the player writes, is asked something, lies defeated, is between two lands, sees a film or flies a camera. The key that wakes
    /// who was away only does that.</summary>
    public static bool AreActive => AreActiveWhenDead && Global.Data.GameScene?.Leader is not { VLife: <= 0 } && !UIManager.Instance.UIIsOpen(UIDefine.Die);

    private static bool AreActiveWhenDead => UITextInput.selection == null && !Global.Data.WaitingForMapChange && !UIManager.Instance.HasOpenQuestion
        && !UIManager.Instance.Suppression.Has(SuppressedParts.Joystick) && !FreeCamera.IsOn && !GlobalConst.isLowPower;

    public static void Press(Key key)
    {
        if (Bindings.TryGetValue(key, out var done) && (done.AlsoFallen ? AreActiveWhenDead : AreActive)) done.Deed();
    }
}
