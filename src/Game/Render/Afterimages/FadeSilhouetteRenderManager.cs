namespace Dawnmere.Game;

/// <summary>Updates the afterimages of the player's own character and of up to two others.</summary>
public sealed class FadeSilhouetteRenderManager : Behaviour
{
    public const int MaxRendererCount = 2;

    /// <summary>Unused renderers.</summary>
    public static readonly Queue<FadeSilhouetteRenderer> RenderPool = [];

    /// <summary>Renderers of other characters, by character id.</summary>
    public static readonly Dictionary<int, FadeSilhouetteRenderer> ActiveRenderers = [];

    private static readonly List<int> Ended = [];
    private static FadeSilhouetteRenderManager? _instance;

    public static FadeSilhouetteRenderer? LeaderRenderer { get; private set; }

    /// <summary>Starts the afterimages of a character. Returns false if they are already running, or if too many other characters have
    /// some.</summary>
    public static bool EnableRenderer(int id, SkinnedMeshRenderer renderer, Color color, int count, float interval)
    {
        OBDebug.Log($"Afterimages of role {id} start");
        if (ActiveRenderers.ContainsKey(id) || RenderPool.Count == 0 && ActiveRenderers.Count >= MaxRendererCount)
            return false;
        var trail = RenderPool.TryDequeue(out var pooled) ? pooled : new FadeSilhouetteRenderer();
        ActiveRenderers[id] = trail;
        Begin(trail, renderer, color, count, interval);
        return true;
    }

    /// <summary>Stops creating afterimages. The last ones still fade out.</summary>
    public static void DisableRenderer(int id)
    {
        if (!ActiveRenderers.TryGetValue(id, out var running))
            return;
        OBDebug.Log($"Afterimages of role {id} stop");
        running.Enabled = false;
    }

    /// <summary>Starts the afterimages of the player's own character, unless the previous ones are still fading.</summary>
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
