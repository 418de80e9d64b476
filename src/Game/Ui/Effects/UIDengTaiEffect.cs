using System.Collections;

namespace Dawnmere.Game;

/// <summary>Puts a stage under what a window shows, and a light over it.</summary>
public class UIDengTaiEffect : Behaviour
{
    private const string Stage = "UIDengTaiEffect/UIDengTaiEffect";
    private const string Shine = "UIDengTaiEffect/Light";
    private const float Pause = 0.1f;

    public bool DengTai = true, Light = true;
    public KyUIRendererQueue Queue_DengTai = KyUIRendererQueue.Background;

    private SceneObject? _instDengTai;
    private SceneObject? _instLight;
    private TweenPosition? _tween;

    /// <summary>Gives what shines below an object its place among the widgets.</summary>
    public static void AddRenderWidget(SceneObject template, UIWidget? target, KyUIRendererQueue queue)
    {
        foreach (var renderer in template.GetComponentsInChildren<Renderer>(includeInactive: true))
        {
            var mark = renderer.Host.GetOrAddComponent<KyUIRendererWidget>();
            mark.queue = queue;
            mark.backWidget = target;
        }
    }

    /// <summary>As they are wished to be; they come a moment after their window.</summary>
    private bool _hidesStage;
    private bool _hidesLight;

    public void SetDengTai(bool isShow)
    {
        _hidesStage = !isShow;
        EngineUtils.SetActive(_instDengTai.OrNull(), isShow);
    }

    public void SetLight(bool isShow)
    {
        _hidesLight = !isShow;
        EngineUtils.SetActive(_instLight.OrNull(), isShow);
    }

    public void SetShow(bool isShow)
    {
        SetDengTai(isShow);
        SetLight(isShow);
    }

    /// <summary>A window that was hidden before they came builds them when it is shown again.</summary>
    protected override void OnEnabled()
    {
        _tween.OrNull()?.PlayForward();
        if (DengTai && !_instDengTai.Exists() || Light && !_instLight.Exists()) StartTask(Build());
    }

    protected override void OnDisabled() => _tween.OrNull()?.ResetToBeginning();

    private IEnumerator Build()
    {
        yield return new WaitForSeconds(Pause);
        if (DengTai && !_instDengTai.Exists() && (_instDengTai = Make(Stage)) != null)
        {
            _instDengTai.SetActive(!_hidesStage);
            _tween = _instDengTai.Transform.ChildCount > 0 ? _instDengTai.Transform.GetChild(0).Host.GetComponent<TweenPosition>() : null;
            _tween?.PlayForward();
            yield return new WaitForSeconds(Pause);
        }
        if (Light && !_instLight.Exists() && (_instLight = Make(Shine)) != null) _instLight.SetActive(!_hidesLight);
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
