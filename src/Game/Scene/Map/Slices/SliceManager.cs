using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

public enum SceneState : byte
{
    NONE = 0,
    SCENE_LOADING = 1,
    SCENE_LOAD_FINISH = 2,
}

/// <summary>Fills a large land around the leader: one thing in each frame, his own square first. What has come stays.</summary>
public sealed class SliceManager : Behaviour
{
    /// <summary>Metres along each side of a square.</summary>
    public const float SLICE_AREA = 20;

    private static readonly Dictionary<(int X, int Y), List<SliceTransform>> _sliceArea = [];
    private static readonly Stack<SliceTransform> _trySliceArea = [];
    private static SliceManager? _sceneSliceManager;
    private static SceneState _loadingState;
    private static Bundle? _aBSample;
    private static (int X, int Y)? _square;

    /// <summary>On which everything stands.</summary>
    public static SceneObject? Land { get; private set; }

    /// <summary>Shows the template "scene" of the bundle, and lets the rest come as the leader walks.</summary>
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
                if (TryGetArea(area.x, area.y, out var known)) known.AddRange(area.datas);
                else _sliceArea[(area.x, area.y)] = [.. area.datas];
            foreach (var plant in tree.slicePlants) _trySliceArea.Push(plant);
        }
        if (LoadAsset<SceneObject>("scene") is { } template) Land = SceneObject.Instantiate(template, name: "scene");
        _loadingState = SceneState.SCENE_LOAD_FINISH;
        yield return null;
        finish?.Invoke();
    }

    /// <summary>The leader stands there now, in metres.</summary>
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

    /// <summary>Lets the things of a square come next, unless they have come already.</summary>
    public static void TryPushSliceArea(int x, int y)
    {
        if (!_sliceArea.Remove((x, y), out var things))
            return;
        foreach (var thing in things) _trySliceArea.Push(thing);
    }

    public static bool TryGetArea(int x, int y, out List<SliceTransform> things) => _sliceArea.TryGetValue((x, y), out things!);

    /// <summary>Something of the land's bundle, null when it is not there.</summary>
    public static T? LoadAsset<T>(string name) where T : EngineObject => _aBSample.OrNull()?.Load<T>(name);

    /// <summary>Makes a thing, and what it hangs on.</summary>
    public static void GenerateSliceGameObject(SliceTransform thing)
    {
        SceneObject? below = null;
        for (var at = thing; Make(at) is { } made; at = at.parent[0])
        {
            (made.Name, made.Layer) = (at.name, thing.layer);
            made.SetActive(at.enable);
            below?.Transform.SetParent(made.Transform, keepWorld: false);
            below = made;
            if (at.parent.Count > 0)
                continue;
            var place = at.parentPath.Length == 0 ? Land : SceneObject.Find(at.parentPath, includeInactive: true);
            if (place == null) OBDebug.LogError("SliceManager obj is null :" + at.parentPath);
            made.Transform.SetParent((place ?? Land).OrNull()?.Transform, keepWorld: false);
            return;
        }
        // What it hangs on is missing. It still goes with the land.
        below?.Transform.SetParent(Land.OrNull()?.Transform, keepWorld: false);
    }

    /// <summary>Forgets what has not come. What has come goes with the land.</summary>
    public static void UnLoad()
    {
        _sliceArea.Clear();
        _trySliceArea.Clear();
        _square = null;
        Land = null;
        _aBSample = null;
    }

    protected override void OnUpdate()
    {
        if (_loadingState == SceneState.SCENE_LOAD_FINISH && _trySliceArea.TryPop(out var thing)) GenerateSliceGameObject(thing);
    }

    private static SceneObject? Make(SliceTransform record)
    {
        if (record.sliceType == SliceType.SLICE_PLANT)
        {
            if (LoadAsset<SceneObject>(record.prefabName) is not { } template)
                return null;
            var plant = SceneObject.Instantiate(template);
            if (plant.Transform.ChildCount > 0 && plant.Transform.GetChild(0).Host.GetComponent<MeshRenderer>() is { } leaves) leaves.CastsShadows = record.shadowCastingMode;
            return plant;
        }
        var made = new SceneObject(record.name);
        made.Transform.SetLocal(record.localPosition, Angles.FromEuler(record.eulerAngles), record.localScale);
        if (record.sliceType == SliceType.SLICE_PREVIEW)
        {
            if (LoadAsset<SceneObject>(record.prefabName) is { } template && SceneObject.Instantiate(template, made) is var shown && record.layer != 0)
                EngineUtils.ReplaceLayerInChildren(shown, record.layer);
        }
        else if (record.matNames.Count > 0 && LoadAsset<SceneObject>(record.meshName)?.GetComponentInChildren<MeshRenderer>(includeInactive: true)?.Mesh is { } mesh)
            made.AddComponent(new MeshRenderer { Mesh = mesh, SharedMaterials = [.. record.matNames.Select(LoadAsset<Material>)], CastsShadows = record.shadowCastingMode });
        return made;
    }
}
