namespace Dawnmere.Game;

/// <summary>The component that owns the process and drives its frames.</summary>
[Pending]
public partial class MainGame : Behaviour
{
    public static MainGame? _current;

    /// <summary>The player's idle time begins anew.</summary>
    public bool firstEnterGame = true;

    /// <summary>Looks for a newer version first; then comes the loading screen.</summary>
    public void StartGame() => StartTask(UpdateGame.InitConfigVersion());

    protected override void OnCreated() => _current = this;

    /// <summary>Watches from now on whether there is a network.</summary>
    public static void StartCheckHasNetwork()
    {
    }

    public static void CancelCheckHasNetwork()
    {
    }
}
