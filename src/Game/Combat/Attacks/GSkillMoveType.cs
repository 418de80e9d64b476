namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Movement that a skill allows while it is cast.</summary>
public enum GSkillMoveType
{
    None = 0,
    MoveAndRotate = 1,
    Rotate = 2,
}
