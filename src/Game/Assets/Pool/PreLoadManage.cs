namespace ZaVidaRideva.GameEngine.AssetManagement;

public enum PreLoadType { Monster, NPC }

/// <summary>Somebody who lives on a map.</summary>
public sealed record PreLoadData(int ID, PreLoadType type);

/// <summary>Loads the villagers and monsters of a map, and effects that come up everywhere, before they are needed.</summary>
public static class PreLoadManage
{
    private const int MapOfNewcomers = 999;

    private static readonly string[] Effects = ["yingzi", "ShengJi", "JDGQ_green", "JDGQ_red", "WPDL_hongse", "WPDL_chengse", "WPDL_zise", "WPDL_lanse", "WPDL_lvse"];

    /// <summary>What shows where a foe will strike, and the blow: the first warning may not come late.</summary>
    private static readonly string[] Warnings = ["yujing", "chongji"];

    private static readonly string[] PlainBodies = ["T_M_000", "T_W_000"];

    /// <summary>What was loaded for the land where the player is.</summary>
    private static readonly HashSet<string> Held = [];

    /// <summary>Bundles that wait to be loaded.</summary>
    public static List<string> preLoadBundleList { get; } = [];

    /// <summary>Finds out what a map needs; gives how many things that are.</summary>
    /// <param name="bundle">Tells who stands on the map; without it only what every map needs counts.</param>
    public static int InitPreLoad(Bundle? bundle, int mapcode)
    {
        UnLoad();
        foreach (var (id, type) in Inhabitants(bundle, mapcode))
        {
            var villager = type == PreLoadType.NPC ? ConfigNPCs.GetNPCVOByID(id) : null;
            var body = type == PreLoadType.NPC ? villager?.ResName : ConfigMonsters.GetMonsterXmlNodeByID(id)?.ResName;
            if (body != null) List(type.ToString(), body);
            else OBDebug.Log($"Preload {type} Not Exist. Update Config {id}");
            // The dark lamp goes when it is lit: the one that burns must be there at once.
            if (GSprite.GatheringModel(villager) is { } atWork) List("NPC", atWork);
        }
        foreach (var effect in Warnings) List("Decoration", effect);
        if (Global.CurrentSceneUIClass == SceneUIClasses.Normal)
            foreach (var effect in Effects) List("Decoration", effect);
        if (mapcode == MapOfNewcomers)
            foreach (var body in PlainBodies) List("Equip", body);
        return preLoadBundleList.Count;
    }

    /// <summary>Begins to load; the callback is called for each thing.</summary>
    public static void StartPreload(OnInstantiateLoadComplete preloadCallback)
    {
        var wanted = preLoadBundleList.ToArray();
        preLoadBundleList.Clear();
        Held.UnionWith(wanted);
        foreach (var id in wanted)
            QdResourceManager.Instance.GameObjectInstantiate(id, preloadCallback, CacheType.CacheLongRelease, CacheType.CacheLongRelease);
    }

    /// <summary>Loads what the leader's skills look like, beside the game: a ball must not come after what it does. Also for what he has just learnt.</summary>
    public static void LoadSkills()
    {
        foreach (var skill in SkillDataMgr.GetSkillDataList(-1))
            if (ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is { } row)
                foreach (var code in (ReadOnlySpan<int>)[row.MagicCodeVec.First, row.FlyDecorationVec.First, row.TargetDecoration, row.DelayDecoration])
                    if (code > 0 && ConfigDecoration.GetDecorationVOByCode(code) is { } effect) List("Decoration", effect.ResName);
        preLoadBundleList.RemoveAll(Held.Contains);
        StartPreload(static (_, effect) => ManagedObject.RemoveObject(effect));
    }

    /// <summary>Whether a template stays though nobody uses it: it is there when it is needed, however late that is.</summary>
    internal static bool Holds(string bundleID) => Held.Contains(bundleID);

    /// <summary>Forgets what was not begun, and holds nothing any more.</summary>
    public static void UnLoad()
    {
        preLoadBundleList.Clear();
        Held.Clear();
    }

    private static IEnumerable<PreLoadData> Inhabitants(Bundle? bundle, int mapcode)
    {
        return Of("npcs", PreLoadType.NPC).Concat(Of("Monsters", PreLoadType.Monster)).Distinct();

        IEnumerable<PreLoadData> Of(string list, PreLoadType type) => bundle.OrNull()?.Load<TextAsset>(mapcode + list) is { } asset
            ? XElement.Parse(asset.Text).ElementsList(type.ToString()).Select(one => new PreLoadData(one.GetAttributeInt("Code", -1), type)) : [];
    }

    /// <summary>What is not here is fetched when it is needed.</summary>
    private static void List(string folder, string name)
    {
        if (name.Length > 0 && QdResourceManager.GetBundleID(folder, name) is var id && !preLoadBundleList.Contains(id) && KyAssetBundleLoader.Exists(id + ".awb"))
            preLoadBundleList.Add(id);
    }
}

/// <summary>Waits while a map's bodies are loaded, but not for ever.</summary>
public sealed class WaitForEndOfPreload : IWait
{
    private const double Patience = 6;

    private readonly double _timeOut = GameTime.Time + Patience;
    private readonly int _totalCount;
    private int _waitCount;

    public WaitForEndOfPreload(Bundle? bundle, int mapcode)
    {
        _waitCount = _totalCount = PreLoadManage.InitPreLoad(bundle, mapcode);
        PreLoadManage.StartPreload(OnPreloadComplete);
    }

    public bool keepWaiting => _waitCount >= 1 && GameTime.Time < _timeOut;

    public bool IsDone => !keepWaiting;

    /// <summary>From 0 to 1.</summary>
    public float progress => _totalCount == 0 ? 1 : 1 - (float)_waitCount / _totalCount;

    public void OnPreloadComplete(string bundleID, SceneObject? g)
    {
        _waitCount--;
        ManagedObject.RemoveObject(g);
    }
}
