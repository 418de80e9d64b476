namespace Dawnmere.Scripts.Home;

/// <summary>The one table of keys that play, each with its name on the buttons.</summary>
internal static class Keys
{
    private static readonly Dictionary<Key, Action> Table = [];

    /// <exception cref="InvalidOperationException">The key does something else already.</exception>
    public static void Add(Key key, Action action)
    {
        if (!Table.TryAdd(key, action)) throw new InvalidOperationException($"the key {key} is taken");
    }

    public static void Clear() => Table.Clear();

    /// <summary>Not while the player writes, is asked something, lies defeated, is between two lands, sees a film or flies a camera.</summary>
    public static bool ArePlayed => UITextInput.selection == null && !Global.Data.WaitingForMapChange && !UIManager.Instance.AsksSomething
        && Global.Data.GameScene?.Leader is not { VLife: <= 0 } && !UIManager.Instance.UIIsOpen(UIDefine.Die) && !UIManager.Instance.Cover.Has(Hold.Stick) && !VideoCamera.IsOn;

    public static void Play(Key key)
    {
        if (ArePlayed && Table.TryGetValue(key, out var action)) action();
    }
}
