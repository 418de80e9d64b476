namespace Dawnmere.Game;

/// <summary>Loads UI effects by name.</summary>
public class UIEffectMgr
{
    public const string EFFECT_PATH = "SVUITeXiao/";

    public static UIEffectMgr Instance { get; } = new();

    /// <summary>Adds an effect to an object, in front of the panels of its window. Returns null if there is no effect with this
    /// name.</summary>
    public SceneObject? LoadUIEffectTemplate(string path, SceneObject parent)
    {
        if (GameLoader.Instance.LoadEffectSync(EFFECT_PATH + path) is not SceneObject effect)
        {
            OBDebug.LogError($"Interface effect not found: {EFFECT_PATH}{path}");
            return null;
        }
        EngineUtils.AddChild(parent, effect, takeOldTransform: false);
        if (parent.GetComponent<UIPanelContain>() is { } window && effect.GetComponent<UIPanel>() is { } panel)
            window.AddUIPanel(panel);
        return effect;
    }
}
