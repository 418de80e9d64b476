namespace ZaVidaRideva.GameEngine.Logic;

// Who stands on the map, by name and number.
public static partial class Global
{
    private const int MaxLife = 12, DamageShield = 11, AttackAndDefence = 14;

    public static GSprite? FindSprite(string name) => Data.GameScene?.FindSprite(name);

    public static GSprite? FindSpriteByID(int roleID) => FindSprite(FormatRoleID(roleID));

    /// <summary>Nobody is as good as frozen; a player of whom nothing is known is not.</summary>
    public static bool IsDongJieSprite(GSprite? sprite, bool isForce = false)
    {
        if (sprite == null)
            return true;
        if (sprite.RoleID == Data.RoleID)
            return Data.roleData is { DongJieStart: > 0, DongJieMills: > 0 };
        return Data.OtherRoles.GetValueOrDefault(sprite.RoleID) is { DongJieStart: > 0, DongJieMills: > 0 };
    }

    /// <summary>The skill whose icon stands for a state, -1 for none.</summary>
    public static int GetBuffSkillId(int skillType) => skillType switch
    {
        MaxLife => 104,
        DamageShield => 205,
        AttackAndDefence => 304,
        _ => -1,
    };

    public static int GetBufferDecID(int bufferID) => -1;

    /// <summary>A label of that width which grows in height with its text.</summary>
    public static void SetLableStyle(UILabel lab, int _with)
    {
        lab.overflowMethod = UIOverflow.ResizeHeight;
        lab.width = _with;
    }
}
