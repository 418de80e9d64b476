using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

public enum SceneState : byte
{
    NONE = 0,
    SCENE_LOADING = 1,
    SCENE_LOAD_FINISH = 2,
}

/// <summary>Loads the scenery of a large map around the leader: one object per frame, his own square first. Loaded objects stay.</summary>
public sealed class SliceManager : Behaviour
{
    /// <summary>Side of a square, in m.</summary>
    public const float SLICE_AREA = 20;

    private static readonly Dictionary<(int X, int Y), List<SliceTransform>> _sliceArea = [];
    private static readonly Stack<SliceTransform> _trySliceArea = [];
    private static SliceManager? _sceneSliceManager;
    private static SceneState _loadingState;
    private static Bundle? _aBSample;
    private static (int X, int Y)? _square;

    /// <summary>The object to which all scenery is attached.</summary>
    public static SceneObject? Root { get; private set; }

    /// <summary>Shows the template "scene" of the bundle. The other objects are loaded as the leader walks.</summary>
    public static IEnumerator LoadScene(Bundle scene, Action? finish)
    {
        UnLoad();
        _loadingState = SceneState.SCENE_LOADING;
        _aBSample = scene;
        if (!_sceneSliceManager.Exists())
            _sceneSliceManager = new SceneObject("#SceneSliceManager#") { SurvivesSceneChange = true }.AddComponent<SliceManager>();
        if (LoadAsset<SceneObject>("sliceArea")?.GetComponent<SliceTree>() is { } tree)
        {
            foreach (var area in tree.sliceArea)
                if (TryGetArea(area.x, area.y, out var records)) records.AddRange(area.datas);
                else _sliceArea[(area.x, area.y)] = [.. area.datas];
            foreach (var plant in tree.slicePlants) _trySliceArea.Push(plant);
        }
        if (LoadAsset<SceneObject>("scene") is { } template) Root = SceneObject.Instantiate(template, name: "scene");
        _loadingState = SceneState.SCENE_LOAD_FINISH;
        yield return null;
        finish?.Invoke();
    }

    /// <summary>Called when the leader has moved, with his new position in m.</summary>
    public static void PlayerMove(Vector3 place)
    {
        var x = (int)(place.X / SLICE_AREA);
        var y = (int)(place.Z / SLICE_AREA);
        if (_loadingState != SceneState.SCENE_LOAD_FINISH || _square == (x, y))
            return;
        _square = (x, y);
        for (var i = x - 1; i <= x + 1; i++)
            for (var j = y - 1; j <= y + 1; j++)
                if ((i, j) != (x, y)) TryPushSliceArea(i, j);
        TryPushSliceArea(x, y);
    }

    /// <summary>Lets the objects of a square be loaded next, if they are not loaded yet.</summary>
    public static void TryPushSliceArea(int x, int y)
    {
        if (!_sliceArea.Remove((x, y), out var records))
            return;
        foreach (var record in records) _trySliceArea.Push(record);
    }

    public static bool TryGetArea(int x, int y, out List<SliceTransform> records) => _sliceArea.TryGetValue((x, y), out records!);

    /// <summary>Returns an asset from the bundle of the map, or null.</summary>
    public static T? LoadAsset<T>(string name) where T : EngineObject => _aBSample.OrNull()?.Load<T>(name);

    /// <summary>Creates an object and its parents.</summary>
    public static void GenerateSliceGameObject(SliceTransform record)
    {
        SceneObject? parent = null;
        for (var at = record; Make(at) is { } obj; at = at.parent[0])
        {
            obj.Name = at.name;
            obj.Layer = record.layer;
            obj.SetActive(at.enable);
            parent?.Transform.SetParent(obj.Transform, keepWorld: false);
            parent = obj;
            if (at.parent.Count > 0)
                continue;
            var place = at.parentPath.Length == 0 ? Root : SceneObject.Find(at.parentPath, includeInactive: true);
            if (place == null) OBDebug.LogError("SliceManager obj is null :" + at.parentPath);
            obj.Transform.SetParent((place ?? Root).OrNull()?.Transform, keepWorld: false);
            return;
        }
        // A parent is missing. The object is attached to the root, so that it is removed with the map.
        parent?.Transform.SetParent(Root.OrNull()?.Transform, keepWorld: false);
    }

    /// <summary>Forgets all objects that are not loaded yet. Loaded ones are removed with the map.</summary>
    public static void UnLoad()
    {
        _sliceArea.Clear();
        _trySliceArea.Clear();
        _square = null;
        Root = null;
        _aBSample = null;
    }

    protected override void OnUpdate()
    {
        if (_loadingState == SceneState.SCENE_LOAD_FINISH && _trySliceArea.TryPop(out var record)) GenerateSliceGameObject(record);
    }

    private static SceneObject? Make(SliceTransform record)
    {
        if (record.sliceType == SliceType.SLICE_PLANT)
        {
            if (LoadAsset<SceneObject>(record.prefabName) is not { } template)
                return null;
            var plant = SceneObject.Instantiate(template);
            if (plant.Transform.ChildCount > 0 && plant.Transform.GetChild(0).Host.GetComponent<MeshRenderer>() is { } leaves)
                leaves.CastsShadows = record.shadowCastingMode;
            return plant;
        }
        var obj = new SceneObject(record.name);
        obj.Transform.SetLocal(record.localPosition, Angles.FromEuler(record.eulerAngles), record.localScale);
        if (record.sliceType == SliceType.SLICE_PREVIEW)
        {
            if (LoadAsset<SceneObject>(record.prefabName) is { } template && SceneObject.Instantiate(template, obj) is var shown
                && record.layer != 0)
                EngineUtils.ReplaceLayerInChildren(shown, record.layer);
        }
        else if (record.matNames.Count > 0
            && LoadAsset<SceneObject>(record.meshName)?.GetComponentInChildren<MeshRenderer>(includeInactive: true)?.Mesh is { } mesh)
            obj.AddComponent(new MeshRenderer
            {
                Mesh = mesh,
                SharedMaterials = [.. record.matNames.Select(LoadAsset<Material>)],
                CastsShadows = record.shadowCastingMode
            });
        return obj;
    }
}
