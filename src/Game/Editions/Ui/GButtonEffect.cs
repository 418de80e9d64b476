using System.Collections;

namespace Dawnmere.Game;

/// <summary>Shows a glow while the button on the same object is selected.</summary>
public class GButtonEffect : BaseComponent
{
    private const string Effect = "Effects/UITeXiao/Prefabs/PanelEffects/ZuoCeAnNiu";

    public UIWidget? mMenu;

    [NotSerialized] public SceneObject? _ButtonEffect;
    [NotSerialized] public bool IsEffect;

    public void Btn_OnPressedChanged(object? sender, bool value)
    {
        IsEffect = value;
        if (_ButtonEffect.Exists())
            EngineUtils.SetActive(_ButtonEffect, value);
        else if (value)
            StartTask(wait3());
    }

    protected override void InitializeComponent()
    {
        if (GetComponent<GButton>() is { } button)
            button.OnPressedChanged += Btn_OnPressedChanged;
    }

    /// <summary>Starts the glow with a short delay, so that the panel opens first.</summary>
    private IEnumerator wait3()
    {
        for (var i = 0; i < 3; i++)
            yield return null;
        if (_ButtonEffect.Exists() || (_ButtonEffect = LoadSceneObject(Effect)) is not { } effect)
            yield break;
        EngineUtils.AddChild(Host, effect, takeOldTransform: false);
        effect.Transform.LocalPosition = new System.Numerics.Vector3(7, 0, 0);
        effect.SetActive(IsEffect);
    }
}
