namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What is written above the sprite. The two flags tell the nameplate that something has changed.</remarks>
public partial class GSprite
{
    public bool RoleInfoUpdated = true, RoleInfoBasicUpdated = true;
    public int SpecialTitleID;

    private const int AnonymousText = 5023071;
    private const string FriendlyColor = "428EB0", HostileColor = "FC010C";

    private string? _ownName;
    private FlagsTypes _teamIcon = FlagsTypes.TeamNone;

    public string? ShowName
    {
        get;
        set => Change(ref field, value, ref RoleInfoBasicUpdated);
    }

    /// <summary>The name that players read. Names from tables are translated, names of players are not.</summary>
    public string DisplayName => SpriteType switch
    {
        GSpriteTypes.Leader or GSpriteTypes.Other => TextSanitizer.ForLabel(ShowName ?? VSName),
        // Graves, statues and stalls have the name of a player, but the remains of a boss have the name of the boss.
        GSpriteTypes.FakeRole when Global.Data.FakeRoles.GetValueOrDefault(FakeRoleID) is { BossID: 0 } =>
            TextSanitizer.ForLabel(ShowName ?? VSName),
        // ShowName also contains the function of the NPC.
        GSpriteTypes.NPC => Global.GetLang(VSName),
        _ => Global.GetLang(ShowName ?? VSName),
    };

    public Color NameColor
    {
        get;
        set => Change(ref field, value, ref RoleInfoBasicUpdated);
    } = Color.White;

    /// <summary>Mark of a team member. Only members of the leader's team have one, and he himself only if he has team mates.</summary>
    public FlagsTypes TeamIcon
    {
        get => _teamIcon;
        set => Change(ref _teamIcon, IsTeammate && HasTeammates ? value : FlagsTypes.TeamNone, ref RoleInfoBasicUpdated);
    }

    /// <summary>Whether the character belongs to a team.</summary>
    public bool FlagsVisible { get; set; }

    /// <summary>The last chat message of this sprite.</summary>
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

    /// <summary>Height of the text above the ground, in m.</summary>
    public float RoleInfoDisplayPostion { get; set; } = 2.2f;

    public float MonsterNameHeight = 2.6f;

    public float NpcNameHeight
    {
        get;
        set => field = value <= 0 ? 2.5f : value;
    } = 2.5f;

    public string? MonsterName { get; set; }

    /// <summary>Nameplate of a monster that has a name but no life bar.</summary>
    internal NameOnlyPlate? NameOnlyPlate { get; set; }

    /// <summary>Six hex digits.</summary>
    public string? MonsterNameColor { get; set; }

    public string NPCChengHao { get; set; } = "";
    public int NPCChengHaoEffect { get; set; }
    public int HuYueTaKillNum { get; set; }
    public List<string> JingMaiIDs { get; set; } = [];

    /// <summary>Puts the name of the owner above the name of a monster that belongs to a player or represents one. Some maps hide both
    /// names.</summary>
    public void UpdateMonsterName()
    {
        if (MonsterType is MonsterTypes.SV_ShenShou or MonsterTypes.SV_KuLou or MonsterTypes.FakePlayer
            && Global.Data.SystemMonsters.TryGetValue(RoleID, out var record))
        {
            _ownName ??= MonsterName;
            MonsterName = MonsterInfoManager.IsHideRoleName(this)
                ? LangVO.GetContent(AnonymousText) : TextSanitizer.ForLabel(record.RoleName) + "\n" + _ownName;
            if (MonsterType == MonsterTypes.FakePlayer && Global.IsFackSpriteMap())
                MonsterNameColor = BattleWhichSide != 0 && BattleWhichSide == Global.Data.roleData?.BattleWhichSide
                    ? FriendlyColor : HostileColor;
        }
        MonsterInfoManager.Instance.ShowMonsterInfo(this);
        UseTunnel(TunnelIds.MonsterRenamed);
    }

    /// <summary>Changes the monster's own name. The name of its owner stays above it.</summary>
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
