namespace Dawnmere.Scripts.Home;

/// <summary>The one table of keys that play, each with its name on the buttons.</summary>
internal static class Keys
{
    private static readonly Dictionary<Key, (Action Deed, bool AlsoFallen)> Table = [];

    /// <param name="alsoFallen">Needs no hero on his feet.</param>
    /// <exception cref="InvalidOperationException">The key does something else already.</exception>
    public static void Add(Key key, Action action, bool alsoFallen = false)
    {
        if (!Table.TryAdd(key, (action, alsoFallen))) throw new InvalidOperationException($"the key {key} is taken");
    }

    public static void Clear() => Table.Clear();

    /// <summary>Not while the player writes, is asked something, lies defeated, is between two lands, sees a film or flies a camera. The key that wakes
    /// who was away only does that.</summary>
    public static bool ArePlayed => AreFree && Global.Data.GameScene?.Leader is not { VLife: <= 0 } && !UIManager.Instance.UIIsOpen(UIDefine.Die);

    private static bool AreFree => UITextInput.selection == null && !Global.Data.WaitingForMapChange && !UIManager.Instance.HasOpenQuestion
        && !UIManager.Instance.Suppression.Has(SuppressedParts.Joystick) && !FreeCamera.IsOn && !GlobalConst.isLowPower;

    public static void Play(Key key)
    {
        if (Table.TryGetValue(key, out var done) && (done.AlsoFallen ? AreFree : ArePlayed)) done.Deed();
    }
}
