namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Anything that lives on the map: players, monsters, villagers, pets. <see cref="SpriteType"/> tells which; what only
/// some of them need stands idle in the others.</summary>
public partial class GSprite : IObject
{
    public const int SV_FaShiMoFaDunEffectID = 202;

    /// <summary>Where new parts of models are drawn.</summary>
    public static string _DefaultLayerName = "Sprites";

    private int _extensionID = -1;

    public string Name { get; set; } = ObjectsManager.GetAutoObjectName("ZaVidaRideva.GameEngine.Sprite.GSprite");

    /// <summary>Beings hang on nobody.</summary>
    public object? Tag
    {
        get => null;
        set { }
    }

    public GSpriteTypes SpriteType { get; set; }
    public MonsterTypes MonsterType { get; set; }
    public FakeRoleTypes FakeRoleType { get; set; }

    /// <summary>What killed it.</summary>
    public MonsterTypes AttackerType;

    /// <summary>"0" for a monster that still sleeps.</summary>
    public string TagType = "1";

    public int RoleID { get; set; }
    public int RoleSex { get; set; }
    public int Occupation { get; set; }
    public int VLevel { get; set; }
    public int ZoneID { get; set; }
    public int GMAuth { get; set; }
    public bool IsCloneRole;
    public int FakeRoleID { get; set; }

    /// <summary>Its row in the table of monsters, villagers or pets. Some rows stand and look where they must.</summary>
    public int ExtensionID
    {
        get => _extensionID;
        set
        {
            _extensionID = value;
            FixByTable();
        }
    }

    // Whom it belongs to
    public int HangHuiID { get; set; }
    public string? HangHuiName { get; set; }
    public string? VSName { get; set; }
    public int BattleWhichSide { get; set; }
    public int Ally { get; set; }
    public GPKModes PKMode { get; set; }
    public bool IsOpposition { get; set; }

    /// <summary>The role that a hero, a pet, a summoned monster or a cart follows.</summary>
    public int MasterRoleID;

    public GSprite? Pet { get; set; }
    public GSprite? BiaoChe { get; set; }

    public long LParam1 { get; set; }
    public int GatherCount;
    public long DeadTime;
    public string MonsterFashion = "";

    /// <summary>Above 1 the monster is a big one.</summary>
    public int LiuGuangNum = 1;

    /// <summary>Roles wade, all others stay dry.</summary>
    public bool InWater => SpriteType is GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.FakeRole;

    /// <summary>Whether the sprite belongs to the leader's team.</summary>
    public bool IsTeammate => InSameTeam(RoleID);

    /// <summary>Whether this role belongs to the leader's team.</summary>
    public bool InSameTeam(int roleID) =>
        Global.Data.CurrentTeamData?.TeamRoles is { } members && members.Exists(member => member.RoleID == roleID);

    /// <summary>His friends may all have left: the team is still there, and only the leader is in it.</summary>
    private static bool HasTeammates => Global.Data.CurrentTeamData?.TeamRoles?.Exists(static member => member.RoleID != Global.Data.RoleID) == true;

    private void FixByTable()
    {
        if (MonsterType == MonsterTypes.CrimsonKeepGateAndCrystal)
        {
            if (Global.CurrentSceneUIClass is SceneUIClasses.LinHaiChengZhan or SceneUIClasses.WangDuChengZhan) LookTo(4);
            return;
        }
        if (_extensionID is >= 9000004 and <= 9000007)
        {
            var grail = XmlManager.GetXElement(XmlManager.GetGameResXml("Config/HolyGrail.xml"), "HolyGrail", "MonsterID", _extensionID.ToString());
            IsFixedPosition = true;
            IsFixedDirection = false;
            FixedPosition = new Point(grail?.GetAttributeInt("PosX", -1) ?? -1, grail?.GetAttributeInt("PosY", -1) ?? -1);
            _cx = FixedPosition.X;
            _cy = FixedPosition.Y;
            LookTo(2);
            return;
        }
        if (Global.LangHunYaoSaiMonsters is [var first, ..] && first == _extensionID)
        {
            LookTo(4);
            return;
        }
        if (MonsterType == MonsterTypes.GoldCopyMapGeBuLin && Global.CurrentSceneUIClass == SceneUIClasses.JinBiFuBen
            && XmlManager.GetXElement(XmlManager.GetGameResXml("Config/JiBiFuBen.xml"), "JinBi", "MonsterID", _extensionID.ToString()) is { } goblin)
            LiuGuangNum = goblin.GetAttributeInt("LiuGuang", -1);
        IsFixedPosition = false;

        void LookTo(int direction) => Direction = FixedDirection = direction;
    }
}
