using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>The root of the sprite. It can be clicked and has a shadow before the body is loaded.</remarks>
public partial class GSprite
{
    private static readonly Vector3 DefaultCenter = new(0, 1.2f, 0), RoleSize = new(0.95f, 2.4f, 0.95f),
        DefaultSize = new(0.75f, 2.4f, 0.75f);

    private void CreateRoot(Vector3 middle, Vector3 size)
    {
        var root = GetRoleRoot();
        var isLeader = SpriteType == GSpriteTypes.Leader;
        mRoleRoot = root;
        root.rootObj.Name = Name;
        root.rootObj.Tag = isLeader ? "Leader" : "Untagged";
        root.rootObj.Layer = Layers.ByName(isLeader ? "Leader" : "Sprites");
        root.typeManager.OwnerObject = this;
        root.collider.Enabled = TakesClicks;
        root.collider.IsTrigger = true;
        root.collider.Center = middle;
        root.collider.Size = size;
        // Only the leader triggers anything in the scenery.
        if (isLeader || root.rootObj.GetComponent<TriggerActivator>() != null)
            root.rootObj.GetOrAddComponent<TriggerActivator>().Enabled = isLeader;
        SetThe3DGameObjectValue(root.rootObj);
        RenderManager.AddObject(this);
        root.transform.LocalPosition = GetGroundPos(cx / 100f, cy / 100f, SkyHeight);
        root.transform.Rotation = Rotation;
        EngineUtils.LoadChildRes("yingzi", "Decoration/yingzi", root.rootObj, new Vector3(0, 0.05f, 0),
            CacheType.CacheAutoRelease, 1, -1, OnFakeShadowLoadComplete, isSetLocalPos: true);
    }

    /// <summary>Attaches a part of the model to another one, in the layer of the root.</summary>
    private void AttachPart(SceneObject part, SceneObject parent, bool keepsTransform, bool scaled = false)
    {
        EngineUtils.AddChild(parent, part, keepsTransform, scaled);
        EngineUtils.ReplaceLayerInChildren(part, The3DGameObject!.Layer);
    }

    /// <summary>Returns a part of the model to its pool.</summary>
    private static void ReturnToPool(ref SceneObject? part)
    {
        ManagedObject.RemoveObject(part);
        part = null;
    }
}
