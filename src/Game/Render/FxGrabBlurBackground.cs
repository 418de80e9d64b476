namespace Dawnmere.Game;

/// <summary>On the UI camera: fills textures with a blurred copy of the screen, one per frame.</summary>
public sealed class FxGrabBlurBackground : ImageEffect
{
    private readonly Queue<(RenderTexture Texture, Action? Finished)> _requests = [];
    private Material? _blur;

    /// <summary>Fills the texture with the next frame, then calls back.</summary>
    public void Grab(RenderTexture rt, Action? callBack)
    {
        if (!rt.Exists() || !rt.IsCreated)
            return;
        _requests.Enqueue((rt, callBack));
        Enabled = true;
        Rendering.ForceDraw();
    }

    public override void Apply(RenderTexture source, RenderTexture destination)
    {
        while (_requests.TryPeek(out var first) && !first.Texture.Exists())
            _requests.Dequeue();
        Rendering.Blit(source, destination);
        if (!_requests.TryDequeue(out var request))
        {
            Enabled = false;
            return;
        }
        Blur(source, request.Texture);
        Enabled = _requests.Count > 0;
        request.Finished?.Invoke();
    }

    private void Blur(RenderTexture source, RenderTexture texture)
    {
        _blur ??= new Material("Hidden/UI/GaussianBlur");
        var half = RenderTexture.GetTemporary(texture.Width, texture.Height);
        Rendering.Blit(source, texture, _blur, 3);
        foreach (var scale in (ReadOnlySpan<float>)[0.5f, 1.5f])
        {
            _blur.SetFloat("_BlurScale", scale);
            Rendering.Blit(texture, half, _blur, 0);
            Rendering.Blit(half, texture, _blur, 1);
        }
        RenderTexture.ReleaseTemporary(half);
    }
}
