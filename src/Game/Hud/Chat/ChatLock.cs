using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Open, the chat follows what is said; locked, it stays where the player reads.</summary>
public class ChatLock : UserControl
{
    private const int KnobOffset = 28;

    public UISprite LockBtn = null!, LockBak = null!, LockClose = null!;
    public UISprite? LockOpen;

    [NotSerialized] public bool IsOpen;

    /// <summary>Slides the knob.</summary>
    public TweenPosition? LockBtnPosition;

    /// <summary>Is told when the player opens it.</summary>
    public DPSelectedItemEventHandler? DPSelectedItem;

    public override void InitializeComponent() => UIEventListener.Get(LockBak.Host).onClick += _ =>
    {
        IsOpenInfo(!IsOpen);
        if (IsOpen) DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { ShowFlagUpdate = true });
    };

    /// <summary>Sets it without telling anybody.</summary>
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
        var place = LockBtn.Transform.LocalPosition;
        LockBtnPosition.from = place;
        LockBtnPosition.to = place with { X = x };
        LockBtnPosition.ResetToBeginning(0);
        LockBtnPosition.Enabled = true;
        LockBtnPosition.PlayForward();
    }
}

/// <summary>A place in the chat window that a script may fill.</summary>
public class ChatZone : UserControl
{
    private Point _Center;

    public Point Center { get => _Center; set => _Center = value; }
}
