namespace Dawnmere.Scripts.Home;

/// <summary>One state, and how much longer it lasts.</summary>
public sealed class StateIcon : Behaviour
{
    public UISprite Icon = null!;
    public UILabel Left = null!;

    public int State { get; private set; }

    public void Show(int state, string icon, string left)
    {
        (State, Icon.spriteName, Left.text) = (state, icon, left);
        Host.SetActive(true);
    }
}
