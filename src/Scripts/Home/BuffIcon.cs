namespace Dawnmere.Scripts.Home;

/// <summary>One state, and how much longer it lasts.</summary>
public sealed class BuffIcon : Behaviour
{
    public UISprite Icon = null!;
    public UILabel Left = null!;

    public int State { get; private set; }

    /// <summary>How many are left; null for what does not end by itself.</summary>
    public long? Seconds { get; private set; }

    public void Show(int state, string icon, long? seconds)
    {
        (State, Icon.spriteName, Seconds, Left.text) = (state, icon, seconds, seconds is { } left ? BuffBar.InShort(left) : "");
        Host.SetActive(true);
    }
}
