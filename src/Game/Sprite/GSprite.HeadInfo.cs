namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What stands above its head. The marks tell the head-up display that something has changed.</remarks>
public partial class GSprite
{
    public bool RoleInfoUpdated = true, RoleInfoBasicUpdated = true;
    public int SpecialTitleID;

    private const int Nobody = 5023071, NameShown = 20000004;
    private const string Friendly = "428EB0", Hostile = "FC010C";

    private string? _ownName;
    private FlagsTypes _teamIcon = FlagsTypes.TeamNone;

    public string? ShowName
    {
        get;
        set => Change(ref field, value, ref RoleInfoBasicUpdated);
    }

    /// <summary>The name as a player reads it: beings have theirs from tables, players write their own.</summary>
    public string DisplayName => SpriteType switch
    {
        GSpriteTypes.Leader or GSpriteTypes.Other => TextSanitizer.ForLabel(ShowName ?? VSName),
        // A lamp has the name of the player who fell there, and what is left of a boss has the boss's.
        GSpriteTypes.FakeRole when Global.Data.FakeRoles.GetValueOrDefault(FakeRoleID) is { BossID: 0 } => TextSanitizer.ForLabel(ShowName ?? VSName),
        // Over his head his trade stands, too.
        GSpriteTypes.NPC => Global.GetLang(VSName),
        _ => Global.GetLang(ShowName ?? VSName),
    };

    public Color NameColor
    {
        get;
        set => Change(ref field, value, ref RoleInfoBasicUpdated);
    } = Color.White;

    /// <summary>Only members of the leader's team have one, and he himself only while somebody goes with him.</summary>
    public FlagsTypes TeamIcon
    {
        get => _teamIcon;
        set => Change(ref _teamIcon, IsTeammate && HasTeammates ? value : FlagsTypes.TeamNone, ref RoleInfoBasicUpdated);
    }

    /// <summary>It belongs to a team.</summary>
    public bool FlagsVisible { get; set; }

    /// <summary>What it has said last.</summary>
    public string? VTalk { get; set; }

    public string? ZhenYingName
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    }

    public Color ZhenYingNameColor
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    } = Color.White;

    public string? GangName
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    }

    public Color HangHuiNameColor
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    } = Color.White;

    public int AchievementIconIndex
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    }

    public bool HasPKKingIcon
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    }

    public bool HasCityLordIcon
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    }

    public int SkillTitleID
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    }

    public int ShenGeTitleID
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    }

    public int LiLianTitleID
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    } = -1;

    public int GuanYinTitleID
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    } = -1;

    public int BiQiBattleRank
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    } = -1;

    public int BiQiBattleBuffer
    {
        get;
        set => Change(ref field, value, ref RoleInfoUpdated);
    } = -1;

    public List<int> ListHeadBox
    {
        get;
        set
        {
            field = value;
            RoleInfoUpdated = RoleInfoBasicUpdated = true;
        }
    } = [];

    /// <summary>How high above the ground it stands written, in metres.</summary>
    public float RoleInfoDisplayPostion { get; set; } = 2.2f;

    public float MonsterNameHeight = 2.6f;

    public float NpcNameHeight
    {
        get;
        set => field = value <= 0 ? 2.5f : value;
    } = 2.5f;

    public string? MonsterName { get; set; }

    /// <summary>For a monster that shows its name and no bars.</summary>
    internal NameOnlyPlate? NameOnlyPlate { get; set; }

    /// <summary>Six hex digits.</summary>
    public string? MonsterNameColor { get; set; }

    public string NPCChengHao { get; set; } = "";
    public int NPCChengHaoEffect { get; set; }
    public int HuYueTaKillNum { get; set; }
    public List<string> JingMaiIDs { get; set; } = [];

    /// <summary>Monsters that belong to a player, or play one, carry his name above their own; where nobody shall be known they
    /// do not.</summary>
    public void UpdateMonsterName()
    {
        if (MonsterType is MonsterTypes.SV_ShenShou or MonsterTypes.SV_KuLou or MonsterTypes.FakePlayer && Global.Data.SystemMonsters.TryGetValue(RoleID, out var record))
        {
            _ownName ??= MonsterName;
            MonsterName = MonsterInfoManager.IsHideRoleName(this) ? LangVO.GetContent(Nobody) : TextSanitizer.ForLabel(record.RoleName) + "\n" + _ownName;
            if (MonsterType == MonsterTypes.FakePlayer && Global.IsFackSpriteMap())
                MonsterNameColor = BattleWhichSide != 0 && BattleWhichSide == Global.Data.roleData?.BattleWhichSide ? Friendly : Hostile;
            MonsterInfoManager.Instance.ShowMonsterInfo(this);
        }
        Tell(NameShown);
    }

    /// <summary>Its own name is another one; whose it is stays above it.</summary>
    internal void Rename(string name)
    {
        MonsterName = name;
        _ownName = null;
        if (MonsterInfoManager.IsReplaceRoleName(MonsterType)) UpdateMonsterName();
    }

    public void SetGangNameColor() => HangHuiNameColor = Color.White;

    public void UpdateHUDInfoLayout() => RoleInfoUpdated = true;

    private static void Change<T>(ref T field, T value, ref bool mark)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        mark = true;
    }
}
