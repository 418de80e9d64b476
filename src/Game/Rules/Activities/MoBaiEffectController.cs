using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows the light effect at a statue of the city lord while the evening light burns.</summary>
public sealed class MoBaiEffectController : Behaviour
{
    private static readonly WaitForSeconds CheckInterval = new(1);

    [NotSerialized] public SceneObject? Effect;
    [NotSerialized] public FxResLoader? CommonDecoLoader;

    protected override void OnCreated()
    {
        AddCommonDecationToSprite();
        StartTask(CheckEverySecond());
    }

    protected override void OnDestroyed()
    {
        CommonDecoLoader?.Stop();
        Effect = null;
        CommonDecoLoader = null;
    }

    public void AddCommonDecationToSprite()
    {
        var loader = new FxResLoader(new FxResLoaderData { assetName = "ChengZhuXiang_Effect" }, OnCommonDecoLoadComplete);
        CommonDecoLoader = loader.Stopped ? null : loader;
    }

    private void OnCommonDecoLoadComplete(FxResLoaderData data, SceneObject? effect)
    {
        CommonDecoLoader = null;
        if (!effect.Exists())
            return;
        effect.SetActive(false);
        effect.Transform.SetParent(Transform, keepWorld: false);
        effect.Transform.LocalPosition = Vector3.Zero;
        Effect = effect;
    }

    private IEnumerator CheckEverySecond()
    {
        while (true)
        {
            yield return CheckInterval;
            CheckTime();
        }
    }

    public void CheckTime()
    {
        // An effect that is still loading is not requested again.
        if (!Effect.Exists() && CommonDecoLoader == null) AddCommonDecationToSprite();
        if (Effect.Exists()) EngineUtils.SetActive(Effect, MoBaiKaoHuoLogic.Instance.IsOpen());
    }
}
