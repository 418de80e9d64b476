using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Renders a 3D model live into the texture of a window, for example a character, a mount or a monster.</summary>
public sealed class ModelPreview : Behaviour
{
    private const int PixelsPerUnit = 2;
    private const int StageCount = 64;
    private const float ViewAngle = 24;
    private const float Margin = 1.15f;
    private const float DepthShare = 0.65f;
    private const float StageDepth = 500;
    private const float StageDistance = 60;
    private const float BodyMargin = 0.05f;

    private static readonly Color BackgroundColor = new(0.07f, 0.15f, 0.17f);
    private static int _stageCounter;

    private Modal3DShow? _stage;
    private Camera? _camera;

    /// <summary>The model, and the vertical extent of its body in the idle pose. Attached parts such as wings are measured separately,
    /// because they move.</summary>
    private (SceneObject? Model, float Low, float High) _bodyExtent;

    /// <summary>The part of the model's width that must fit into the image. Models are measured in their bind pose, with arms and wings
    /// stretched out, which is wider than they appear.</summary>
    [NotSerialized] public float WidthShare = 1;

    private float _initialAngle;

    /// <summary>Rotation of the model in degrees, until the player rotates it.</summary>
    public float InitialAngle { set => Stage.Transform.LocalEulerAngles = new Vector3(0, _initialAngle = value, 0); }

    /// <summary>The display that holds the model. It is far below the map and away from other previews, so that no other camera sees it.
    /// Only the latest requested model is shown.</summary>
    public Modal3DShow Stage => _stage.OrNull() ?? Build();

    protected override void OnEnabled() => SetVisible(true);

    protected override void OnDisabled() => SetVisible(false);

    protected override void OnDestroyed()
    {
        if (_camera.Exists()) Destroy(_camera.Target);
        Destroy(_camera.OrNull()?.Host);
        Destroy(_stage.OrNull()?.Host);
    }

    private void SetVisible(bool isVisible)
    {
        EngineUtils.SetActive(_stage.OrNull()?.Host, isVisible);
        EngineUtils.SetActive(_camera.OrNull()?.Host, isVisible);
    }

    private Modal3DShow Build()
    {
        var imageWidget = GetComponent<UITexture>()!;
        var layer = Layers.ByName("UIRole");
        var stageObject = new SceneObject("Stage") { Layer = layer, SurvivesSceneChange = true };
        stageObject.Transform.Position = new Vector3(_stageCounter++ % StageCount * StageDistance, -StageDepth, 0);
        _stage = stageObject.AddComponent(new Modal3DShow { ModelChanged = FitCamera });
        _camera = new SceneObject("Portrait") { SurvivesSceneChange = true }.AddComponent(new Camera
        {
            // Lit as part of the interface, because no sunlight reaches this place.
            IsInterface = true,
            Target = new RenderTexture(imageWidget.width * PixelsPerUnit, imageWidget.height * PixelsPerUnit, 24),
            CullingMask = 1 << layer,
            Clear = ClearMode.Color,
            Background = BackgroundColor,
            FieldOfView = ViewAngle,
            Far = StageDistance / 2,
            Depth = -10,
        });
        imageWidget.mainTexture = _camera.Target;
        // The next model keeps the rotation that the player has chosen.
        if (GetComponent<BoxCollider>() != null) Host.AddComponent(new SpinWithFinger { target = stageObject.Transform, speed = 1 });
        SetVisible(IsActiveAndEnabled);
        return _stage;
    }

    /// <summary>Moves the camera back until the whole model fits into the image.</summary>
    private void FitCamera(SceneObject model)
    {
        var bounds = Bounds.Empty;
        var stage = _stage!.Transform;
        // Measure without the player's rotation, or a change of equipment in side view would change the size.
        var rotation = stage.LocalRotation;
        stage.LocalEulerAngles = new Vector3(0, _initialAngle, 0);
        foreach (var renderer in model.GetComponentsInChildren<Renderer>(includeInactive: true))
            if (renderer is not ParticleRenderer) bounds = bounds.IsEmpty ? renderer.WorldBounds : bounds.With(renderer.WorldBounds);
        stage.LocalRotation = rotation;
        // Later calls may include held weapons, so the body is measured only once.
        if (model != _bodyExtent.Model) _bodyExtent = Measure(model);
        var size = bounds.Size;
        var low = Math.Min(bounds.Min.Y, _bodyExtent.Low);
        var high = Math.Max(bounds.Max.Y, _bodyExtent.High);
        var middle = (low + high) / 2;
        var width = MathF.Max(size.X, size.Z * DepthShare) * WidthShare;
        var distance = MathF.Max(MathF.Max(size.Y * Margin, high - low + BodyMargin),
            width / _camera!.Aspect * Margin) / 2 / MathF.Tan(ViewAngle * MathF.PI / 360) + width / 2;
        _camera.Transform.Position = stage.Position with { Y = middle } - Vector3.UnitZ * distance;
    }

    private static (SceneObject Model, float Low, float High) Measure(SceneObject model)
    {
        var low = float.MaxValue;
        var high = float.MinValue;
        foreach (var body in model.GetComponentsInChildren<SkinnedMeshRenderer>())
        {
            var heightRange = body.FindHeightRange();
            low = Math.Min(low, heightRange.Low);
            high = Math.Max(high, heightRange.High);
        }
        return (model, low, high);
    }
}
