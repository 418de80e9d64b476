using System.Collections;

namespace Dawnmere.Game;

/// <summary>The map that is shown: its bundle, its objects, and the main camera.</summary>
public static class LoadedMap
{
    private static SceneObject? _scene;
    private static LoadTask<Bundle>? _bundleLoading;

    /// <summary>Replaces the map without a long frame.</summary>
    /// <param name="progress">Receives how much has been read, on another thread.</param>
    /// <param name="fetching">Receives the download, if one is necessary.</param>
    public static IEnumerator Load(int mapCode, Action<float>? progress = null, Action<WaitForCDNAsset>? fetching = null)
    {
        Clear();
        var opening = _bundleLoading = KyAssetBundleLoader.OpenAsync("Map/" + ConfigSettings.GetMap3DResNameByCode(mapCode), fetching);
        yield return opening;
        Global.CurrentTerrainLoader = opening.Result;
        if (opening.Result is not { } bundle)
        {
            OBDebug.LogError("加载Map场景失败:", mapCode);
            yield break;
        }
        yield return bundle.ReadAsync<Model>(progress);
        if (bundle.LoadAll<SceneObject>().Find(static scene => scene.Name == "scene") is not { } template)
        {
            OBDebug.LogError("加载Map场景失败:", mapCode);
            Clear();
            yield break;
        }
        Global.MainCamera = new SceneObject("Camera") { Tag = "MainCamera" }
            .AddComponent(new Camera { FieldOfView = 25, Far = 120, Clear = ClearMode.Sky });
        Global.MainCamera.CullingMask &= ~(1 << Layers.ByName("UIRole") | 1 << Layers.ByName("OBUI"));
        var isSliced = ConfigSettings.IsSliceTerrainByCode(mapCode);
        LoadingMapTime.SetTime(isSliced ? LoadingMapTime.Slices : LoadingMapTime.Scene);
        if (isSliced)
        {
            yield return SliceManager.LoadScene(bundle, null);
            _scene = SliceManager.Root;
        }
        else
        {
            _scene = SceneObject.Instantiate(template, name: "scene");
        }
        LoadingMapTime.SetTime(isSliced ? LoadingMapTime.Slices : LoadingMapTime.Scene);
        // Add the camera component before the camera follows the leader, because a mounted leader sets its height.
        if (_scene.Exists() && _scene.GetComponent<PlayerCamera>() == null) _scene.AddComponent(new PlayerCamera { Enabled = false });
        // The new camera and materials do not have the current quality yet.
        QdQualityManager.CollectBumpMaps();
        QdQualityManager.ApplyCurrentSettingEx();
    }

    /// <summary>Makes the camera follow the leader.</summary>
    public static void FollowLeader() => _scene.OrNull()?.GetOrAddComponent<PlayerCamera>().InitPlayerCamera();

    public static void Clear()
    {
        if (_scene.Exists())
        {
            EngineObject.Destroy(_scene);
            EngineObject.Destroy(Global.MainCamera.OrNull()?.Host);
            Global.MainCamera = null;
        }
        _scene = null;
        SliceManager.UnLoad();
        QdQualityManager.ClearBumpMaps();
        _bundleLoading.Close();
        _bundleLoading = null;
        Global.CurrentTerrainLoader = null;
    }

    /// <summary>In m.</summary>
    public static float GetGroundHeight(float x, float z) => Physics.GroundHeight(x, z, out var height) ? height : 0;
}
