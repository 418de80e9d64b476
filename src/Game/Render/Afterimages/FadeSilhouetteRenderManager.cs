namespace Dawnmere.Game;

/// <summary>Runs the afterimages: the leader's own, and those of two others at a time.</summary>
public sealed class FadeSilhouetteRenderManager : Behaviour
{
    public const int MaxRendererCount = 2;

    /// <summary>Those that are free.</summary>
    public static readonly Queue<FadeSilhouetteRenderer> RenderPool = [];

    /// <summary>Those of others, by the numbers that were given.</summary>
    public static readonly Dictionary<int, FadeSilhouetteRenderer> ActiveRenderers = [];

    private static readonly List<int> Ended = [];
    private static FadeSilhouetteRenderManager? _instance;

    public static FadeSilhouetteRenderer? LeaderRenderer { get; private set; }

    /// <summary>False while this one leaves afterimages already, or too many others do.</summary>
    public static bool EnableRenderer(int id, SkinnedMeshRenderer renderer, Color color, int count, float interval)
    {
        OBDebug.Log("Enable " + id);
        if (ActiveRenderers.ContainsKey(id) || RenderPool.Count == 0 && ActiveRenderers.Count >= MaxRendererCount)
            return false;
        Begin(ActiveRenderers[id] = RenderPool.TryDequeue(out var free)
            ? free : new FadeSilhouetteRenderer(), renderer, color, count, interval);
        return true;
    }

    /// <summary>No new ones; the last fade.</summary>
    public static void DisableRenderer(int id)
    {
        if (!ActiveRenderers.TryGetValue(id, out var running))
            return;
        OBDebug.Log("Disable Renderer " + id);
        running.Enabled = false;
    }

    /// <summary>Ignored while his last ones are still to be seen.</summary>
    public static void EnableLeaderRenderer(SkinnedMeshRenderer renderer, Color color, int count, float interval)
    {
        LeaderRenderer ??= new FadeSilhouetteRenderer();
        if (!LeaderRenderer.IsActive)
            Begin(LeaderRenderer, renderer, color, count, interval);
    }

    public static void DisableLeaderRenderer()
    {
        if (LeaderRenderer != null) LeaderRenderer.Enabled = false;
    }

    public void Destroy()
    {
        foreach (var renderer in ActiveRenderers.Values.Concat(RenderPool))
            renderer.Destroy();
        LeaderRenderer?.Destroy();
        LeaderRenderer = null;
        ActiveRenderers.Clear();
        RenderPool.Clear();
    }

    protected override void OnUpdate()
    {
        LeaderRenderer?.Fade();
        foreach (var (id, renderer) in ActiveRenderers)
        {
            renderer.Fade();
            if (renderer.IsActive)
                continue;
            renderer.Release();
            RenderPool.Enqueue(renderer);
            Ended.Add(id);
        }
        foreach (var id in Ended)
            ActiveRenderers.Remove(id);
        Ended.Clear();
    }

    protected override void OnLateUpdate()
    {
        LeaderRenderer?.Capture();
        foreach (var renderer in ActiveRenderers.Values)
            renderer.Capture();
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
