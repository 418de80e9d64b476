namespace Dawnmere.Game;

/// <summary>What floats over the heads of monsters.</summary>
[Pending]
public partial class MonsterInfoManager
{
    public static MonsterInfoManager? Instance { get; }

    /// <summary>Shows the icons of its effects anew.</summary>
    public void UpdateSkillBuffer(GSprite sprite)
    {
    }
}
