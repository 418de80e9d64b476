using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>Selects the texture that is drawn into, also with the depth of another texture.</summary>
internal static unsafe class Framebuffers
{
    private const uint SamplesAPixel = 4;

    /// <summary>Draws into a render texture from now on, with multisampling if it has that. See <see cref="Resolve"/>.</summary>
    public static void Use(RenderTexture target)
    {
        if (!target.IsMultisampled)
        {
            Use(target, target.DepthBits > 0 ? target : null);
            return;
        }
        if (target.MultisampleBuffers is not { Frame.IsCurrent: true } samples)
        {
            target.MultisampleBuffers = samples = (Gpu.Create(HandleKind.Renderbuffer), Gpu.Create(HandleKind.Renderbuffer),
                Gpu.Create(HandleKind.Framebuffer));
            Gpu.UseFramebuffer(samples.Frame.Name, target.Width, target.Height);
            Attach(samples.Color, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0, target);
            Attach(samples.Depth, InternalFormat.DepthComponent24, FramebufferAttachment.DepthAttachment, target);
            Check(target);
        }
        Gpu.UseFramebuffer(samples.Frame.Name, target.Width, target.Height);
        if (Gpu.IsDrawing) target.HasNewColors = target.HasNewDepth = true;
    }

    /// <summary>Combines the samples of a multisampled texture, so that it can be read. Depth is only resolved on request.</summary>
    public static void Resolve(RenderTexture image, bool withDepth = false)
    {
        var hasNewSamples = image.HasNewColors || withDepth && image.HasNewDepth;
        if (!image.IsMultisampled || !hasNewSamples || image.MultisampleBuffers is not { Frame.IsCurrent: true } samples)
            return;
        image.HasNewColors = false;
        image.HasNewDepth &= !withDepth;
        Use(image, withDepth ? image : null);
        if (Gpu.Gl is not { } gl)
            return;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, samples.Frame.Name);
        gl.BlitFramebuffer(0, 0, image.Width, image.Height, 0, 0, image.Width, image.Height,
            ClearBufferMask.ColorBufferBit | (withDepth ? ClearBufferMask.DepthBufferBit : 0), BlitFramebufferFilter.Nearest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Gpu.Framebuffer);
    }

    /// <summary>Draws into one texture with the depth of another, so that objects are hidden behind what was drawn there.</summary>
    public static void Use(RenderTexture color, RenderTexture? depth)
    {
        var colorName = TextureUploads.Prepare(color);
        var depthHandle = depth == null ? null : Depth(depth);
        foreach (var (known, frame) in color.FramebufferHandles)
            if (known == depthHandle && frame.IsCurrent)
            {
                Gpu.UseFramebuffer(frame.Name, color.Width, color.Height);
                return;
            }
        color.FramebufferHandles.RemoveAll(static frame => !frame.Frame.IsCurrent);
        var made = Gpu.Create(HandleKind.Framebuffer);
        color.FramebufferHandles.Add((depthHandle, made));
        Gpu.UseFramebuffer(made.Name, color.Width, color.Height);
        if (Gpu.Gl is not { } gl)
            return;
        var isDepthMap = color.Format == RenderFormat.Depth;
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer,
            isDepthMap ? FramebufferAttachment.DepthAttachment : FramebufferAttachment.ColorAttachment0,
            TextureTarget.Texture2D, colorName, 0);
        if (isDepthMap)
        {
            gl.DrawBuffer(DrawBufferMode.None);
            gl.ReadBuffer(ReadBufferMode.None);
        }
        else if (depthHandle != null)
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D,
                depthHandle.Name, 0);
        Check(color);
    }

    /// <summary>Copies a depth map into another one of the same size, which is then drawn into.</summary>
    public static void CopyDepth(RenderTexture from, RenderTexture to)
    {
        Use(from, null);
        var source = Gpu.Framebuffer;
        Use(to, null);
        if (Gpu.Gl is not { } gl)
            return;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, source);
        gl.BlitFramebuffer(0, 0, from.Width, from.Height, 0, 0, to.Width, to.Height, ClearBufferMask.DepthBufferBit,
            BlitFramebufferFilter.Nearest);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Gpu.Framebuffer);
    }

    /// <summary>Copies the image to the window.</summary>
    public static void ShowInWindow(RenderTexture image)
    {
        Resolve(image);
        Use(image, null);
        if (Gpu.Gl is not { } gl)
            return;
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        gl.BlitFramebuffer(0, 0, image.Width, image.Height, 0, 0, image.Width, image.Height, ClearBufferMask.ColorBufferBit,
            BlitFramebufferFilter.Nearest);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, Gpu.Framebuffer);
    }

    /// <summary>Reads the pixels of a texture, top row first.</summary>
    public static byte[] Read(RenderTexture image)
    {
        var length = image.Width * 4;
        var pixels = new byte[length * image.Height];
        Resolve(image);
        Use(image, null);
        if (Gpu.Gl is not { } gl)
            return pixels;
        fixed (byte* data = pixels)
            gl.ReadPixels(0, 0, (uint)image.Width, (uint)image.Height, PixelFormat.Rgba, PixelType.UnsignedByte, data);
        var row = new byte[length];
        for (var (top, bottom) = (0, image.Height - 1); top < bottom; top++, bottom--)
        {
            pixels.AsSpan(top * length, length).CopyTo(row);
            pixels.AsSpan(bottom * length, length).CopyTo(pixels.AsSpan(top * length));
            row.CopyTo(pixels.AsSpan(bottom * length));
        }
        return pixels;
    }

    /// <summary>Returns the depth that was drawn with a texture, as a texture.</summary>
    public static GpuHandle Depth(RenderTexture target)
    {
        if (target.DepthHandle is { IsCurrent: true } known)
            return known;
        var handle = target.DepthHandle = Gpu.Create(HandleKind.Texture);
        Gpu.EditTexture(handle.Name);
        if (Gpu.Gl is { } gl)
        {
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)target.Width, (uint)target.Height, 0,
                PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.Nearest);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)TextureMagFilter.Nearest);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToEdge);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToEdge);
        }
        return handle;
    }

    private static void Attach(GpuHandle buffer, InternalFormat format, FramebufferAttachment place, RenderTexture target)
    {
        if (Gpu.Gl is not { } gl)
            return;
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer.Name);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, SamplesAPixel, format, (uint)target.Width, (uint)target.Height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer.Name);
    }

    private static void Check(RenderTexture target)
    {
        if (Gpu.Gl != null && Gpu.Gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
            EngineLog.Error($"the graphics card cannot render to {target.Name} ({target.Width} x {target.Height}, {target.Format})");
    }
}
