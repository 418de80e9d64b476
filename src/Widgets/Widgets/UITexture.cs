namespace Dawnmere.Widgets;

/// <summary>Displays a texture or part of it, optionally with its own shader or material.</summary>
public class UITexture : UIWidget
{
    [Serialized] private Texture? _mainTexture;
    [Serialized] private Material? _material;
    [Serialized] private Shader? _shader;

    public override Texture? mainTexture
    {
        get => _mainTexture.OrNull() ?? _material.OrNull()?.MainTexture;
        set
        {
            if (_mainTexture == value)
                return;
            _mainTexture = value;
            MarkMaterialChanged();
        }
    }

    public override Material? material
    {
        get => _material.OrNull();
        set
        {
            if (_material == value)
                return;
            _material = value;
            MarkMaterialChanged();
        }
    }

    public override Shader? shader
    {
        get => _shader.OrNull() ?? _material.OrNull()?.Shader ?? (_shader = Shader.Find(UIAtlas.SpriteShader));
        set
        {
            if (_shader == value)
                return;
            _shader = value;
            MarkMaterialChanged();
        }
    }

    /// <summary>The visible part of the texture: left, bottom, width and height, from 0 to 1.</summary>
    [field: Serialized] public Vector4 uvRect { get; set { field = value; MarkChanged(); } } = new(0, 0, 1, 1);

    public override void MakePixelPerfect()
    {
        if (mainTexture is { } texture)
            Resize(texture.Width, texture.Height);
    }

    public override void OnFill(List<Vector3> verts, List<Vector2> uvs, List<uint> cols)
    {
        var first = verts.Count;
        Quads.Add(verts, uvs, cols, drawingDimensions,
            new Vector4(uvRect.X, uvRect.Y, uvRect.X + uvRect.Z, uvRect.Y + uvRect.W), drawingColor);
        onPostFill?.Invoke(this, first, verts, uvs, cols);
    }
}
