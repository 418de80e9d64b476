namespace Dawnmere.Game;

/// <summary>Window of a tool for game masters. The game can be played while it is open. It closes when the player loses his GM
/// rights.</summary>
public sealed class GmToolWindow : Behaviour
{
    public GButton Close = null!;

    /// <summary>Opens the window of a template, or closes it.</summary>
    public static void Toggle(string template)
    {
        if (World.FindAll<GmToolWindow>().Find(tool => tool.Host.Name == template) is { } open)
        {
            GameLoader.Instance.UnLoad(open.Host);
            return;
        }
        if (!GmTools.IsGameMaster || UIRoot.list is not [var root, ..]
            || GameLoader.Instance.LoadForceLocalUIFullPathSync("Prefabs/UI/GameMaster/" + template) is not SceneObject window)
            return;
        window.Name = template;
        window.Transform.SetParent(root.Transform, keepWorld: false);
    }

    protected override void OnCreated() => Close.OnClick = _ => GameLoader.Instance.UnLoad(Host);

    protected override void OnUpdate()
    {
        if (!GmTools.IsGameMaster) GameLoader.Instance.UnLoad(Host);
    }
}
