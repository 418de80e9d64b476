namespace Dawnmere.Scripts.Home;

/// <summary>The keys of the game world and their actions.</summary>
internal static class KeyBindings
{
    private static readonly Dictionary<Key, (Action Action, bool AlsoWhenDead)> Bindings = [];

    /// <param name="alsoWhenDead">Whether the key also works while the hero is dead.</param>
    /// <exception cref="InvalidOperationException">The key already has an action.</exception>
    public static void Add(Key key, Action action, bool alsoWhenDead = false)
    {
        if (!Bindings.TryAdd(key, (action, alsoWhenDead))) throw new InvalidOperationException($"the key {key} is taken");
    }

    public static void Clear() => Bindings.Clear();

    /// <summary>Whether the player can control the hero with keys. He cannot while he types, has to answer a question, changes the map,
    /// watches a cutscene, uses the free camera or is idle, or while the hero is dead. So the key that ends idling has no other
    /// effect.</summary>
    public static bool AreActive =>
        AreActiveWhenDead && Global.Data.GameScene?.Leader is not { VLife: <= 0 } && !UIManager.Instance.UIIsOpen(UIDefine.Die);

    private static bool AreActiveWhenDead =>
        UITextInput.selection == null && !Global.Data.WaitingForMapChange && !UIManager.Instance.HasOpenQuestion
        && !UIManager.Instance.Suppression.Has(SuppressedParts.Joystick) && !FreeCamera.IsOn && !GlobalConst.isLowPower;

    public static void Press(Key key)
    {
        if (Bindings.TryGetValue(key, out var binding) && (binding.AlsoWhenDead ? AreActiveWhenDead : AreActive)) binding.Action();
    }
}
