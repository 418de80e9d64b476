using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>For the scripts: turns a role into something else, whatever works on it; with 0 it is itself again.</summary>
    public void ChangeBody(int stateType)
    {
        _scriptedForm = (TransformationState)Math.Max(0, stateType);
        LoadRoleRes();
    }
}
