using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On a camera that shows reflective characters: passes its right direction to the shaders, and rotates the reflections.</summary>
public sealed class ObCharacterCameraHelper : CameraValues
{
    protected override void SetShaderValues(Camera camera) => SetRightDirection(camera);

    protected override void OnUpdate() => RotateReflections();
}

/// <summary>Passes the right direction of the scene's camera to the shaders.</summary>
public sealed class SetCamerShaderVarients : CameraValues
{
    protected override void SetShaderValues(Camera camera)
    {
        if (UIGlobal.MainCamera is { } main)
            SetRightDirection(main);
    }
}

/// <summary>Sets the texture with which shaders compute reflections of rough surfaces.</summary>
public sealed class SetCameraShaderVariants : CameraValues
{
    private static Texture2D? _roughness;

    public static Texture2D? RoughnessLUT =>
        _roughness.Exists() ? _roughness : _roughness = Resources.Load<Texture2D>("OBTexture/roughnessLUT");

    protected override void SetShaderValues(Camera camera) => Rendering.SetGlobal("_NHxRoughness", RoughnessLUT);
}

/// <summary>On a scene with reflective characters: rotates the reflections, and adds the required component to its camera.</summary>
public sealed class CharacterRenderManager : Behaviour
{
    protected override void OnCreated() => UIGlobal.MainCamera?.Host.GetOrAddComponent<SetCameraShaderVariants>();

    protected override void OnUpdate() => CameraValues.RotateReflections();
}

/// <summary>Base class for shader values that are set before the camera on the same object renders.</summary>
public abstract class CameraValues : Behaviour
{
    private Camera? _camera;

    /// <summary>Rotates the reflections. One turn takes slightly more than 6 s.</summary>
    internal static void RotateReflections() =>
        Rendering.SetGlobal("_RotateMatrix", Matrix4x4.CreateRotationY(-(float)(GameTime.Time % MathF.Tau)));

    /// <summary>Passes the camera's right direction to the shaders. The matrix is stored for row vectors.</summary>
    protected static void SetRightDirection(Camera camera)
    {
        var right = camera.Transform.Right;
        Rendering.SetGlobal("_Wolrd2HV", new Matrix4x4(right.X, 0, right.Z, 0, right.Y, 1, 0, 0, right.Z, 0, -right.X, 0, 0, 0, 0, 0));
    }

    protected abstract void SetShaderValues(Camera camera);

    protected override void OnEnabled()
    {
        _camera = GetComponent<Camera>();
        if (_camera != null)
            _camera.BeforeRender += SetShaderValues;
    }

    protected override void OnDisabled()
    {
        if (_camera != null)
            _camera.BeforeRender -= SetShaderValues;
    }
}
