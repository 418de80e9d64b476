using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>Brings pictures to the card. They lie there with the bottom row first, as the card draws them itself.</summary>
internal static unsafe class TextureUploads
{
    private static byte[] _rows = new byte[1 << 16];

    /// <summary>The card's name for the picture, after uploading what changed.</summary>
    public static uint Prepare(Texture texture)
    {
        if (texture.Handle is { IsCurrent: true } handle && texture.UploadedVersion == texture.Version)
            return handle.Name;
        var isNew = texture.Handle is not { IsCurrent: true };
        handle = isNew ? texture.Handle = Gpu.Create(HandleKind.Texture) : texture.Handle!;
        texture.UploadedVersion = texture.Version;
        Gpu.EditTexture(handle.Name);
        switch (texture)
        {
            case Texture2D picture:
                Upload(picture, isNew);
                break;
            case RenderTexture target when isNew:
                Allocate(target);
                break;
        }
        Configure(texture);
        return handle.Name;
    }

    private static void Allocate(RenderTexture target)
    {
        var (inner, format, type) = target.Format switch
        {
            RenderFormat.Color => (InternalFormat.Rgba8, PixelFormat.Rgba, PixelType.UnsignedByte),
            RenderFormat.OneChannel => (InternalFormat.R8, PixelFormat.Red, PixelType.UnsignedByte),
            _ => (InternalFormat.DepthComponent24, PixelFormat.DepthComponent, PixelType.UnsignedInt),
        };
        Gpu.Gl?.TexImage2D(TextureTarget.Texture2D, 0, inner, (uint)target.Width, (uint)target.Height, 0, format, type, null);
    }

    private static void Upload(Texture2D picture, bool whole)
    {
        if (whole && picture.IsSketchbook)
        {
            Gpu.Gl?.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)picture.Width, (uint)picture.Height, 0,
                PixelFormat.Rgba, PixelType.UnsignedByte, null);
            (picture.Dirty, whole) = (picture.Written, false);
        }
        if (!whole && picture.Dirty.Width == 0)
            return;
        var (x, y, width, height) = whole ? (0, 0, picture.Width, picture.Height) : picture.Dirty;
        picture.Dirty = default;
        RenderStats.CountUpload(width * height * 4L);
        if (Gpu.Gl is not { } gl)
            return;
        var length = width * 4;
        if (_rows.Length < length * height)
            _rows = new byte[Math.Max(length * height, _rows.Length * 2)];
        for (var row = 0; row < height; row++)
            picture.Pixels.AsSpan(((y + height - 1 - row) * picture.Width + x) * 4, length).CopyTo(_rows.AsSpan(row * length));
        fixed (byte* data = _rows)
            if (whole)
                gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba,
                    PixelType.UnsignedByte, data);
            else
                gl.TexSubImage2D(TextureTarget.Texture2D, 0, x, picture.Height - y - height, (uint)width, (uint)height,
                    PixelFormat.Rgba, PixelType.UnsignedByte, data);
        if (!picture.HasMipmaps)
            return;
        if (whole && !Gpu.HasCard)
            SendSmaller(gl, width, height);
        else
            gl.GenerateMipmap(TextureTarget.Texture2D);
    }

    /// <summary>Without a card the driver draws each smaller copy like a scene. The mean of four pixels is there at once.</summary>
    private static void SendSmaller(GL gl, int width, int height)
    {
        fixed (byte* data = _rows)
            for (var level = 1; width > 1 || height > 1; level++)
            {
                var (right, up) = (width > 1 ? 1 : 0, height > 1 ? width : 0);
                var (halfWidth, halfHeight, to) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1), 0);
                for (var y = 0; y < halfHeight; y++)
                    for (var x = 0; x < halfWidth; x++)
                    {
                        var pixel = (uint*)data + y * 2 * width + x * 2;
                        ((uint*)data)[to++] = Mean(pixel[0], pixel[right], pixel[up], pixel[up + right]);
                    }
                (width, height) = (halfWidth, halfHeight);
                gl.TexImage2D(TextureTarget.Texture2D, level, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba,
                    PixelType.UnsignedByte, data);
            }
    }

    /// <summary>Of each of the four bytes; two at a time have room for their sum.</summary>
    private static uint Mean(uint a, uint b, uint c, uint d)
    {
        const uint even = 0x00ff00ff, half = 0x00020002;
        return (((a & even) + (b & even) + (c & even) + (d & even) + half) >> 2 & even) |
            ((a >> 8 & even) + (b >> 8 & even) + (c >> 8 & even) + (d >> 8 & even) + half) >> 2 << 8 & ~even;
    }

    private static void Configure(Texture texture)
    {
        if (Gpu.Gl is not { } gl)
            return;
        var smooth = texture.Filter == TextureFilter.Smooth;
        var far = texture is Texture2D { HasMipmaps: true } ? TextureMinFilter.LinearMipmapLinear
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
    }
}
