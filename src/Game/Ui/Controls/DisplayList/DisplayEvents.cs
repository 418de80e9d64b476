namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>The cooldown of a skill.</summary>
public class CoolDownEventArgs : EventArgs
{
    public int SkillID;
    public float ToDrawTicks;
}
