using System.Numerics;

namespace Dawnmere.Game;

public static partial class UIHelper
{
    /// <summary>Scale factor for models in the 3D scene behind panels. Callers pass the scale for panels.</summary>
    private const float SceneScale = 0.4f;

    /// <summary>Loads a character and shows it in the 3D scene behind the panels.</summary>
    public static RoleResLoader LoadUISceneRoleRes(Modal3DShow display, int occupation, int sex, ModelType modelType,
        List<GoodsData>? goods, List<GoodsData>? pets, ShieldData? shield, Dictionary<int, RoleEquipData>? equipment, float scale,
        int fashionWing, OnLoadRoleComplete? callback, Dictionary<int, byte>? sets, PlayRoleActionsType actions, HorseShowType mount,
        UIScenePivot pivot, List<int>? fashions = null)
    {
        var request = CreateRequest(display, occupation, sex, modelType, goods, pets, null, shield, equipment, scale * SceneScale,
            fashionWing, callback, sets, actions, mount, fashions);
        request.m_Pivot = pivot;
        return new RoleResLoader(SetPendingRequest(display, request), OnUISceneRoleLoadCompleted);
    }

    private static void OnUISceneRoleLoadCompleted(RoleLoaderData data, SceneObject? body)
    {
        var display = data.parent.OrNull()?.GetComponent<Modal3DShow>();
        if (display != null && display.PendingRequest != data)
        {
            ManagedObject.RemoveObject(body);
            return;
        }
        UISceneManager.Instance?.ClearModel();
        if (body == null || UISceneManager.Instance is not { } scene || display is not { Host.ActiveInHierarchy: true })
        {
            UISceneManager.Instance?.Hide();
            ManagedObject.RemoveObject(body);
            return;
        }
        display.is2DRoleModal = true;
        // Not the target, because that would move the body to the layer of the panel.
        display.SceneModel = body;
        EngineUtils.AddChild(scene.ModelRoot, body, takeOldTransform: false);
        scene.Show(data.m_Pivot);
        SetUpBody(data, body, null, new Vector3(data.scale));
    }
}
