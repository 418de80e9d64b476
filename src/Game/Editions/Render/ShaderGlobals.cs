using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On a camera that shows polished bodies: tells their shaders where its right is, and turns what they mirror.</summary>
public sealed class ObCharacterCameraHelper : CameraValues
{
    protected override void Tell(Camera camera) => TellSide(camera);

    protected override void OnUpdate() => TurnSurroundings();
}

/// <summary>The same side, of the scene's camera.</summary>
public sealed class SetCamerShaderVarients : CameraValues
{
    protected override void Tell(Camera camera)
    {
        if (UIGlobal.MainCamera is { } main)
            TellSide(main);
    }
}

/// <summary>Gives the shaders the picture in which they look up how rough things shine.</summary>
public sealed class SetCameraShaderVariants : CameraValues
{
    private static Texture2D? _roughness;

    public static Texture2D? RoughnessLUT => _roughness.Exists() ? _roughness : _roughness = Resources.Load<Texture2D>("OBTexture/roughnessLUT");

    protected override void Tell(Camera camera) => Rendering.SetGlobal("_NHxRoughness", RoughnessLUT);
}

/// <summary>On a scene with polished bodies: turns what they mirror, and gives its camera what their shaders need.</summary>
public sealed class CharacterRenderManager : Behaviour
{
    protected override void OnCreated() => UIGlobal.MainCamera?.Host.GetOrAddComponent<SetCameraShaderVariants>();

    protected override void OnUpdate() => CameraValues.TurnSurroundings();
}

/// <summary>What shaders learn whenever the camera on the same object is about to draw.</summary>
public abstract class CameraValues : Behaviour
{
    private Camera? _camera;

    /// <summary>Once round in a bit more than six seconds.</summary>
    internal static void TurnSurroundings() =>
        Rendering.SetGlobal("_RotateMatrix", Matrix4x4.CreateRotationY(-(float)(GameTime.Time % MathF.Tau)));

    /// <summary>Matrices are written for row vectors.</summary>
    protected static void TellSide(Camera camera)
    {
        var right = camera.Transform.Right;
        Rendering.SetGlobal("_Wolrd2HV", new Matrix4x4(right.X, 0, right.Z, 0, right.Y, 1, 0, 0, right.Z, 0, -right.X, 0, 0, 0, 0, 0));
    }

    protected abstract void Tell(Camera camera);

    protected override void OnEnabled()
    {
        _camera = GetComponent<Camera>();
        if (_camera != null)
            _camera.BeforeRender += Tell;
    }

    protected override void OnDisabled()
    {
        if (_camera != null)
            _camera.BeforeRender -= Tell;
    }
}
