using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Root object of a sprite, which is moved and clicked. The body and everything else is attached to it, and is released together
/// with the sprite. The root is used again.</summary>
public sealed class RoleRoot
{
    private const string Template = "Prefabs/SpriteRoot";

    public readonly SceneObject rootObj;
    public readonly Transform transform;
    public readonly BoxCollider collider;
    public readonly RigidBody rigidBody;
    public readonly OwnerTypeManager typeManager;

    public RoleRoot()
    {
        rootObj = Resources.Load<SceneObject>(Template) is { } template ? SceneObject.Instantiate(template) : new SceneObject();
        rootObj.Layer = Layers.ByName("Sprites");
        rootObj.SurvivesSceneChange = true;
        transform = rootObj.Transform;
        collider = rootObj.GetOrAddComponent<BoxCollider>();
        rigidBody = rootObj.GetOrAddComponent<RigidBody>();
        typeManager = rootObj.GetOrAddComponent<OwnerTypeManager>();
        rigidBody.IsKinematic = true;
    }

    /// <summary>Removes everything that belongs to the previous sprite.</summary>
    public void Reset()
    {
        EngineUtils.DestoryAllChild(rootObj);
        foreach (var part in rootObj.Components.ToArray())
            if (part != transform && part != collider && part != rigidBody && part != typeManager)
                EngineObject.Destroy(part);
        typeManager.OwnerObject = null;
        collider.Enabled = false;
        rootObj.Layer = Layers.ByName("Sprites");
        transform.LocalScale = Vector3.One;
        transform.SetParent(null);
        rootObj.Tag = "";
        rootObj.SetActive(true);
    }
}
