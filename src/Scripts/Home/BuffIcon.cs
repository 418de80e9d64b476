namespace Dawnmere.Scripts.Home;

/// <summary>Icon of a buff with its remaining time.</summary>
public sealed class BuffIcon : Behaviour
{
    public UISprite Icon = null!;
    public UILabel TimeText = null!;

    public int BuffID { get; private set; }

    /// <summary>Null if the buff does not expire.</summary>
    public long? SecondsLeft { get; private set; }

    public void Show(int buff, string icon, long? seconds)
    {
        BuffID = buff;
        Icon.spriteName = icon;
        SecondsLeft = seconds;
        TimeText.text = seconds is { } secondsLeft ? BuffBar.FormatTime(secondsLeft) : "";
        Host.SetActive(true);
    }
}
