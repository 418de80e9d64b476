namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>What a player may do while a skill is being cast.</summary>
public enum GSkillMoveType
{
    None = 0,
    MoveAndRotate = 1,
    Rotate = 2,
}
