namespace Dawnmere.Game;

/// <summary>Gives a figure that scripts or scenery put on the map what stands over the heads of roles.</summary>
public sealed class RoleInfoDisplay : Behaviour
{
    public enum TeamIconStyle { Leader, Member, None }

    private const string PKKing = "2001002", CityLord = "2001003", Fashions = "Config/Fashion.xml";
    private const float Head = 2.2f;

    private readonly List<string> _pictures = [];
    private bool _imagesShown = true;
    private float _initialY;

    /// <summary>Camps, signs, titles and lives make way; names and guilds stay.</summary>
    public static bool IsOnlyShowName { get; set; }

    public bool Active { get; set => Set(ref field, value); } = true;

    public string RoleName { get; set => Set(ref field, value); } = "";
    public string GangName { get; set => Set(ref field, value); } = "";
    public string ZhenYingName { get; set => Set(ref field, value); } = "";
    public Color RoleNameColor { get; set => Set(ref field, value); } = Color.White;
    public Color GangNameColor { get; set => Set(ref field, value); } = Color.White;
    public Color ZhenYingNameColor { get; set => Set(ref field, value); } = Color.White;
    public TeamIconStyle TeamIcon { get; set => Set(ref field, value); } = TeamIconStyle.None;

    /// <summary>A title of the table of fashions, from 2 on.</summary>
    public int AchievementIcon { get; set => Set(ref field, value); }
    public bool PKKingIcon { get; set => Set(ref field, value); }
    public bool CityLordIcon { get; set => Set(ref field, value); }

    /// <summary>In the great sieges there are too many people for more than names.</summary>
    public static bool CanShowHeadTitle() => !IsOnlyShowName && Global.CurrentSceneUIClass is not (SceneUIClasses.LinHaiChengZhan or SceneUIClasses.WangDuChengZhan);

    public static string GetTittleNameById(int tittleId) =>
        XmlManager.GetXElement(XmlManager.GetGameResXml(Fashions), "Config", "ID", tittleId.ToString())?.GetAttributeStr("Title") ?? "";

    public void SetImgVisibility(bool IsShow) => Set(ref _imagesShown, IsShow);

    /// <summary>How far the name stands above its usual place, in units of the interface.</summary>
    public void SetInitialYOffset(float YPos) => Set(ref _initialY, YPos);

    public void SetHPBar(bool HPOpen, float value) => Plate()?.SetLife(HPOpen && value > 0 && CanShowHeadTitle() ? value : null);

    /// <summary>Until then, in ticks of the calendar, the name tells how long it takes.</summary>
    public void NameTimeUpdate(long endTime) => Plate()?.CountDown(new DateTime(endTime), static (name, seconds) =>
        $"{Global.GetLang("【")}{name}{Global.GetLang("】")}{Global.GetLang("刷新：")}{UITimer.GetTimeStrAutoChange(seconds)}");

    protected override void OnEnabled() => Write();

    protected override void OnDisabled() => HeadPlates.Instance?.Release(this);

    private HUDRoleInfo? Plate() => Active && IsActiveAndEnabled ? HeadPlates.Instance?.Get(this, Transform, Head) : null;

    private static string Hex(Color color) => $"{(int)(color.R * 255):X2}{(int)(color.G * 255):X2}{(int)(color.B * 255):X2}";

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Write();
    }

    private void Write()
    {
        if (Plate() is not { } plate)
        {
            HeadPlates.Instance?.Release(this);
            return;
        }
        plate.lookAtCamera!.Aside = new System.Numerics.Vector2(0, _initialY);
        var (isWhole, hasImages) = (CanShowHeadTitle(), CanShowHeadTitle() && _imagesShown);
        plate.SetName(isWhole && ZhenYingName.Length > 0 ? $"{Colors.Bracket(Hex(ZhenYingNameColor), ZhenYingName)}\n{RoleName}" : RoleName, RoleNameColor);
        plate.SetHangHuiName(GangName, GangNameColor);
        plate.SetSign(HeadSign.Team, !hasImages ? null : TeamIcon switch { TeamIconStyle.Leader => RoleInfoManager.TeamLeader, TeamIconStyle.Member => RoleInfoManager.TeamMember, _ => null });
        _pictures.Clear();
        if (hasImages && AchievementIcon > 1 && GetTittleNameById(AchievementIcon) is { Length: > 0 } title) _pictures.Add(Global.GetGoodsIconString(title));
        if (hasImages && PKKingIcon) _pictures.Add(Global.GetGoodsIconString(PKKing));
        if (hasImages && CityLordIcon) _pictures.Add(Global.GetGoodsIconString(CityLord));
        plate.SetTitles(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_pictures));
    }
}
