namespace Dawnmere.Scripts.Home;

/// <summary>A place on the action bar. It only shows; the bar knows what it is for.</summary>
public sealed class ActionSlot : Behaviour
{
    public GButton Button = null!;

    /// <summary>Only where skills stand.</summary>
    public SkillJoystick? Aim;

    public UISprite Icon = null!, Rest = null!;
    public UILabel Seconds = null!, Count = null!, Lock = null!, KeyName = null!;

    public void Show(string icon, string count = "", string locked = "")
    {
        (Icon.spriteName, Count.text, Lock.text) = (icon, count, locked);
        Icon.color = locked.Length > 0 || count == "0" ? TextColour.Shade : Color.White;
    }
}
