using System.Collections;

namespace Dawnmere.Game;

/// <summary>Shows a stage under the content of a window and a light above it.</summary>
public class UIDengTaiEffect : Behaviour
{
    private const string StagePath = "UIDengTaiEffect/UIDengTaiEffect";
    private const string LightPath = "UIDengTaiEffect/Light";
    private const float BuildDelay = 0.1f;

    public bool DengTai = true, Light = true;
    public KyUIRendererQueue Queue_DengTai = KyUIRendererQueue.Background;

    private SceneObject? _stage;
    private SceneObject? _light;
    private TweenPosition? _stageTween;

    /// <summary>Adds the renderers below an object to the drawing order of the widgets.</summary>
    public static void AddRenderWidget(SceneObject template, UIWidget? target, KyUIRendererQueue queue)
    {
        foreach (var renderer in template.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            var mark = renderer.Host.GetOrAddComponent<KyUIRendererWidget>();
            mark.queue = queue;
            mark.backWidget = target;
        }
    }

    /// <summary>Requested visibility, because stage and light are only created a moment after the window opens.</summary>
    private bool _hidesStage;
    private bool _hidesLight;

    public void SetDengTai(bool isShow)
    {
        _hidesStage = !isShow;
        EngineUtils.SetActive(_stage.OrNull(), isShow);
    }

    public void SetLight(bool isShow)
    {
        _hidesLight = !isShow;
        EngineUtils.SetActive(_light.OrNull(), isShow);
    }

    public void SetShow(bool isShow)
    {
        SetDengTai(isShow);
        SetLight(isShow);
    }

    // Creates stage and light, or what is still missing if the window was hidden before both were ready.
    protected override void OnEnabled()
    {
        _stageTween.OrNull()?.PlayForward();
        if (DengTai && !_stage.Exists() || Light && !_light.Exists()) StartTask(Build());
    }

    protected override void OnDisabled() => _stageTween.OrNull()?.ResetToBeginning();

    private IEnumerator Build()
    {
        yield return new WaitForSeconds(BuildDelay);
        if (DengTai && !_stage.Exists() && (_stage = Make(StagePath)) != null)
        {
            _stage.SetActive(!_hidesStage);
            _stageTween = _stage.Transform.ChildCount > 0 ? _stage.Transform.GetChild(0).Host.GetComponent<TweenPosition>() : null;
            _stageTween?.PlayForward();
            yield return new WaitForSeconds(BuildDelay);
        }
        if (Light && !_light.Exists() && (_light = Make(LightPath)) != null) _light.SetActive(!_hidesLight);
    }

    private SceneObject? Make(string path)
    {
        if (Resources.Load<SceneObject>(path) is not { } template)
            return null;
        var effect = SceneObject.Instantiate(template);
        EngineUtils.AddChild(Host, effect, takeOldTransform: true);
        if (Queue_DengTai != KyUIRendererQueue.Background) AddRenderWidget(effect, null, Queue_DengTai);
        return effect;
    }
}
