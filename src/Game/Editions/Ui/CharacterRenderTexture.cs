using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Renders an animated portrait of a model into a texture of a panel. The camera position follows from the model's size.</summary>
public sealed class CharacterRenderTexture : Behaviour
{
    private const float CameraDistance = 5; // distance from the camera to the model in metres; the camera sees as far behind the model

    private static readonly Color TransparentBackground = new(0, 0, 0, 0.1f);

    /// <summary>Viewing direction relative to the model.</summary>
    public Vector3 viewEulerAngle = new(0, 200, 0);

    /// <summary>Relative to the model's half height and width: visible size, and vertical and horizontal offset of the centre.</summary>
    public float viewPortScale = 0.6f, centerOffsetScale = 0.55f, centerOffsetX;

    public float lightAtten = 1;

    /// <summary>Materials created for the portrait.</summary>
    [NotSerialized] public readonly List<Material> mat = [];

    /// <summary>The model in the portrait.</summary>
    [NotSerialized] public SceneObject? portrait;

    /// <summary>The texture and the widget that shows it.</summary>
    [NotSerialized] public RenderTexture? rt;
    [NotSerialized] public UITexture? texComp;

    [NotSerialized] public Camera? camera;

    /// <summary>Shader for models whose own shader does not support this lighting.</summary>
    [NotSerialized] public Shader? replacedShader;

    public Camera PortraitCamera =>
        camera.OrNull() ?? (camera = new SceneObject("PortraitCamera") { SurvivesSceneChange = true, Layer = Layers.ByName("OBUI") }
        .AddComponent(new Camera
        {
            Orthographic = true,
            OrthographicSize = 3,
            Near = 0,
            Far = 2 * CameraDistance,
            Clear = ClearMode.Color,
            Background = TransparentBackground,
            Depth = -10
        }));

    /// <summary>Shows a model. Null ends the portrait.</summary>
    public void SetTargetObject(SceneObject? model)
    {
        portrait = model.OrNull();
        if (!model.Exists())
        {
            OBDebug.LogError("Set Empty Target");
            Enabled = false;
            return;
        }
        Enabled = true;
        if (texComp is { } picture && !rt.Exists()) picture.mainTexture = rt = new RenderTexture(picture.width, picture.height, 24);
        var bounds = Bounds.Empty;
        foreach (var renderer in model.GetComponentsInChildren<Renderer>())
        {
            foreach (var material in renderer.Materials)
                if (material.Exists()) Light(material);
            if (renderer is not ParticleRenderer) bounds = bounds.IsEmpty ? renderer.WorldBounds : bounds.With(renderer.WorldBounds);
        }
        var eye = PortraitCamera;
        var half = bounds.Size / 2;
        eye.Transform.Rotation = model.Transform.Rotation * Angles.FromEuler(viewEulerAngle.X, viewEulerAngle.Y, viewEulerAngle.Z);
        eye.Transform.Position = bounds.Center + new Vector3(centerOffsetX * half.X, centerOffsetScale * half.Y,
            0) - eye.Transform.Forward * CameraDistance;
        // The camera only sees the model's layer.
        eye.OrthographicSize = half.Y * viewPortScale;
        eye.Target = rt;
        eye.CullingMask = 1 << model.Layer;
    }

    public void ClearMateraials()
    {
        mat.ForEach(Destroy);
        mat.Clear();
    }

    public void ActiveCamera() => EngineUtils.SetActive(camera.OrNull()?.Host, true);

    public void ClearCamera()
    {
        Destroy(camera.OrNull()?.Host);
        camera = null;
    }

    protected override void OnCreated() =>
        (texComp, replacedShader) = (Host.GetComponent<UITexture>(), Shader.Find("Hidden/Portrait Diffuse"));

    protected override void OnDisabled() => End();

    protected override void OnDestroyed() => End();

    /// <summary>Lights a material from beside the camera. Transparent materials keep their own lighting.</summary>
    private void Light(Material material)
    {
        if (!mat.Contains(material)) mat.Add(material);
        var shader = material.Shader?.Name ?? "";
        if (shader.Contains("Particle", StringComparison.Ordinal) || shader.Contains("Transparent", StringComparison.Ordinal))
            return;
        if (shader.Contains("PlayerCharacter", StringComparison.Ordinal))
        {
            material.SetKeyword("_FAKE_LIGHT", true);
            material.SetKeyword("_NO_LIGHT", false);
            return;
        }
        material.Shader = replacedShader ?? material.Shader;
        material.SetFloat("_LightAtten", lightAtten);
    }

    private void End()
    {
        portrait = null;
        ClearCamera();
        Destroy(rt);
        rt = null;
    }
}
