using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Chat;

/// <summary>Shows the tooltip of an item that is linked in the chat, above all windows.</summary>
public sealed class ChatGoodsTooltip : Behaviour
{
    public GoodsTooltip Tooltip = null!;

    /// <summary>Invisible slot that holds the item for the tooltip.</summary>
    public GoodsSlot Slot = null!;

    internal static ChatGoodsTooltip? Current { get => field.OrNull(); private set; }

    internal void Show(GoodsData item)
    {
        Slot.IsReadOnly = true;
        Slot.Show(item);
        if (Slot.Item != null) Tooltip.Pin(Slot);
    }

    protected override void OnStarted() => Current = this;

    /// <summary>Hides an old tooltip when the home screen appears again, for example on the next map.</summary>
    protected override void OnEnabled() => Tooltip.Hide();
}
