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

    /// <summary>Not while the player writes, answers a question, lies defeated, has no connection, is between two lands or flies a camera.</summary>
    public static bool ArePlayed => UITextInput.selection == null && !Global.Data.WaitingForMapChange && !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox) && !UIManager.Instance.UIIsOpen(UIDefine.eCommonEditBox)
        && !UIManager.Instance.UIIsOpen(UIDefine.VipRecycleTips) && !UIManager.Instance.UIIsOpen(UIDefine.Die) && !UIManager.Instance.UIIsOpen(UIDefine.eReconnection) && !VideoCamera.IsOn;

    public static void Listen()
    {
        if (!ArePlayed)
            return;
        foreach (var (key, action) in Table)
            if (Input.IsDown(key)) action();
    }
}
