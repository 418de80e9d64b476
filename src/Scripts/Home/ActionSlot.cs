namespace Dawnmere.Scripts.Home;

/// <summary>A slot of the action bar. It only displays; <see cref="ActionBar"/> fills it.</summary>
public sealed class ActionSlot : Behaviour
{
    public GButton Button = null!;

    /// <summary>Only in skill slots.</summary>
    public SkillJoystick? Joystick;

    public UISprite Icon = null!, CooldownShade = null!;
    public UILabel CooldownText = null!, Count = null!, LockText = null!, KeyName = null!;

    public void Show(string icon, string count = "", string locked = "")
    {
        Icon.spriteName = icon;
        Count.text = count;
        LockText.text = locked;
        Icon.color = locked.Length > 0 || count == "0" ? TextColour.Disabled : Color.White;
    }
}
