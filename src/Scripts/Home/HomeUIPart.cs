namespace Dawnmere.Scripts.Home;

/// <summary>The screen of the world: it only holds the pieces, each of which knows its own business.</summary>
public sealed class HomeUIPart : DefaultPanel
{
    public GButton OptionsBtn = null!;

    public override void OpenSound()
    {
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Keys.Listen();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Keys.Clear();
    }
}
