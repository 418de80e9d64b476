using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>Uploads textures. On the GPU their bottom row comes first, as in images drawn there.</summary>
internal static unsafe class TextureUploads
{
    private const int BatchSize = 1 << 19;

    private static byte[] _batch = new byte[BatchSize];

    /// <summary>Uploads what has changed and returns the driver's name of the texture.</summary>
    public static uint Prepare(Texture texture)
    {
        if (texture.Handle is { IsCurrent: true } handle && texture.UploadedVersion == texture.Version)
            return handle.Name;
        var isNew = texture.Handle is not { IsCurrent: true };
        handle = isNew ? texture.Handle = Gpu.Create(HandleKind.Texture) : texture.Handle!;
        texture.UploadedVersion = texture.Version;
        Gpu.EditTexture(handle.Name);
        // Before the upload: the driver reserves memory for mip levels unless it knows that there are none.
        Configure(texture);
        switch (texture)
        {
            case Texture2D picture:
                Upload(picture, isNew);
                break;
            case RenderTexture target when isNew:
                Allocate(target);
                break;
        }
        return handle.Name;
    }

    private static void Allocate(RenderTexture target)
    {
        var (inner, format, type) = target.Format switch
        {
            // The byte order of windows, so that copying to the window needs no conversion.
            RenderFormat.Color => (InternalFormat.Rgba8, PixelFormat.Bgra, PixelType.UnsignedByte),
            RenderFormat.OneChannel => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
            _ => (InternalFormat.DepthComponent16, PixelFormat.DepthComponent, PixelType.UnsignedShort),
        };
        Gpu.Gl?.TexImage2D(TextureTarget.Texture2D, 0, inner, (uint)target.Width, (uint)target.Height, 0, format, type, null);
    }

    private static void Upload(Texture2D texture, bool whole)
    {
        var gl = Gpu.Gl;
        var format = texture.IsAlphaOnly ? PixelFormat.Red : PixelFormat.Rgba;
        var size = texture.PixelSize;
        if (whole)
        {
            gl?.TexImage2D(TextureTarget.Texture2D, 0, texture.IsAlphaOnly ? InternalFormat.R8 : InternalFormat.Rgba8,
                (uint)texture.Width, (uint)texture.Height, 0, format, PixelType.UnsignedByte, null);
            texture.DirtyRegion = texture.IsAlphaOnly ? texture.WrittenRegion : (0, 0, texture.Width, texture.Height);
        }
        var (x, y, width, height) = texture.DirtyRegion;
        texture.DirtyRegion = default;
        if (width == 0)
            return;
        RenderStats.CountUpload((long)width * height * size);
        if (gl == null)
            return;
        Send(gl, 0, texture.Pixels, format, size, texture.Width, texture.Height, x, y, width, height);
        if (!texture.HasMipmaps)
            return;
        if (!whole || Gpu.HasGraphicsCard)
        {
            gl.GenerateMipmap(TextureTarget.Texture2D);
            return;
        }
        // Upload mip levels that were computed here. Without a graphics card the driver computes them slowly, by drawing each one.
        foreach (var (i, copy) in texture.MipLevels.Index())
        {
            gl.TexImage2D(TextureTarget.Texture2D, i + 1, InternalFormat.Rgba8, (uint)copy.Width, (uint)copy.Height, 0, format,
                PixelType.UnsignedByte, null);
            Send(gl, i + 1, copy.Pixels, format, size, copy.Width, copy.Height, 0, 0, copy.Width, copy.Height);
        }
    }

    /// <summary>Uploads a region upside down, a few rows at a time so that they stay in the CPU cache.</summary>
    private static void Send(GL gl, int level, byte[] pixels, PixelFormat format, int size,
        int textureWidth, int textureHeight, int x, int y, int width, int height)
    {
        var length = width * size;
        var maximum = Math.Max(1, BatchSize / length);
        if (_batch.Length < length)
            _batch = new byte[length];
        fixed (byte* data = _batch)
            for (int bottom = y + height, count; bottom > y; bottom -= count)
            {
                count = Math.Min(maximum, bottom - y);
                for (var row = 0; row < count; row++)
                    pixels.AsSpan(((bottom - 1 - row) * textureWidth + x) * size, length).CopyTo(_batch.AsSpan(row * length));
                gl.TexSubImage2D(TextureTarget.Texture2D, level, x, textureHeight - bottom, (uint)width, (uint)count, format,
                    PixelType.UnsignedByte, data);
            }
    }

    private static void Configure(Texture texture)
    {
        if (Gpu.Gl is not { } gl)
            return;
        var smooth = texture.Filter == TextureFilter.Smooth;
        // On the CPU, blending two mip levels would double the work for each pixel.
        var mipmapFilter = Gpu.HasGraphicsCard ? TextureMinFilter.LinearMipmapLinear : TextureMinFilter.LinearMipmapNearest;
        var plainFilter = smooth ? TextureMinFilter.Linear : TextureMinFilter.Nearest;
        var minFilter = texture is Texture2D { HasMipmaps: true } ? mipmapFilter : plainFilter;
        var wrap = (int)(texture.Wrap == TextureWrap.Repeat ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)minFilter);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter,
            (int)(smooth ? TextureMagFilter.Linear : TextureMagFilter.Nearest));
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
        if (texture is RenderTexture { Format: RenderFormat.Depth })
        {
            // A shader that samples a shadow map gets how much of the place is lit, interpolated over four pixels.
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareFunc, (int)DepthFunction.Lequal);
        }
        if (!(texture is Texture2D { HasMipmaps: true }))
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);
        if (texture is Texture2D { IsAlphaOnly: true })
        {
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleR, (int)GLEnum.One);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleG, (int)GLEnum.One);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleB, (int)GLEnum.One);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureSwizzleA, (int)GLEnum.Red);
        }
    }
}
