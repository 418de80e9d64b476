namespace Dawnmere.Scripts.News;

/// <summary>What the game tells everybody, and what opens for it.</summary>
internal static class Listeners
{
    /// <summary>At every entry anew: the bus is empty then.</summary>
    public static void Begin()
    {
        var bus = UIEventCenter.Instance;
        bus.RegisterObserver(EventType.RoleLevelUpTemp, static _ => Show(UIDefine.ShowLvUpEffectPart));
        bus.RegisterObserver(EventType.AttrHint, static e => Show(UIDefine.eGetAttrHintPart, (e as DefaultEventObject)?.Read<string>()));
    }

    /// <summary>The newest takes the place of an older one.</summary>
    private static void Show(UIDefine panel, params object?[] args)
    {
        UIManager.Close(panel);
        UIManager.Instance.OpenUI(panel, args);
    }
}
