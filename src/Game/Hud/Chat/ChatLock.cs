namespace Dawnmere.Game;

/// <summary>Scroll lock of the chat. Unlocked, the chat scrolls to new messages; locked, it keeps its position.</summary>
public class ChatLock : UserControl
{
    private const int KnobOffset = 28;

    public UISprite LockBtn = null!, LockBak = null!, LockClose = null!;
    public UISprite? LockOpen;

    [NotSerialized] public bool IsOpen;

    /// <summary>Slides the knob.</summary>
    public TweenPosition? LockBtnPosition;

    /// <summary>Called when the player unlocks the chat.</summary>
    public DPSelectedItemEventHandler? DPSelectedItem;

    public override void InitializeComponent() => UIEventListener.Get(LockBak.Host).onClick += _ =>
    {
        IsOpenInfo(!IsOpen);
        if (IsOpen) DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { ShowFlagUpdate = true });
    };

    /// <summary>Sets the lock without calling <see cref="DPSelectedItem"/>.</summary>
    public void IsOpenInfo(bool open)
    {
        if (IsOpen == open)
            return;
        IsOpen = open;
        SlideKnob(open ? -KnobOffset : KnobOffset);
        if (open) SetIsOpen("Talk_Button_SuoDingSlot2", "Talk_Button_KaiSuo");
        else SetIsOpen("Talk_Button_SuoDingSlot1", "Talk_Button_Suo");
    }

    public void SetIsOpen(string bak, string loc)
    {
        (LockBak.spriteName, LockClose.spriteName) = (bak, loc);
        LockBak.MakePixelPerfect();
        LockClose.MakePixelPerfect();
    }

    private void SlideKnob(int x)
    {
        if (!LockBtnPosition.Exists())
            return;
        var position = LockBtn.Transform.LocalPosition;
        LockBtnPosition.from = position;
        LockBtnPosition.to = position with { X = x };
        LockBtnPosition.ResetToBeginning(0);
        LockBtnPosition.Enabled = true;
        LockBtnPosition.PlayForward();
    }
}
