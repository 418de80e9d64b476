using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Chat;

/// <summary>Tells about goods that somebody shows in the chat, above all windows.</summary>
public sealed class ChatGoodsTooltip : Behaviour
{
    public GoodsTooltip Tooltip = null!;

    /// <summary>Holds the goods; nobody sees it.</summary>
    public GoodsSlot Slot = null!;

    internal static ChatGoodsTooltip? Current { get => field.OrNull(); private set; }

    internal void Show(GoodsData goods)
    {
        Slot.IsReadOnly = true;
        Slot.Show(goods);
        if (Slot.Item != null) Tooltip.Pin(Slot);
    }

    protected override void OnStarted() => Current = this;

    /// <summary>What has covered the home screen closes windows with their tips. This one would still be open in the next land.</summary>
    protected override void OnEnabled() => Tooltip.Hide();
}
