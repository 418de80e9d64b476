namespace Dawnmere.Game;

/// <summary>A glow over the main camera's picture that effects ask for while they last.</summary>
[Pending]
public sealed class PostEffectManager : Behaviour
{
    private static PostEffectManager? _instance;

    public static PostEffectManager Instance => _instance ??= new PostEffectManager();

    public void InvokeBloom(float diffusion, float threshold, float exposure, float innerFade, float duration)
    {
    }
}
