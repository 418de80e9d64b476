using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    public Vector3 GetOrigMeshSize() => MeshSize;

    public SceneObject? Find3DObject(string name) => EngineUtils.FindChildInHierarchy(CurrTrans, name)?.Host;
}
