namespace Dawnmere.Scripts.Home;

/// <summary>One state, and how much longer it lasts.</summary>
public sealed class BuffIcon : Behaviour
{
    public UISprite Icon = null!;
    public UILabel TimeText = null!;

    public int BuffID { get; private set; }

    /// <summary>How many are left; null for what does not end by itself.</summary>
    public long? SecondsLeft { get; private set; }

    public void Show(int state, string icon, long? seconds)
    {
        (BuffID, Icon.spriteName, SecondsLeft, TimeText.text) = (state, icon, seconds, seconds is { } left ? BuffBar.FormatTime(left) : "");
        Host.SetActive(true);
    }
}
