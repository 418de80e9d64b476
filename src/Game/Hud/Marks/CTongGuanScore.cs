using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The grade of a finished dungeon. It drops onto the result panel like a stamp.</summary>
public class CTongGuanScore : Behaviour
{
    private const float FadeSteps = 5;
    private const int DropStep = 2;

    /// <summary>The scales of the animation, and the duration of each step in units of <see cref="timePerClip"/>.</summary>
    private static readonly (float Size, float Clips)[] Steps = [(2.363f, 1), (2.009f, 2), (1, 1), (1.2f, 1), (0.8f, 1), (1, 1)];

    /// <summary>In seconds.</summary>
    public float timePerClip = 0.15f;

    public UIPanel? panel;
    public UISprite? _Sprite;
    public CAnimation? _FlashAnim;

    public string SpriteName
    {
        set
        {
            if (!_Sprite.Exists())
                return;
            _Sprite.spriteName = value;
            _Sprite.MakePixelPerfect();
        }
    }

    public void SetSprite(string atlas, string name)
    {
        if (!_Sprite.Exists())
            return;
        _Sprite.atlas = EngineUtils.LoadAtlas(atlas);
        SpriteName = name;
    }

    public void Play()
    {
        Transform.LocalScale = new Vector3(3, 3, 1);
        if (panel.Exists()) panel.alpha = 0;
        TweenAlpha.Begin(panel.OrNull()?.Host ?? Host, FadeSteps * timePerClip, 1).from = 0;
        PlayStep(0);
    }

    /// <summary>Drops the stamp onto the panel, with a flash.</summary>
    public void TweenEnd1()
    {
        _FlashAnim.OrNull()?.Reset();
        PlayStep(DropStep);
    }

    private void PlayStep(int step)
    {
        var (size, clips) = Steps[step];
        var tween = TweenScale.Begin(Host, timePerClip * clips, new Vector3(size, size, 1));
        if (step + 1 < Steps.Length) tween.SetOnFinished(() => PlayStep(step + 1));
        else tween.onFinished.Clear();
        // The stamp touches the panel.
        if (step == DropStep + 1) _FlashAnim.OrNull()?.Reset();
    }
}
