namespace ZaVidaRideva.GameEngine.AssetManagement;

public enum PreLoadType { Monster, NPC }

/// <summary>An NPC or monster of a map.</summary>
public sealed record PreLoadData(int ID, PreLoadType type);

/// <summary>Loads the NPCs and monsters of a map, and common effects, before they are needed.</summary>
public static class PreLoadManage
{
    private const int NewPlayerMap = 999;

    private static readonly string[] CommonEffects = ["yingzi", "ShengJi", "JDGQ_green", "JDGQ_red", "WPDL_hongse", "WPDL_chengse",
        "WPDL_zise", "WPDL_lanse", "WPDL_lvse"];

    /// <summary>Telegraph and hit of a monster. The first telegraph must not appear late.</summary>
    private static readonly string[] TelegraphEffects = ["yujing", "chongji"];

    private static readonly string[] DefaultBodies = ["T_M_000", "T_W_000"];

    /// <summary>Bundles that stay loaded as long as the player is on the map.</summary>
    private static readonly HashSet<string> HeldBundles = [];

    /// <summary>Bundles that wait to be loaded.</summary>
    public static List<string> preLoadBundleList { get; } = [];

    /// <summary>Collects the bundles that a map needs, and returns their number.</summary>
    /// <param name="bundle">Contains the NPCs and monsters. Null for the common effects only.</param>
    public static int InitPreLoad(Bundle? bundle, int mapcode)
    {
        UnLoad();
        foreach (var (id, type) in GetPopulation(bundle, mapcode))
        {
            var npc = type == PreLoadType.NPC ? ConfigNPCs.GetNPCVOByID(id) : null;
            var body = type == PreLoadType.NPC ? npc?.ResName : ConfigMonsters.GetMonsterXmlNodeByID(id)?.ResName;
            if (body != null) AddIfLocal(type.ToString(), body);
            else OBDebug.Log($"Preload {type} Not Exist. Update Config {id}");
            // Some NPCs change their model when the player uses them: a dark lamp becomes a burning one. It must appear at once.
            if (GSprite.GatheringModel(npc) is { } usedModel) AddIfLocal("NPC", usedModel);
        }
        foreach (var effect in TelegraphEffects) AddIfLocal("Decoration", effect);
        if (Global.CurrentSceneUIClass == SceneUIClasses.Normal)
        {
            foreach (var effect in CommonEffects) AddIfLocal("Decoration", effect);
            if (mapcode == NewPlayerMap)
                foreach (var body in DefaultBodies) AddIfLocal("Equip", body);
        }
        return preLoadBundleList.Count;
    }

    /// <summary>Starts loading. The callback runs for each bundle.</summary>
    public static void StartPreload(OnInstantiateLoadComplete preloadCallback)
    {
        var bundleIds = preLoadBundleList.ToArray();
        preLoadBundleList.Clear();
        HeldBundles.UnionWith(bundleIds);
        foreach (var id in bundleIds)
            QdResourceManager.Instance.GameObjectInstantiate(id, preloadCallback, CacheType.CacheLongRelease, CacheType.CacheLongRelease);
    }

    /// <summary>Loads the effects of the leader's skills in the background. Otherwise a projectile could appear after its hit. Also called
    /// for skills that he has just learnt.</summary>
    public static void LoadSkills()
    {
        foreach (var skill in SkillDataMgr.GetSkillDataList(-1))
            if (ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is { } row)
                foreach (var code in (ReadOnlySpan<int>)[row.MagicCodeVec.First, row.FlyDecorationVec.First, row.TargetDecoration,
                    row.DelayDecoration])
                    if (code > 0 && ConfigDecoration.GetDecorationVOByCode(code) is { } effect) AddIfLocal("Decoration", effect.ResName);
        preLoadBundleList.RemoveAll(HeldBundles.Contains);
        StartPreload(static (_, effect) => ManagedObject.RemoveObject(effect));
    }

    /// <summary>Whether a template stays loaded although it is not in use.</summary>
    internal static bool IsHeld(string bundleID) => HeldBundles.Contains(bundleID);

    /// <summary>Empties the queue, and lets unused templates be unloaded again.</summary>
    public static void UnLoad()
    {
        preLoadBundleList.Clear();
        HeldBundles.Clear();
    }

    private static IEnumerable<PreLoadData> GetPopulation(Bundle? bundle, int mapcode)
    {
        return ReadList("npcs", PreLoadType.NPC).Concat(ReadList("Monsters", PreLoadType.Monster)).Distinct();

        IEnumerable<PreLoadData> ReadList(string list, PreLoadType type)
        {
            if (bundle.OrNull()?.Load<TextAsset>(mapcode + list) is not { } asset)
                return [];
            return XElement.Parse(asset.Text).ElementsList(type.ToString())
                .Select(row => new PreLoadData(row.GetAttributeInt("Code", -1), type));
        }
    }

    /// <summary>Adds a bundle that is on the disk. One that must be downloaded is only loaded when it is needed.</summary>
    private static void AddIfLocal(string folder, string name)
    {
        if (name.Length > 0 && QdResourceManager.GetBundleID(folder, name) is var id && !preLoadBundleList.Contains(id)
            && KyAssetBundleLoader.Exists(id + ".awb"))
            preLoadBundleList.Add(id);
    }
}

/// <summary>Waits until the models of a map are loaded, but only for a few seconds.</summary>
public sealed class WaitForEndOfPreload : IWait
{
    private const double Timeout = 6;

    private readonly double _deadline = GameTime.Time + Timeout;
    private readonly int _totalCount;
    private int _pendingCount;

    public WaitForEndOfPreload(Bundle? bundle, int mapcode)
    {
        _pendingCount = _totalCount = PreLoadManage.InitPreLoad(bundle, mapcode);
        PreLoadManage.StartPreload(OnPreloadComplete);
    }

    public bool keepWaiting => _pendingCount >= 1 && GameTime.Time < _deadline;

    public bool IsDone => !keepWaiting;

    /// <summary>From 0 to 1.</summary>
    public float progress => _totalCount == 0 ? 1 : 1 - (float)_pendingCount / _totalCount;

    public void OnPreloadComplete(string bundleID, SceneObject? g)
    {
        _pendingCount--;
        ManagedObject.RemoveObject(g);
    }
}
