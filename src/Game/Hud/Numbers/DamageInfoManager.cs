using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows numbers for damage, healing and misses. The numbers are pooled; if there are too many, the oldest is replaced.</summary>
public sealed partial class DamageInfoManager : Behaviour
{
    public const int Miss = 10003;

    /// <summary>Caster type for a critical hit against the player's character. It uses the animation from the table but the colour of his
    /// other wounds, so that it does not look like a critical hit of his own.</summary>
    internal const int CriticalWound = 2;

    private const int MaxNumbers = 20;
    private const int HitStyle = 1;
    private const int OwnDamageStyle = 2;
    private const int MissStyle = 7;
    private const int WoundStyle = 8;
    private const string Template = "UIResources/Prefabs/UI/Damage/DmgInfo.prefab";
    private const string HitClip = "shanghaishuzi_PuGong";
    private const string OwnDamageClip = "ShangHaiShuZi_DiaoXue";
    private const string MissClip = "shanghaishuzi_miss";

    /// <summary>Seconds within which numbers at one position are moved up and down, so that they do not overlap.</summary>
    private const double SamePositionWindow = 0.01;
    private const float VerticalShift = 0.6f;

    /// <summary>Styles, indexed by the damage table.</summary>
    public List<DamageNumberStyle> fonts = [];

    /// <summary>Animation clips. A number is visible for the length of its clip.</summary>
    public List<AnimationClip> anims = [];

    private static readonly string[] Elements = ["wx_jiaobiao_jin", "wx_jiaobiao_mu", "wx_jiaobiao_shui", "wx_jiaobiao_huo",
        "wx_jiaobiao_tu"];

    private readonly List<DmgInfoDisplay> _shown = [];
    private readonly List<DmgInfoDisplay> _free = [];
    private (Vector3 Position, double Time) _lastNumber;
    private bool _shiftsDown;

    private static DamageInfoManager? _instance;

    /// <summary>Created on first use. Null while there is no interface.</summary>
    public static DamageInfoManager? Instance
    {
        get
        {
            if (!_instance.Exists())
                HUDRootPanelMgr.Instance?.LoadDamageInfoManager();
            return _instance.OrNull();
        }
    }

    /// <summary>Shows a number.</summary>
    /// <param name="info">Row of the damage table, or <see cref="Miss"/>.</param>
    /// <param name="plusPrefix">Sign of the number: -1 for none, 0 for minus, 1 for plus.</param>
    /// <param name="casterType">1 for a normal hit, -1 for damage to the player's own side. Otherwise the damage table decides.</param>
    public void AddDmgInfo(Vector3 worldPos, int info, int number, int plusPrefix, int casterType, int Yuan = 0, string YuanType = "")
    {
        if (Take() is not { } entry)
            return;
        var style = fonts.ElementAtOrDefault(HitStyle);
        var kind = "";
        var labelPosition = Vector3.Zero;
        var clip = HitClip;
        if (info == Miss) (style, clip) = (fonts.ElementAtOrDefault(MissStyle), MissClip);
        else if (casterType == -1) (style, clip) = (fonts.ElementAtOrDefault(OwnDamageStyle), OwnDamageClip);
        else if (casterType != 1) SetFontAndType(info, out style, out kind, out labelPosition, out clip);
        if (casterType == CriticalWound) style = fonts.ElementAtOrDefault(WoundStyle);
        if (number == 0) (kind, labelPosition) = ("", Vector3.Zero);
        entry.worldPos = IsOffset(worldPos, out var shift) ? worldPos - new Vector3(0, shift, 0) : worldPos;
        (entry.tempAnim, entry.endTime) = (clip, GetEndTime(clip));
        entry.SetContent(FormatNumber(info, number, plusPrefix, casterType), kind, labelPosition, GetWuXingSprName(Yuan), style
            ?? new DamageNumberStyle());
        entry.AvoidOverlap(_shown);
        _shown.Add(entry);
    }

    /// <summary>Reads the style of a damage type. Unknown types look like a normal hit.</summary>
    public void SetFontAndType(int type, out DamageNumberStyle? font, out string kind, out Vector3 labelPosition, out string clip)
    {
        var row = ConfigDamageTypeInfo.Instance.GetDamageTypeInfoVODataById(type);
        (font, kind, labelPosition, clip) = (fonts.ElementAtOrDefault(row?.UIFontIndex ?? HitStyle), Global.GetLang(row?.labType), row?.Pos
            ?? Vector3.Zero, row?.AnimName ?? HitClip);
    }

    /// <summary>Returns whether another number has just appeared at this position.</summary>
    /// <param name="rand">How far the new number should be moved down.</param>
    public bool IsOffset(Vector3 currPos, out float rand)
    {
        var isAtSamePosition = currPos == _lastNumber.Position && GameTime.RealTime - _lastNumber.Time <= SamePositionWindow;
        _lastNumber = (currPos, GameTime.RealTime);
        if (isAtSamePosition) _shiftsDown = !_shiftsDown;
        rand = !isAtSamePosition ? 0 : _shiftsDown ? -VerticalShift : VerticalShift;
        return isAtSamePosition;
    }

    public double GetEndTime(string clip) => GameTime.Time + (anims.Find(known => known.Name == clip)?.Length ?? 1);

    /// <summary>Returns the icon of the first element in the bit mask, or "" if there is none.</summary>
    public static string GetWuXingSprName(int Yuan) => (Yuan & 31) == 0 ? "" : Elements[int.TrailingZeroCount(Yuan)];

    /// <summary>Called when the player leaves the map. Ends all numbers, because their positions belong to the old map.</summary>
    internal static void OnMapLeft()
    {
        foreach (var entry in _instance.OrNull()?._shown ?? []) entry.endTime = 0;
    }

    protected override void OnCreated() => _instance = this;

    protected override void OnLateUpdate()
    {
        for (var i = _shown.Count - 1; i >= 0; i--)
            if (_shown[i].endTime > GameTime.Time)
                _shown[i].UpdatePosition();
            else
            {
                _shown[i].Stop();
                _free.Add(_shown[i]);
                _shown.RemoveAt(i);
            }
    }

    protected override void OnDestroyed()
    {
        foreach (var entry in _shown.Concat(_free))
            GameLoader.Instance.UnLoad(entry.Host);
    }

    private static string FormatNumber(int info, int number, int sign, int caster) =>
        info == Miss || number == 0 ? Global.GetLang("未命中")
        : caster is 1 or -1 ? "-" + number
        : (sign switch { -1 => "", 0 => "-", _ => "+" }) + number;

    private DmgInfoDisplay? Take()
    {
        if (_free.Count > 0)
        {
            var pooled = _free[^1];
            _free.RemoveAt(_free.Count - 1);
            return pooled;
        }
        if (_shown.Count == MaxNumbers)
        {
            var oldest = _shown[0];
            _shown.RemoveAt(0);
            oldest.Stop();
            return oldest;
        }
        if (GameLoader.Instance.LoadAssetSync(Template) is not SceneObject created)
            return null;
        created.Transform.SetParent(Transform, keepWorld: false);
        return new DmgInfoDisplay(created.GetComponent<DmgInfo>()!);
    }
}
