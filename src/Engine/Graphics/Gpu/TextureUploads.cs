using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>Brings pictures to the card. They lie there with the bottom row first, as the card draws them itself.</summary>
internal static unsafe class TextureUploads
{
    private const int BatchSize = 1 << 19;

    private static byte[] _batch = new byte[BatchSize];

    /// <summary>The card's name for the picture, after uploading what changed.</summary>
    public static uint Prepare(Texture texture)
    {
        if (texture.Handle is { IsCurrent: true } handle && texture.UploadedVersion == texture.Version)
            return handle.Name;
        var isNew = texture.Handle is not { IsCurrent: true };
        handle = isNew ? texture.Handle = Gpu.Create(HandleKind.Texture) : texture.Handle!;
        texture.UploadedVersion = texture.Version;
        Gpu.EditTexture(handle.Name);
        // The driver makes room for smaller copies unless it knows that there are none.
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
            // In the order of windows, which take it as it is.
            RenderFormat.Color => (InternalFormat.Rgba8, PixelFormat.Bgra, PixelType.UnsignedByte),
            RenderFormat.OneChannel => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
            _ => (InternalFormat.DepthComponent16, PixelFormat.DepthComponent, PixelType.UnsignedShort),
        };
        Gpu.Gl?.TexImage2D(TextureTarget.Texture2D, 0, inner, (uint)target.Width, (uint)target.Height, 0, format, type, null);
    }

    private static void Upload(Texture2D picture, bool whole)
    {
        var gl = Gpu.Gl;
        var format = picture.IsAlphaOnly ? PixelFormat.Red : PixelFormat.Rgba;
        var size = picture.PixelSize;
        if (whole)
        {
            gl?.TexImage2D(TextureTarget.Texture2D, 0, picture.IsAlphaOnly ? InternalFormat.R8 : InternalFormat.Rgba8,
                (uint)picture.Width, (uint)picture.Height, 0, format, PixelType.UnsignedByte, null);
            picture.DirtyRegion = picture.IsAlphaOnly ? picture.WrittenRegion : (0, 0, picture.Width, picture.Height);
        }
        var (x, y, width, height) = picture.DirtyRegion;
        picture.DirtyRegion = default;
        if (width == 0)
            return;
        RenderStats.CountUpload((long)width * height * size);
        if (gl == null)
            return;
        Send(gl, 0, picture.Pixels, format, size, picture.Width, picture.Height, x, y, width, height);
        if (!picture.HasMipmaps)
            return;
        if (!whole || Gpu.HasGraphicsCard)
        {
            gl.GenerateMipmap(TextureTarget.Texture2D);
            return;
        }
        // Without a card the driver would draw each smaller copy like a scene.
        foreach (var (i, copy) in picture.MipLevels.Index())
        {
            gl.TexImage2D(TextureTarget.Texture2D, i + 1, InternalFormat.Rgba8, (uint)copy.Width, (uint)copy.Height, 0, format, PixelType.UnsignedByte, null);
            Send(gl, i + 1, copy.Pixels, format, size, copy.Width, copy.Height, 0, 0, copy.Width, copy.Height);
        }
    }

    /// <summary>Turns a region upside down and sends it, a few rows at a time: so little stays in the processor's own memory.</summary>
    private static void Send(GL gl, int level, byte[] pixels, PixelFormat format, int size, int pictureWidth, int pictureHeight, int x, int y, int width, int height)
    {
        var length = width * size;
        var most = Math.Max(1, BatchSize / length);
        if (_batch.Length < length)
            _batch = new byte[length];
        fixed (byte* data = _batch)
            for (int bottom = y + height, count; bottom > y; bottom -= count)
            {
                count = Math.Min(most, bottom - y);
                for (var row = 0; row < count; row++)
                    pixels.AsSpan(((bottom - 1 - row) * pictureWidth + x) * size, length).CopyTo(_batch.AsSpan(row * length));
                gl.TexSubImage2D(TextureTarget.Texture2D, level, x, pictureHeight - bottom, (uint)width, (uint)count, format, PixelType.UnsignedByte, data);
            }
    }

    private static void Configure(Texture texture)
    {
        if (Gpu.Gl is not { } gl)
            return;
        var smooth = texture.Filter == TextureFilter.Smooth;
        // To mix two of the smaller copies doubles the work for each pixel.
        var far = texture is Texture2D { HasMipmaps: true } ? Gpu.HasGraphicsCard ? TextureMinFilter.LinearMipmapLinear : TextureMinFilter.LinearMipmapNearest
            : smooth ? TextureMinFilter.Linear : TextureMinFilter.Nearest;
        var wrap = (int)(texture.Wrap == TextureWrap.Repeat ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)far);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter,
            (int)(smooth ? TextureMagFilter.Linear : TextureMagFilter.Nearest));
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
        if (texture is RenderTexture { Format: RenderFormat.Depth })
        {
            // Reading gives how much of the place is nearer to the light, smoothed over four pixels.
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
