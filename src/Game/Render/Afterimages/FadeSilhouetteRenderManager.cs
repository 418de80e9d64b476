namespace Dawnmere.Game;

/// <summary>Runs the afterimages: the leader's own, and those of two others at a time.</summary>
public sealed class FadeSilhouetteRenderManager : Behaviour
{
    private const int MaxRendererCount = 2;

    private static readonly Queue<FadeSilhouetteRenderer> Free = [];
    private static readonly Dictionary<int, FadeSilhouetteRenderer> Running = [];
    private static readonly List<int> Ended = [];
    private static FadeSilhouetteRenderer? _leader;
    private static FadeSilhouetteRenderManager? _instance;

    /// <summary>False while this one leaves afterimages already, or too many others do.</summary>
    public static bool EnableRenderer(int id, SkinnedMeshRenderer renderer, Color color, int count, float interval)
    {
        OBDebug.Log("Enable " + id);
        if (Running.ContainsKey(id) || Free.Count == 0 && Running.Count >= MaxRendererCount)
            return false;
        Begin(Running[id] = Free.TryDequeue(out var free) ? free : new FadeSilhouetteRenderer(), renderer, color, count, interval);
        return true;
    }

    /// <summary>No new ones; the last fade.</summary>
    public static void DisableRenderer(int id)
    {
        if (!Running.TryGetValue(id, out var running))
            return;
        OBDebug.Log("Disable Renderer " + id);
        running.Enabled = false;
    }

    /// <summary>Ignored while his last ones are still to be seen.</summary>
    public static void EnableLeaderRenderer(SkinnedMeshRenderer renderer, Color color, int count, float interval)
    {
        _leader ??= new FadeSilhouetteRenderer();
        if (!_leader.IsActive)
            Begin(_leader, renderer, color, count, interval);
    }

    public static void DisableLeaderRenderer()
    {
        if (_leader != null) _leader.Enabled = false;
    }

    public static void Destroy()
    {
        foreach (var renderer in Running.Values.Concat(Free))
            renderer.Destroy();
        _leader?.Destroy();
        _leader = null;
        Running.Clear();
        Free.Clear();
    }

    protected override void OnUpdate()
    {
        _leader?.Fade();
        foreach (var (id, renderer) in Running)
        {
            renderer.Fade();
            if (renderer.IsActive)
                continue;
            renderer.Release();
            Free.Enqueue(renderer);
            Ended.Add(id);
        }
        foreach (var id in Ended)
            Running.Remove(id);
        Ended.Clear();
    }

    protected override void OnLateUpdate()
    {
        _leader?.Snap();
        foreach (var renderer in Running.Values)
            renderer.Snap();
    }

    protected override void OnDestroyed() => Destroy();

    private static void Begin(FadeSilhouetteRenderer trail, SkinnedMeshRenderer renderer, Color color, int count, float interval)
    {
        if (!_instance.Exists())
            _instance = new SceneObject("Afterimages") { SurvivesSceneChange = true }.AddComponent<FadeSilhouetteRenderManager>();
        trail.Init(renderer, color, count, interval);
        trail.Enabled = true;
    }
}
