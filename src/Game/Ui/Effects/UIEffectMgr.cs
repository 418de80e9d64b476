namespace Dawnmere.Game;

/// <summary>Adds effects to windows by their names.</summary>
public class UIEffectMgr
{
    public const string EFFECT_PATH = "SVUITeXiao/";

    public static UIEffectMgr Instance { get; } = new();

    /// <summary>Shows an effect below an object, before the panels of its window. Null when there is none of the name.</summary>
    public SceneObject? LoadUIEffectTemplate(string path, SceneObject parent)
    {
        if (GameLoader.Instance.LoadEffectSync(EFFECT_PATH + path) is not SceneObject effect)
        {
            OBDebug.LogError("特效预设的位置 ++ " + EFFECT_PATH + path);
            return null;
        }
        EngineUtils.AddChild(parent, effect, takeOldTransform: false);
        if (parent.GetComponent<UIPanelContain>() is { } window && effect.GetComponent<UIPanel>() is { } panel)
            window.AddUIPanel(panel);
        return effect;
    }
}
