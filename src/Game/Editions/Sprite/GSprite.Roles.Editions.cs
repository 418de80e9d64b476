namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>For scripts: transforms a character, regardless of its buffs. 0 restores its own body.</summary>
    public void ChangeBody(int stateType)
    {
        _scriptedForm = (TransformationState)Math.Max(0, stateType);
        LoadRoleRes();
    }
}
