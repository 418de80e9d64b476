using System.Collections;

namespace Dawnmere.Game;

/// <summary>Builds a stage below something that is to be admired, and a light on it.</summary>
public class UIDengTaiEffect : Behaviour
{
    private const string Stage = "UIDengTaiEffect/UIDengTaiEffect", Lamp = "UIDengTaiEffect/Light";

    public bool DengTai = true, Light = true;
    public KyUIRendererQueue Queue_DengTai = KyUIRendererQueue.Background;

    [NotBound] public TweenPosition? tween;
    [NotBound] public SceneObject? instDengTai, instLight;

    public static void AddRenderWidget(SceneObject template, UIWidget? target, KyUIRendererQueue queue)
    {
        foreach (var renderer in template.GetComponentsInChildren<Renderer>())
        {
            var place = renderer.Host.GetOrAddComponent<KyUIRendererWidget>();
            (place.queue, place.backWidget) = (queue, target);
        }
    }

    public void SetDengTai(bool isShow) => EngineUtils.SetActive(instDengTai, isShow);

    public void SetLight(bool isShow) => EngineUtils.SetActive(instLight, isShow);

    public void SetShow(bool isShow)
    {
        SetDengTai(isShow);
        SetLight(isShow);
    }

    protected override void OnStarted() => StartTask(Build());

    protected override void OnEnabled() => tween.OrNull()?.PlayForward();

    protected override void OnDisabled() => tween.OrNull()?.ResetToBeginning();

    private IEnumerator Build()
    {
        var moment = new WaitForSeconds(0.1f);
        yield return moment;
        if (DengTai && (instDengTai = Make(Stage)) != null)
        {
            tween = instDengTai.Transform.ChildCount > 0 ? instDengTai.Transform.GetChild(0).Host.GetComponent<TweenPosition>() : null;
            tween?.PlayForward();
            yield return moment;
        }
        if (Light)
            instLight = Make(Lamp);
    }

    private SceneObject? Make(string template)
    {
        if (SpawnManager.Instantiate(Resources.Load<SceneObject>(template)) is not { } made)
            return null;
        EngineUtils.AddChild(Host, made, takeOldTransform: true);
        if (Queue_DengTai != KyUIRendererQueue.Background)
            AddRenderWidget(made, null, Queue_DengTai);
        return made;
    }
}
