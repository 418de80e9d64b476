using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

public static partial class EngineUtils
{
    public static void AddPrefab(SceneObject? parent, SceneObject? template, bool takeOldTransform) =>
        AddChild(parent, SpawnManager.Instantiate(template), takeOldTransform);

    public static bool ComponentIsEnabled(Behaviour? component) => component.Exists() && component.IsActiveAndEnabled;

    public static void AddBoxCollider(SceneObject? sceneObject, Vector3 center, Vector3 size, bool isTrigger)
    {
        if (!sceneObject.Exists())
            return;
        var box = sceneObject.GetOrAddComponent<BoxCollider>();
        box.Center = center;
        box.Size = size;
        box.IsTrigger = isTrigger;
    }

    /// <summary>Returns the map object that a model belongs to.</summary>
    public static IObject? GetGameObjectOwnerObject(SceneObject? sceneObject) => AS<OwnerTypeManager>(sceneObject)?.OwnerObject;
}
