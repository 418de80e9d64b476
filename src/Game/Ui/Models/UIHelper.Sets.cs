namespace Dawnmere.Game;

// Effects of complete equipment sets.
public static partial class UIHelper
{
    /// <summary>Adds the effects of the active equipment sets to a displayed model. Stops at a set that is not in the decoration
    /// table.</summary>
    public static void AddTaoZhuangEffect(Dictionary<int, byte>? sets, SceneObject? body, OnLoadFxComplete? callback = null)
    {
        if (sets == null || !body.Exists())
            return;
        foreach (var (set, state) in sets)
        {
            if (state != ActiveSetState)
                continue;
            if (ConfigDecoration.GetDecorationVOByCode(set) is not { } effect)
            {
                OBDebug.LogError($"Equipment set effect {set} is not in the decoration table");
                return;
            }
            if (effect.AddDecos is [var groundEffect, ..]) GScene.AddUIEffect(groundEffect, body, Take);
            GScene.AddUIEffect(set, body, Take);
        }

        void Take(SceneObject sceneObject)
        {
            Modal3DShow.AddChildToList(body, sceneObject);
            callback?.Invoke(sceneObject);
        }
    }
}
