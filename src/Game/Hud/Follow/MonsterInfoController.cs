namespace Dawnmere.Game;

/// <summary>Name and life over a monster that scripts have put on the map themselves.</summary>
public sealed class MonsterInfoController
{
    private static readonly Color NameColor = UITools.ParseColor("FFE56A");

    private HUDRoleInfo? Plate => HeadPlates.Instance?.Find(this);

    public int RoleID { get; private set; }

    public string MonsterName { set => Plate?.SetName(value, NameColor); }

    /// <summary>From 0 to 1; it shows while there is some.</summary>
    public float Life { set => Plate?.SetLife(value > 0 ? value : null); }

    public void Bind(Transform monster, string name, float life, int roleID)
    {
        RoleID = roleID;
        HeadPlates.Instance?.Get(this, monster, UIFollowTarget.HeightOf(monster, GspriteDisplay.Monster));
        (MonsterName, Life) = (name, life);
    }

    public void Release() => HeadPlates.Instance?.Release(this);

    public void Destroy() => Release();
}
