using Dawnmere.Game;

namespace Matrix;

/// <summary>Shows the scene as a tree, in which objects and their components can be switched on and off.</summary>
public sealed class GameHierarchy : DebugOverlay
{
    private Tree? _selectTree;
    private List<Tree> _rootTrees = [];

    protected override bool CanScroll => true;

    /// <summary>Adds an object and everything below it to the tree.</summary>
    public void OnTree(Tree node, SceneObject? sceneObject, int level)
    {
        if (!sceneObject.Exists())
            return;
        node.sceneObject = sceneObject;
        node.level = level;
        for (var i = 0; i < sceneObject.Transform.ChildCount; i++)
        {
            node.childs.Add(new Tree());
            OnTree(node.childs[i], sceneObject.Transform.GetChild(i).Host, level + 1);
        }
    }

    /// <summary>Writes a node, and those below it if it is expanded.</summary>
    public void OnTreeView(Tree node)
    {
        if (!node.sceneObject.Exists())
            return;
        var sign = node.childs.Count == 0 ? "   " : node.foldout ? "▼" : "►";
        if (Button(new string(' ', node.level * 3) + sign + node.sceneObject.Name))
        {
            node.foldout = !node.foldout;
            _selectTree = node;
        }
        if (node.foldout)
            node.childs.ForEach(OnTreeView);
    }

    protected override void OnEnabled()
    {
        _rootTrees = [];
        foreach (var sceneObject in World.RootObjects)
        {
            _rootTrees.Add(new Tree());
            OnTree(_rootTrees[^1], sceneObject, 0);
        }
    }

    protected override void WriteLines()
    {
        if (_selectTree?.sceneObject is { } selected && selected.Exists())
            WriteSelected(selected);
        if (Button("Close"))
        {
            Enabled = false;
            return;
        }
        _rootTrees.ForEach(OnTreeView);
    }

    private void WriteSelected(SceneObject sceneObject)
    {
        Label($"FPS:{1 / GameTime.SmoothDelta:0}");
        Label(sceneObject.Name);
        if (Toggle("gameObject", sceneObject.ActiveSelf) is var active && active != sceneObject.ActiveSelf)
            sceneObject.SetActive(active);
        foreach (var component in sceneObject.Components.OfType<Behaviour>().ToArray())
            component.Enabled = Toggle(component.GetType().Name, component.Enabled);
        Label("");
    }

    /// <summary>An object of the scene, as it was when the tree was created.</summary>
    public sealed class Tree
    {
        public SceneObject? sceneObject;
        public int level;
        public bool foldout;
        public readonly List<Tree> childs = [];
    }
}

/// <summary>Shows errors on the screen while the game runs.</summary>
public sealed class GameConsole : DebugOverlay
{
    private const int MaxMessages = 8, LinesAbove = 6;

    public bool m_IsLog, m_IsWarning, m_IsError = true, m_IsTrace = true, m_IsClose = true, IsGameConsole;
    public System.Numerics.Vector2 m_ScrollPositionText;
    [NotSerialized] public List<LogMessage> m_LogMessage = [];

    protected override void OnCreated() => OBDebug.LogCallBack += OnLogged;

    protected override void OnDestroyed() => OBDebug.LogCallBack -= OnLogged;

    protected override void WriteLines()
    {
        if (!IsGameConsole)
            return;
        for (var i = 0; i < LinesAbove; i++) Label("");
        foreach (var message in m_LogMessage)
        {
            Label(FirstLine(message.condition));
            if (m_IsTrace && message.stackTrace.Length > 0) Label("    " + FirstLine(message.stackTrace));
        }
    }

    /// <summary>Can be called on any thread.</summary>
    private void OnLogged(string text, string stack, LogType type) => GameLoop.Post(() =>
    {
        if (!(type switch { LogType.Log => m_IsLog, LogType.Warning => m_IsWarning, _ => m_IsError }))
            return;
        m_LogMessage.Add(new LogMessage(text, stack, type));
        if (m_LogMessage.Count > MaxMessages) m_LogMessage.RemoveAt(0);
    });

    private static string FirstLine(string text) => text.Trim().Split('\n')[0];

    public sealed record LogMessage(string condition, string stackTrace, LogType logType);
}
