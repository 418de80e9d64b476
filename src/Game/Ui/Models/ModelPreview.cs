using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A living picture in a window: of a role, a mount, a monster, or whatever else is loaded onto its stage.</summary>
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

    /// <summary>The model, and how low and how high its body reaches as it stands. What comes to it later may beat, as wings do.</summary>
    private (SceneObject? Model, float Low, float High) _bodyExtent;

    /// <summary>How much of a body's width counts. At rest, as it is measured, people stretch out their arms and wings, and a staff or an oar lies in their hands.</summary>
    [NotSerialized] public float WidthShare = 1;

    private float _initialAngle;

    /// <summary>By how many degrees the next model is turned, until the player turns it himself.</summary>
    public float InitialAngle { set => Stage.Transform.LocalEulerAngles = new Vector3(0, _initialAngle = value, 0); }

    /// <summary>Where the model stands: far below the land, and where no other figure sees it. Who was asked for last is shown.</summary>
    public Modal3DShow Stage => _stage.OrNull() ?? Build();

    protected override void OnEnabled() => SetVisible(true);

    protected override void OnDisabled() => SetVisible(false);

    protected override void OnDestroyed()
    {
        if (_camera.Exists()) Destroy(_camera.Target);
        Destroy(_camera.OrNull()?.Host);
        Destroy(_stage.OrNull()?.Host);
    }

    private void SetVisible(bool isSeen)
    {
        EngineUtils.SetActive(_stage.OrNull()?.Host, isSeen);
        EngineUtils.SetActive(_camera.OrNull()?.Host, isSeen);
    }

    private Modal3DShow Build()
    {
        var picture = GetComponent<UITexture>()!;
        var layer = Layers.ByName("UIRole");
        var place = new SceneObject("Stage") { Layer = layer, SurvivesSceneChange = true };
        place.Transform.Position = new Vector3(_stageCounter++ % StageCount * StageDistance, -StageDepth, 0);
        _stage = place.AddComponent(new Modal3DShow { ModelChanged = FitCamera });
        _camera = new SceneObject("Portrait") { SurvivesSceneChange = true }.AddComponent(new Camera
        {
            // In the light of windows: it is as bright under the earth as in the sun.
            IsInterface = true,
            Target = new RenderTexture(picture.width * PixelsPerUnit, picture.height * PixelsPerUnit, 24),
            CullingMask = 1 << layer,
            Clear = ClearMode.Color,
            Background = BackgroundColor,
            FieldOfView = ViewAngle,
            Far = StageDistance / 2,
            Depth = -10,
        });
        picture.mainTexture = _camera.Target;
        // Whoever is shown next stands as the player has turned the one before.
        if (GetComponent<BoxCollider>() != null) Host.AddComponent(new SpinWithFinger { target = place.Transform, speed = 1 });
        SetVisible(IsActiveAndEnabled);
        return _stage;
    }

    /// <summary>Looks at the model from so far that it is in the picture whole, however wide it is. Who is long stands aslant.</summary>
    private void FitCamera(SceneObject model)
    {
        var bounds = Bounds.Empty;
        var stage = _stage!.Transform;
        // Whoever changes his gear seen from the side is no smaller for it.
        var turned = stage.LocalRotation;
        stage.LocalEulerAngles = new Vector3(0, _initialAngle, 0);
        foreach (var renderer in model.GetComponentsInChildren<Renderer>(includeInactive: true))
            if (renderer is not ParticleRenderer) bounds = bounds.IsEmpty ? renderer.WorldBounds : bounds.With(renderer.WorldBounds);
        stage.LocalRotation = turned;
        // What lies in a hand at rest stands upright there.
        if (model != _bodyExtent.Model) _bodyExtent = Measure(model);
        var size = bounds.Size;
        var low = Math.Min(bounds.Min.Y, _bodyExtent.Low);
        var high = Math.Max(bounds.Max.Y, _bodyExtent.High);
        var middle = (low + high) / 2;
        var wide = MathF.Max(size.X, size.Z * DepthShare) * WidthShare;
        var far = MathF.Max(MathF.Max(size.Y * Margin, high - low + BodyMargin),
            wide / _camera!.Aspect * Margin) / 2 / MathF.Tan(ViewAngle * MathF.PI / 360) + wide / 2;
        _camera.Transform.Position = stage.Position with { Y = middle } - Vector3.UnitZ * far;
    }

    private static (SceneObject Model, float Low, float High) Measure(SceneObject model)
    {
        var low = float.MaxValue;
        var high = float.MinValue;
        foreach (var body in model.GetComponentsInChildren<SkinnedMeshRenderer>())
        {
            var reach = body.FindHeightRange();
            low = Math.Min(low, reach.Low);
            high = Math.Max(high, reach.High);
        }
        return (model, low, high);
    }
}
