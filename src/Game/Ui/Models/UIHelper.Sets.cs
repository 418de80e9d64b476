namespace Dawnmere.Game;

// The light of whole sets of equipment.
public static partial class UIHelper
{
    /// <summary>Hangs the effects of the sets at work on a model that is shown.</summary>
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
                OBDebug.LogError("原技能表中没有该特效 " + set);
                return;
            }
            if (effect.AddDecos is [var ground, ..]) GScene.AddUIEffect(ground, body, Take);
            GScene.AddUIEffect(set, body, Take);
        }

        void Take(SceneObject thing)
        {
            Modal3DShow.AddChildToList(body, thing);
            callback?.Invoke(thing);
        }
    }
}
