using Dawnmere.Game;

namespace Matrix;

/// <summary>Shows the scene as a tree, and switches its objects and their components.</summary>
public sealed class GameHierarchy : ToolScreen
{
    private Tree? m_SelectTree;
    private List<Tree> m_RootTrees = [];

    protected override void OnEnabled() => m_RootTrees = [.. World.RootObjects.Select(static thing => OnTree(thing, 0))];

    protected override void Write()
    {
        if (m_SelectTree?.Thing.Exists() == true)
            WriteSelected(m_SelectTree.Thing);
        if (Button("Close"))
            Enabled = false;
        foreach (var tree in m_RootTrees)
            OnTreeView(tree);
    }

    private static Tree OnTree(SceneObject thing, int level) => new(thing, level,
        [.. Enumerable.Range(0, thing.Transform.ChildCount).Select(i => OnTree(thing.Transform.GetChild(i).Host, level + 1))]);

    private void OnTreeView(Tree tree)
    {
        if (!tree.Thing.Exists())
            return;
        var sign = tree.Childs.Count == 0 ? "   " : tree.Foldout ? "▼" : "►";
        if (Button(new string(' ', tree.Level * 3) + sign + tree.Thing.Name))
        {
            tree.Foldout = !tree.Foldout;
            m_SelectTree = tree;
        }
        if (tree.Foldout)
            foreach (var child in tree.Childs)
                OnTreeView(child);
    }

    private void WriteSelected(SceneObject thing)
    {
        Label($"FPS:{1 / GameTime.SmoothDelta:0}");
        Label(thing.Name);
        if (Toggle("gameObject", thing.ActiveSelf) is var active && active != thing.ActiveSelf)
            thing.SetActive(active);
        foreach (var component in thing.Components.OfType<Behaviour>().ToArray())
            component.Enabled = Toggle(component.GetType().Name, component.Enabled);
        Label("");
    }

    /// <summary>An object as it was when the tree was made.</summary>
    private sealed record Tree(SceneObject Thing, int Level, List<Tree> Childs)
    {
        public bool Foldout { get; set; }
    }
}

/// <summary>The settings of a console on the screen, for scripts that draw one.</summary>
public sealed class GameConsole : Behaviour
{
    public bool m_IsLog, m_IsWarning, m_IsError = true, m_IsTrace = true, m_IsClose = true, IsGameConsole;
    public System.Numerics.Vector2 m_ScrollPositionText;
    [NotBound] public List<LogMessage> m_LogMessage = [];

    public sealed record LogMessage(string condition, string stackTrace, LogType logType);
}
