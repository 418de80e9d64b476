namespace Dawnmere.Scripts.Home;

/// <summary>A place on the action bar. It only shows; the bar knows what it is for.</summary>
public sealed class ActionSlot : Behaviour
{
    public GButton Button = null!;

    /// <summary>Only where skills stand.</summary>
    public SkillJoystick? Joystick;

    public UISprite Icon = null!, CooldownShade = null!;
    public UILabel CooldownText = null!, Count = null!, LockText = null!, KeyName = null!;

    public void Show(string icon, string count = "", string locked = "")
    {
        (Icon.spriteName, Count.text, LockText.text) = (icon, count, locked);
        Icon.color = locked.Length > 0 || count == "0" ? TextColour.Disabled : Color.White;
    }
}
