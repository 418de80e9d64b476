using System.Numerics;

namespace Dawnmere.Game;

// The light of whole sets of equipment.
public static partial class UIHelper
{
    /// <summary>Hangs the effects of the sets at work on a model that is shown.</summary>
    public static void AddTaoZhuangEffect(Dictionary<int, byte>? sets, SceneObject? body, OnLoadChildResComplete? callback = null)
    {
        if (sets == null || !body.Exists())
            return;
        foreach (var (set, state) in sets)
        {
            if (state != AtWork)
                continue;
            if (ConfigDecoration.GetDecorationVOByCode(set) is not { } effect)
            {
                OBDebug.LogError("原技能表中没有该特效 " + set);
                return;
            }
            if (effect.AddDecos is [var first, ..] && ConfigDecoration.GetDecorationVOByCode(first) is { } ground) Show(ground.ResName);
            Show(effect.ResName);
        }

        void Show(string name)
        {
            if (name.Length == 0)
                return;
            EngineUtils.LoadChildRes(name, QdResourceManager.GetBundleID("Decoration", name), body, Vector3.Zero, CacheType.CacheAutoRelease, 1, body!.Layer, (data, thing) =>
            {
                if (thing != null) Modal3DShow.AddChildToList(body, thing);
                callback?.Invoke(data, thing);
            }, isSetLocalPos: true);
        }
    }
}
