using System.Globalization;

namespace Dawnmere.Game;

/// <summary>A number with a slider and a text box.</summary>
[SerializableRecord]
public sealed class SliderController
{
    public UISlider mSlider = null!;
    public UITextInput mInput = null!;
    public float min, max = 1;
    [NotSerialized] public Action? onChange;

    private float _value;

    /// <summary>Setting it does not call <see cref="onChange"/>, unless the value is beyond the ends of the slider.</summary>
    public float value
    {
        get => _value;
        set
        {
            if (value == _value)
                return;
            _value = value;
            ShowNumber();
            MoveSlider();
        }
    }

    public void Init()
    {
        OnSliderValueChanged();
        mSlider.onChange.Add((Action)OnSliderValueChanged);
        mInput.onSubmit.Add((Action)OnInputValueChanged);
    }

    public void OnSliderValueChanged()
    {
        var value = min + (max - min) * mSlider.value;
        if (Math.Abs(value - _value) < 1e-4f * Math.Max(1, Math.Abs(max - min)))
            return;
        _value = value;
        ShowNumber();
        onChange?.Invoke();
    }

    public void OnInputValueChanged()
    {
        if (!float.TryParse(mInput.value, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var typed)
            || !float.IsFinite(typed))
            return;
        _value = typed;
        MoveSlider();
        onChange?.Invoke();
    }

    private void ShowNumber() => mInput.value = _value.ToString("N2", CultureInfo.InvariantCulture);

    private void MoveSlider() => mSlider.value = max == min ? 0 : Math.Clamp((_value - min) / (max - min), 0, 1);
}

/// <summary>Changes the direction and colour of the scene's main light.</summary>
public sealed class LightControlGUI : Behaviour
{
    private const float MaxColorValue = 255;

    public SliderController mRotationX = new(), mRotationY = new(), mColorR = new(), mColorG = new(), mColorB = new(), mIntensity = new();
    [NotSerialized] public Light? mLight;

    protected override void OnCreated()
    {
        Bind(mRotationX, OnRotationXChanged);
        Bind(mRotationY, OnRotationYChanged);
        Bind(mColorR, OnColorRChanged);
        Bind(mColorG, OnColorGChanged);
        Bind(mColorB, OnColorBChanged);
        Bind(mIntensity, OnIntensityChanged);

        static void Bind(SliderController row, Action changed)
        {
            row.Init();
            row.onChange += changed;
        }
    }

    protected override void OnEnabled() => FindLight();

    protected override void OnUpdate()
    {
        // Each map has its own light.
        if (!mLight.Exists()) FindLight();
    }

    public void OnRotationXChanged() =>
        Change(light => light.Transform.EulerAngles = light.Transform.EulerAngles with { X = mRotationX.value });

    public void OnRotationYChanged() =>
        Change(light => light.Transform.EulerAngles = light.Transform.EulerAngles with { Y = mRotationY.value });

    public void OnColorRChanged() => Change(light => light.Color = light.Color with { R = mColorR.value / MaxColorValue });

    public void OnColorGChanged() => Change(light => light.Color = light.Color with { G = mColorG.value / MaxColorValue });

    public void OnColorBChanged() => Change(light => light.Color = light.Color with { B = mColorB.value / MaxColorValue });

    public void OnIntensityChanged() => Change(light => light.Intensity = mIntensity.value);

    private void Change(Action<Light> change)
    {
        if (mLight.Exists()) change(mLight);
    }

    /// <summary>Finds the main light, or else the last directional one.</summary>
    private void FindLight()
    {
        mLight = Light.Main ?? World.FindAll<Light>().LastOrDefault(static light => light.Kind == LightKind.Directional);
        if (!mLight.Exists())
            return;
        var angles = mLight.Transform.EulerAngles;
        var colour = mLight.Color;
        mRotationX.value = angles.X;
        mRotationY.value = angles.Y;
        mColorR.value = colour.R * MaxColorValue;
        mColorG.value = colour.G * MaxColorValue;
        mColorB.value = colour.B * MaxColorValue;
        mIntensity.value = mLight.Intensity;
    }
}
