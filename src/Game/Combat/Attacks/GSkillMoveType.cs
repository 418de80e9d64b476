namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>What a role may do while it shows a skill.</summary>
public enum GSkillMoveType
{
    None = 0,
    MoveAndRotate = 1,
    Rotate = 2,
}
