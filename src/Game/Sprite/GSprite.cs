namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Any living object on the map: players, monsters, NPCs, pets. <see cref="SpriteType"/> tells its kind, and some members are used
/// only for certain kinds.</summary>
public partial class GSprite : IObject
{
    public const int SV_FaShiMoFaDunEffectID = 202;

    /// <summary>The layer that <see cref="ModifyLayers"/> has set last.</summary>
    public static string _DefaultLayerName = "Sprites";

    private int _extensionID = -1;

    public string Name { get; set; } = ObjectsManager.GetAutoObjectName("ZaVidaRideva.GameEngine.Sprite.GSprite");

    /// <summary>Sprites are never attached to other objects.</summary>
    public object? Tag
    {
        get => null;
        set { }
    }

    public GSpriteTypes SpriteType { get; set; }
    public MonsterTypes MonsterType { get; set; }
    public FakeRoleTypes FakeRoleType { get; set; }

    /// <summary>For scripts: type of the attacker that has killed the sprite.</summary>
    public MonsterTypes AttackerType;

    /// <summary>"0" for a monster that is still asleep.</summary>
    public string TagType = "1";

    public int RoleID { get; set; }
    public int RoleSex { get; set; }
    public int Occupation { get; set; }
    public int VLevel { get; set; }
    public int ZoneID { get; set; }
    public int GMAuth { get; set; }
    public bool IsCloneRole;
    public int FakeRoleID { get; set; }

    /// <summary>Id in the table of monsters, NPCs or pets. Some of them have a fixed position and direction.</summary>
    public int ExtensionID
    {
        get => _extensionID;
        set
        {
            _extensionID = value;
            ApplyFixedPlacement();
        }
    }

    // Owner and allegiance
    public int HangHuiID { get; set; }
    public string? HangHuiName { get; set; }
    public string? VSName { get; set; }
    public int BattleWhichSide { get; set; }
    public int Ally { get; set; }
    public GPKModes PKMode { get; set; }
    public bool IsOpposition { get; set; }

    /// <summary>Role id of the owner of a companion, pet, summoned monster or cart.</summary>
    public int MasterRoleID;

    public GSprite? Pet { get; set; }
    public GSprite? BiaoChe { get; set; }

    public long LParam1 { get; set; }
    public int GatherCount;
    public long DeadTime;
    public string MonsterFashion = "";

    /// <summary>Above 1 for a large monster.</summary>
    public int LiuGuangNum = 1;

    /// <summary>True for characters. It does not tell whether the sprite is in water.</summary>
    public bool InWater => SpriteType is GSpriteTypes.Leader or GSpriteTypes.Other or GSpriteTypes.FakeRole;

    /// <summary>Whether the sprite belongs to the leader's team.</summary>
    public bool IsTeammate => InSameTeam(RoleID);

    /// <summary>Whether this role belongs to the leader's team.</summary>
    public bool InSameTeam(int roleID) =>
        Global.Data.CurrentTeamData?.TeamRoles is { } members && members.Exists(member => member.RoleID == roleID);

    private static bool HasTeammates =>
        Global.Data.CurrentTeamData?.TeamRoles?.Exists(static member => member.RoleID != Global.Data.RoleID) == true;

    private void ApplyFixedPlacement()
    {
        if (MonsterType == MonsterTypes.CrimsonKeepGateAndCrystal)
        {
            if (Global.CurrentSceneUIClass is SceneUIClasses.LinHaiChengZhan or SceneUIClasses.WangDuChengZhan) LookTo(4);
            return;
        }
        if (_extensionID is >= 9000004 and <= 9000007)
        {
            var grail = XmlManager.GetXElement(XmlManager.GetGameResXml("Config/HolyGrail.xml"), "HolyGrail", "MonsterID",
                _extensionID.ToString());
            IsFixedPosition = true;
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
            && XmlManager.GetXElement(XmlManager.GetGameResXml("Config/JiBiFuBen.xml"), "JinBi", "MonsterID",
            _extensionID.ToString()) is { } goblin)
            LiuGuangNum = goblin.GetAttributeInt("LiuGuang", -1);
        IsFixedPosition = false;

        void LookTo(int direction) => Direction = FixedDirection = direction;
    }
}
